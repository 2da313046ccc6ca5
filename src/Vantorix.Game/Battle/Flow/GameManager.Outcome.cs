namespace Vantorix.Game;

public enum BattleEnd { None, Won, Lost, RunOver, OutOfTime }

/// <summary>How the battle ends. Waves, bosses and the ship say what happened; here it is decided, once.</summary>
public partial class GameManager
{
    /// <summary>What the battle came to; none while it can still go either way.</summary>
    public BattleEnd Ended { get; private set; }

    /// <summary>The player is on the way out of a battle that has not ended: nothing may hold it any more.</summary>
    public bool isBeingLeft;

    bool isFieldClear;

    /// <summary>Nothing is left to shoot at, and the ship is about to leave.</summary>
    public bool isVictory => isFieldClear && state is (State.WaitWin or State.Win);

    /// <summary>From the last kill or the end of time on: whatever still flies about harms nobody.</summary>
    public static bool IsDecided => state is State.WaitWin or State.Win || HasEnded;

    /// <summary>Its result is there, or comes at once.</summary>
    public static bool HasEnded => hasInstance && Instance.Ended != BattleEnd.None;

    /// <summary>A match against others, of two or of four, is decided: its result takes over.</summary>
    public static bool IsMatchOver => state is State.WinMulti or State.LoseMulti;

    /// <summary>The ship is lost or has left: nobody fires for the player, and no wave comes.</summary>
    public static bool IsAtRest => state is State.GameOver or State.Win || IsMatchOver;

    /// <summary>The ship is lost, but may come back: then it finds all that was there.</summary>
    public static bool IsLifeOffered => state == State.GameOver && !HasEnded;

    /// <summary>Nothing is left to fight. A ship that was lost meanwhile wins once it is revived.</summary>
    public void ClearField()
    {
        isFieldClear = true;
        if (state != State.Playing)
            return;
        state = State.WaitWin;
        LastKill.Celebrate(isBoss: NameBossView.levelBossNow != 0 || bossCampaign || isBossWorld || isClanBoss);
    }

    /// <summary>A ship that has won can no longer be lost.</summary>
    public void LoseShip()
    {
        if (!IsDecided)
            state = State.GameOver;
    }

    /// <summary>The ship is lost, and nobody wants it back.</summary>
    public void GiveUp()
    {
        if (isUniverseX)
            EndRoguelite(BattleEnd.Lost);
        else
            Screen?.ShowInappPopup(endless ? 2 : 0);
    }

    bool isBrokenOff;

    /// <summary>The player turns back while the battle can still go either way.</summary>
    internal void BreakOff()
    {
        if (Ended != BattleEnd.None || isBrokenOff)
            return;
        isBrokenOff = true;
        MGBossController.EndBeaten();
        Mode.BreakOff(this);
        ShowStageResult();
    }

    /// <summary>
    /// A closed window takes nothing. What is decided ends now, with all that its result would have paid; the rest is a way out like any
    /// other. Battles against others are the server's.
    /// </summary>
    protected override void OnAppQuit()
    {
        if (Mode is not SharedSkyMode)
            EndNow();
        if (TakesWhatFalls)
            TakeWhatFalls();
    }

    void EndNow()
    {
        MGBossController.EndBeaten();
        if (Ended != BattleEnd.None)
            ShowStageResult();
        else if (state == State.GameOver)
            GiveUp();
        else if (!checkDelay && IsWon)
            Win();
        else
            BreakOff();
        if (Ended != BattleEnd.None)
            SetExpByTimePlay();
    }

    /// <summary>The ship is about to leave, and takes along what the last ones have dropped. So it does where only the time is up, or a rival was better.</summary>
    internal bool TakesWhatFalls => Ended == BattleEnd.Won || (IsDecided && Player.Instance is { isDead: false });

    /// <summary>The ship would have taken it along.</summary>
    void TakeWhatFalls()
    {
        foreach (DropItem item in droppingBonuses.OfType<DropItem>().ToArray())
            item.Collect();
    }

    /// <summary>Nobody is left to fight, though the last boss may still fall apart. An endless run has stages instead.</summary>
    internal bool IsWon => isVictory || !endless && (LevelManager.instanceExists ? LevelManager.Instance is { IsInLastWave: true, IsWaveBeaten: true } : MGBossController.AreBeaten);

    /// <summary>False for a second end.</summary>
    /// <param name="counts">Not for a match that was called off.</param>
    bool End(BattleEnd how, bool counts = true)
    {
        if (Ended != BattleEnd.None)
            return false;
        Ended = how;
        TimeScale.Release(SlowMotionOwner);
        // It pays at its end, and the result shall tell of that.
        if (MGWhackThemAll.instance is { isGameStarted: true } game)
            game.EndGame();
        UpdateEndingGameProfile(how == BattleEnd.Won);
        if (counts && !isTrial)
            UISpinEndgame.Earn();
        SpendLoadout();
        return true;
    }

    bool hasSpentLoadout;

    /// <summary>Once: what a result offers may already be chosen for the next battle when this one is taken away.</summary>
    void SpendLoadout()
    {
        if (!hasSpentLoadout)
            LoadoutBoosters.Spend();
        hasSpentLoadout = true;
    }
}
