namespace Vantorix.Game;

/// <summary>Aims by blending the poses of an animation.</summary>
public partial class MGAim : Component
{
    public Animator anim = null!;
    public string blendId = "aim";
    public Transform pivot = null!;
    public Transform? target;

    /// <summary>The angles at the two ends of the blend.</summary>
    public float[] angleRange = [-280, -150];
    public float lerpSpeed = 5, startBlend = 0.5f;
    public bool isReversed;
    public bool targetPlayer = true;
    public float angle, cAngle, blend;

    public void Calibrate() => anim.SetFloat(blendId, startBlend);

    protected override void Update()
    {
        if (targetPlayer && !target.IsAlive())
            target = TheShip.Transform;
        if (!target.IsAlive())
            return;
        angle = SkarvelUtil.GetZangleFromTwoPosition(pivot, target);
        cAngle = angleRange[1] - angle;
        float wanted = cAngle / (angleRange[1] - angleRange[0]);
        if (!isReversed)
            wanted = 1 - wanted;
        float now = anim.GetFloat(blendId);
        blend = now + (wanted - now) * Math.Min(1, Time.Delta * lerpSpeed);
        anim.SetFloat(blendId, blend);
    }
}
