using System.Collections;
using System.Diagnostics;

namespace Vantorix.Game;

/// <summary>
/// All entries of the home screen, one static field each: <c>public static readonly HomeWay Clan = new("home_clan", "icons/clan", HomePlace.Bottom,
/// 50) { Level = 21, Scene = "ClanHome" };</c>
/// </summary>
public static partial class HomeWays
{
    /// <summary>An explicit static constructor guarantees that every entry has its name before it is used.</summary>
    static HomeWays() => All = Find();

    /// <summary>
    /// Marks the entry of a scene as seen when the player leaves that scene, however it was opened, and also when the game is closed.
    /// </summary>
    public static void Register()
    {
        World.OnSceneEnd(MarkSceneSeen);
        World.Quitting += MarkSceneSeen;
    }

    static void MarkSceneSeen()
    {
        foreach (HomeWay way in All.Where(static way => way.Scene.Length > 0 && way.Scene == Scenes.Active))
            way.MarkSeen();
    }

    /// <summary>Sorted by their order on the screen.</summary>
    public static IReadOnlyList<HomeWay> All { get; }

    /// <summary>The campaign level to play next.</summary>
    public static int Level => Math.Max(1, DecodeData.Get(GAMESTATE.LEVEL));

    /// <summary>Returns how many buttons an area can hold. The others are listed behind "More".</summary>
    public static int RoomOf(HomePlace place) => place switch
    {
        HomePlace.Top => 1,
        HomePlace.Middle => 2,
        HomePlace.Bottom => 5,
        _ => 3,
    };

    /// <summary>
    /// Evaluates all entries once, spread over several frames: the first call of a feature is the slowest, and all of them at once would freeze the
    /// home screen. Does not change what counts as seen, because some entries do not know their news before the home screen is loaded.
    /// </summary>
    public static IEnumerator LookAhead()
    {
        TimeSpan budget = TimeSpan.FromMilliseconds(8);
        long begun = Stopwatch.GetTimestamp();
        foreach (HomeWay way in All)
        {
            Guard.Run(() => _ = way.IsWanted() && way.IsOpen && way.News() > 0);
            if (Stopwatch.GetElapsedTime(begun) < budget)
                continue;
            yield return null;
            begun = Stopwatch.GetTimestamp();
        }
    }

    static HomeWay[] Find()
    {
        List<HomeWay> found = [];
        foreach ((string name, HomeWay way) in NamedRows.Of<HomeWay>(typeof(HomeWays)))
        {
            way.Name = name;
            found.Add(way);
        }
        return [.. found.OrderBy(static way => way.Order).ThenBy(static way => way.Name, StringComparer.Ordinal)];
    }

    /// <summary>Returns the mistakes in the entries, for the data check.</summary>
    public static IEnumerable<string> Mistakes()
    {
        foreach (HomeWay way in All)
        {
            if (!Sprite.Exists(way.Picture))
                yield return $"HomeWays.{way.Name}: there is no picture \"{way.Picture}\"";
            if (way.Scene != "" && !Scenes.Exists(way.Scene))
                yield return $"HomeWays.{way.Name}: there is no scene \"{way.Scene}\"";
            if (Say(way.Text) == LocalizationManager.missingTextString)
                yield return $"HomeWays.{way.Name}: there is no text \"{way.Text}\"";
            if (way.Introduced > 1 && Say(way.About) == LocalizationManager.missingTextString)
                yield return $"HomeWays.{way.Name}: it is announced, and there is no text \"{way.About}\"";
        }
        foreach (IGrouping<int, HomeWay> same in All.Where(static way => way.Introduced > 1).GroupBy(static way => way.Introduced).Where(static g => g.Count() > 1))
            yield return $"HomeWays: level {same.Key} introduces more than one thing: {string.Join(", ", same.Select(static way => way.Name))}";
    }
}
