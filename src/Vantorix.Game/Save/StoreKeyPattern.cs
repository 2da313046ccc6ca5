using System.Globalization;
using System.Text.RegularExpressions;

namespace Vantorix.Game;

/// <summary>
/// Describes one or more keys of the local store. A part in braces means one of two things:
/// <list type="bullet">
/// <item>A list of choices, separated by commas. Each results in a key: "A{1-2}{x,y}" stands for A1x, A1y, A2x and
/// A2y.</item>
/// <item>A single word such as {event} or {BOSS_HUNTER}. It stands for the name of the event that is running.</item>
/// </list>
/// </summary>
sealed partial class StoreKeyPattern
{
    /// <summary>The pattern of a value that is computed, and not in the store.</summary>
    const string NoKey = "-";

    readonly string pattern;

    /// <summary>All keys; null if they depend on which events are running.</summary>
    readonly string[]? fixedKeys;

    public StoreKeyPattern(string pattern)
    {
        this.pattern = pattern;
        IsList = EventWord().Replace(pattern, "").Contains('{');
        if (pattern == NoKey)
            fixedKeys = [];
        else if (!EventWord().IsMatch(pattern))
            fixedKeys = [.. ExpandChoices(pattern)];
    }

    /// <summary>Whether the pattern contains a list of choices.</summary>
    public bool IsList { get; }

    public bool DependsOnEvent => fixedKeys == null;

    /// <summary>Returns the keys while the current events are running. Call this only on the main thread.</summary>
    public string[] GetCurrentKeys() => fixedKeys ?? GetKeys(GetCurrentEventNames());

    /// <summary>Returns the keys while these events are running.</summary>
    /// <param name="eventNames">See <see cref="GetCurrentEventNames"/>.</param>
    public string[] GetKeys(IReadOnlyDictionary<string, string> eventNames)
    {
        if (fixedKeys != null)
            return fixedKeys;
        string withNames = EventWord()
            .Replace(pattern, match => eventNames.GetValueOrDefault(match.Groups[1].Value, match.Value));
        return [.. ExpandChoices(withNames)];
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
    private static partial Regex EventWord();

    static string ToText(int number) => number.ToString(CultureInfo.InvariantCulture);

    static IEnumerable<string> ExpandChoices(string pattern)
    {
        int open = pattern.IndexOf('{');
        int close = pattern.IndexOf('}');
        if (open < 0)
            return [pattern];
        string beginning = pattern[..open];
        string choices = pattern[(open + 1)..close];
        string end = pattern[(close + 1)..];
        return from choice in choices.Split(',').SelectMany(ExpandRange)
            from expandedEnd in ExpandChoices(end)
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
