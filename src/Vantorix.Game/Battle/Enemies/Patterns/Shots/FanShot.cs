namespace Vantorix.Game;

/// <summary>Fires fans of several ways, one line after another.</summary>
public class FanShot : BaseFanShot
{
    public int AngleOffset;
    public float CenterAngle = 180;

    public FanShot() => DegreesBetweenWays = 10;

    protected override void Aim(float angle) => CenterAngle = angle;

    protected override float GetLineCenterAngle(int bullet) =>
        AngleOffset
        + (ShouldUseOwnRotation ? OwnRotation : GetFirstWayAngle(CenterAngle, WayCount, DegreesBetweenWays));
}

/// <summary>The same pattern, aimed at the ship.</summary>
public class FanLockOnShot : FanShot
{
    protected override bool IsLockOn => true;
}
