/*
 * Checks the engine's file storage, the saved preferences, the asset folder and the model reader
 * against real files on disk. The tests share one pattern: they write a file through Storage,
 * spoil, lock or replace it, and then compare what is read back with the warnings collected on the
 * way. Storage, Preferences and Assets are static, so a test puts its files in place before it
 * calls them. Assigning Storage.Folder to itself stands for a restart of the game.
 */
using System.Runtime.InteropServices;

namespace Drovnik.Engine.Tests;

public sealed class StorageTests : IDisposable
{
    private readonly DataFolder _data = new();
    private readonly List<string> _warnings = [];
    /// <summary>
    /// Fills _warnings through its callback, so a test can count the messages as well as read them.
    /// </summary>
    private readonly LogEar _log;

    public StorageTests() => _log = new LogEar((message, _) => _warnings.Add(message));

    /// <summary>
    /// Stops listening before the folder goes, in the reverse order of construction.
    /// </summary>
    public void Dispose()
    {
        _log.Dispose();
        _data.Dispose();
    }

    [Fact]
    public void A_file_is_replaced_whole_or_not_at_all()
    {
        Assert.True(Storage.Write("saves/one.txt", "old"));
        Assert.True(Storage.Write("saves/one.txt", "newer"));
        Assert.Equal("newer", Storage.ReadText("saves/one.txt"));
        // Five is the length of "newer"; nothing of the earlier text is left over.
        Assert.Equal(5, Storage.Length("saves/one.txt"));
        // A single entry also proves that no half-written neighbour stays in the folder.
        // Separators are evened out because Windows may return backslashes.
        Assert.Equal("saves/one.txt", Assert.Single(Storage.List("saves")).Name.Replace('\\', '/'));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Storage.FullPath("saves/one.txt")));

        // A folder now occupies the name beside the target through which the new text goes, so the
        // write fails before it touches the old file. Two failures on the same file give one
        // warning.
        Directory.CreateDirectory(Storage.FullPath("saves/one.txt.new"));
        Assert.False(Storage.Write("saves/one.txt", "never"));
        Assert.False(Storage.Write("saves/one.txt", "never"));
        Assert.Equal("newer", Storage.ReadText("saves/one.txt"));
        Assert.Contains("one.txt", Assert.Single(_warnings));
    }

    /// <summary>The place of the new file is taken, as a stand-in for a disk that is full at the last step.</summary>
    [Fact]
    public void A_write_that_fails_leaves_nothing_behind_and_silences_no_other_trouble()
    {
        // Here the target itself is a folder, so the failure comes when the finished file should
        // take its place. The empty listing shows that the new file was cleaned up.
        Directory.CreateDirectory(Storage.FullPath("taken"));
        for (int i = 0; i < 3; i++)
            Assert.False(Storage.Write("taken", "never"));
        Assert.Empty(Storage.List(""));

        Storage.Write("busy.txt", "text");
        using (File.Open(Storage.FullPath("busy.txt"), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
            Assert.Equal((null, null), (Storage.ReadText("busy.txt"), Storage.ReadText("busy.txt")));
        // Three failed writes gave the first warning and two failed reads the second: repeats are
        // silenced for one trouble, not for another.
        Assert.Equal(2, _warnings.Count);
        Assert.Contains("\"busy.txt\" can't be read", _warnings[1]);
    }

    [Fact]
    public void Settings_survive_a_restart_and_a_damaged_file()
    {
        Preferences.Set("Volume", 0.25f);
        Preferences.Set("Name", "Ace = 1\n2");
        Preferences.Save();
        // Makes Preferences read the file again; without it the checks below would only see values
        // still in memory.
        Storage.Folder = Storage.Folder;
        Assert.Equal(0.25f, Preferences.GetFloat("Volume"));
        Assert.Equal("Ace = 1\n2", Preferences.GetText("Name"));
        // The text is no whole number, so each call returns its own fallback, 7 and then 8, while
        // the two failures together leave one warning.
        Assert.Equal((7, 8), (Preferences.GetInt("Name", 7), Preferences.GetInt("Name", 8)));
        Assert.Contains("\"Name\"", Assert.Single(_warnings));

        // A bare number is accepted as a value, and null reads as empty text.
        Storage.Write("preferences.json", "{ \"Volume\": 0.5, \"Name\": null }");
        Storage.Folder = Storage.Folder;
        Assert.Equal((0.5f, ""), (Preferences.GetFloat("Volume"), Preferences.GetText("Name")));

        // The first text breaks off in the middle; the second is well-formed JSON, but its escape
        // is half of a surrogate pair and makes no valid string. Both must take the same path: one
        // warning, no values, and the old text kept aside on the next save.
        foreach (string damaged in (string[])["{ \"Volume\": ", """{ "Volume": "\ud800" }"""])
        {
            _warnings.Clear();
            Storage.Write("preferences.json", damaged);
            Storage.Folder = Storage.Folder;
            Assert.False(Preferences.Has("Volume"));
            Assert.Single(_warnings);
            Preferences.Set("Name", "Ace");
            Preferences.Save();
            // In the second round this file already holds the first damaged text, so the check
            // also shows that the newer one replaces it.
            Assert.Equal(damaged, Storage.ReadText("preferences.damaged.json"));
        }
    }

    [Fact]
    public void A_copy_of_the_game_saves_only_the_settings_that_it_changed()
    {
        Storage.Write("preferences.json", """{ "Volume": "1", "Name": "Ace", "Army": "2" }""");
        Preferences.Set("Volume", 0.5f);
        Preferences.Remove("Army");
        // Plays the other copy of the game, which saves after this one has loaded. The save below
        // must apply just the two changes made here: Volume becomes 0.5 and Army goes, while Name
        // keeps "Other" and Cash keeps 9.
        Storage.Write("preferences.json", """{ "Volume": "1", "Name": "Other", "Army": "2", "Cash": "9" }""");
        Preferences.Save();
        Storage.Folder = Storage.Folder;
        Assert.Equal((0.5f, "Other", false, 9),
            (Preferences.GetFloat("Volume"), Preferences.GetText("Name"), Preferences.Has("Army"), Preferences.GetInt("Cash")));
    }

    [Fact]
    public void Settings_that_cannot_be_read_are_not_written_over()
    {
        Storage.Write("preferences.json", """{ "Name": "Ace" }""");
        // The lock makes the file unreadable while Preferences needs it. A save now would lose the
        // name, so it must leave the file alone.
        using (File.Open(Storage.FullPath("preferences.json"), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            Preferences.Set("Volume", 0.5f);
            Preferences.Save();
        }
        Assert.Equal("""{ "Name": "Ace" }""", Storage.ReadText("preferences.json"));
        // The change was held back, not dropped: with the lock gone, this save joins it to what
        // the file contains.
        Preferences.Save();
        Storage.Folder = Storage.Folder;
        Assert.Equal(("Ace", 0.5f), (Preferences.GetText("Name"), Preferences.GetFloat("Volume")));
    }

    [Fact]
    public void A_damaged_asset_is_one_warning_and_counts_as_absent()
    {
        // The folder is static, so it is put back at the end for whoever uses it next.
        string before = Assets.Folder;
        Assets.Folder = Storage.Folder;
        Storage.Write("Art/broken.png", "no picture");
        Storage.Write("Art/good.png", Png.Encode([new Color32(1, 2, 3), new Color32(4, 5, 6)], 1, 2));
        Assert.Null(Assets.Texture("Art/broken"));
        Assert.Null(Assets.Texture("Art/absent"));
        Assert.Equal(new Color32(1, 2, 3), Assets.Texture("Art/good")![0, 0]);
        // Only the broken picture is reported; an absent one is an ordinary null.
        Assert.Contains("broken", Assert.Single(_warnings));

        // Asks the file system whether case matters. If it does, the wrong spelling finds nothing
        // and the warning names the real file; if not, the picture loads.
        bool caseCounts = !File.Exists(Storage.FullPath("Art/Good.png"));
        Assert.Equal(caseCounts, Assets.Texture("Art/Good") == null);
        if (caseCounts)
            Assert.Contains("good.png", _warnings[1]);
        Assets.Folder = before;
    }

    /// <summary>
    /// In the file, x points to the left and the corners of what is seen run counter-clockwise; the second coordinates say
    /// that a model has textures of its own.
    /// </summary>
    [Fact]
    public void A_model_file_keeps_its_shape_and_both_sets_of_coordinates()
    {
        // Nine floats of corners take 36 bytes and the two sets of six take 24 each, which gives
        // the offsets 36 and 60 and the total of 84 below.
        float[] corners = [0, 0, -2, 1, 0, 0, 0, 1, 0], picture = [0, 0, 1, 0, 0, 1], codes = [303.5f, 0, 0.5f, 0, 0.5f, 0];
        string data = Convert.ToBase64String(MemoryMarshal.AsBytes<float>([.. corners, .. picture, .. codes]));
        Storage.Write("tank.gltf", $$"""
            {
              "asset": { "version": "2.0" },
              "meshes": [{ "name": "U_Vanguard_Body", "primitives": [{ "attributes": { "POSITION": 0, "TEXCOORD_0": 1, "TEXCOORD_1": 2 } }] }],
              "accessors": [
                { "bufferView": 0, "componentType": 5126, "count": 3, "type": "VEC3", "min": [0, 0, -2], "max": [1, 1, 0] },
                { "bufferView": 1, "componentType": 5126, "count": 3, "type": "VEC2" },
                { "bufferView": 2, "componentType": 5126, "count": 3, "type": "VEC2" }
              ],
              "bufferViews": [
                { "buffer": 0, "byteLength": 36 }, { "buffer": 0, "byteOffset": 36, "byteLength": 24 }, { "buffer": 0, "byteOffset": 60, "byteLength": 24 }
              ],
              "buffers": [{ "byteLength": 84, "uri": "data:application/octet-stream;base64,{{data}}" }]
            }
            """);

        Mesh mesh = Assert.Single(ModelFile.Read(Storage.FullPath("tank.gltf")));
        Assert.Equal("U_Vanguard_Body", mesh.Name);
        // The reader negates x, so the file's corner (1, 0, 0) arrives as (-1, 0, 0).
        Assert.Equal([new(0, 0, -2), new(-1, 0, 0), new(0, 1, 0)], mesh.Positions);
        // In the file the edges (1, 0, 2) and (0, 1, 2) have the cross product (-2, -2, 1), of
        // length 3. Negating x gives (2, -2, 1) / 3, and the dot product is 1 only if the normal
        // points the same way.
        Assert.Equal(1, Vector3.Dot(mesh.Normals[0], new Vector3(2, -2, 1) / 3), 0.001); // the side that it shows
        // The first set is turned upside down, v = 0 becoming 1, whereas the code 303.5 in the
        // second set passes unchanged.
        Assert.Equal((new Vector2(0, 1), 303.5f), (mesh.Uv[0], mesh.Uv2[0].X));
        Assert.All(mesh.Tangents, tangent => Assert.True(MathF.Abs(Vector3.Dot(tangent.AsVector3(), mesh.Normals[0])) < 0.001f));
    }
}
