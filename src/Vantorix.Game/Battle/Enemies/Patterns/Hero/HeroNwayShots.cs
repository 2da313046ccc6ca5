namespace Vantorix.Game;

/// <summary>Fires fans whose centre angle is drawn once, for the life of the gun.</summary>
public class NNwayShot : SkarvelNwayShot
{
    public bool isRandomAngleBetweenWay;
    public float minRandomAngle;
    public float maxRandomAngle;

    protected override void Wake()
    {
        base.Wake();
        if (isRandomAngleBetweenWay)
            _CenterAngle = RandomIn(minRandomAngle, maxRandomAngle);
    }
}

/// <summary>Fires fans of snaking bullets, with a random number of ways each time.</summary>
public class NNWaySinShot : SkarvelSinWaveBulletNwayLockOnShot
{
    public bool isRandomNumWay;

    /// <summary>Minimum number of ways, and the maximum plus one.</summary>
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
