/*
 * Turns a family name and a weight into an opened face. Find answers from Opened or lets Choose
 * pick an entry, first among files with a likely name, then among all; NamesIn reads the names in
 * a file and keeps them in Read. Only Read may be filled from several threads: the other fields
 * have no lock, so Find belongs to one thread at a time. The list of files is made once, so fonts
 * installed later aren't seen.
 */
using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Text;

namespace Drovnik.Engine;

/// <summary>
/// The fonts that the system has, found by the family name inside the file. Files whose own name looks like the family are opened first,
/// so that an ordinary start reads a handful; all of them are read only when a family isn't there.
/// </summary>
internal static class FontFiles
{
    /// <summary>A face within a file, with the names by which it can be asked for.</summary>
    private sealed record Entry(string Path, int Index, string Family, string Style, string FullName)
    {
        /// <summary>
        /// "SemiBold" contains "Bold" too and must not pass for it.
        /// </summary>
        public bool IsBold => IsStyled("Bold") && !IsStyled("Semi");
        public bool IsSlanted => IsStyled("Italic") || IsStyled("Oblique");

        public bool IsCalled(string name) =>
            new[] { Family, FullName, System.IO.Path.GetFileNameWithoutExtension(Path) }.Contains(name, StringComparer.OrdinalIgnoreCase);

        private bool IsStyled(string word) => Style.Contains(word, StringComparison.OrdinalIgnoreCase);
    }

    /// <summary>
    /// Holds null as well, so that a family the system lacks is searched for only once.
    /// </summary>
    private static readonly Dictionary<(string, bool), Face?> Opened = [];
    private static readonly ConcurrentDictionary<string, Entry[]> Read = [];
    private static string[]? _files;
    private static bool _allRead;

    /// <summary>The upright face of a family, the bold one where wanted and there; null when the system lacks the family.</summary>
    public static Face? Find(string family, bool bold)
    {
        if (Opened.TryGetValue((family, bold), out Face? face))
            return face;
        Entry? entry = Choose(family, bold);
        // The face is told its real weight, not the wanted one, so that Font can embolden a
        // regular face that stands in for a bold one.
        return Opened[(family, bold)] = entry == null ? null : FileFace.Open(entry.Path, entry.Index, entry.IsBold);
    }

    private static Entry? Choose(string family, bool bold)
    {
        _files ??= List();
        string plain = Plain(family);
        // "Segoe UI" becomes "segoeui", which segoeuib.ttf contains. Any upright match ends the
        // search here, even one of the other weight.
        if (!_allRead && Best(_files.Where(file => Plain(Path.GetFileNameWithoutExtension(file)).Contains(plain)), family, bold) is { } near)
            return near;
        // Only fills Read; the results are picked up by the call of Best below.
        if (!_allRead)
            Parallel.ForEach(_files, file => NamesIn(file));
        _allRead = true;
        return Best(_files, family, bold);
    }

    /// <summary>
    /// False sorts before true, so each key puts the entries that meet it first: the wanted weight,
    /// then an ordinary style, then a .ttf file. The path settles ties, so that the choice doesn't
    /// depend on the order of the folders.
    /// </summary>
    private static Entry? Best(IEnumerable<string> files, string family, bool bold) =>
        files.SelectMany(NamesIn).Where(entry => entry.IsCalled(family) && !entry.IsSlanted)
            .OrderBy(entry => entry.IsBold != bold)
            .ThenBy(entry => entry.Style is not ("Regular" or "Book" or "Medium" or "Bold"))
            .ThenBy(entry => !entry.Path.EndsWith(".ttf", StringComparison.OrdinalIgnoreCase))
            .ThenBy(entry => entry.Path, StringComparer.Ordinal).FirstOrDefault();

    private static string Plain(string name) => string.Concat(name.Where(char.IsLetterOrDigit)).ToLowerInvariant();

    private static string[] List()
    {
        EnumerationOptions everything = new() { RecurseSubdirectories = true, IgnoreInaccessible = true, MaxRecursionDepth = 6 };
        // Folders that don't exist are left out first, since listing them would throw.
        return Folders().Where(Directory.Exists).SelectMany(folder => Directory.EnumerateFiles(folder, "*", everything))
            .Where(file => Path.GetExtension(file).ToLowerInvariant() is ".ttf" or ".otf" or ".ttc").Distinct().ToArray();
    }

