/*
 * Fires all its bullets in one run without a pause, stepping the speed down through ReduceSpeed
 * whenever a line of _WayNum bullets is full. The lines share one center, so they separate only by
 * speed.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires several fans at once, each slower than the one before.</summary>
public class SkarvelSpreadNwayShot : SkarvelRoutineShot
{
    public int _WayNum = 8;
    public float _CenterAngle = 180;
    public float _BetweenAngle = 10;
    public float _DiffSpeed = 0.5f;

    protected override (bool, string) RequiredNumbers =>
        (_BulletNum > 0 && _BulletSpeed > 0 && _WayNum > 0, "BulletNum or BulletSpeed or WayNum");

    protected override void Aim(float angle) => _CenterAngle = angle;

    protected override IEnumerator Pattern()
    {
        float center = useLocalAngle ? LocalAngle + 180 : FanCenter(_CenterAngle, _WayNum, _BetweenAngle);
        float speed = _BulletSpeed;
        for (int i = 0, way = 0; i < _BulletNum; i++, way++)
        {
            if (way >= _WayNum)
            {
                way = 0;
                speed = ReduceSpeed(speed, _DiffSpeed);
            }
            if (!Fire(speed, SkarvelUtil.GetShiftedAngle(way, center, _BetweenAngle)))
                break;
        }
        // The method has no other yield, and without one it would not compile as an iterator.
        yield break;
    }

    /// <summary>Returns the reduced speed, which always stays above 0.</summary>
    internal static float ReduceSpeed(float speed, float reduction)
    {
        speed -= reduction;
        // Steps back up until the speed is positive: 1 reduced by 3 gives -2, then 1. A reduction
        // of 0 must skip the loop, which would otherwise never end.
        while (speed <= 0 && reduction != 0)
            speed += MathF.Abs(reduction);
        return speed;
    }
}

/// <inheritdoc cref="SkarvelNwayLockOnShot"/>
public class SkarvelSpreadNwayLockOnShot : SkarvelSpreadNwayShot
{
    protected override bool LocksOn => true;
}
