namespace Vantorix.Game;

/// <summary>
/// Aims at the ship by posing an animation: its state runs from one end of the angle range to the other, and is held
/// where it points at the ship.
/// </summary>
public class AnimationAim : Component
{
    public Animator Animator = null!;
    public Transform Pivot = null!;

    /// <summary>Angles at the start and the end of the animation state.</summary>
    public float[] AngleRange = [-280, -150];
    public float TurnRate = 5;

    /// <summary>Fraction of the animation state at which it is held.</summary>
    public float PoseProgress;

    protected override void OnEnable() => Pose(0.5f);

    void Pose(float progress)
    {
        PoseProgress = progress;
        Animator.Play("aim", normalizedTime: progress);
    }

    protected override void Update()
    {
        if (TheShip.Transform is not { } ship)
            return;
        float angleFromRangeEnd = AngleRange[1] - PatternHelpers.GetAngle(Pivot, ship);
        float targetProgress = 1 - angleFromRangeEnd / (AngleRange[1] - AngleRange[0]);
        Pose(PoseProgress + (targetProgress - PoseProgress) * Math.Min(1, Time.Delta * TurnRate));
    }
}
