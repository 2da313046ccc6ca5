using System.Collections;

namespace Vantorix.Game;

/// <summary>Fans that sweep from side to side.</summary>
public class SkarvelWavingNwayShot : SkarvelRoutineShot
{
    public int _WayNum = 5;
    public float _WaveCenterAngle = 180, _WaveRangeSize = 40, _WaveSpeed = 5, _BetweenAngle = 5, _NextLineDelay = 0.1f;

    protected override (bool, string) Numbers => (_BulletNum > 0 && _BulletSpeed > 0 && _WayNum > 0, "BulletNum or BulletSpeed or WayNum");

    protected override void Aim(float angle) => _WaveCenterAngle = angle;

    protected override IEnumerator Pattern()
    {
        for (int i = 0, way = 0; i < _BulletNum; i++, way++)
        {
            if (way >= _WayNum)
            {
                way = 0;
                if (_NextLineDelay > 0)
                    yield return Pause(_NextLineDelay);
            }
            float swing = _WaveRangeSize * 0.5f * MathF.Sin(SkarvelTimer.FrameCount * _WaveSpeed / 100);
            if (!Fire(_BulletSpeed, SkarvelUtil.GetShiftedAngle(way, Middle(_WaveCenterAngle + swing, _WayNum, _BetweenAngle), _BetweenAngle)))
                yield break;
        }
    }
}

/// <inheritdoc cref="SkarvelNwayLockOnShot"/>
public class SkarvelWavingNwayLockOnShot : SkarvelWavingNwayShot
{
    protected override bool LocksOn => true;
}
