using System.Collections;

namespace Vantorix.Game;

/// <summary>A popup that gave way to another scene is there again for who comes straight back, however many such steps he went.</summary>
static class WayBack
{
    sealed record Way(string From, string To, Action Again, Way? Before);

    const string Home = "Home";

    /// <summary>Screens that stand without what led there: a battle, or a room that waits for one, does not.</summary>
    static readonly string[] Lasting =
        [Home, "Upgrade", "ChoseLevel", "DailyTask", "DailyChallenge", "Tournament", "Card", "EndLessChose", "Event", "ClanHome", "BossClan", "ClanTour", "BossWorldLoopy", "UniverseXHome", "NewLeaderBoard"];

    static Way? left;

    /// <summary>It is about to come: nothing else opens by itself.</summary>
    public static bool IsDue { get; private set; }

    /// <summary>Where the player was before, if a popup or a task has led him here.</summary>
    public static string? Scene => left is { } way && way.To == Scenes.Active ? way.From : null;

    /// <summary>Out of a screen to which many ways lead.</summary>
    public static bool Go()
    {
        WaitScene.LoadScene(Scene ?? Home);
        return true;
    }

    static WayBack() => World.OnReset(static () => (left, IsDue) = (null, false));

    /// <summary>All ways begin at home. A scene that loads anew is no step.</summary>
    internal static void Keep(Action again)
    {
        (string here, string next) = (Scenes.Active, WaitScene.nameSceneNext);
        if (next != here)
            left = Lasting.Contains(here) ? new(here, next, again, here != Home && left?.To == here ? left : null) : null;
    }

    public static void Register() => Scenes.Loaded += static scene =>
    {
        IsDue = false;
        if (left is not { } way || scene == way.To)
            return;
        left = scene == way.From ? way.Before : null;
        if (scene != way.From || HomeErrand.IsWaiting)
            return;
        IsDue = true;
        MGRoutineHost.StartCor(Open(scene, way.Again));
    };

    static IEnumerator Open(string scene, Action again)
    {
        yield return Wait.Until(static () => !WaitScene.isLoading);
        if (!IsDue || Scenes.Active != scene)
            yield break;
        IsDue = false;
        if (PopupManager.IsScreenFree)
            again();
    }
}
