namespace Vantorix.Game;

// Which shot comes next. Each phase draws from a bag, so that all its shots come round before one comes again.
public partial class MGBossController
{
    /// <summary>Shots of each phase. Shot 0 is the main one, played between the others.</summary>
    public List<int> phaseShots = [1, 1, 1];

    // For each phase and shot, counted in bags: how many it waits before its first one, how many it can be in
    // (0 is no limit), and how many it is left out after each.
    public List<IntList> phaseShotDelay = [], phaseShotLimit = [], phaseShotGap = [];
    public List<List<int>> curPhaseShotGap = [];

    public bool useRandomShot = true;

    /// <summary>The chance to leave the main shot early.</summary>
    public float switchShotChance = 0.25f;

    /// <summary>The main shot is begun anew after each round of it.</summary>
    public bool manualMainShot;

    /// <summary>Listeners may take shots out of <see cref="extFilteredPhaseShots"/> before one is drawn.</summary>
    public Signal onFilterPhaseShots { get; } = new();

    /// <summary>What they take out is out of the whole bag.</summary>
    public bool permaFilterPhaseShots = true;

    public List<List<int>> listPhaseShots = [];
    public readonly List<List<int>> tmpDisabledShots = [];
    public List<int> phaseShotRandom = [], extFilteredPhaseShots = [], expiredPhaseShots = [];
    public int currentShotTypeIndex, mainShotCount;
    public string currentShotTypeName = "";

    void CopyShotGaps() => curPhaseShotGap = [.. phaseShotGap.Select(static gaps => gaps.list.ToList())];

    public void InitTmpDisabledShots()
    {
        while (tmpDisabledShots.Count < phaseShots.Count)
            tmpDisabledShots.Add([]);
    }

    /// <summary>A new bag for the current phase.</summary>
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
        bool isInGap = IsInGap(shot);
        if (CountDown(phaseShotDelay, shot) is >= 0 || isInGap)
            return false;
        if (CountDown(phaseShotLimit, shot) is 0)
            expiredPhaseShots.Add(shot);
        return mainSpawner is not { spawnPhaseShot: [var phase, var held] } spawner || phase != currentPhase || held != shot
            || spawner.GetAliveShipCount() == 0;
    }

    bool IsInGap(int shot)
    {
        if (currentPhase >= phaseShotGap.Count || shot >= phaseShotGap[currentPhase].list.Count)
            return false;
        List<int> left = curPhaseShotGap[currentPhase];
        if (left[shot] < 1)
        {
            left[shot] = phaseShotGap[currentPhase].list[shot];
            return false;
        }
        left[shot]--;
        return true;
    }

    /// <summary>What is left after this bag; none when nothing was.</summary>
    int? CountDown(List<IntList> counts, int shot)
    {
        if (currentPhase >= counts.Count || shot >= counts[currentPhase].list.Count || counts[currentPhase].list[shot] < 1)
            return null;
        return --counts[currentPhase].list[shot];
    }

    public void FilterTmpDisabledShots()
    {
        if (currentPhase < tmpDisabledShots.Count)
            phaseShotRandom.RemoveAll(tmpDisabledShots[currentPhase].Contains);
    }

    /// <summary>-1 when there is nothing to draw.</summary>
    public int GetNextShotIndex()
    {
        if (phaseShotRandom.Count == 0)
            InitPhaseShotRandom();
        extFilteredPhaseShots = permaFilterPhaseShots ? phaseShotRandom : [.. phaseShotRandom];
        onFilterPhaseShots.Raise();
        if (extFilteredPhaseShots.Count == 0)
            return -1;
        int at = useRandomShot
            ? Rng.Range(0, extFilteredPhaseShots.Count)
            : (extFilteredPhaseShots.IndexOf(currentShotTypeIndex) + 1) % extFilteredPhaseShots.Count;
        int shot = extFilteredPhaseShots[at];
        phaseShotRandom.Remove(shot);
        return shot;
    }

    /// <summary>A negative number draws one.</summary>
    public void SwitchShotType(int typeIndex, string postFix)
    {
        if (!actionsEnabled || TakeSkillTurn())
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

    /// <summary>Patterns under way that end with an animation of their own are broken off.</summary>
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
