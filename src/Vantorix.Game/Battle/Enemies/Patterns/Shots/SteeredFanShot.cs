using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires a whole fan at once. Its bullets may snake, curl inwards, or follow the ship.</summary>
public class SteeredFanShot : PatternShot
{
    public int WayCount = 8;
    public float CenterAngle = 180;
    public float DegreesBetweenWays = 10;

    /// <summary>Width of the whole fan in degrees; 0 uses <see cref="DegreesBetweenWays"/> instead.</summary>
    public float FanWidthDegrees;
    public float SpeedLossPerLine = 0.5f;
    public float AngleOffset;
    public float RandomAngleOffset;

    /// <summary>Minimum and maximum number of ways, drawn for each pattern; empty for a fixed number.</summary>
    public int[] WayCountRange = [];
    public float HomingSpeed;
    public float WaveSpeed;
    public float WaveRange = 40;
    public float WaveSpeedIncrease;
    public float WaveRangeIncrease;

    // Whether bullets of a mirrored fan snake more the further out they fly.
    public bool ShouldScaleWaveSpeed;
    public bool ShouldScaleWaveSpeedIncrease;
    public bool ShouldScaleWaveRangeIncrease;
    public float OriginalTurnSpeed;

    protected override bool HasRequiredSettings => BulletCount > 0 && BulletSpeed > 0 && WayCount > 0;

    protected override void Wake()
    {
        base.Wake();
        OriginalTurnSpeed = TurnSpeed;
    }

    public override void StartPattern()
    {
        if (WayCountRange.Length == 2)
            BulletCount = WayCount = WayCountRange.GetRandomIntWithin();
        base.StartPattern();
    }

    protected override IEnumerator RunPattern()
    {
        if (FanWidthDegrees > 0)
            DegreesBetweenWays = FanWidthDegrees / WayCount;
        float fanWidth = FanWidthDegrees > 0 ? FanWidthDegrees : DegreesBetweenWays * WayCount;
        float halfWidth = fanWidth / 2;
        float speed = BulletSpeed;
        for (int i = 0, way = 0; i < BulletCount; i++, way++)
        {
            if (way >= WayCount)
            {
                way = 0;
                speed = SpreadFanShot.ReduceSpeed(speed, SpeedLossPerLine);
            }
            float center = FirstWayAngle(
                ShouldUseOwnRotation ? OwnRotation : CenterAngle,
                WayCount,
                DegreesBetweenWays
            );
            if (RandomAngleOffset != 0)
                center += RandomIn(-RandomAngleOffset, RandomAngleOffset);
            float heading = PatternHelpers.AngleOfWay(way, center + AngleOffset, DegreesBetweenWays);
            bool isFired =
                WaveSpeed > 0
                    ? FireSnaking(speed, heading, MathF.Abs(heading / halfWidth))
                    : FirePlain(speed, heading, halfWidth);
            if (!isFired)
                yield break;
        }
    }

    /// <param name="ratio">How far out the bullet flies: 0 in the middle of the fan, 1 at its edge.</param>
    bool FireSnaking(float lineSpeed, float heading, float ratio)
    {
        if (!ShouldMirrorTurn)
        {
            BulletSteering wave = BulletSteering.Wave(
                WaveSpeed * ratio,
                WaveRange,
                WaveSpeedIncrease,
                WaveRangeIncrease
            );
            return Fire(BulletSpeed, heading, wave);
        }
        if (heading == 0)
            return Fire(lineSpeed, heading);
        // Both sides of the fan mirror each other.
        float side = heading > 0 ? -1 : 1;
        BulletSteering mirroredWave = BulletSteering.Wave(
            side * WaveSpeed * (ShouldScaleWaveSpeed ? ratio : 1),
            WaveRange,
            WaveSpeedIncrease * (ShouldScaleWaveSpeedIncrease ? ratio : 1),
            WaveRangeIncrease * (ShouldScaleWaveRangeIncrease ? ratio : 1)
        );
        return Fire(BulletSpeed, heading, mirroredWave);
    }

    bool FirePlain(float lineSpeed, float heading, float halfWidth)
    {
        Transform? target = FindTarget();
        if (ShouldMirrorTurn && FanWidthDegrees > 0)
            TurnSpeed = -(heading * OriginalTurnSpeed) / halfWidth;
        BulletSteering steering = HomingSpeed > 0 ? BulletSteering.Homing(target, HomingSpeed * HomingFactor) : default;
        return Fire(lineSpeed, heading, steering);
    }
}
