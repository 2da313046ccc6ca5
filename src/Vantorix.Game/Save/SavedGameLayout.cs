using System.Globalization;
using System.Text.RegularExpressions;

namespace Vantorix.Game;

/// <summary>
/// The structure of a saved game, as listed in data/Tables/SaveRecord.txt. Each row of the table describes a member of
/// the saved game, and where the local store keeps its values. "dailyGiftClaimedDay int dailyGiftClaimedDay" is a
/// member with one number. "xBestTimeDC text X_Chapter_Best_Time{0-7}" is a list of eight texts, each of which has a
/// key of its own.
/// </summary>
static partial class SavedGameLayout
{
    const string TablePath = "Tables/SaveRecord";
    const string DeviceKeysPrefix = "device keys ";
    const string WonMembersPrefix = "won members ";
    const string WonKeysPrefix = "won keys ";
    const string NoKey = "-";

    /// <summary>One member of a saved game.</summary>
    /// <param name="Pattern">
    /// The key in the local store. Braces stand for several keys, or for the name of an event.
    /// </param>
    public sealed record Row(string Name, Type Kind, string Pattern, string Default)
    {
        /// <summary>All keys of the pattern. Null if they depend on which events are running.</summary>
        readonly string[]? keys =
            Pattern == NoKey ? []
            : IsEventPattern(Pattern) ? null
            : [.. ExpandPattern(Pattern)];

        /// <summary>
        /// Whether the member is a list: its pattern contains braces that do not stand for the name of an event.
        /// </summary>
        public bool IsList { get; } =
            EventNamePattern()
                .Replace(Pattern, static match => IsEventPattern(match.Value) ? "" : match.Value)
                .Contains('{');

        public bool DependsOnEvent => keys == null;

        /// <summary>The keys in the local store while the current events are running.</summary>
        public string[] StoreKeys => keys ?? GetKeys(GetCurrentEventNames());

        /// <summary>Returns the keys in the local store while these events are running.</summary>
        public string[] GetKeys(IReadOnlyDictionary<string, string> eventNames)
        {
            if (keys != null)
                return keys;
            string pattern = EventNamePattern()
                .Replace(Pattern, match => eventNames.GetValueOrDefault(match.Groups[1].Value, match.Value));
            return [.. ExpandPattern(pattern)];
        }
    }

    static Row[]? rows;

    // The other lists of the file, which are loaded together with the rows. An entry may end with * to match any
    // ending.
    static string[] deviceKeys = [];
    static string[] wonMembers = [];
    static string[] wonKeys = [];

    public static Row[] Rows => rows ??= LoadRows();

    /// <summary>Returns whether the key belongs to this device and means nothing on another.</summary>
    public static bool IsDeviceKey(string key)
    {
        _ = Rows; // Loads the list.
        return ListContains(deviceKeys, key);
    }

    /// <summary>The members that show what the player has won.</summary>
    public static IEnumerable<Row> WonRows => Rows.Where(static row => ListContains(wonMembers, row.Name));

    /// <summary>Returns whether a value without a member shows what the player has won.</summary>
    public static bool IsWonKey(string key) => ListContains(wonKeys, key);

    public static IEnumerable<string> FindErrors()
    {
        HashSet<string> wonStoreKeys = [.. WonRows.SelectMany(static row => row.StoreKeys)];
        return wonMembers
            .Where(static name => !WonRows.Any(row => ListContains([name], row.Name)))
            .Select(static name => $"{TablePath}.txt: there is no member {name}")
            .Concat(
                DroneAndTalentKeys
                    .Where(key => !wonStoreKeys.Contains(key) && !IsWonKey(key))
                    .Select(static key => $"{TablePath}.txt: {key} has to be one of the \"won keys\"")
            );
    }

    /// <summary>The keys of drones and talents. A test checks those of all rewards.</summary>
    static IEnumerable<string> DroneAndTalentKeys =>
        [
            .. Enumerable.Range(1, GameNumbers.DroneCount).Select(static drone => SaveKeys.DroneOwned + drone),
            .. Enumerable.Range(1, GameNumbers.DroneCount).Select(static drone => SaveKeys.DroneLevel + drone),
            .. Enum.GetValues<TalentId>().Select(static talent => SaveKeys.TalentLevel + StoredNames.Get(talent)),
        ];

