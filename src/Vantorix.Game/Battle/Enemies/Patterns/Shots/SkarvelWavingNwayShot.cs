/*
 * Swings the center of a fan along a sine of the frame count, so the direction depends on when a
 * bullet is fired, not on its index.
 */
namespace Vantorix.Game;

/// <summary>Fires fans that sweep from side to side.</summary>
public class SkarvelWavingNwayShot : SkarvelFanShot
{
    public float _WaveCenterAngle = 180;
    public float _WaveRangeSize = 40;
    public float _WaveSpeed = 5;

    protected override void Aim(float angle) => _WaveCenterAngle = angle;

    /// <summary>
    /// With the defaults the center stays within 20 degrees of 180, and a full swing takes about
    /// 126 frames.
    /// </summary>
    protected override float CenterOf(int bullet) =>
        FanCenter(
            _WaveCenterAngle + _WaveRangeSize * 0.5f * MathF.Sin(SkarvelTimer.FrameCount * _WaveSpeed / 100),
            _WayNum,
            _BetweenAngle
        );
}

/// <inheritdoc cref="SkarvelNwayLockOnShot"/>
public class SkarvelWavingNwayLockOnShot : SkarvelWavingNwayShot
{
    protected override bool LocksOn => true;
}
