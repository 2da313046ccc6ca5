using System.Collections;

namespace Vantorix.Game;

/// <summary>One entry of a weapon's rhythm.</summary>
public class ShotInfo
{
    public SkarvelBaseShot? _ShotObj;
    public float _AfterDelay;
    public string _AnimName = "";
}

/// <summary>Fires a list of shots in a rhythm: in order or shuffled, once or for ever.</summary>
public partial class SkarvelShotCtrl : SkarvelComponent
{
    public List<ShotInfo> _ShotList = [];
    public bool _Loop = true;
    public bool _AtRandom;
    public bool _StartOnCreate = true;
    public float _StartOnCreateDelay = 1;

    /// <summary>The first shot waits until the path mover beside it has arrived.</summary>
    public bool checkMove;
    public float startDelay;
    public bool canStartWhileShooting = true;

    /// <summary>From 0 on it becomes the delay after every entry.</summary>
    public float globalAfterDelay = -1;

    // Each of these stretches all delays; they belong to the enemy, its boss and its difficulty.
    public float shotDelayMult = 1, shotDelayMult_mgboss = 1, shotDelayMultMult = 1;

    /// <summary>Holds the next shot back.</summary>
    public bool isShotRoutinePaused;
    public Animator? anim;
    public bool _Shooting;

    protected override void Wake()
    {
        if (checkMove && Get<EnemyPathMovement>() is { } mover)
            _StartOnCreateDelay += mover.curvePath ? mover.durationMove : mover.delayTimeStart;
    }

    /// <summary>Also in a second life out of the pool.</summary>
    protected override void OnEnable()
    {
        if (_StartOnCreate)
            StartRoutine(StartByItself());
    }

    protected override void OnDisable()
    {
        _Shooting = false;
        isShotRoutinePaused = false;
    }

    IEnumerator StartByItself()
    {
        // Who made it may still change it.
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

    /// <summary>Patterns that are under way go on.</summary>
    public void StopShotRoutine()
    {
        StopAllRoutines();
        _Shooting = false;
    }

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
        List<ShotInfo> left = [.. _ShotList];
        for (int index = 0; ;)
        {
            while (isShotRoutinePaused)
                yield return null;
            if (_AtRandom)
                index = Rng.Range(0, left.Count);
            ShotInfo entry = left[index];
            FireEntry(entry);
            if (entry._AfterDelay > 0)
                yield return SkarvelUtil.WaitForSeconds(entry._AfterDelay, () => shotDelayMult * shotDelayMult_mgboss * shotDelayMultMult);
            if (_AtRandom)
                left.RemoveAt(index);
            bool isPassOver = _AtRandom ? left.Count == 0 : index >= left.Count - 1;
            if (isPassOver && !_Loop)
                break;
            if (!_AtRandom)
                index = (index + 1) % left.Count;
            else if (isPassOver)
                left.AddRange(_ShotList);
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

    /// <summary>Without any delay the list would fire for ever in one frame.</summary>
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

    bool Refuse(string why)
    {
        Log.Warning($"{Name}: Cannot shot because {why}");
        return false;
    }
}
