using System.Collections;

namespace Vantorix.Game;

/// <summary>Moves to random places in a rectangle, or in a zigzag from side to side.</summary>
public class RandomBossMove : Component
{
    public float MinX;
    public float MaxX;
    public float MinY;
    public float MaxY;
    public float PauseSeconds;
    public float MoveSeconds = 1;
    public bool IsZigZag;
    public float ZigZagX;
    public float MaxZigZagY;
    public int ZigZagCount;
    public Vector2 MoveTarget;

    protected override void OnEnable() => StartRoutine(Hop());

    public void StopMoving() => StopAllRoutines();

    IEnumerator Hop()
    {
        yield return Wait.Seconds(PauseSeconds);
        MoveTarget = IsZigZag ? NextZigZagPlace() : RandomPlace();
        Transform.TweenPosition(MoveTarget, MoveSeconds).Ease(Ease.Linear).OnComplete(HopAgain);
    }

    Vector2 NextZigZagPlace()
    {
        ZigZagCount++;
        float side = ZigZagCount % 2 == 1 ? -ZigZagX : ZigZagX;
        return new Vector2(side + GameRandom.Range(-0.5f, 0.5f), GameRandom.Range(-MaxZigZagY, MaxZigZagY));
    }

    Vector2 RandomPlace() => new(GameRandom.Range(MinX, MaxX), GameRandom.Range(MinY, MaxY));

    void HopAgain()
    {
        if (GameObject.Active)
            StartRoutine(Hop());
    }
}

/// <summary>Turns a boss towards the ship.</summary>
public class BossTurner : Component
{
    public Transform? TurnedObject;

    /// <summary>
    /// Whether the boss turns more slowly the nearer it is to its target. If not, it turns at <see
    /// cref="DegreesPerSecond"/>.
    /// </summary>
    public bool IsSmooth = true;

    /// <summary>Fraction of the remaining angle by which a smooth turn goes on per second.</summary>
    public float SmoothTurnRate = 3.5f;
    public float DegreesPerSecond = 720;

    /// <summary>Turns to directions further than this from upright are always smooth; 0 to disable that.</summary>
    public float SmoothAboveDegrees = 45;
    public float SpeedFactor = 1;
    public float UprightSpeedFactor = 10;

    /// <summary>Whether the boss turns upright instead of towards the ship.</summary>
    public bool IsKeptUpright;

    /// <summary>Largest angle from upright, in degrees; 0 for no limit.</summary>
    public float MaxTurn;

    public void KeepUpright() => IsKeptUpright = true;

    public void FaceShip() => IsKeptUpright = false;

    protected override void Update()
    {
        Transform turned = TurnedObject ?? Transform;
        float targetAngle = 0;
        if (!IsKeptUpright)
        {
            if (TheShip.Transform is not { } ship)
                return;
            targetAngle = Angles.ShortestTurn(0, PatternHelpers.AngleFromTo(turned, ship) + 180);
            if (MaxTurn > 0)
                targetAngle = Math.Clamp(targetAngle, -MaxTurn, MaxTurn);
        }
        float scaledDelta = Time.Delta * SpeedFactor * (IsKeptUpright ? UprightSpeedFactor : 1);
        float angle = Angles.ShortestTurn(turned.Rotation, targetAngle);
        bool isSmooth = IsSmooth || (SmoothAboveDegrees > 0 && MathF.Abs(targetAngle) > SmoothAboveDegrees);
        float maxStep = scaledDelta * DegreesPerSecond;
        turned.Rotation += isSmooth
            ? angle * Math.Min(1, scaledDelta * SmoothTurnRate)
            : Math.Clamp(angle, -maxStep, maxStep);
    }
}
