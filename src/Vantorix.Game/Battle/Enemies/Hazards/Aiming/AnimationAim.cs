namespace Vantorix.Game;

/// <summary>
/// Aims by posing an animation: its state runs from one end of the angle range to the other, and is held where it
/// points at the target.
/// </summary>
public partial class AnimationAim : Component
{
    public Animator Animator = null!;
    public string AimState = "aim";
    public Transform Pivot = null!;
    public Transform? Target;

    /// <summary>Angles at the start and the end of the animation state.</summary>
    public float[] AngleRange = [-280, -150];
    public float TurnRate = 5;
    public float StartProgress = 0.5f;
    public bool IsReversed;
    public bool ShouldTargetShip = true;
    public float TargetAngle;
    public float AngleFromRangeEnd;
    public float PoseProgress;

    protected override void OnEnable() => ResetPose();

    public void ResetPose() => Pose(StartProgress);

    void Pose(float progress)
    {
        PoseProgress = progress;
        Animator.Play(AimState, normalizedTime: progress);
    }

    protected override void Update()
    {
        if (ShouldTargetShip && !Target.IsAlive())
            Target = TheShip.Transform;
        if (!Target.IsAlive())
            return;
        TargetAngle = PatternHelpers.AngleFromTo(Pivot, Target);
        AngleFromRangeEnd = AngleRange[1] - TargetAngle;
        float targetBlend = AngleFromRangeEnd / (AngleRange[1] - AngleRange[0]);
        if (!IsReversed)
            targetBlend = 1 - targetBlend;
        Pose(PoseProgress + (targetBlend - PoseProgress) * Math.Min(1, Time.Delta * TurnRate));
    }
}
