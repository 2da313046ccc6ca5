using System.Collections;

namespace Vantorix.Game;

/// <summary>Bullets in a row.</summary>
public class SkarvelLinearShot : SkarvelRoutineShot
{
    /// <summary>A speed of exactly this asks for a random one, which then stays.</summary>
    const float AnySpeed = 10;

    public float localAngleOffset = 180, _Angle, _BetweenDelay = 0.1f;

    protected override (bool, string) Numbers => (_BulletNum > 0 && _BulletSpeed > 0, "BulletNum or BulletSpeed");

    protected override void Aim(float angle) => _Angle = angle;

    protected override IEnumerator Pattern()
    {
        for (int i = 0; i < _BulletNum; i++)
        {
            if (i > 0 && _BetweenDelay > 0)
                yield return Pause(_BetweenDelay);
            if (useLocalAngle)
                _Angle = LocalAngle + localAngleOffset;
            if (_BulletSpeed == AnySpeed)
                _BulletSpeed = RandomIn(6, 10);
            if (!Fire(_BulletSpeed, _Angle))
                yield break;
        }
    }
}

/// <inheritdoc cref="SkarvelNwayLockOnShot"/>
public class SkarvelLinearLockOnShot : SkarvelLinearShot
{
    /// <summary>The gun turns along.</summary>
    public bool rotateOnAim;

    protected override bool LocksOn => true;

    protected override void Aim(float angle)
    {
        base.Aim(angle);
        if (rotateOnAim)
            Transform.Rotation = angle + 180;
    }
}
