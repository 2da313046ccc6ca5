using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Fires a whole fan at once. Its bullets may snake, more strongly towards the edges, curl inwards, or follow the ship.
/// </summary>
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
    public bool _SineWaveAngleRelSpeed,
        _SineWaveAngleRelSpeedIncr,
        _SineWaveAngleRelRangeIncr;
    public float oriAcceTurn;

    protected override (bool, string) RequiredNumbers =>
        (_BulletNum > 0 && _BulletSpeed > 0 && _WayNum > 0, "BulletNum or BulletSpeed or WayNum");

    protected override void Wake()
    {
        base.Wake();
        oriAcceTurn = _AccelerationTurn;
    }

    public override void ActualShot()
    {
        if (bulletNumRange.Length == 2)
            _BulletNum = _WayNum = bulletNumRange.GetRandomBetween();
        base.ActualShot();
    }

    protected override IEnumerator Pattern()
    {
        if (_TotalAngle > 0)
            _BetweenAngle = _TotalAngle / _WayNum;
        float half = (_TotalAngle > 0 ? _TotalAngle : _BetweenAngle * _WayNum) / 2;
        float speed = _BulletSpeed;
        for (int i = 0, way = 0; i < _BulletNum; i++, way++)
        {
            if (way >= _WayNum)
            {
                way = 0;
                speed = SkarvelSpreadNwayShot.ReduceSpeed(speed, _DiffSpeed);
            }
            float center = FanCenter(useLocalAngle ? LocalAngle : _CenterAngle, _WayNum, _BetweenAngle);
            if (randomAngleOffset != 0)
                center += RandomIn(-randomAngleOffset, randomAngleOffset);
            float heading = SkarvelUtil.GetShiftedAngle(way, center + angleOffset, _BetweenAngle);
            if (
                !(
                    _SineWaveSpeed > 0
                        ? FireSnaking(speed, heading, MathF.Abs(heading / half))
                        : FirePlain(speed, heading, half)
                )
            )
                break;
        }
        yield break;
    }

    bool FireSnaking(float lineSpeed, float heading, float ratio)
    {
        if (!_FlipHalfTurn)
            return Fire(
                _BulletSpeed,
                heading,
                BulletSteering.Wave(
                    _SineWaveSpeed * ratio,
                    _SineWaveRangeSize,
                    _SineWaveSpeedIncr,
                    _SineWaveRangeSizeIncr
                )
            );
        if (heading == 0)
            return Fire(lineSpeed, heading);
        float side = heading > 0 ? -1 : 1;
        return Fire(
            _BulletSpeed,
            heading,
            BulletSteering.Wave(
                side * _SineWaveSpeed * (_SineWaveAngleRelSpeed ? ratio : 1),
                _SineWaveRangeSize,
                _SineWaveSpeedIncr * (_SineWaveAngleRelSpeedIncr ? ratio : 1),
                _SineWaveRangeSizeIncr * (_SineWaveAngleRelRangeIncr ? ratio : 1)
            )
        );
    }

    bool FirePlain(float lineSpeed, float heading, float half)
    {
        Transform? target = FindTarget();
        if (_FlipHalfTurn && _TotalAngle > 0)
            _AccelerationTurn = -(heading * oriAcceTurn) / half;
        return Fire(
            lineSpeed,
            heading,
            _HomingAngleSpeed > 0 ? BulletSteering.Homing(target, _HomingAngleSpeed * homingMult) : default
        );
    }
}
