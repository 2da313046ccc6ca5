namespace Vantorix.Game;

/// <summary>Turns a part towards the ship, within limits, and returns it to rest afterwards.</summary>
public partial class PartAim : Component
{
    public bool ShouldAimAtStart;

    // Limits of the local rotation in degrees; 0 for no limit.
    public float MinAngle = -15;
    public float MaxAngle = 60;

    /// <summary>Degrees per second; 0 turns at once.</summary>
    public float TurnSpeed = 180;
    public float ReturnSeconds = 1;

    /// <summary>
    /// Added to the angle towards the ship: 180 for a part whose picture points down, 0 if it points up.
    /// </summary>
    public float AngleOffset;
    public float TurnSpeedFactor = 1;

    bool isAiming;
    Tween? returnTween;

    protected override void Start()
    {
        if (ShouldAimAtStart)
            StartAim();
    }

    public void StartAim()
    {
        if (!Enabled)
            return;
        GameUtilities.KillTween(returnTween);
        isAiming = true;
    }

    public void StopAim()
    {
        isAiming = false;
        returnTween = Transform.TweenLocalRotation(0, ReturnSeconds);
    }

    protected override void Update()
    {
        if (!isAiming || !BattleManager.IsPlaying || TheShip.Transform is not { } ship)
            return;
        float targetAngle = PatternHelpers.GetAngle(Transform, ship) + AngleOffset;
        Transform.Rotation =
            TurnSpeed > 0
                ? Angles.TurnTowards(Transform.Rotation, targetAngle, TurnSpeed * TurnSpeedFactor * Time.Delta)
                : targetAngle;
        KeepWithinLimits();
    }

    void KeepWithinLimits()
    {
        // From 0 to 360, so that -15 degrees are 345. Everything above 180 is therefore a negative angle.
        float rotation = Angles.Wrap(Transform.LocalRotation);
        float lowest = MinAngle + 360;
        if (rotation <= 180 && MaxAngle != 0 && rotation > MaxAngle)
            Transform.LocalRotation = MaxAngle;
        else if (rotation > 180 && MinAngle != 0 && rotation < lowest)
            Transform.LocalRotation = lowest;
    }
}
