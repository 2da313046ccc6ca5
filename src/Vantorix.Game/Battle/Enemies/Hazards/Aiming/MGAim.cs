namespace Vantorix.Game;

/// <summary>
/// Aims by posing an animation: its state runs from one end of the angle range to the other, and is held where it
/// points at the target.
/// </summary>
public partial class MGAim : Component
{
    public Animator anim = null!;
    public string blendId = "aim";
    public Transform pivot = null!;
    public Transform? target;

    /// <summary>Angles at the start and the end of the animation state.</summary>
    public float[] angleRange = [-280, -150];
    public float lerpSpeed = 5;
    public float startBlend = 0.5f;
    public bool isReversed;
    public bool targetPlayer = true;
    public float angle;
    public float cAngle;
    public float blend;

    protected override void OnEnable() => Calibrate();

    public void Calibrate() => Pose(startBlend);

    void Pose(float progress)
    {
        blend = progress;
        anim.Play(blendId, normalizedTime: progress);
    }

    protected override void Update()
    {
        if (targetPlayer && !target.IsAlive())
            target = TheShip.Transform;
        if (!target.IsAlive())
            return;
        angle = SkarvelUtil.GetZAngleFromTwoPositions(pivot, target);
        cAngle = angleRange[1] - angle;
        float targetBlend = cAngle / (angleRange[1] - angleRange[0]);
        if (!isReversed)
            targetBlend = 1 - targetBlend;
        Pose(blend + (targetBlend - blend) * Math.Min(1, Time.Delta * lerpSpeed));
    }
}
