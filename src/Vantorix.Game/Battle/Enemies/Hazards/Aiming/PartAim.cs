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
    public float AngleOffset;
    public float TurnSpeedFactor = 1;
    public bool IsAiming;
    public Tween? ReturnTween;

    protected override void Start()
    {
        if (ShouldAimAtStart)
            StartAim();
    }

    public void StartAim()
    {
        if (!Enabled)
            return;
        GameUtilities.KillTween(ReturnTween);
        IsAiming = true;
    }

    public void StopAim()
    {
        IsAiming = false;
        ReturnTween = Transform.TweenLocalRotation(0, ReturnSeconds);
    }

    protected override void Update()
    {
        if (!IsAiming || !BattleManager.IsPlaying || TheShip.Transform is not { } ship)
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
        float local = Angles.Wrap(Transform.LocalRotation);
        if (local <= 180 && MaxAngle != 0 && local > MaxAngle)
            Transform.LocalRotation = MaxAngle;
        else if (local > 180 && MinAngle != 0 && local < MinAngle + 360)
            Transform.LocalRotation = MinAngle + 360;
    }
}
