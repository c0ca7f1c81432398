/*
 * Checks that a player's progress survives restarts, damaged files, newer versions, locked files
 * and a second running game. Most tests call Earn first, which leaves a saved file and its copy in
 * the test's own data folder. They then change or block the file through Storage, open another
 * PlayerProfile and compare its state and the files on disk. A profile must be disposed before the
 * next one can keep anything, so the using scopes matter here.
 */
using System.Text.Json.Nodes;

namespace Drovnik.Tests;

public sealed class PlayerProfileTests : IDisposable
{
    private const string FileName = "dvk_progress.json";

    private readonly DataFolder _data = new();

    public void Dispose() => _data.Dispose();

    [Fact]
    public void Everything_earned_is_there_after_a_restart()
    {
        // Earn has disposed of its profile by now, so the next one can hold the file and IsKept is
        // true.
        string saved = Earn();
        using PlayerProfile again = new();
        Assert.True(again.Progress.IsKept);
        Assert.Equal((7, "FOX", 2), (again.Progress.State.Level, again.Progress.State.Callsign, again.Progress.ChestCount("epic")));
        Assert.True(again.Progress.Save());
        // Loading and saving again must give the very same text, so nothing is lost or altered on
        // the way.
        Assert.Equal(saved, Storage.ReadText(FileName));
    }

    [Fact]
    public void Gaps_and_strange_values_cost_only_themselves()
    {
        // A level below 1 becomes 1, a null list an empty one, and a missing ProfileId is made up.
        // Five stats are filled up with zeros to 13, and the unknown Zzz is ignored.
        ProgressState state = Load("""{"Level":-3,"Stats":[1,2,3,4,5],"Boosters":null,"Zzz":1}""");
        Assert.Equal((1, 0, 32), (state.Level, state.Boosters.Count, state.ProfileId.Length));
        Assert.Equal([1, 2, 3, 4, 5, 0, 0, 0, 0, 0, 0, 0, 0], state.Stats);

        // Each bad value falls back alone: text or 9e99 for a number gives 0, and a lone surrogate
        // gives a question mark. The bad stat becomes 0 in its place, so that the third keeps its
        // index, while bad list entries are dropped. Xp stands last to show that reading goes on
        // to the end.
        state = Load("""
            {"Level":4,"Medals":"many","Stars":9e99,"Callsign":"A\ud800","Stats":[1,"x",3],"Achievements":[null,{"Id":null}],"Unlocked":[null,5,"a"],
            "Inventory":[{"Id":"chest.rare","Count":2},{"Id":"chest.epic","Id":7},{"Id":"chest.common","Count":1}],"DailyMissions":{},"Xp":20}
            """);
        Assert.Equal((4, 20, 0, 0, "A?"), (state.Level, state.Xp, state.Medals, state.Stars, state.Callsign));
        Assert.Equal([1, 0, 3], state.Stats[..3]);
        Assert.Equal(["chest.rare", "chest.common"], state.Inventory.Select(item => item.Id));
        Assert.Equal((0, 0, "a"), (state.Achievements.Count, state.DailyMissions.Count, Assert.Single(state.Unlocked)));

        // Reads with the store alone, so the results show what loading itself repairs, without a
        // PlayerProfile.
        static ProgressState Load(string text)
        {
            Storage.Write(FileName, text);
            return new FileProgressStore().Load()!;
        }
    }

    /// <summary>With the copy of the last good start nothing is lost; without it, what stands before the damage is kept.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_file_damaged_anywhere_starts_the_game_with_what_could_be_read(bool hasCopy)
    {
        string whole = Earn(), copy = Storage.ReadText("dvk_progress.copy.json")!;
        // The fixed seed makes every run damage the file in the same way.
        Random random = new(1);
        for (int at = 0; at < whole.Length; at += 41)
        {
            // The text is cut off at this place, gets another character there, or loses 1 to 39
            // characters from there on. Math.Min keeps that gap within the text.
            string damaged = random.Next(3) switch
            {
                0 => whole[..at],
                1 => whole[..at] + (char)random.Next(1, 127) + whole[(at + 1)..],
                _ => whole[..at] + whole[Math.Min(whole.Length, at + random.Next(1, 40))..],
            };
            // Both files are set up again in each round, because the profile of the round before
            // has saved over them.
            Storage.Write(FileName, damaged);
            if (hasCopy)
                Storage.Write("dvk_progress.copy.json", copy);
            else
                Storage.Delete("dvk_progress.copy.json");

            using PlayerProfile profile = new();
            ProgressState state = profile.Progress.State;
            // Level is written before TotalXp, so from here on the damage lies behind it and 7
            // must be read, with or without the copy.
            if (at > whole.IndexOf("\"TotalXp\""))
                Assert.Equal(7, state.Level);
            // The length equals the position only if all the rest is gone. Such a text is never
            // complete, so the copy must step in; a changed character may still leave a readable
            // file, so nothing is claimed for it.
            if (hasCopy && damaged.Length == at)
                Assert.Equal((7, "FOX", 2), (state.Level, state.Callsign, profile.Progress.ChestCount("epic")));

            profile.Progress.AddXp(1);
            Assert.True(profile.Progress.Save());
            if (damaged.Length == at)
                Assert.Equal(damaged, Storage.ReadText("dvk_progress.damaged.json"));
        }
    }

