using System.Collections;

namespace Vantorix.Game;

/// <summary>Opens what another screen has sent the player home for, as soon as nothing else is in the way.</summary>
static class PendingHomeActions
{
    static readonly (Func<bool> IsRequested, Action Open)[] Actions =
    [
        (static () => UIRewardAll.hasInstance && UIRewardAll.instance.isGoEvent, EventScreen.Enter),
        (
            static () =>
                NewQuestManager.instance is { } quests && (quests.isGoChest || quests.isGoSpin || quests.isGoMatrix),
            SpinController.Show
        ),
        (static () => ItemManager.isBackMiniBoss, static () => UIMiniBosses.Instance.Show()),
    ];

    static bool isOpenPending;

    /// <summary>Whether something is still to be opened. Other news then waits for the next visit.</summary>
    public static bool IsWaiting => isOpenPending || Array.Exists(Actions, static action => action.IsRequested());

    static PendingHomeActions() => World.OnReset(static () => isOpenPending = false);

    public static void Register() =>
        Scenes.Loaded += static scene =>
        {
            if (scene == "Home" && Array.Find(Actions, static action => action.IsRequested()) is { Open: { } open })
                MGRoutineHost.StartCor(Run(open));
            if (UIRewardAll.hasInstance)
                UIRewardAll.instance.isGoEvent = false;
        };

    static IEnumerator Run(Action open)
    {
        isOpenPending = true;
        yield return Wait.Until(static () => Scenes.Active != "Home" || HomeController.Instance.IsIdle);
        isOpenPending = false;
        if (Scenes.Active == "Home")
            open();
    }
}
