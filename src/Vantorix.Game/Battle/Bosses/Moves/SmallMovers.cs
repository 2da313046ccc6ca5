using System.Collections;

namespace Vantorix.Game;

/// <summary>Moves to random places in a rectangle, with a pause before each move.</summary>
public class RandomBossMove : Component
{
    public float MinX;
    public float MaxX;
    public float MinY;
    public float MaxY;
    public float PauseSeconds;
    public float MoveSeconds = 1;

    protected override void OnEnable() => StartRoutine(Hop());

    public void StopMoving() => StopAllRoutines();

    IEnumerator Hop()
    {
        yield return Wait.Seconds(PauseSeconds);
        Vector2 target = new(GameRandom.Range(MinX, MaxX), GameRandom.Range(MinY, MaxY));
        Transform.TweenPosition(target, MoveSeconds).Ease(Ease.Linear).OnComplete(HopAgain);
    }

    void HopAgain()
    {
        if (GameObject.IsActive)
            StartRoutine(Hop());
    }
}

/// <summary>Turns a boss towards the ship. The turn slows down as the boss comes to face the ship.</summary>
public class BossTurner : Component
{
    /// <summary>Fraction of the remaining angle by which the boss turns per second.</summary>
    public float TurnRate = 3.5f;
    public float SpeedFactor = 1;
    public float UprightSpeedFactor = 10;

    /// <summary>Whether the boss turns upright instead of towards the ship.</summary>
    public bool IsKeptUpright;

    /// <summary>Largest angle from upright, in degrees; 0 for no limit.</summary>
    public float MaxTilt;

    /// <summary>Whether the boss is stunned, and therefore does not turn.</summary>
    internal bool IsStunned;

    public void KeepUpright() => IsKeptUpright = true;

    public void FaceShip() => IsKeptUpright = false;

    protected override void Update()
    {
        if (IsStunned)
            return;
        float targetAngle = 0;
        if (!IsKeptUpright)
        {
            if (TheShip.Transform is not { } ship)
                return;
            // The boss faces downwards.
            targetAngle = Angles.GetShortestTurn(0, PatternHelpers.GetAngle(Transform, ship) + 180);
            if (MaxTilt > 0)
                targetAngle = Math.Clamp(targetAngle, -MaxTilt, MaxTilt);
        }
        float scaledDelta = Time.Delta * SpeedFactor * (IsKeptUpright ? UprightSpeedFactor : 1);
        float angle = Angles.GetShortestTurn(Transform.Rotation, targetAngle);
        Transform.Rotation += angle * Math.Min(1, scaledDelta * TurnRate);
    }
}