    [Fact]
    public void A_list_that_is_null_was_not_empty()
    {
        JsonNode saved = JsonNode.Parse(Earn())!;
        // The text is still valid JSON, yet a null list counts as damage: the chests come from the
        // copy, and the file is set aside as damaged.
        saved["Inventory"] = null;
        Storage.Write(FileName, saved.ToJsonString());
        using PlayerProfile profile = new();
        Assert.Equal(2, profile.Progress.ChestCount("epic"));
        Assert.True(profile.Progress.Save());
        Assert.Equal(saved.ToJsonString(), Storage.ReadText("dvk_progress.damaged.json"));
    }

    [Fact]
    public void A_newer_game_s_file_is_kept_before_it_is_written_over()
    {
        const string newer = """{"Version":3,"Level":9,"Ships":4}""";
        Storage.Write(FileName, newer);
        using PlayerProfile profile = new();
        Assert.Equal(9, profile.Progress.State.Level);
        // The newer text is there before the test has asked for any save, so what this version
        // doesn't know, such as Ships, isn't lost.
        Assert.Equal(newer, Storage.ReadText("dvk_progress.version3.json"));
    }

    [Fact]
    public void A_file_that_cannot_be_read_now_is_left_alone()
    {
        string saved = Earn();
        using (File.Open(Storage.FullPath(FileName), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            using PlayerProfile profile = new();
            // Level 7 can only come from the copy while the file is locked. The profile is also
            // disposed of inside the lock, and the new call sign must not reach the file later.
            Assert.Equal((7, false), (profile.Progress.State.Level, profile.Progress.IsKept));
            profile.Progress.SetCallsign("OTHER");
        }

        Assert.Equal(saved, Storage.ReadText(FileName));
    }

    [Fact]
    public void A_second_copy_of_the_game_begins_with_the_same_profile_and_keeps_nothing()
    {
        string saved = Earn();
        using (PlayerProfile first = new())
        {
            using PlayerProfile second = new();
            Assert.Equal((true, false, 7), (first.Progress.IsKept, second.Progress.IsKept, second.Progress.State.Level));
            second.Progress.SetCallsign("OTHER");
        }

        Assert.Equal(saved, Storage.ReadText(FileName));
        using PlayerProfile next = new();
        // The hold on the file ends with Dispose, so a game started afterwards keeps its progress
        // again.
        Assert.True(next.Progress.IsKept);
    }

    /// <summary>The place beside the file is taken, as a stand-in for a full disk.</summary>
    [Fact]
    public void What_could_not_be_saved_is_saved_at_the_end()
    {
        string saved = Earn();
        using (PlayerProfile profile = new())
        {
            Directory.CreateDirectory(Storage.FullPath(FileName + ".new"));
            // The name is accepted although it can't be written; only IsKept tells of the failure.
            Assert.True(profile.Progress.SetCallsign("LATE"));
            Assert.Equal((saved, false), (Storage.ReadText(FileName), profile.Progress.IsKept));
            // The way must be free before the profile is disposed of, since that is when the name
            // is saved after all.
            Directory.Delete(Storage.FullPath(FileName + ".new"));
        }

        using PlayerProfile again = new();
        Assert.Equal("LATE", again.Progress.State.Callsign);
    }

    /// <summary>The profile of a player of level 7, and the text of its file.</summary>
    private static string Earn()
    {
        using PlayerProfile profile = new();
        // Six levels cost 300 + 360 + 420 + 480 + 540 + 600 = 2700, so 2800 reaches level 7 with
        // 100 left. One epic chest is earned on the way; the grant below makes it two.
        profile.Progress.AddXp(2800);
        profile.Progress.Grant(new Reward(RewardKind.Chest, 1, "epic"));
        Assert.True(profile.Progress.SetCallsign("fox"));
        // Comes after all the changes, so that the copy has the level, name and chests which the
        // tests expect from it.
        profile.KeepCopy();
        return Storage.ReadText(FileName)!;
    }
}
