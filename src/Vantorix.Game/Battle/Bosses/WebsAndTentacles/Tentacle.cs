namespace Vantorix.Game;

/// <summary>
/// An arm with which a boss grabs the ship and drags it along, controlled by the boss's animation. The player can steer
/// against it, or shoot the arm's root to get free.
/// </summary>
public class Tentacle : Component
{
    const double WavesPerSecond = 1.2;

    /// <summary>Visible while the arm is extended.</summary>
    public GameObject Arm = null!;
    public Enemy Root = null!;

    /// <summary>Health of the root, as a fraction of the boss's.</summary>
    public float RootHealthShare = 0.02f;

    /// <summary>Point to which the ship is dragged.</summary>
    public Transform PullTarget = null!;
    public LineRenderer Chain = null!;

    /// <summary>How far the waves of the arm go to each side.</summary>
    public float WaveWidth = 0.28f;

    /// <summary>Number of waves between its ends.</summary>
    public float WaveCount = 1.5f;
    public float PullSpeed = 4;
    public bool IsHoldingShip;

    protected override void Start() => Arm.SetActive(false);

    public void Spawn()
    {
        IsHoldingShip = false;
        Chain.GameObject.SetActive(false);
        Arm.SetActive(true);
        Root.GameObject.SetActive(true);
        Root.SetFullHealth(
            GetInParent<BossController>() is { } boss ? boss.CalculateHelperHealth(RootHealthShare) : Root.MaxHealth
        );
        Root.UpdateHealthBar();
    }

    public void Grab()
    {
        if (!Arm.IsActive || Root.Health <= 0 || TheShip.Player is not { Protection.IsActive: false })
            return;
        IsHoldingShip = true;
        Chain.GameObject.SetActive(true);
    }

    /// <summary>Releases the ship. An arm that held it fades out; one that did not disappears at once.</summary>
    public void ReleaseShip()
    {
        if (IsHoldingShip)
            Chain.Get<LineWidthTween>()!.Play();
        else
            Arm.SetActive(false);
        IsHoldingShip = false;
    }

    protected override void Update()
    {
        if (!IsHoldingShip || TheShip.Transform is not { } ship)
            return;
        if (Root.Health <= 0 || !Root.GameObject.IsActive || TheShip.Player is { IsDead: true })
        {
            ReleaseShip();
            return;
        }
        Vector2 toTarget = PullTarget.Position - ship.Position;
        float step = PullSpeed * Time.Delta;
        ship.Position += toTarget.Length() <= step ? toTarget : Vector2.Normalize(toTarget) * step;
        PlaceLinks(Root.Transform.Position, ship.Position);
    }

    void PlaceLinks(Vector2 from, Vector2 to)
    {
        Transform links = Chain.Transform.Find("Links")!;
        Vector2 line = to - from;
        Vector2 sideways = new Vector2(-line.Y, line.X) / Math.Max(0.01f, line.Length());
        float waveOffset = (float)(Time.Now * WavesPerSecond % 1);
        for (int i = 0; i < links.ChildCount; i++)
        {
            float fraction = (float)i / (links.ChildCount - 1);
            float wave = MathF.Sin((fraction * WaveCount - waveOffset) * MathF.Tau);
            // Both ends of the arm stay in place.
            float strength = MathF.Sin(fraction * MathF.PI);
            links.GetChild(i).Position = from + line * fraction + sideways * (wave * strength * WaveWidth);
        }
    }
}
