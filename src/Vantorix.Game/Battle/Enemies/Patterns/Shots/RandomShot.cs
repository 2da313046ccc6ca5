using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Fires a burst in random directions and at random speeds. Each quarter of its range gets the same number of bullets.
/// If their number is not a multiple of four, the rest fly past the end of the range. The levels are balanced for this.
/// </summary>
public class RandomShot : PatternShot
{
    /// <summary>Minimum and maximum of the bullets' turn speed; empty for a fixed one.</summary>
    public float[] TurnSpeedRange = [];
    public float CenterAngle = 180;
    public float RangeDegrees = 360;
    public float MinBulletSpeed = 1;
    public float MaxBulletSpeed = 3;
    public float MinSecondsBetweenBullets = 0.01f;
    public float MaxSecondsBetweenBullets = 0.1f;

    /// <summary>Numbers of the bullets that are still to be fired, which are drawn in random order.</summary>
    readonly List<int> unfiredBullets = [];

    protected override bool HasRequiredSettings => BulletCount > 0 && MinBulletSpeed > 0 && MaxBulletSpeed > 0;

    protected override void Aim(float angle) => CenterAngle = angle;

    protected override IEnumerator RunPattern()
    {
        if (ShouldUseOwnRotation)
            CenterAngle = OwnRotation + 180;
        int total = BulletCount;
        unfiredBullets.Clear();
        unfiredBullets.AddRange(Enumerable.Range(0, total));
        while (unfiredBullets.Count > 0)
        {
            int index = GameRandom.Range(0, unfiredBullets.Count);
            RandomizeTurnSpeed(TurnSpeedRange);
            float speed = GameRandom.Range(MinBulletSpeed, MaxBulletSpeed);
            if (!Fire(speed, PickAngle(unfiredBullets[index], total)))
                yield break;
            unfiredBullets.RemoveAt(index);
            if (unfiredBullets.Count > 0 && MinSecondsBetweenBullets >= 0 && MaxSecondsBetweenBullets > 0)
                yield return Pause(GameRandom.Range(MinSecondsBetweenBullets, MaxSecondsBetweenBullets));
        }
    }

    /// <summary>Draws the angle of a bullet within the quarter to which its number belongs.</summary>
    float PickAngle(int number, int total)
    {
        float rangeStart = CenterAngle - RangeDegrees / 2;
        // Fewer than four bullets cannot be shared out among the quarters.
        if (total < 4)
            return GameRandom.Range(rangeStart, rangeStart + RangeDegrees);
        float quarterSize = MathF.Abs(RangeDegrees) / 4;
        int bulletsPerQuarter = total / 4;
        float quarterStart = rangeStart + quarterSize * (number / bulletsPerQuarter);
        return GameRandom.Range(quarterStart, quarterStart + quarterSize);
    }
}

/// <inheritdoc cref="FanLockOnShot"/>
public class RandomLockOnShot : RandomShot
{
    protected override bool IsLockOn => true;
}
