namespace Vantorix.Game;

/// <summary>Fans whose middle is drawn once, for the life of the gun.</summary>
public class NNwayShot : SkarvelNwayShot
{
    public bool isRandomAngleBetweenWay;
    public float minRandomAngle, maxRandomAngle;

    protected override void Wake()
    {
        base.Wake();
        if (isRandomAngleBetweenWay)
            _CenterAngle = RandomIn(minRandomAngle, maxRandomAngle);
    }
}

/// <summary>Snaking fans with another number of ways each time.</summary>
public class NNWaySinShot : SkarvelSinWaveBulletNwayLockOnShot
{
    public bool isRandomNumWay;

    /// <summary>The second one is left out.</summary>
    public int[] wayRandomRange = [0, 0];

    public override void ActualShot()
    {
        if (_Shooting)
            return;
        if (isRandomNumWay && FindTarget() != null)
            _WayNum = Rng.Range(wayRandomRange[0], wayRandomRange[1]);
        base.ActualShot();
    }
}

public class NNWayCircleShot : SkarvelCircleShot;
