using System.Collections;

namespace Vantorix.Game;

/// <summary>Opens what another screen has sent the player home for, as soon as nothing else is in the way.</summary>
static class PendingHomeActions
{
    static readonly (Func<bool> IsRequested, Action Open)[] Actions =
    [
        (static () => RewardPopup.HasInstance && RewardPopup.Instance.ShouldOpenEvent, EventScreen.Enter),
        (
            static () =>
                QuestManager.Instance is { } quests
                && (quests.ShouldOpenChests || quests.ShouldOpenWheel || quests.ShouldOpenMatrix),
            GachaPopup.Show
        ),
        (static () => PlayerState.ShouldReturnToMiniBosses, static () => MiniBossPopup.Instance.Show()),
    ];

    static bool isOpenPending;

    /// <summary>Whether something is still to be opened. Other news then waits for the next visit.</summary>
    public static bool IsWaiting => isOpenPending || Array.Exists(Actions, static action => action.IsRequested());

    static PendingHomeActions() => World.OnReset(static () => isOpenPending = false);

    public static void Register() =>
        Scenes.Loaded += static scene =>
        {
            if (scene == "Home" && Array.Find(Actions, static action => action.IsRequested()) is { Open: { } open })
                RoutineHost.Run(Run(open));
            if (RewardPopup.HasInstance)
                RewardPopup.Instance.ShouldOpenEvent = false;
        };

    static IEnumerator Run(Action open)
    {
        isOpenPending = true;
        yield return Wait.Until(static () => Scenes.Active != "Home" || HomeScreen.Instance.IsIdle);
        isOpenPending = false;
        if (Scenes.Active == "Home")
            open();
    }
}
