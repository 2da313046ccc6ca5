namespace Vantorix.Game;

/// <summary>Fires fans whose centre angle is drawn once, for the life of the gun.</summary>
public class RandomCenterFanShot : FanShot
{
    public bool HasRandomCenterAngle;
    public float MinCenterAngle;
    public float MaxCenterAngle;

    protected override void Wake()
    {
        base.Wake();
        if (HasRandomCenterAngle)
            CenterAngle = RandomIn(MinCenterAngle, MaxCenterAngle);
    }
}

/// <summary>Fires fans of snaking bullets, with a random number of ways each time.</summary>
public class RandomSnakingFanShot : SnakingFanLockOnShot
{
    public bool HasRandomWayCount;

    /// <summary>Minimum number of ways, and the number below which it has to stay.</summary>
    public int[] WayCountRange = [0, 0];

    public override void StartPattern()
    {
        if (IsPatternRunning)
            return;
        if (HasRandomWayCount && FindTarget() != null)
            WayCount = GameRandom.Range(WayCountRange[0], WayCountRange[1]);
        base.StartPattern();
    }
}

/// <summary>The ring of a seed pod.</summary>
public class PlanetCircleShot : CircleShot;
