namespace Vantorix.Game;

// In a battle, the bar slides in when the battle is paused or over.
public partial class TopBar
{
    const string HideAnimation = "TopBarUp";
    const string ShowAnimation = "TopBarDown";
    const int FirstQuestLevel = 10;

    /// <summary>Whether this is the bar of a battle.</summary>
    public bool IsInBattle;
    public Animator? BarAnimator;

    bool isShownInBattle;

    /// <summary>
    /// Whether the battle stands still. Everything at the top of the screen then makes room for the bar.
    /// </summary>
    public static bool IsBattleStopped
    {
        get
        {
            bool isRunning =
                ShipDeath.IsPlaying
                || BattleManager.State is BattleState.Playing or BattleState.Starting or BattleState.WaitingForWin;
            return CurrentBattle.IsPaused || !isRunning;
        }
    }

    /// <summary>Shows the bar when the battle stands still, and hides it when the battle continues.</summary>
    void SlideWithBattle()
    {
        if (CurrentBattle.Level == 0 || GameContext.Instance.IsTutorial)
            return;
        // In survival, a player whose ship is lost keeps watching the squad.
        if (SurvivalRace.Current is { Result: null })
            return;
        bool isStopped = IsBattleStopped;
        // The player card needs the full height of the screen.
        bool isWanted = isStopped && !PlayerCardPopup.HasInstance;
        bool isBeginningOrEnding = !isStopped && BattleManager.State != BattleState.Playing;
        if (isWanted == isShownInBattle || isBeginningOrEnding)
            return;
        isShownInBattle = isWanted;
        BarAnimator?.Play(isWanted ? ShowAnimation : HideAnimation);
        BattleScreen.Instance?.SetQuestCounterShown(
            !isStopped && BattleDrops.CanDropQuestItems && ProtectedData.Get(SaveKeys.CampaignLevel) > FirstQuestLevel
        );
    }
}
