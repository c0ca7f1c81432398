/*
 * Runs a game briefly and then walks, by reflection, over the objects that can be reached from the
 * game's owner, looking for fields that are still null although the GameBootstrap holds an object
 * of that very field type. ServicesOf names the types to look for and AllThatBelongsTo gathers the
 * objects to look in; both read fields through FieldsOf.
 */
using System.Collections;
using System.Reflection;

namespace Drovnik.Tests;

/// <summary>
/// Most objects are handed what they work with after they were made, and manage without it. Forgetting one breaks no build:
/// a click on ore just does less than it should.
/// </summary>
public sealed class ServicesTests
{
    [Fact]
    public void Whoever_has_a_place_for_a_service_was_given_it()
    {
        using GameFixture fixture = new(config => config.ShowLobby = true);
        fixture.Start();
        fixture.Run(1);
        HashSet<Type> services = [.. ServicesOf(fixture.Game)];
        // A set, because a hundred objects of one class with the same gap should give one entry,
        // and sorted so that the failure reads the same each time.
        SortedSet<string> empty = [];
        foreach (object thing in AllThatBelongsTo(fixture.Game))
            foreach (FieldInfo field in FieldsOf(thing.GetType()))
                if (services.Contains(field.FieldType) && field.GetValue(thing) == null)
                    empty.Add($"{field.DeclaringType!.Name}.{field.Name}");
        Assert.Empty(empty);
    }

    /// <summary>What the root makes once and keeps.</summary>
    private static IEnumerable<Type> ServicesOf(GameBootstrap game) =>
        FieldsOf(typeof(GameBootstrap)).Where(field => IsOurs(field.FieldType) && field.GetValue(game) != null).Select(field => field.FieldType);

    private static HashSet<object> AllThatBelongsTo(GameBootstrap game)
    {
        List<object> components = [];
        game.Owner.GetAllInChildren(components);
        HashSet<object> found = new(components, ReferenceEqualityComparer.Instance);
        Stack<object> open = new(found);
        // An object is pushed when it enters the found set for the first time, so objects that
        // point at each other do not keep the walk going. The set compares references: two objects
        // that call themselves equal are both visited.
        while (open.TryPop(out object? thing))
        {
            // A collection is followed through its items, other things through their fields.
            IEnumerable<object?> parts = thing is IEnumerable list ? list.Cast<object?>() : FieldsOf(thing.GetType()).Select(field => field.GetValue(thing));
            foreach (object? part in parts)
                if (part != null && (IsOurs(part.GetType()) || HoldsObjects(part.GetType())) && found.Add(part))
                    open.Push(part);
        }
        return found;
    }

    private static bool IsOurs(Type type) => type.Assembly == typeof(GameBootstrap).Assembly && !type.IsValueType;

    /// <summary>
    /// Lets the walk pass through arrays and framework lists to what they hold. An array of plain
    /// values, such as float[], is not worth opening.
    /// </summary>
    private static bool HoldsObjects(Type list) =>
        list.IsArray ? !list.GetElementType()!.IsValueType : list.IsGenericType && typeof(ICollection).IsAssignableFrom(list);

    /// <summary>
    /// Reflection does not show the private fields of a base class on the derived type, so each
    /// level is asked for its own, up to the first type from another assembly.
    /// </summary>
    private static IEnumerable<FieldInfo> FieldsOf(Type type)
    {
        for (Type? level = type; level != null && IsOurs(level); level = level.BaseType)
            foreach (FieldInfo field in level.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                yield return field;
    }
}
