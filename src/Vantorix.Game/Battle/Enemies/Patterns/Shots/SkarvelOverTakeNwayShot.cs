/*
 * Deals bullets out to the ways of a fan and, whenever a fan is full, pauses and changes speed and
 * angle for the next.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires fans that overtake each other: each is faster than the one before.</summary>
public class SkarvelOverTakeNwayShot : SkarvelRoutineShot
{
    public int _WayNum = 8;
    public float _CenterAngle = 180;
    public float _BetweenAngle = 10;
    public float _DiffSpeed = 0.5f;
    public float _ShiftAngle;
    public float _NextLineDelay = 0.1f;

    protected override (bool, string) RequiredNumbers =>
        (_BulletNum > 0 && _BulletSpeed > 0 && _WayNum > 0, "BulletNum or BulletSpeed or WayNum");

    protected override void Aim(float angle) => _CenterAngle = angle;

    protected override IEnumerator Pattern()
    {
        float speed = _BulletSpeed;
        float shift = 0;
        for (int i = 0, way = 0; i < _BulletNum; i++, way++)
        {
            if (way >= _WayNum)
            {
                way = 0;
                if (_NextLineDelay > 0)
                    yield return Pause(_NextLineDelay);
                // Both changes add up: from a bullet speed of 2, the default step gives fans at 2,
                // 2.5 and 3. They are kept in locals, so the next pattern starts from the set
                // speed again.
                speed += _DiffSpeed;
                shift += _ShiftAngle;
            }
            // Worked out anew for each bullet, so that aiming during a pause also moves the fans
            // still to come.
            float center = FanCenter(_CenterAngle, _WayNum, _BetweenAngle);
            if (!Fire(speed, SkarvelUtil.GetShiftedAngle(way, center, _BetweenAngle) + shift))
                yield break;
        }
    }
}

/// <inheritdoc cref="SkarvelNwayLockOnShot"/>
public class SkarvelOverTakeNwayLockOnShot : SkarvelOverTakeNwayShot
{
    protected override bool LocksOn => true;
}
