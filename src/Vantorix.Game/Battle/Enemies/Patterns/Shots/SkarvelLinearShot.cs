using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires bullets one after another in the same direction.</summary>
public class SkarvelLinearShot : SkarvelRoutineShot
{
    /// <summary>A speed of exactly this value is replaced by a random one, which is then kept.</summary>
    const float RandomSpeedValue = 10;
    const float MinRandomSpeed = 6;
    const float MaxRandomSpeed = 10;

    public float localAngleOffset = 180;
    public float _Angle;
    public float _BetweenDelay = 0.1f;

    protected override (bool, string) RequiredNumbers =>
        (_BulletNum > 0 && _BulletSpeed > 0, "BulletNum or BulletSpeed");

    protected override void Aim(float angle) => _Angle = angle;

    protected override IEnumerator Pattern()
    {
        for (int i = 0; i < _BulletNum; i++)
        {
            if (i > 0 && _BetweenDelay > 0)
                yield return Pause(_BetweenDelay);
            if (useLocalAngle)
                _Angle = LocalAngle + localAngleOffset;
            if (_BulletSpeed == RandomSpeedValue)
                _BulletSpeed = RandomIn(MinRandomSpeed, MaxRandomSpeed);
            if (!Fire(_BulletSpeed, _Angle))
                yield break;
        }
    }
}

/// <inheritdoc cref="SkarvelNwayLockOnShot"/>
public class SkarvelLinearLockOnShot : SkarvelLinearShot
{
    /// <summary>Whether the gun turns to where it aims.</summary>
    public bool rotateOnAim;

    protected override bool LocksOn => true;

    protected override void Aim(float angle)
    {
        base.Aim(angle);
        if (rotateOnAim)
            Transform.Rotation = angle + 180;
    }
}
