namespace Vantorix.Game;

public enum BattleOutcome
{
    None,
    Won,
    Lost,
    RunOver,
    OutOfTime,
}

/// <summary>
/// Decides how a battle ends, and does so only once. Waves, bosses and the ship just report what happened.
/// </summary>
public partial class GameManager
{
    /// <summary>The outcome of the battle; None while it is undecided.</summary>
    public BattleOutcome Outcome { get; private set; }

    /// <summary>
    /// Whether the player is leaving an unfinished battle, so that the pause dialog cannot open again.
    /// </summary>
    public bool isPlayerLeaving;

    bool isFieldClear;

    /// <summary>Whether all enemies are defeated and the ship is about to leave.</summary>
    public bool isVictory => isFieldClear && state is (State.WaitWin or State.Win);

    /// <summary>
    /// Whether the last enemy is dead or the time is up. From then on, nothing left on the field can hurt the player.
    /// </summary>
    public static bool IsDecided => state is State.WaitWin or State.Win || HasEnded;

    /// <summary>Whether the battle has ended, so that its result is shown or about to be.</summary>
    public static bool HasEnded => hasInstance && Instance.Outcome != BattleOutcome.None;

    /// <summary>Whether a match of two or four players is decided, so that its own result takes over.</summary>
    public static bool IsMatchOver => state is State.WinMulti or State.LoseMulti;

    /// <summary>Whether the ship is lost or has left: nothing fires for the player, and no new wave starts.</summary>
    public static bool IsShipGone => state is State.GameOver or State.Win || IsMatchOver;

    /// <summary>Whether the ship is lost but may still be revived. Pickups stay in place meanwhile.</summary>
    public static bool IsReviveOffered => state == State.GameOver && !HasEnded;

    /// <summary>
    /// Called when there is nothing left to fight. If the ship is lost at that moment, the battle is won once it is
    /// revived.
    /// </summary>
    public void OnFieldCleared()
    {
        isFieldClear = true;
        if (state != State.Playing)
            return;
        state = State.WaitWin;
        LastKillEffect.Play(isBoss: NameBossView.levelBossNow != 0 || bossCampaign || isBossWorld || isClanBoss);
    }

    /// <summary>
    /// Called when the ship is lost. Ignored after the last kill, because a ship that has won can no longer be lost.
    /// </summary>
    public void OnShipLost()
    {
        if (!IsDecided)
            state = State.GameOver;
    }

    /// <summary>Ends the battle when the ship is lost and will not be revived.</summary>
    public void EndLostBattle()
    {
        if (isUniverseX)
            EndRoguelite(BattleOutcome.Lost);
        else
            Screen?.ShowInappPopup(endless ? BattleOutcome.RunOver : BattleOutcome.Lost);
    }

    bool isAbandoned;

    /// <summary>Ends an undecided battle that the player leaves.</summary>
    internal void AbandonBattle()
    {
        if (Outcome != BattleOutcome.None || isAbandoned)
            return;
        isAbandoned = true;
        MGBossController.DestroyBeatenBosses();
        Mode.Abandon(this);
        ShowStageResult();
    }

    /// <summary>
    /// Closing the window costs the player nothing: a decided battle ends at once and pays its full result, and an
    /// undecided one counts as left. Matches are left to the server.
    /// </summary>
    protected override void OnAppQuit()
    {
        if (Mode is not MultiplayerMode)
            EndOnQuit();
        if (ShouldCollectDrops)
            CollectDrops();
    }

    void EndOnQuit()
    {
        MGBossController.DestroyBeatenBosses();
        if (Outcome != BattleOutcome.None)
            ShowStageResult();
        else if (state == State.GameOver)
            EndLostBattle();
        else if (!checkDelay && IsWon)
            Win();
        else
            AbandonBattle();
        if (Outcome != BattleOutcome.None)
            SetExpByTimePlay();
    }

    /// <summary>
    /// Whether the ship collects the remaining drops before it leaves. It does after a win, but also when only the time
    /// is up or an opponent was better.
    /// </summary>
    internal bool ShouldCollectDrops =>
        Outcome == BattleOutcome.Won || (IsDecided && Player.Instance is { isDead: false });

    /// <summary>Collects the remaining drops at once, as the ship would have done before leaving.</summary>
    void CollectDrops()
    {
        foreach (DropItem item in droppingBonuses.OfType<DropItem>().ToArray())
            item.Collect();
    }

    /// <summary>
    /// Whether there is nothing left to fight, even if the last boss is still exploding. An endless run has stages
    /// instead.
    /// </summary>
    internal bool IsWon
    {
        get
        {
            if (isVictory)
                return true;
            if (endless)
                return false;
            return LevelManager.instanceExists
                ? LevelManager.Instance is { IsInLastWave: true, IsWaveBeaten: true }
                : MGBossController.AreBeaten;
        }
    }

    /// <summary>Ends the battle. Returns false if it has already ended.</summary>
    /// <param name="earnsSpin">Whether the battle earns a spin of the bonus wheel; false for a cancelled match.</param>
    bool End(BattleOutcome outcome, bool earnsSpin = true)
    {
        if (Outcome != BattleOutcome.None)
            return false;
        Outcome = outcome;
        TimeScale.Release(SlowMotionOwner);
        // The minigame pays when it ends, and the result has to include that.
        if (MGWhackThemAll.instance is { isGameStarted: true } game)
            game.EndGame();
        UpdateEndingGameProfile(outcome == BattleOutcome.Won);
        if (earnsSpin && !isTrial)
            UISpinEndgame.AddEarnedTurn();
        SpendLoadout();
        return true;
    }

    bool hasSpentLoadout;

    /// <summary>
    /// Runs only once, because boosters for the next battle may already be selected on the result screen when this
    /// scene is unloaded.
    /// </summary>
    void SpendLoadout()
    {
        if (!hasSpentLoadout)
            LoadoutBoosters.ClearSelection();
        hasSpentLoadout = true;
    }
}
