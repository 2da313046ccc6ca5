namespace Vantorix.Game;

/// <summary>Fires fans whose centre angle is drawn once, for the life of the gun.</summary>
public class RandomCenterFanShot : FanShot
{
    public float MinCenterAngle;
    public float MaxCenterAngle;

    protected override void Wake()
    {
        base.Wake();
        CenterAngle = GameRandom.Range(MinCenterAngle, MaxCenterAngle);
    }
}

/// <summary>Fires fans of swaying bullets at the ship, with a random number of ways each time.</summary>
public class RandomSwayingFanShot : SwayingFanLockOnShot
{
    /// <summary>There are at least as many ways as the first number, and fewer than the second.</summary>
    public int[] WayCountRange = [0, 0];

    public override void StartPattern()
    {
        if (IsPatternRunning)
            return;
        if (FindShip() != null)
            WayCount = GameRandom.Range(WayCountRange[0], WayCountRange[1]);
        base.StartPattern();
    }
}
