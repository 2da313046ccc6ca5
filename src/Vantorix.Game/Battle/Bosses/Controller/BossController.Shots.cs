namespace Vantorix.Game;

// Chooses the next shot. Each phase draws from a bag, so that every shot is used once before any is repeated.
public partial class BossController
{
    /// <summary>Number of shots in each phase. Shot 0 is the main one, played between the others.</summary>
    public List<int> ShotCountByPhase = [1, 1, 1];

    // By phase and shot, counted in bags: how many the shot misses before its first appearance, how many it can appear
    // in (0 for no limit), and how many it misses before each appearance.
    public List<NumberList> BagsBeforeFirstUse = [];
    public List<NumberList> MaxUses = [];
    public List<NumberList> BagsBetweenUses = [];
    public List<List<int>> BagsUntilNextUse = [];

    public bool IsShotOrderRandom = true;

    /// <summary>Chance to end the main shot early, after each of its rounds.</summary>
    public float MainShotEndChance = 0.25f;

    /// <summary>Whether the main shot has to be started again for each of its rounds.</summary>
    public bool ShouldRestartMainShot;

    /// <summary>
    /// Raised before a shot is drawn. Listeners may remove shots from <see cref="DrawableShots"/>.
    /// </summary>
    public Signal OnFilterShots { get; } = new();

    /// <summary>Whether a shot removed by a listener is gone until the next bag, and not just for one draw.</summary>
    public bool ShouldKeepShotsFiltered = true;

    public List<List<int>> AvailableShotsByPhase = [];
    public readonly List<List<int>> BlockedShotsByPhase = [];
    public List<int> ShotBag = [];
    public List<int> DrawableShots = [];
    public List<int> UsedUpShots = [];
    public int CurrentShot;
    public int MainShotRounds;
    public string CurrentShotState = "";

    void ResetBagsUntilNextUse() => BagsUntilNextUse = [.. BagsBetweenUses.Select(static gaps => gaps.Values.ToList())];

    public void CreateBlockedShotLists()
    {
        while (BlockedShotsByPhase.Count < ShotCountByPhase.Count)
            BlockedShotsByPhase.Add([]);
    }

    /// <summary>Fills a new bag for the current phase.</summary>
    public void FillShotBag()
    {
        UsedUpShots.Clear();
        ShotBag = [];
        if (CurrentPhase >= AvailableShotsByPhase.Count)
            return;
        foreach (int shot in AvailableShotsByPhase[CurrentPhase])
        {
            if (shot != 0 && CountBagAndCheckDue(shot))
                ShotBag.Add(shot);
        }
        AvailableShotsByPhase[CurrentPhase].RemoveAll(UsedUpShots.Contains);
        RemoveBlockedShots();
    }

    bool CountBagAndCheckDue(int shot)
    {
        // Each call counts down, so both have to be made.
        bool isInGap = CountDownGap(shot);
        bool isDelayed = CountDown(BagsBeforeFirstUse, shot) != null;
        if (isInGap || isDelayed)
            return false;
        if (CountDown(MaxUses, shot) == 0)
            UsedUpShots.Add(shot);
        return !IsBlockedBySpawner(shot);
    }

    /// <summary>Whether the shot has to wait until the ships of the boss's spawner are destroyed.</summary>
    bool IsBlockedBySpawner(int shot) =>
        MainSpawner is { SkippedPhaseAndShot: [var phase, var blockedShot] }
        && phase == CurrentPhase
        && blockedShot == shot
        && MainSpawner.CountAliveShips() > 0;

    bool CountDownGap(int shot)
    {
        if (CurrentPhase >= BagsBetweenUses.Count || shot >= BagsBetweenUses[CurrentPhase].Values.Count)
            return false;
        List<int> gaps = BagsUntilNextUse[CurrentPhase];
        if (gaps[shot] < 1)
        {
            gaps[shot] = BagsBetweenUses[CurrentPhase].Values[shot];
            return false;
        }
        gaps[shot]--;
        return true;
    }

    /// <summary>Decrements a shot's counter and returns the rest; null if the counter is unset or used up.</summary>
    int? CountDown(List<NumberList> counts, int shot)
    {
        if (
            CurrentPhase >= counts.Count
            || shot >= counts[CurrentPhase].Values.Count
            || counts[CurrentPhase].Values[shot] < 1
        )
            return null;
        return --counts[CurrentPhase].Values[shot];
    }

    public void RemoveBlockedShots()
    {
        if (CurrentPhase < BlockedShotsByPhase.Count)
            ShotBag.RemoveAll(BlockedShotsByPhase[CurrentPhase].Contains);
    }

    /// <summary>Draws a shot from the bag; -1 if none is available.</summary>
    public int DrawShot()
    {
        if (ShotBag.Count == 0)
            FillShotBag();
        DrawableShots = ShouldKeepShotsFiltered ? ShotBag : [.. ShotBag];
        OnFilterShots.Raise();
        if (DrawableShots.Count == 0)
            return -1;
        int index = IsShotOrderRandom
            ? GameRandom.Range(0, DrawableShots.Count)
            : (DrawableShots.IndexOf(CurrentShot) + 1) % DrawableShots.Count;
        int shot = DrawableShots[index];
        ShotBag.Remove(shot);
        return shot;
    }

    /// <summary>Plays a shot. A negative index draws one from the bag.</summary>
    public void PlayShot(int typeIndex, string postFix)
    {
        if (!CanSwitchShots || TrySendTrap())
            return;
        if (typeIndex < 0)
            typeIndex = DrawShot();
        if (typeIndex < 0)
            return;
        CurrentShot = typeIndex;
        CurrentShotState = $"P{CurrentPhase}_S{typeIndex}{postFix}";
        BodyAnimator?.Play(CurrentShotState);
        if (typeIndex > 0 && BattleManager.State != BattleManager.BattleState.ShipLost)
            PlayVoice(SwitchSoundSource, SwitchSound);
    }

    public void PlayShotEndState()
    {
        string clip = CurrentClipName;
        if (clip.Contains("_S") && !clip.Contains("_S0") && CurrentShotState != "")
            BodyAnimator!.Play(CurrentShotState + "_Out");
        mover?.EndLeap();
    }

    public void StopAllGuns()
    {
        foreach (ShotController gun in AllGuns)
            gun.StopShooting();
    }

    /// <summary>Cancels running shots that end with an animation of their own.</summary>
    public void CancelAnimatedShots()
    {
        foreach (BaseShot shot in AllShots)
        {
            if (shot.IsAlive() && shot.IsPatternRunning && shot.Animator != null && shot.FinishedAnimation != "")
                shot.CancelShot();
        }
    }

    public void DisableAllShots()
    {
        foreach (BaseShot shot in AllShots)
        {
            if (!shot.IsAlive())
                continue;
            shot.StopAllRoutines();
            shot.Enabled = false;
        }
    }

    public void DisableMovement()
    {
        if (mover != null)
            mover.Enabled = false;
        if (turner != null)
            turner.Enabled = false;
    }
}
