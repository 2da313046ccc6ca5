/*
 * Turns a running bullet index into firing angles for spirals with one or several arms, made of
 * single bullets or whole fans. Three of the shots are coroutines that fire bullet by bullet,
 * pause between bullets or rounds, and end as soon as Fire returns false. There _BulletNum counts
 * single bullets, so the last round may stay incomplete. SkarvelSpiralNwayShot only supplies an
 * angle to its base class.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires a spiral: one bullet after another, each turned a little further.</summary>
public class SkarvelSpiralShot : SkarvelRoutineShot
{
    public float angleOffset;
    public float _StartAngle = 180;
    public float _ShiftAngle = 5;
    public float _BetweenDelay = 0.2f;

    protected override (bool, string) RequiredNumbers =>
        (_BulletNum > 0 && _BulletSpeed > 0, "BulletNum or BulletSpeed");

    protected override IEnumerator Pattern()
    {
        for (int i = 0; i < _BulletNum; i++)
        {
            if (i > 0 && _BetweenDelay > 0)
                yield return Pause(_BetweenDelay);
            // LocalAngle is read again for each bullet, so a change during a pause bends the rest
            // of the spiral.
            float startAngle = useLocalAngle ? LocalAngle : _StartAngle;
            if (!Fire(_BulletSpeed, startAngle + angleOffset + _ShiftAngle * i))
                yield break;
        }
    }
}

/// <summary>Fires a spiral with several arms.</summary>
public class SkarvelSpiralMultiShot : SkarvelRoutineShot
{
    public int _SpiralWayNum = 4;
    public float _StartAngle = 180;
    public float _ShiftAngle = 5;
    public float _BetweenDelay = 0.2f;

    protected override (bool, string) RequiredNumbers =>
        (_BulletNum > 0 && _BulletSpeed > 0 && _SpiralWayNum > 0, "BulletNum or BulletSpeed or SpiralWayNum");

    protected override IEnumerator Pattern()
    {
        float armStep = 360f / _SpiralWayNum;
        for (int i = 0, arm = 0; i < _BulletNum; i++, arm++)
        {
            if (arm >= _SpiralWayNum)
            {
                arm = 0;
                if (_BetweenDelay > 0)
                    yield return Pause(_BetweenDelay);
            }
            // The integer division counts finished rounds, so the arms of one round share a shift.
            // With the defaults, bullet 5 is arm 1 of round 1: 180 + 90 + 5 = 275 degrees.
            if (!Fire(_BulletSpeed, _StartAngle + armStep * arm + _ShiftAngle * (i / _SpiralWayNum)))
                yield break;
        }
    }
}

/// <summary>Fires fans that turn from line to line.</summary>
public class SkarvelSpiralNwayShot : SkarvelFanShot
{
    public float _StartAngle = 180;
    public float _ShiftAngle = 5;

    protected override float CenterOf(int bullet) =>
        FanCenter(_StartAngle + _ShiftAngle * (bullet / _WayNum), _WayNum, _BetweenAngle);
}

/// <summary>Fires a fan on each arm of a spiral.</summary>
public class SkarvelSpiralMultiNwayShot : SkarvelRoutineShot
{
    public int _SpiralWayNum = 4;
    public int _WayNum = 5;
    public float _StartAngle = 180;
    public float _ShiftAngle = 5;
    public float _BetweenAngle = 5;
    public float _NextLineDelay = 0.1f;

    protected override (bool, string) RequiredNumbers =>
        (
            _BulletNum > 0 && _BulletSpeed > 0 && _WayNum > 0 && _SpiralWayNum > 0,
            "BulletNum or BulletSpeed or WayNum or SpiralWayNum"
        );

    protected override IEnumerator Pattern()
    {
        float armStep = 360f / _SpiralWayNum;
        for (int i = 0, way = 0, arm = 0; i < _BulletNum; i++, way++)
        {
            if (way >= _WayNum)
            {
                way = 0;
                // Fans of one round follow each other without a pause; only the step back to arm 0
                // waits.
                if (++arm >= _SpiralWayNum)
                {
                    arm = 0;
                    if (_NextLineDelay > 0)
                        yield return Pause(_NextLineDelay);
                }
            }
            // The shift grows with each fan, not with each round. With the defaults, bullet 7
            // belongs to fan 1 on arm 1, centred on 180 + 90 + 5 = 275 degrees, and bullet 20
            // opens the next round at 200.
            float center = FanCenter(_StartAngle + armStep * arm + _ShiftAngle * (i / _WayNum), _WayNum, _BetweenAngle);
            if (!Fire(_BulletSpeed, SkarvelUtil.GetShiftedAngle(way, center, _BetweenAngle)))
                yield break;
        }
    }
}
