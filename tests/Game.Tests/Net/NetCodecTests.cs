/*
 * Checks that NetCodec brings messages across unchanged and refuses malformed ones without large
 * allocations, and that NetUnitState packs distances, headings and health as agreed. Filled builds
 * messages by reflection, so a new field is covered by itself, while a new message type has to be
 * added to the lists of both the round trip and the attack.
 */
using System.Collections;
using System.Reflection;

namespace Drovnik.Tests;

public sealed class NetCodecTests
{
    private readonly Random _random = new(5);
    private readonly NetCodec _codec = new();

    [Fact]
    public void Every_message_arrives_as_it_was_sent()
    {
        Check<NetJoinRequest>();
        Check<NetJoinResult>();
        Check<NetRoomState>();
        Check<NetRoomCommand>();
        Check<NetMatchStart>();
        Check<NetMatchEnd>();
        Check<NetMatchTally>();
        Check<NetCommandMessage>();
        Check<NetSnapshot>();
        Check<NetAck>();
        Check<NetStateDigest>();
        Check<NetBarrage>();
        Check<NetHoldings>();

        void Check<T>() where T : struct, INetMessage
        {
            T sent = (T)Filled(typeof(T));
            Assert.True(NetCodec.TryRead(_codec.Write(sent), out T read));
            Assert.Equivalent(sent, read, strict: true);
        }
    }

