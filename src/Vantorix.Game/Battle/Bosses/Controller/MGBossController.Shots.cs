namespace Vantorix.Game;

// Chooses the next shot. Each phase draws from a bag, so that every shot is used once before any is repeated.
public partial class MGBossController
{
    /// <summary>Number of shots in each phase. Shot 0 is the main one, played between the others.</summary>
    public List<int> phaseShots = [1, 1, 1];

    // By phase and shot, counted in bags: how many the shot misses before its first appearance, how many it can appear
    // in (0 for no limit), and how many it misses before each appearance.
    public List<IntList> phaseShotDelay = [];
    public List<IntList> phaseShotLimit = [];
    public List<IntList> phaseShotGap = [];
    public List<List<int>> curPhaseShotGap = [];

    public bool useRandomShot = true;

    /// <summary>Chance to end the main shot early, after each of its rounds.</summary>
    public float switchShotChance = 0.25f;

    /// <summary>Whether the main shot has to be started again for each of its rounds.</summary>
    public bool manualMainShot;

    /// <summary>
    /// Raised before a shot is drawn. Listeners may remove shots from <see cref="extFilteredPhaseShots"/>.
    /// </summary>
    public Signal onFilterPhaseShots { get; } = new();

    /// <summary>Whether a shot removed by a listener is gone until the next bag, and not just for one draw.</summary>
    public bool permaFilterPhaseShots = true;

    public List<List<int>> listPhaseShots = [];
    public readonly List<List<int>> tmpDisabledShots = [];
    public List<int> phaseShotRandom = [];
    public List<int> extFilteredPhaseShots = [];
    public List<int> expiredPhaseShots = [];
    public int currentShotTypeIndex;
    public int mainShotCount;
    public string currentShotTypeName = "";

    void CopyShotGaps() => curPhaseShotGap = [.. phaseShotGap.Select(static gaps => gaps.list.ToList())];

    public void InitTmpDisabledShots()
    {
        while (tmpDisabledShots.Count < phaseShots.Count)
            tmpDisabledShots.Add([]);
    }

    /// <summary>Fills a new bag for the current phase.</summary>
    public void InitPhaseShotRandom()
    {
        expiredPhaseShots.Clear();
        phaseShotRandom = [];
        if (currentPhase >= listPhaseShots.Count)
            return;
        foreach (int shot in listPhaseShots[currentPhase])
        {
            if (shot != 0 && IsDue(shot))
                phaseShotRandom.Add(shot);
        }
        listPhaseShots[currentPhase].RemoveAll(expiredPhaseShots.Contains);
        FilterTmpDisabledShots();
    }

    bool IsDue(int shot)
    {
        // Each call counts down, so both have to be made.
        bool isInGap = IsInGap(shot);
        bool isDelayed = CountDown(phaseShotDelay, shot) != null;
        if (isInGap || isDelayed)
            return false;
        if (CountDown(phaseShotLimit, shot) == 0)
            expiredPhaseShots.Add(shot);
        return !IsBlockedBySpawner(shot);
    }

    /// <summary>Whether the shot has to wait until the ships of the boss's spawner are destroyed.</summary>
    bool IsBlockedBySpawner(int shot) =>
        mainSpawner is { spawnPhaseShot: [var phase, var blockedShot] }
        && phase == currentPhase
        && blockedShot == shot
        && mainSpawner.GetAliveShipCount() > 0;

    bool IsInGap(int shot)
    {
        if (currentPhase >= phaseShotGap.Count || shot >= phaseShotGap[currentPhase].list.Count)
            return false;
        List<int> gaps = curPhaseShotGap[currentPhase];
        if (gaps[shot] < 1)
        {
            gaps[shot] = phaseShotGap[currentPhase].list[shot];
            return false;
        }
        gaps[shot]--;
        return true;
    }

    /// <summary>Decrements a shot's counter and returns the rest; null if the counter is unset or used up.</summary>
    int? CountDown(List<IntList> counts, int shot)
    {
        if (
            currentPhase >= counts.Count
            || shot >= counts[currentPhase].list.Count
            || counts[currentPhase].list[shot] < 1
        )
            return null;
        return --counts[currentPhase].list[shot];
    }

    public void FilterTmpDisabledShots()
    {
        if (currentPhase < tmpDisabledShots.Count)
            phaseShotRandom.RemoveAll(tmpDisabledShots[currentPhase].Contains);
    }

    /// <summary>Draws a shot from the bag; -1 if none is available.</summary>
    public int GetNextShotIndex()
    {
        if (phaseShotRandom.Count == 0)
            InitPhaseShotRandom();
        extFilteredPhaseShots = permaFilterPhaseShots ? phaseShotRandom : [.. phaseShotRandom];
        onFilterPhaseShots.Raise();
        if (extFilteredPhaseShots.Count == 0)
            return -1;
        int index = useRandomShot
            ? Rng.Range(0, extFilteredPhaseShots.Count)
            : (extFilteredPhaseShots.IndexOf(currentShotTypeIndex) + 1) % extFilteredPhaseShots.Count;
        int shot = extFilteredPhaseShots[index];
        phaseShotRandom.Remove(shot);
        return shot;
    }

    /// <summary>Plays a shot. A negative index draws one from the bag.</summary>
    public void SwitchShotType(int typeIndex, string postFix)
    {
        if (!actionsEnabled || TrySendTrap())
            return;
        if (typeIndex < 0)
            typeIndex = GetNextShotIndex();
        if (typeIndex < 0)
            return;
        currentShotTypeIndex = typeIndex;
        currentShotTypeName = $"P{currentPhase}_S{typeIndex}{postFix}";
        anim?.Play(currentShotTypeName);
        if (typeIndex > 0 && GameManager.state != GameManager.State.GameOver)
            PlayVoice(asShotSwitch, acShotSwitch);
    }

    public void PlayShotOutAnim()
    {
        string clip = currentClipName;
        if (clip.Contains("_S") && !clip.Contains("_S0") && currentShotTypeName != "")
            anim!.Play(currentShotTypeName + "_Out");
        mover?.EndLeap();
    }

    public void StopAllShotCtrls()
    {
        foreach (SkarvelShotCtrl gun in allShotCtrls)
            gun.StopShotRoutine();
    }

    /// <summary>Cancels running shots that end with an animation of their own.</summary>
    public void CancelAllDynamicShots()
    {
        foreach (SkarvelBaseShot shot in allShots)
        {
            if (shot.IsAlive() && shot._Shooting && shot.anim != null && shot.finishFiringAnim != "")
                shot.CancelShot();
        }
    }

    public void StopAllWeapons()
    {
        foreach (SkarvelBaseShot shot in allShots)
        {
            if (!shot.IsAlive())
                continue;
            shot.StopAllRoutines();
            shot.Enabled = false;
        }
    }

    public void StopAllMovements()
    {
        if (mover != null)
            mover.Enabled = false;
        if (miniMove != null)
            miniMove.Enabled = false;
    }
}
