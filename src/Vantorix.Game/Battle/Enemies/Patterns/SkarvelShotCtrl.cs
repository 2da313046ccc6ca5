using System.Collections;

namespace Vantorix.Game;

/// <summary>One entry in a gun's sequence of shots.</summary>
public class ShotInfo
{
    public SkarvelBaseShot? _ShotObj;
    public float _AfterDelay;
    public string _AnimName = "";
}

/// <summary>Fires a list of shots with delays between them: in order or shuffled, once or endlessly.</summary>
public partial class SkarvelShotCtrl : SkarvelComponent
{
    public List<ShotInfo> _ShotList = [];
    public bool _Loop = true;
    public bool _AtRandom;
    public bool _StartOnCreate = true;
    public float _StartOnCreateDelay = 1;

    /// <summary>Whether the first shot also waits for the path movement of the same object.</summary>
    public bool checkMove;
    public float startDelay;
    public bool canStartWhileShooting = true;

    /// <summary>Delay that replaces the one after every entry; below 0 keeps those.</summary>
    public float globalAfterDelay = -1;

    // Factors on all delays, set by the enemy, its boss and the difficulty.
    public float shotDelayMult = 1;
    public float shotDelayMult_mgboss = 1;
    public float shotDelayMultMult = 1;

    /// <summary>Whether the next shot is held back.</summary>
    public bool isShotRoutinePaused;
    public Animator? anim;
    public bool _Shooting;

    protected override void Wake()
    {
        if (checkMove && Get<EnemyPathMovement>() is { } mover)
            _StartOnCreateDelay += mover.curvePath ? mover.durationMove : mover.delayTimeStart;
    }

    /// <summary>Starts the gun here, because Start does not run again for a pooled object.</summary>
    protected override void OnEnable()
    {
        if (_StartOnCreate)
            StartRoutine(AutoStart());
    }

    protected override void OnDisable()
    {
        _Shooting = false;
        isShotRoutinePaused = false;
    }

    IEnumerator AutoStart()
    {
        // The code that created the gun may still change its settings in this frame.
        yield return null;
        if (!_StartOnCreate)
            yield break;
        if (_StartOnCreateDelay > 0)
            yield return SkarvelUtil.WaitForSeconds(_StartOnCreateDelay);
        StartShotRoutine();
    }

    public void StartShotRoutine()
    {
        if ((_Shooting && !canStartWhileShooting) || !GameObject.Active)
            return;
        if (globalAfterDelay >= 0)
        {
            foreach (ShotInfo entry in _ShotList)
                entry._AfterDelay = globalAfterDelay;
        }
        StartRoutine(ShotRoutine());
    }

    /// <summary>Stops the sequence. Patterns that are already running continue.</summary>
    public void StopShotRoutine()
    {
        StopAllRoutines();
        _Shooting = false;
    }

    /// <summary>Copies when another gun starts, whether it loops, and the delay after its first shot.</summary>
    public void SetShoot(SkarvelShotCtrl other)
    {
        _Loop = other._Loop;
        _StartOnCreateDelay = other._StartOnCreateDelay;
        _StartOnCreate = other._StartOnCreate;
        _ShotList[0]._AfterDelay = other._ShotList[0]._AfterDelay;
    }

    IEnumerator ShotRoutine()
    {
        if (!CheckList() || _Shooting)
            yield break;
        if (startDelay > 0)
        {
            yield return Wait.Seconds(startDelay);
            if (_Shooting)
                yield break;
        }
        _Shooting = true;
        // In random order, fired entries are removed, and the list is refilled once all of them have had their turn.
        List<ShotInfo> entries = [.. _ShotList];
        int index = 0;
        while (true)
        {
            while (isShotRoutinePaused)
                yield return null;
            if (_AtRandom)
                index = Rng.Range(0, entries.Count);
            ShotInfo entry = entries[index];
            FireEntry(entry);
            if (entry._AfterDelay > 0)
                yield return SkarvelUtil.WaitForSeconds(
                    entry._AfterDelay,
                    () => shotDelayMult * shotDelayMult_mgboss * shotDelayMultMult
                );
            if (_AtRandom)
                entries.RemoveAt(index);
            bool isPassOver = _AtRandom ? entries.Count == 0 : index >= entries.Count - 1;
            if (isPassOver && !_Loop)
                break;
            if (!_AtRandom)
                index = (index + 1) % entries.Count;
            else if (isPassOver)
                entries.AddRange(_ShotList);
        }
        _Shooting = false;
    }

    void FireEntry(ShotInfo entry)
    {
        if (entry._ShotObj is { } shot && shot.IsAlive() && shot.GameObject.Active)
        {
            shot.SetShotCtrl(this);
            shot.Shot();
        }
        if (anim.IsAlive() && entry._AnimName != "")
            anim.Play(entry._AnimName);
    }

    /// <summary>
    /// Checks for at least one shot and one delay. Without any delay, the list would loop for ever in one frame.
    /// </summary>
    bool CheckList()
    {
        if (_ShotList.Count == 0)
            return Refuse("ShotList is not set.");
        bool hasShot = _ShotList.Exists(static entry => entry._ShotObj != null);
        bool hasDelay = _ShotList.Exists(static entry => entry._AfterDelay > 0);
        if (!hasShot)
            Refuse("all ShotObj of ShotList is not set.");
        if (!hasDelay)
            Refuse("all AfterDelay of ShotList is zero.");
        return hasShot && hasDelay;
    }

    bool Refuse(string reason)
    {
        Log.Warning($"{Name}: Cannot shot because {reason}");
        return false;
    }
}
