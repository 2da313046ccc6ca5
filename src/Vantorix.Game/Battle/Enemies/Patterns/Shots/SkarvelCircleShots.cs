using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires a whole ring at once. A second call in the same frame fires a second ring.</summary>
public class SkarvelCircleShot : SkarvelRoutineShot
{
    public bool useRandomAngle;

    /// <summary>Degrees per second by which the bullets turn towards the ship; 0 means no homing.</summary>
    public float homingAngleSpeed;

    protected override (bool, string) RequiredNumbers =>
        (_BulletNum > 0 && _BulletSpeed > 0, "BulletNum or BulletSpeed");

    /// <summary>Not used, because <see cref="ActualShot"/> fires the whole ring itself.</summary>
    protected override IEnumerator Pattern()
    {
        yield break;
    }

    public override void ActualShot()
    {
        if (!CheckNumbers())
            return;
        if (!eachBulletHasFx)
            PlayFx();
        float startAngle = 0;
        if (useRandomAngle)
            startAngle = Rng.Range(0, 360);
        else if (useLocalAngle)
            startAngle = LocalAngle;
        BulletSteering steering =
            homingAngleSpeed != 0 ? BulletSteering.Homing(FindTarget(), homingAngleSpeed * homingMult) : default;
        for (int i = 0; i < _BulletNum; i++)
        {
            if (!Fire(_BulletSpeed, startAngle + 360f / _BulletNum * i, steering))
                break;
        }
        FinishedShot();
    }
}

/// <summary>Fires a ring with a gap.</summary>
public class SkarvelHoleCircleShot : SkarvelRoutineShot
{
    public float _HoleCenterAngle = 180;
    public float _HoleSize = 20;

    protected override (bool, string) RequiredNumbers =>
        (_BulletNum > 0 && _BulletSpeed > 0, "BulletNum or BulletSpeed");

    protected override void Aim(float angle) => _HoleCenterAngle = angle;

    /// <summary>Not used, because <see cref="ActualShot"/> fires the whole ring itself.</summary>
    protected override IEnumerator Pattern()
    {
        yield break;
    }

    public override void ActualShot()
    {
        if (LocksOn && !AimTarget())
        {
            Log.Warning($"{Name}: Cannot shot because TargetTransform is not set.");
            return;
        }
        if (!CheckNumbers())
            return;
        if (!eachBulletHasFx)
            PlayFx();
        _HoleCenterAngle = SkarvelUtil.Get360Angle(_HoleCenterAngle);
        for (int i = 0; i < _BulletNum; i++)
        {
            float angle = 360f / _BulletNum * i;
            bool isInHole = MathF.Abs(angle - _HoleCenterAngle) <= _HoleSize / 2;
            if (!isInHole && !Fire(_BulletSpeed, angle))
                break;
        }
        FinishedShot();
    }
}

/// <summary>Fires a ring whose gap faces the ship.</summary>
public class SkarvelHoleCircleLockOnShot : SkarvelHoleCircleShot
{
    protected override bool LocksOn => true;
}
