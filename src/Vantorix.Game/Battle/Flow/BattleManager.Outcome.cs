namespace Vantorix.Game;

public enum BattleOutcome
{
    None,
    Won,
    Lost,
    RunEnded,
    OutOfTime,
}

/// <summary>
/// Decides how a battle ends, and does so only once. Waves, bosses and the ship just report what happened.
/// </summary>
public partial class BattleManager
{
    // What is true at the end of a battle, step by step:
    //
    // Win      The last boss explodes              IsWon
    //          The ship collects the last drops    IsWon, IsDecided
    //          The result is shown                 IsWon, IsDecided, IsShipGone, HasEnded
    // Loss     A revive is offered                 IsShipGone, IsReviveOffered
    //          The result is shown                 IsShipGone, IsDecided, HasEnded
    // Timeout  The ship leaves                     IsShipGone, IsDecided
    //          The result is shown                 IsShipGone, IsDecided, HasEnded

    /// <summary>The outcome of the battle; None until <see cref="HasEnded"/>.</summary>
    public BattleOutcome Outcome { get; private set; }

    /// <summary>Whether the battle has ended, so that its result is shown or about to be.</summary>
    public static bool HasEnded => HasInstance && Instance.Outcome != BattleOutcome.None;

    /// <summary>
    /// Whether the last enemy is dead or the time is up. From then on, nothing left on the field can hurt the player.
    /// </summary>
    public static bool IsDecided => State is BattleState.WaitingForWin or BattleState.Survived || HasEnded;

    /// <summary>Whether the ship is lost or has left: nothing fires for the player, and no new wave starts.</summary>
    public static bool IsShipGone => State is BattleState.ShipLost or BattleState.Survived || IsMatchOver;

    /// <summary>Whether the ship is lost but may still be revived. Pickups stay in place meanwhile.</summary>
    public static bool IsReviveOffered => State == BattleState.ShipLost && !HasEnded;

    /// <summary>Whether a match of two or four players is decided, so that its own result takes over.</summary>
    public static bool IsMatchOver => State is BattleState.WonMatch or BattleState.LostMatch;

    /// <summary>
    /// Whether there is nothing left to fight, even if the last boss is still exploding. An endless run has stages
    /// instead.
    /// </summary>
    internal bool IsWon
    {
        get
        {
            if (isFieldClear && State is (BattleState.WaitingForWin or BattleState.Survived))
                return true;
            if (Mode.IsEndless)
                return false;
            return LevelManager.HasInstance
                ? LevelManager.Instance is { IsInLastWave: true, IsWaveBeaten: true }
                : BossController.AreAllDefeated;
        }
    }

    /// <summary>
    /// Whether the player is leaving an unfinished battle, so that the pause dialog cannot open again.
    /// </summary>
    public bool IsPlayerLeaving;

    /// <summary>Whether <see cref="OnFieldCleared"/> was called.</summary>
    bool isFieldClear;
    bool isAbandoned;
    bool hasSpentLoadout;

    /// <summary>
    /// Called when there is nothing left to fight. If the ship is lost at that moment, the battle is won once it is
    /// revived.
    /// </summary>
    public void OnFieldCleared()
    {
        isFieldClear = true;
        if (State != BattleState.Playing)
            return;
        State = BattleState.WaitingForWin;
        // Battles without waves consist only of a boss, which is not announced.
        LastKillEffect.Play(isBoss: BossNameView.LastCampaignBoss != 0 || !LevelManager.HasInstance);
    }

    /// <summary>
    /// Called when the ship is lost. Ignored after the last kill, because a ship that has won can no longer be lost.
    /// </summary>
    public void OnShipLost()
    {
        if (!IsDecided)
            State = BattleState.ShipLost;
    }

    /// <summary>Ends the battle when the ship is lost and will not be revived.</summary>
    public void EndLostBattle()
    {
        if (Mode.IsEndless)
            EndlessResult.EndRun();
        else
            RecordLossAndShowResult();
    }

    /// <summary>Ends an undecided battle that the player leaves.</summary>
    internal void EndUnfinishedBattle()
    {
        if (Outcome != BattleOutcome.None || isAbandoned)
            return;
        isAbandoned = true;
        BossController.RemoveDefeatedBosses();
        Mode.SettleUnfinishedBattle(this);
        EndlessResult.PayAndShowStageResult();
    }

    /// <summary>
    /// Called when the window is closed, which costs the player nothing. A decided battle ends at once and pays its
    /// full result. An undecided one ends as if the player had left it through the menu.
    /// </summary>
    protected override void OnQuit()
    {
        EndOnQuit();
        if (ShouldCollectDrops)
            CollectDrops();
    }

    void EndOnQuit()
    {
        BossController.RemoveDefeatedBosses();
        if (Outcome != BattleOutcome.None)
            EndlessResult.PayAndShowStageResult();
        else if (State == BattleState.ShipLost)
            EndLostBattle();
        else if (!IsEnding && IsWon)
            FinishWonBattle();
        else
            EndUnfinishedBattle();
        if (Outcome != BattleOutcome.None)
            Experience.GrantExperience();
    }

    /// <summary>
    /// Whether the ship collects the remaining drops before it leaves. It also does so without a win, if it has
    /// survived.
    /// </summary>
    internal bool ShouldCollectDrops =>
        Outcome == BattleOutcome.Won || (IsDecided && PlayerShip.Instance is { IsDead: false });

    /// <summary>Collects the remaining drops at once, as the ship would have done before leaving.</summary>
    internal static void CollectDrops()
    {
        foreach (RewardDrop item in Battlefield.Pickups.OfType<RewardDrop>().ToArray())
            item.Collect();
    }

    /// <summary>Ends the battle. Returns false if it has already ended.</summary>
    /// <param name="earnsSpin">Whether the battle earns a spin of the bonus wheel; false for a cancelled match.</param>
    internal bool TryEnd(BattleOutcome outcome, bool earnsSpin = true)
    {
        if (Outcome != BattleOutcome.None)
            return false;
        Outcome = outcome;
        SlowMotion.RestoreSpeed();
        // The minigame pays when it ends, and the result has to include that.
        if (WhackGame.Instance is { IsGameStarted: true } game)
            game.EndGame();
        BattleReports.ReportEnd(this, outcome == BattleOutcome.Won);
        if (earnsSpin && !Mode.IsTrial)
            ResultWheelPopup.AddEarnedSpin();
        SpendLoadout();
        return true;
    }

    /// <summary>
    /// Uses up the selected boosters, but only once: when the scene ends, the player may already have selected some for
    /// the next battle.
    /// </summary>
    void SpendLoadout()
    {
        if (!hasSpentLoadout)
            LoadoutBoosters.ClearSelection();
        hasSpentLoadout = true;
    }
}
