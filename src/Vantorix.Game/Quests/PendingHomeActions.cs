using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Some screens send the player home to open something there, such as the lucky wheel. This class opens it as soon as
/// nothing else is in the way.
/// </summary>
static class PendingHomeActions
{
    /// <summary>Whether the request has been read, and waits for the home screen to be idle.</summary>
    static bool isOpenPending;

    /// <summary>Whether something is still to be opened. Other news then waits for the next visit.</summary>
    public static bool IsWaiting => isOpenPending || RequestedAction != null;

    static PendingHomeActions() => World.OnReset(static () => isOpenPending = false);

    public static void Register() =>
        Scenes.Loaded += static scene =>
        {
            if (scene == "Home" && RequestedAction is { } open)
                RoutineHost.Run(OpenWhenIdle(open));
            if (RewardPopup.HasInstance)
                RewardPopup.Instance.ShouldOpenEventAtHome = false;
        };

    /// <summary>What another screen has requested; null if there is nothing.</summary>
    static Action? RequestedAction
    {
        get
        {
            if (RewardPopup.HasInstance && RewardPopup.Instance.ShouldOpenEventAtHome)
                return EventScreen.Enter;
            if (NextScreen.ShouldOpenWheel)
                return GachaPopup.Show;
            if (NextScreen.ShouldReturnToMiniBosses)
                return static () => MiniBossPopup.Instance.Show();
            return null;
        }
    }

    static IEnumerator OpenWhenIdle(Action open)
    {
        isOpenPending = true;
        yield return Wait.Until(static () => Scenes.ActiveName != "Home" || HomeScreen.Instance.IsIdle);
        isOpenPending = false;
        if (Scenes.ActiveName == "Home")
            open();
    }
}
