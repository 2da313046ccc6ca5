using Microsoft.Data.Sqlite;

namespace Vantorix.Tests;

/// <summary>
/// What a version of the game has left on the disks of a player and of a server: a folder in tests/versions. The texts
/// in it say what players have, and which messages the version understands.
/// </summary>
sealed class EarlierVersion
{
    /// <summary>The id of the player's device.</summary>
    public const string Player = "5f0e7c1d2b3a49688877665544332211";

    /// <summary>Another player, who leads his clan.</summary>
    public const string ClanLeader = "Anna";

    // The account to which he is signed in.
    public const string AccountName = "zoya";
    public const string Password = "open sesame";

    /// <summary>When the files are opened: one hour after the evening on which they were written has begun.</summary>
    public static readonly DateTime Time = Record.Noon.AddHours(1);

    const string SaveFile = "preferences.json";
    const string DeviceFile = "device.json";
    const string DatabaseFile = "vantorix.db";

    static readonly string Root = Path.GetFullPath(Path.Combine(DriveTests.Folder, "..", "versions"));

    readonly string name;
    readonly string folder;

    public EarlierVersion(string name)
    {
        this.name = name;
        folder = Path.Combine(Root, name);
        if (!Directory.Exists(folder))
            VersionRecorder.Record(this);
    }

    /// <summary>"./test --record" adds the current version if it is new.</summary>
    public static TheoryData<string> Names =>
        [
            .. Directory
                .GetDirectories(Root)
                .Select(static folder => Path.GetFileName(folder))
                .Union(Record.IsRecording ? [AppVersion.Text] : []),
        ];

    /// <summary>Returns a new folder with the player's files. The identity of his device is next to it.</summary>
    public string CopyPlayer()
    {
        string copy = Path.Combine(TestProfile.Home, "player-" + Guid.NewGuid().ToString("N"));
        Directory.CreateDirectory(copy);
        File.Copy(Path.Combine(folder, SaveFile), Path.Combine(copy, SaveFile));
        File.Copy(Path.Combine(folder, DeviceFile), copy + ".device");
        return copy;
    }

    public void CopyServer(string target)
    {
        Directory.CreateDirectory(target);
        File.Copy(Path.Combine(folder, DatabaseFile), Path.Combine(target, DatabaseFile));
    }

    /// <summary>Stores the files of a player and of a server.</summary>
    public void Add(string playerFolder, string serverFolder)
    {
        Directory.CreateDirectory(folder);
        File.Copy(Path.Combine(playerFolder, SaveFile), Path.Combine(folder, SaveFile));
        File.Copy(playerFolder + ".device", Path.Combine(folder, DeviceFile));
        using SqliteConnection server = new($"Data Source={Path.Combine(serverFolder, DatabaseFile)};Pooling=False");
        server.Open();
        using SqliteCommand copy = server.CreateCommand();
        copy.CommandText = "VACUUM INTO $file";
        copy.Parameters.AddWithValue("$file", Path.Combine(folder, DatabaseFile));
        copy.ExecuteNonQuery();
    }

    /// <summary>Returns the lines of a text; none while the version is being recorded.</summary>
    public string[] ReadText(string text) =>
        GetTextFile(text) is var file && File.Exists(file) ? File.ReadAllLines(file) : [];

    string GetTextFile(string text) => Path.Combine(folder, text + ".txt");

    /// <summary>
    /// Fails if the lines lack any value that the text of this version has. What is new in them does not matter.
    /// </summary>
    public void AssertNothingIsLost(string text, IReadOnlyList<string> lines)
    {
        if (Record.IsRecording && ReadText(text) is [])
            File.WriteAllLines(GetTextFile(text), lines);
        Dictionary<string, string[]> valuesByTitle = lines
            .Select(static line => line.Split(Record.Separator))
            .ToDictionary(static values => values[0]);
        AssertNoLosses(
            from line in ReadText(text)
            let before = line.Split(Record.Separator)
            let now = valuesByTitle.GetValueOrDefault(before[0], [])
            where before.Except(now).Any()
            select $"{before[0]}: {Join(now.Except(before))} instead of {Join(before.Except(now))}",
            $"If that is meant, or if only a name in the code has changed, correct {text}.txt in tests/versions/{name}."
        );
    }

    static string Join(IEnumerable<string> values) =>
        string.Join(Record.Separator, values) is { Length: > 0 } text ? text : "nothing";

    public void AssertNoLosses(IEnumerable<string> losses, string advice = "")
    {
        string[] all = [.. losses.Distinct()];
        Assert.True(
            all.Length == 0,
            $"""
            Players or servers of version {name} lose this:
            {string.Join('\n', all)}
            Keep readable what that version has stored and sent, or convert it. Never replace its files. {advice}
            """
        );
    }
}
