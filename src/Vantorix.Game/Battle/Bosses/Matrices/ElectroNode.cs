namespace Vantorix.Game;

/// <summary>
/// A node that floats around its place. The line to the next node is thin and harmless while it forms, and deadly
/// afterwards.
/// </summary>
public class ElectroNode : Component
{
    public string LinkSound = "boss-zap";

    /// <summary>The harmless line that announces the link to the next node.</summary>
    public BeamCollider WarningLine = null!;

    /// <summary>The line that replaces it when the nodes are linked.</summary>
    public BeamCollider DeadlyLine = null!;
    public Transform FloatingBody = null!;
    public float WarningSeconds = 1;
    public float MoveSpeed = 1.5f;
    public float FloatRange = 0.25f;
    public float FloatSeconds = 1;
    public Vector2 TargetPosition;

    protected override void OnEnable()
    {
        ClearLink();
        FloatingBody.LocalScale = new Vector2(0.01f);
        FloatingBody.TweenScale(1, 0.4f).Ease(Ease.OutElastic).Delay(0.3f);
        Float();
    }

    void Float()
    {
        Vector2 position = new(GameRandom.Range(-FloatRange, FloatRange), GameRandom.Range(-FloatRange, FloatRange));
        FloatingBody.TweenLocalPosition(position, FloatSeconds).Ease(Ease.InOutQuad).OnComplete(Float);
    }

    protected override void OnDisable() => Tweens.StopAll(FloatingBody);

    protected override void Update() =>
        Transform.Position += (TargetPosition - Transform.Position) * Math.Clamp(Time.Delta * MoveSpeed, 0, 1);

    public void AnnounceLink(ElectroNode next)
    {
        WarningLine.Target = DeadlyLine.Target = next.FloatingBody;
        WarningLine.GameObject.SetActive(true);
    }

    public void Link()
    {
        WarningLine.GameObject.SetActive(false);
        DeadlyLine.GameObject.SetActive(true);
        SoundManager.Instance.PlayEffect(LinkSound, 0.6f, 0.05f);
    }

    public void ClearLink()
    {
        WarningLine.GameObject.SetActive(false);
        DeadlyLine.GameObject.SetActive(false);
    }

    public void Disappear()
    {
        ClearLink();
        FloatingBody.TweenScale(0.01f, 0.3f).OnComplete(() => GameObject.SetActive(false));
    }
}
