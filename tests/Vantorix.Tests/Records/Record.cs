namespace Vantorix.Tests;

/// <summary>
/// Compares how the game behaves with the text files in tests/records. "./test --record" writes them anew.
/// </summary>
sealed class Record(string folder)
{
    const int MaxShownDifferences = 30;

    /// <summary>Stands between the values of a line, each of which is compared on its own.</summary>
    public const string Separator = "  ";

    public static readonly DateTime Noon = new(2027, 2, 3, 12, 0, 0, DateTimeKind.Utc);

    public static readonly bool IsRecording = Environment.GetEnvironmentVariable("VANTORIX_RECORD") == "1";

    readonly HashSet<string> names = [];
    readonly List<string> differences = [];

    public static string GetFile(string folder, string name) =>
        Path.GetFullPath(Path.Combine(DriveTests.Folder, "..", "records", folder, name + ".txt"));

    /// <summary>
    /// Starts the game for a typical player of a campaign level, with the same date, language and random numbers on each
    /// machine.
    /// </summary>
    /// <param name="level">0 leaves the player as he is when he starts the game for the first time.</param>
    public static void BeginGame(int level, DateTime? now = null)
    {
        DateTime time = now ?? Noon;
        TestProfile.Begin(() => time);
        // Some screens depend on the id, which is random otherwise.
        CurrentPlayer.LoginId = "pilot";
        LocalizationManager.Instance.ChangeLanguage(LanguageSetting.English);
        GameRandom.Seed(0);
        if (level > 0)
            TypicalPlayers.SetUpPlayer(level);
        ProgressStore.SetPlayerName("Pilot");
        // The time that has passed since the process started must not count.
        QuestManager.Instance.CreditedSeconds = int.MaxValue;
    }

    /// <summary>Writes the lines to a file, or compares them with it. Does nothing if there was one of that name.</summary>
    public void Add(string name, IReadOnlyList<string> lines)
    {
        if (!names.Add(name))
            return;
        string file = GetFile(folder, name);
        if (IsRecording)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, string.Join('\n', lines) + "\n");
        }
        else if (!File.Exists(file))
            differences.Add($"{name}: not recorded yet");
        else if (FindDifference(File.ReadAllLines(file), lines) is { } difference)
            differences.Add(name + difference);
    }

    /// <summary>Finds files whose screen or battle no longer exists. While recording, it deletes them.</summary>
    public void CheckLeftovers(IEnumerable<string> existingNames)
    {
        string[] existing = [.. existingNames.Select(name => GetFile(folder, name))];
        foreach (string file in Directory.GetFiles(Path.GetDirectoryName(existing[0])!).Except(existing))
        {
            if (IsRecording)
                File.Delete(file);
            else
                differences.Add($"{Path.GetFileNameWithoutExtension(file)}: no longer exists");
        }
    }

    /// <summary>
    /// Describes the first difference in one line, beginning with the value at the start of the line if it is the same.
    /// Returns null if there is none.
    /// </summary>
    static string? FindDifference(string[] recorded, IReadOnlyList<string> lines)
    {
        for (int i = 0; i < Math.Max(recorded.Length, lines.Count); i++)
        {
            string[] before = (recorded.ElementAtOrDefault(i) ?? "").Split(Separator);
            string[] now = (lines.ElementAtOrDefault(i) ?? "").Split(Separator);
            if (before.SequenceEqual(now))
                continue;
            string place = now[0] == before[0] ? ", " + now[0] : "";
            return $"{place}: {JoinExcept(now, before)} instead of {JoinExcept(before, now)}";
        }
        return null;
    }

    /// <summary>Joins the values that the others lack, or all if only their order or number differs.</summary>
    static string JoinExcept(string[] all, string[] others)
    {
        string[] left = all.ToHashSet().SetEquals(others) ? all : [.. all.Except(others)];
        return left is [] or [""] ? "nothing" : string.Join(Separator, left);
    }

    /// <summary>Fails if anything has changed, and says what.</summary>
    public void AssertUnchanged() =>
        Assert.True(
            differences.Count == 0,
            $"""
            {string.Join('\n', differences.Take(MaxShownDifferences))}
            The game behaves differently in {differences.Count} places. If that is meant, run ./test --record; git diff then shows all of it.
            """
        );
}
