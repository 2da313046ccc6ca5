namespace Vantorix.Game;

/// <summary>Fires fans of several ways, one line after another.</summary>
public class SkarvelNwayShot : SkarvelFanShot
{
    public int angleOffset;
    public float _CenterAngle = 180;

    public SkarvelNwayShot() => _BetweenAngle = 10;

    protected override void Aim(float angle) => _CenterAngle = angle;

    protected override float CenterOf(int bullet) =>
        angleOffset + (useLocalAngle ? LocalAngle : FanCenter(_CenterAngle, _WayNum, _BetweenAngle));
}

/// <summary>The same pattern, aimed at the ship.</summary>
public class SkarvelNwayLockOnShot : SkarvelNwayShot
{
    /// <summary>Whether the gun turns to where it aims.</summary>
    public bool syncWeaponAim;

    protected override bool LocksOn => true;

    protected override void Aim(float angle)
    {
        base.Aim(angle);
        if (syncWeaponAim)
            Transform.Rotation = angle;
    }
}