    private static IEnumerable<string> Folders()
    {
        string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        if (OperatingSystem.IsWindows())
            return [Environment.GetFolderPath(Environment.SpecialFolder.Fonts),
                Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Microsoft", "Windows", "Fonts")];
        if (OperatingSystem.IsMacOS())
            return ["/System/Library/Fonts", "/Library/Fonts", Path.Combine(home, "Library/Fonts")];
        return ["/usr/share/fonts", "/usr/local/share/fonts", Path.Combine(home, ".local/share/fonts"), Path.Combine(home, ".fonts")];
    }

    /// <summary>
    /// Reads without a buffer, so that only the few parts asked for are fetched. A file that fails
    /// gives an empty array, which is kept like any other result, so it isn't tried again.
    /// </summary>
    private static Entry[] NamesIn(string file) => Read.GetOrAdd(file, static path =>
    {
        try
        {
            using FileStream stream = new(path, FileMode.Open, FileAccess.Read, FileShare.Read, bufferSize: 0);
            byte[] head = Bytes(stream, 0, 12);
            // A collection starts with this tag and lists the offsets of its faces from byte 12
            // on; any other file is one face at offset 0.
            if (!head.AsSpan(0, 4).SequenceEqual("ttcf"u8))
                return [NamesAt(stream, path, 0, 0)];
            // The limit keeps a damaged count from asking for a huge list.
            int count = Math.Min(Int(head, 8), 64);
            byte[] offsets = Bytes(stream, 12, count * 4);
            return Enumerable.Range(0, count).Select(i => NamesAt(stream, path, i, Int(offsets, i * 4))).ToArray();
        }
        catch (Exception)
        {
            return []; // whatever is wrong with a file of the system, the game can do without it
        }
    });

    private static Entry NamesAt(FileStream stream, string path, int index, int offset)
    {
        int tables = Short(Bytes(stream, offset + 4, 2), 0);
        // The table directory follows a header of 12 bytes. Each record has 16 bytes: the tag, a
        // checksum, the offset at 8 and the length at 12.
        byte[] directory = Bytes(stream, offset + 12, tables * 16);
        for (int i = 0; i < tables; i++)
        {
            if (!directory.AsSpan(i * 16, 4).SequenceEqual("name"u8))
                continue;
            // Table offsets count from the start of the file, in a collection too, so the face's
            // own offset isn't added.
            byte[] names = Bytes(stream, Int(directory, i * 16 + 8), Math.Min(Int(directory, i * 16 + 12), 1 << 20));
            return new Entry(path, index, Name(names, 1), Name(names, 2), Name(names, 4));
        }
        // Without a name table the face can still be found by its file name.
        return new Entry(path, index, "", "", "");
    }

    /// <summary>One of the names in a name table, in English where there are several languages.</summary>
    private static string Name(byte[] table, int wanted)
    {
        int count = Short(table, 2), texts = Short(table, 4);
        string found = "";
        for (int i = 0; i < count; i++)
        {
            // Records of 12 bytes follow a header of 6: platform, encoding, language, kind of
            // name, length and offset, two bytes each.
            int at = 6 + i * 12;
            int platform = Short(table, at), language = Short(table, at + 4);
            if (Short(table, at + 6) != wanted)
                continue;
            ReadOnlySpan<byte> text = table.AsSpan(texts + Short(table, at + 10), Short(table, at + 8));
            // Platform 1 is the old Macintosh one with a byte a character; the others hold UTF-16,
            // high byte first.
            string name = platform == 1 ? Encoding.Latin1.GetString(text) : Encoding.BigEndianUnicode.GetString(text);
            // The first name found stands until one in American English for Windows (0x409)
            // replaces it.
            if (found.Length == 0 || platform == 3 && language == 0x409)
                found = name;
        }
        return found;
    }

    /// <summary>
    /// Throws when the file ends too early or the offset is negative; NamesIn catches it.
    /// </summary>
    private static byte[] Bytes(FileStream stream, long offset, int count)
    {
        byte[] bytes = new byte[count];
        stream.Position = offset;
        stream.ReadExactly(bytes);
        return bytes;
    }

    /// <summary>
    /// Font files store numbers with the high byte first, whatever the machine does.
    /// </summary>
    private static int Short(byte[] bytes, int at) => BinaryPrimitives.ReadUInt16BigEndian(bytes.AsSpan(at));
    private static int Int(byte[] bytes, int at) => BinaryPrimitives.ReadInt32BigEndian(bytes.AsSpan(at));
}
