using System.Collections;
using System.Diagnostics;

namespace Vantorix.Game;

/// <summary>
/// All entries of the home screen. Each one is a static field, in a file in the folder of its feature. <see
/// cref="Clan"/> is an example.
/// </summary>
public static partial class HomeEntries
{
    /// <summary>An explicit static constructor guarantees that every entry has its name before it is used.</summary>
    static HomeEntries() => All = FindAll();

    /// <summary>
    /// Marks the entry of a scene as seen when the player leaves that scene, however it was opened, and also when the
    /// game is closed.
    /// </summary>
    public static void Register()
    {
        World.OnSceneEnd(MarkSceneSeen);
        World.Quitting += MarkSceneSeen;
    }

    static void MarkSceneSeen()
    {
        foreach (HomeEntry entry in All)
        {
            if (entry.Scene != "" && entry.Scene == Scenes.ActiveName)
                entry.MarkSeen();
        }
    }

    /// <summary>Sorted by their order on the screen.</summary>
    public static IReadOnlyList<HomeEntry> All { get; }

    /// <summary>The highest open level of the campaign, which decides what is unlocked.</summary>
    public static int HighestOpenLevel => Math.Max(1, ProtectedData.Get(SaveKeys.CampaignLevel));

    /// <summary>Returns how many buttons an area can hold. The others are listed behind "More".</summary>
    public static int GetMaxButtons(HomePlace place) =>
        place switch
        {
            HomePlace.Top => 1,
            HomePlace.Middle => 2,
            HomePlace.Bottom => 5,
            _ => 3,
        };

    /// <summary>
    /// Evaluates all entries once, spread over several frames. The first call of a feature is the slowest, and all of
    /// them at once would freeze the home screen.
    /// </summary>
    public static IEnumerator WarmUp()
    {
        TimeSpan maxTimePerFrame = TimeSpan.FromMilliseconds(8);
        long frameStart = Stopwatch.GetTimestamp();
        foreach (HomeEntry entry in All)
        {
            SafeCall.Run(() => Evaluate(entry));
            if (Stopwatch.GetElapsedTime(frameStart) < maxTimePerFrame)
                continue;
            yield return null;
            frameStart = Stopwatch.GetTimestamp();
        }
    }

    /// <summary>Calls the functions of an entry that the home screen needs, and ignores their results.</summary>
    static void Evaluate(HomeEntry entry)
    {
        // HasRedDot would call them all, but also change what counts as seen. Some entries do not know their news yet.
        if (entry.IsNeeded() && entry.IsUnlocked)
            entry.NewsCount();
    }

    static HomeEntry[] FindAll()
    {
        List<HomeEntry> found = [];
        foreach ((string name, HomeEntry entry) in NamedRows.Read<HomeEntry>(typeof(HomeEntries)))
        {
            entry.Name = name;
            found.Add(entry);
        }
        return
        [
            .. found.OrderBy(static entry => entry.Order).ThenBy(static entry => entry.Name, StringComparer.Ordinal),
        ];
    }

    /// <summary>Returns the mistakes in the entries, for the data check.</summary>
    public static IEnumerable<string> FindErrors()
    {
        foreach (HomeEntry entry in All)
        {
            if (!Sprite.Exists(entry.SpriteName))
                yield return $"HomeEntries.{entry.Name}: there is no sprite \"{entry.SpriteName}\"";
            if (entry.Scene != "" && !Scenes.Exists(entry.Scene))
                yield return $"HomeEntries.{entry.Name}: there is no scene \"{entry.Scene}\"";
            if (Localize(entry.TextKey) == LocalizationManager.MissingText)
                yield return $"HomeEntries.{entry.Name}: there is no text \"{entry.TextKey}\"";
            if (entry.AnnounceLevel > 1 && Localize(entry.DescriptionKey) == LocalizationManager.MissingText)
                yield return $"HomeEntries.{entry.Name}: its announcement needs the missing text \"{entry.DescriptionKey}\"";
        }
        foreach (string error in FindDoubleAnnouncements())
            yield return error;
    }

    /// <summary>Each level can announce only one entry.</summary>
    static IEnumerable<string> FindDoubleAnnouncements()
    {
        ILookup<int, HomeEntry> entriesByLevel = All.Where(static entry => entry.AnnounceLevel > 1)
            .ToLookup(static entry => entry.AnnounceLevel);
        foreach (IGrouping<int, HomeEntry> entries in entriesByLevel.Where(static entries => entries.Count() > 1))
        {
            int level = entries.Key;
            int nextFreeLevel = level + 1;
            while (entriesByLevel.Contains(nextFreeLevel))
                nextFreeLevel++;
            string names = string.Join(", ", entries.Select(static entry => entry.Name));
            yield return $"HomeEntries: level {level} announces more than one feature: {names}. "
                + $"The next free AnnounceLevel is {nextFreeLevel}";
        }
    }
}
