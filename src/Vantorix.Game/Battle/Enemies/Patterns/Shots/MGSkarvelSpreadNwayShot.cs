/*
 * ActualShot may draw a new number of ways before it hands over to the base class. Pattern then
 * works out the heading of each bullet and passes it to FireSnaking if _SineWaveSpeed is above 0,
 * otherwise to FirePlain. Nothing waits between bullets; further lines of the fan differ by speed
 * instead of by time.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires a whole fan at once. Its bullets may snake, curl inwards, or follow the ship.</summary>
public class MGSkarvelSpreadNwayShot : SkarvelRoutineShot
{
    public int _WayNum = 8;
    public float _CenterAngle = 180;
    public float _BetweenAngle = 10;

    /// <summary>Width of the whole fan in degrees; 0 uses <see cref="_BetweenAngle"/> instead.</summary>
    public float _TotalAngle;
    public float _DiffSpeed = 0.5f;
    public float angleOffset;
    public float randomAngleOffset;

    /// <summary>Minimum and maximum number of ways, drawn for each pattern; empty for a fixed number.</summary>
    public int[] bulletNumRange = [];
    public float _HomingAngleSpeed;
    public float _SineWaveSpeed;
    public float _SineWaveRangeSize = 40;
    public float _SineWaveSpeedIncr;
    public float _SineWaveRangeSizeIncr;
    public bool _SineWaveAngleRelSpeed;
    public bool _SineWaveAngleRelSpeedIncr;
    public bool _SineWaveAngleRelRangeIncr;
    public float oriAcceTurn;

    protected override (bool, string) RequiredNumbers =>
        (_BulletNum > 0 && _BulletSpeed > 0 && _WayNum > 0, "BulletNum or BulletSpeed or WayNum");

    protected override void Wake()
    {
        base.Wake();
        // Keeps the configured turn, because FirePlain overwrites _AccelerationTurn for single
        // bullets.
        oriAcceTurn = _AccelerationTurn;
    }

    public override void ActualShot()
    {
        // Both numbers get the same value, so the pattern is exactly one line with one bullet per
        // way.
        if (bulletNumRange.Length == 2)
            _BulletNum = _WayNum = bulletNumRange.GetRandomBetween();
        base.ActualShot();
    }

    protected override IEnumerator Pattern()
    {
        // A width of 90 with 9 ways gives steps of 10. This is worked out for each pattern, since
        // the number of ways may have changed.
        if (_TotalAngle > 0)
            _BetweenAngle = _TotalAngle / _WayNum;
        float halfAngle = (_TotalAngle > 0 ? _TotalAngle : _BetweenAngle * _WayNum) / 2;
        float speed = _BulletSpeed;
        for (int i = 0, way = 0; i < _BulletNum; i++, way++)
        {
            // With 16 bullets and 8 ways, bullet 8 starts the second line at a changed speed.
            if (way >= _WayNum)
            {
                way = 0;
                speed = SkarvelSpreadNwayShot.ReduceSpeed(speed, _DiffSpeed);
            }
            float center = FanCenter(useLocalAngle ? LocalAngle : _CenterAngle, _WayNum, _BetweenAngle);
            // Drawn for each bullet, so the bullets scatter separately and the fan does not turn
            // as a whole.
            if (randomAngleOffset != 0)
                center += RandomIn(-randomAngleOffset, randomAngleOffset);
            float heading = SkarvelUtil.GetShiftedAngle(way, center + angleOffset, _BetweenAngle);
            bool isFired =
                _SineWaveSpeed > 0
                    ? FireSnaking(speed, heading, MathF.Abs(heading / halfAngle))
                    : FirePlain(speed, heading, halfAngle);
            if (!isFired)
                break;
        }
        // The only yield in the method; without it, the compiler would not accept the body as an
        // iterator.
        yield break;
    }

    /// <param name="ratio">The heading relative to half the width of the fan. Scales the snaking motion.</param>
    bool FireSnaking(float lineSpeed, float heading, float ratio)
    {
        // With a half width of 40, a heading of 20 has the ratio 0.5 and gets half the wave speed.
        float waveSpeed = _SineWaveSpeed * ratio;
        float speedIncrease = _SineWaveSpeedIncr;
        float rangeIncrease = _SineWaveRangeSizeIncr;
        if (_FlipHalfTurn)
        {
            if (heading == 0)
                return Fire(lineSpeed, heading);
            // Gives the wave speed the opposite sign to the heading, so the two sides mirror each
            // other. Heading 0 belongs to neither side and has already been fired without a wave.
            float side = heading > 0 ? -1 : 1;
            waveSpeed = side * _SineWaveSpeed * (_SineWaveAngleRelSpeed ? ratio : 1);
            speedIncrease *= _SineWaveAngleRelSpeedIncr ? ratio : 1;
            rangeIncrease *= _SineWaveAngleRelRangeIncr ? ratio : 1;
        }
        return Fire(
            _BulletSpeed,
            heading,
            BulletSteering.Wave(waveSpeed, _SineWaveRangeSize, speedIncrease, rangeIncrease)
        );
    }

    bool FirePlain(float lineSpeed, float heading, float halfAngle)
    {
        Transform? target = FindTarget();
        // Heading 20, half width 40 and a configured turn of 30 give -15. Starting from
        // oriAcceTurn keeps the factors of successive bullets from multiplying. A positive
        // _TotalAngle also keeps the divisor above 0.
        if (_FlipHalfTurn && _TotalAngle > 0)
            _AccelerationTurn = -(heading * oriAcceTurn) / halfAngle;
        BulletSteering steering =
            _HomingAngleSpeed > 0 ? BulletSteering.Homing(target, _HomingAngleSpeed * homingMult) : default;
        return Fire(lineSpeed, heading, steering);
    }
}