    [Fact]
    public void Hostile_bytes_neither_throw_nor_take_memory()
    {
        Attack<NetJoinRequest>();
        Attack<NetJoinResult>();
        Attack<NetRoomState>();
        Attack<NetRoomCommand>();
        Attack<NetMatchStart>();
        Attack<NetMatchEnd>();
        Attack<NetMatchTally>();
        Attack<NetCommandMessage>();
        Attack<NetSnapshot>();
        Attack<NetAck>();
        Attack<NetStateDigest>();
        Attack<NetBarrage>();
        Attack<NetHoldings>();

        void Attack<T>() where T : struct, INetMessage
        {
            byte[] good = _codec.Write((T)Filled(typeof(T))).ToArray();
            for (int length = 0; length < good.Length; length++)
                Assert.False(NetCodec.TryRead(good.AsSpan(0, length), out T _));
            // With the prefixes before it this means that a message must be used up exactly: no
            // byte may be missing and none left over.
            Assert.False(NetCodec.TryRead([.. good, .. good], out T _));

            // Counts this thread's allocations, the test's own arrays included: 8192 bytes a round
            // for two reads. A length taken from noise must therefore be checked before memory is
            // reserved for it.
            long before = GC.GetAllocatedBytesForCurrentThread();
            for (int i = 0; i < 300; i++)
            {
                byte[] reordered = [.. good];
                // The first byte keeps its place, here and in the noise, so that the bytes aren't
                // refused for it alone and the fields get read. The results aren't checked, as a
                // shuffled message may still be valid.
                _random.Shuffle(reordered.AsSpan(1));
                NetCodec.TryRead(reordered, out T _);
                byte[] noise = new byte[200];
                _random.NextBytes(noise);
                noise[0] = good[0];
                NetCodec.TryRead(noise, out T _);
            }
            Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 300 * 8192);
        }
    }

    [Fact]
    public void Orders_have_their_layout()
    {
        NetCommandMessage order = new() { Order = new() { Kind = (MatchCommandKind)3, Sub = 4, Target = 0x0506, Index = -2, X = 1f, Flag = true, Units = [0x0708], Tick = 300 } };
        // Numbers go low byte first: 0x0506 as 6, 5 and 1f as 0, 0, 0x80, 0x3F. The length of
        // Units is zigzag coded, so 1 becomes 2 and -1 becomes 1. Tick 300 takes seven bits a
        // byte: 0xAC, 2.
        byte[] expected = [3, 3, 4, 6, 5, 0xFE, 0xFF, 0, 0, 0x80, 0x3F, 0, 0, 0, 0, 0, 0, 0, 0, 1, 2, 8, 7, 0xAC, 2];
        Assert.Equal(expected, _codec.Write(order).ToArray());
        Assert.Equal([1], _codec.Write(new NetCommandMessage()).ToArray()[^2..^1]); // absent: -1
    }

    [Fact]
    public void Names_are_cut_to_one_short_line_and_long_orders_refused()
    {
        string name = new('x', NetProtocol.LongestName - 1);
        // Without the line break the name is one short of the limit, and the emoji takes two
        // chars. Half of it would fit, but a lone half is no character, so it is dropped whole
        // with what follows.
        Assert.True(NetCodec.TryRead(_codec.Write(new NetJoinRequest { Name = "\r\n" + name + "😀!" }), out NetJoinRequest request));
        Assert.Equal((name, ""), (request.Name, request.PlayerId));
        Assert.False(NetCodec.TryRead(_codec.Write(new NetCommandMessage { Order = new() { Units = new ushort[MatchCommand.MaxUnits + 1] } }), out NetCommandMessage _));
        Assert.False(NetCodec.TryRead(_codec.Write(new NetRoomState { Slots = new MatchSlot[1] }), out NetRoomState _));
    }

    /// <summary>
    /// Sixteenths of a metre, halves rounded to the even number and the result clamped to a short:
    /// 0.03125 is 0.5 and gives 0, 0.09375 is 1.5 and gives 2, 5000 would be 80000.
    /// </summary>
    [Theory]
    [InlineData(0.03125f, 0)]
    [InlineData(0.09375f, 2)]
    [InlineData(1.5f, 24)]
    [InlineData(5000f, 32767)]
    [InlineData(-3000f, -32768)]
    public void Distances_are_packed(float metres, short raw) => Assert.Equal(raw, NetUnitState.Quantise(metres));

    /// <summary>
    /// A full turn has 255 steps, not 256: 270 × 255 / 360 = 191.25 gives 191. Angles are first
    /// brought into one turn, so -90 equals 270 and 720.5 is half a degree.
    /// </summary>
    [Theory]
    [InlineData(45f, 32)]
    [InlineData(180f, 128)]
    [InlineData(270f, 191)]
    [InlineData(-90f, 191)]
    [InlineData(359f, 254)]
    [InlineData(359.9f, 255)]
    [InlineData(360f, 0)]
    [InlineData(720.5f, 0)]
    public void Headings_are_packed(float degrees, byte raw) => Assert.Equal(raw, NetUnitState.QuantiseAngle(degrees));

    [Fact]
    public void Units_and_buildings_are_packed()
    {
        Battlefield field = new();
        UnitController truck = UnitController.Create("Truck", Team.Enemy, UnitProfile.For(UnitKind.Collector), new Vector3(3f, 0f, -5f), 90f, field.Context, null);
        truck.SetWork(UnitWorkKind.Unloading);
        truck.SetRank(2);
        truck.Health.SyncTo(0.4f);
        NetUnitState state = NetUnitState.From(truck);
        // 3 and -5 metres are 48 and -80 sixteenths, and 90 degrees are 63.75 steps, rounded to
        // 64. A health of 0.4 goes as 1, so that a living unit doesn't arrive with none.
        Assert.Equal((48, -80, 64, 1), (state.X, state.Z, state.Yaw, state.Health));
        Assert.Equal((false, UnitWorkKind.Unloading, 2), (state.IsDead, state.Work, state.Rank));

        UnitController jet = UnitController.Create("Jet", Team.Player, UnitProfile.For(UnitKind.Falcon), Vector3.Zero, 0f, field.Context, null);
        state = NetUnitState.From(jet);
        Assert.Equal((AirPhase.Free, 0), (state.SortiePhase, state.Payload));
    }

    /// <summary>No field keeps its default, so that one left out on the way shows; but for an order's side, which isn't sent.</summary>
    private object Filled(Type type)
    {
        if (type == typeof(string))
            return "نص " + _random.Next(1, 1000);
        if (type == typeof(bool))
            return true;
        if (type == typeof(float))
            return _random.NextSingle() * 900f - 1000f;
        if (type.IsEnum)
            return Enum.ToObject(type, _random.Next(1, 8));
        if (type.IsPrimitive)
            return Convert.ChangeType(_random.Next(1, 128), type);
        if (type.IsArray)
        {
            Array array = Array.CreateInstance(type.GetElementType()!, 3);
            for (int i = 0; i < array.Length; i++)
                array.SetValue(Filled(type.GetElementType()!), i);
            return array;
        }
        // It has to stay boxed as an object: SetValue then fills this very box, where a struct
        // variable would be copied at each call.
        object whole = Activator.CreateInstance(type)!;
        if (whole is IList list)
            for (int i = 0; i < 4; i++)
                list.Add(Filled(type.GenericTypeArguments[0]));
        else
            foreach (FieldInfo field in type.GetFields(BindingFlags.Public | BindingFlags.Instance))
                if (field.Name != nameof(MatchCommand.Team) || type != typeof(MatchCommand))
                    field.SetValue(whole, Filled(field.FieldType));
        return whole;
    }
}