    /// <summary>Returns whether the list contains the name, or an entry with * that matches it.</summary>
    static bool ListContains(string[] list, string name) =>
        Array.Exists(
            list,
            entry => entry[^1] == '*' ? name.StartsWith(entry[..^1], StringComparison.Ordinal) : name == entry
        );

    static Row[] LoadRows()
    {
        List<Row> parsed = [];
        foreach (string line in (Assets.ReadText(TablePath) ?? "").Split('\n'))
        {
            if (line.StartsWith(DeviceKeysPrefix, StringComparison.Ordinal))
                deviceKeys = SplitWordsAfter(line, DeviceKeysPrefix);
            else if (line.StartsWith(WonMembersPrefix, StringComparison.Ordinal))
                wonMembers = SplitWordsAfter(line, WonMembersPrefix);
            else if (line.StartsWith(WonKeysPrefix, StringComparison.Ordinal))
                wonKeys = SplitWordsAfter(line, WonKeysPrefix);
            else if (line.Length > 0 && line[0] != '#')
                parsed.Add(ParseRow(line));
        }
        return [.. parsed];
    }

    static string[] SplitWordsAfter(string line, string beginning) =>
        line[beginning.Length..].Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Parses "NAME TYPE KEY" or "NAME TYPE KEY = DEFAULT".</summary>
    static Row ParseRow(string line)
    {
        string[] sides = line.Split(" = ");
        string defaultValue = sides.Length > 1 ? sides[1] : "";
        string[] words = sides[0].Split(' ', 3);
        Type kind = words[1] switch
        {
            "int" => typeof(int),
            "float" => typeof(float),
            "bool" => typeof(bool),
            "text" => typeof(string),
            _ => throw new FormatException($"unknown type {words[1]} in \"{line}\""),
        };
        return new Row(words[0], kind, words[2].Trim('"'), defaultValue);
    }

    /// <summary>
    /// Returns whether the first name in braces is that of an event, such as {event} or {INFINITY_STONE}. Other names
    /// are choices of a list.
    /// </summary>
    static bool IsEventPattern(string pattern)
    {
        string name = EventNamePattern().Match(pattern).Groups[1].Value;
        return name is "event" or "version" or "season" || StoredNames.TryParse<MiniEvent>(name, out _);
    }

    /// <summary>
    /// Returns the names of the running events, by the words that stand for them in the patterns. They are saved with
    /// the progress, because another device may not know these events yet, or may load the progress in a later month.
    /// Call this only on the main thread.
    /// </summary>
    public static Dictionary<string, string> GetCurrentEventNames()
    {
        Dictionary<string, string> names = Enum.GetValues<MiniEvent>()
            .ToDictionary(static kind => StoredNames.Get(kind), EventRuns.GetMiniEventName);
        names["event"] = EventRuns.BigEventName;
        names["version"] = ToText(EventRuns.BigEventVersion);
        names["season"] = ToText(BattlePassManager.GetSeasonNumber());
        return names;
    }

    [GeneratedRegex(@"\{([A-Za-z_]+)\}")]
    private static partial Regex EventNamePattern();

    static string ToText(int number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>Returns all keys of a pattern: "A{1-2}{x,y}" stands for A1x, A1y, A2x and A2y.</summary>
    static IEnumerable<string> ExpandPattern(string pattern)
    {
        int open = pattern.IndexOf('{');
        int close = pattern.IndexOf('}');
        if (open < 0)
            return [pattern];
        string beginning = pattern[..open];
        string choices = pattern[(open + 1)..close];
        string end = pattern[(close + 1)..];
        return from choice in choices.Split(',').SelectMany(ExpandRange)
            from expandedEnd in ExpandPattern(end)
            select beginning + choice + expandedEnd;
    }

    /// <summary>Returns the numbers of a range such as "1-10". Anything else is returned as it is.</summary>
    static IEnumerable<string> ExpandRange(string choice)
    {
        if (
            choice.Split('-') is [var from, var to]
            && int.TryParse(from, out int first)
            && int.TryParse(to, out int last)
        )
            return Enumerable.Range(first, last - first + 1).Select(ToText);
        return [choice];
    }
}
