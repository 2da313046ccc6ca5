using System.Collections;
using System.Diagnostics;

namespace Vantorix.Game;

/// <summary>
/// All entries of the home screen, one static field each: <c>public static readonly HomeEntry Clan = new("home_clan",
/// "icons/clan", HomePlace.Bottom, 50) { Level = 21, Scene = "ClanHome" };</c>
/// </summary>
public static partial class HomeEntries
{
    /// <summary>An explicit static constructor guarantees that every entry has its name before it is used.</summary>
    static HomeEntries() => All = Find();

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
        foreach (HomeEntry way in All.Where(static way => way.Scene.Length > 0 && way.Scene == Scenes.Active))
            way.MarkSeen();
    }

    /// <summary>Sorted by their order on the screen.</summary>
    public static IReadOnlyList<HomeEntry> All { get; }

    /// <summary>The campaign level to play next.</summary>
    public static int Level => Math.Max(1, DecodeData.Get(GAMESTATE.LEVEL));

    /// <summary>Returns how many buttons an area can hold. The others are listed behind "More".</summary>
    public static int MaxButtons(HomePlace place) =>
        place switch
        {
            HomePlace.Top => 1,
            HomePlace.Middle => 2,
            HomePlace.Bottom => 5,
            _ => 3,
        };

    /// <summary>
    /// Evaluates all entries once, spread over several frames: the first call of a feature is the slowest, and all of
    /// them at once would freeze the home screen. Does not change what counts as seen, because some entries do not know
    /// their news before the home screen is loaded.
    /// </summary>
    public static IEnumerator WarmUp()
    {
        TimeSpan budget = TimeSpan.FromMilliseconds(8);
        long begun = Stopwatch.GetTimestamp();
        foreach (HomeEntry way in All)
        {
            Guard.Run(() => _ = way.IsNeeded() && way.IsOpen && way.NewsCount() > 0);
            if (Stopwatch.GetElapsedTime(begun) < budget)
                continue;
            yield return null;
            begun = Stopwatch.GetTimestamp();
        }
    }

    static HomeEntry[] Find()
    {
        List<HomeEntry> found = [];
        foreach ((string name, HomeEntry way) in NamedRows.Of<HomeEntry>(typeof(HomeEntries)))
        {
            way.Name = name;
            found.Add(way);
        }
        return [.. found.OrderBy(static way => way.Order).ThenBy(static way => way.Name, StringComparer.Ordinal)];
    }

    /// <summary>Returns the mistakes in the entries, for the data check.</summary>
    public static IEnumerable<string> Mistakes()
    {
        foreach (HomeEntry way in All)
        {
            if (!Sprite.Exists(way.Picture))
                yield return $"HomeEntries.{way.Name}: there is no sprite \"{way.Picture}\"";
            if (way.Scene != "" && !Scenes.Exists(way.Scene))
                yield return $"HomeEntries.{way.Name}: there is no scene \"{way.Scene}\"";
            if (Localize(way.Text) == LocalizationManager.missingTextString)
                yield return $"HomeEntries.{way.Name}: there is no text \"{way.Text}\"";
            if (way.AnnounceLevel > 1 && Localize(way.AboutKey) == LocalizationManager.missingTextString)
                yield return $"HomeEntries.{way.Name}: its announcement needs the missing text \"{way.AboutKey}\"";
        }
        foreach (
            IGrouping<int, HomeEntry> same in All.Where(static way => way.AnnounceLevel > 1)
                .GroupBy(static way => way.AnnounceLevel)
                .Where(static g => g.Count() > 1)
        )
            yield return $"HomeEntries: level {same.Key} announces more than one feature: {string.Join(", ", same.Select(static way => way.Name))}";
    }
}
