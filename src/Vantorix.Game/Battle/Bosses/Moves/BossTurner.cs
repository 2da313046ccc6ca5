namespace Vantorix.Game;

/// <summary>Turns a boss towards the ship. The turn slows down as the boss comes to face the ship.</summary>
public class BossTurner : Component
{
    /// <summary>How many times faster the boss turns upright than towards the ship.</summary>
    const float UprightSpeedFactor = 10;

    /// <summary>Fraction of the remaining angle by which the boss turns per second.</summary>
    public float TurnRate = 3.5f;

    /// <summary>Makes the boss turn faster or slower during an attack; 0 keeps it from turning.</summary>
    public float SpeedFactor = 1;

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
        if (IsKeptUpright)
            TurnTo(0, UprightSpeedFactor);
        else if (TheShip.Transform is { } ship)
            TurnTo(GetAngleTo(ship), 1);
    }

    float GetAngleTo(Transform ship)
    {
        // The boss faces downwards.
        float angle = Angles.GetShortestTurn(0, PatternHelpers.GetAngle(Transform, ship) + 180);
        return MaxTilt > 0 ? Math.Clamp(angle, -MaxTilt, MaxTilt) : angle;
    }

    void TurnTo(float targetAngle, float extraSpeedFactor)
    {
        float remainingAngle = Angles.GetShortestTurn(Transform.Rotation, targetAngle);
        float fraction = Time.Delta * SpeedFactor * extraSpeedFactor * TurnRate;
        Transform.Rotation += remainingAngle * Math.Min(1, fraction);
    }
}
