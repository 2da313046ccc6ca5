namespace Vantorix.Game;

/// <summary>
/// A tentacle with which a boss grabs the ship and drags it along, controlled by the boss's animation. The player can
/// steer against it, or shoot its root to get free.
/// </summary>
public class Tentacle : Component
{
    const double WavesPerSecond = 1.2;

    /// <summary>Contains everything that is visible of the tentacle: the root and the chain.</summary>
    public GameObject Arm = null!;

    /// <summary>Where the tentacle grows out of the boss. The player can shoot it.</summary>
    public Enemy Root = null!;

    /// <summary>Health of the root, as a fraction of the boss's.</summary>
    public float RootHealthShare = 0.02f;

    /// <summary>Point to which the ship is dragged.</summary>
    public Transform PullTarget = null!;

    /// <summary>Joins the root and the ship. It is drawn through the children of its object "Links".</summary>
    public LineRenderer Chain = null!;

    /// <summary>How far the waves of the chain go to each side.</summary>
    public float WaveWidth = 0.28f;

    /// <summary>Number of waves between its ends.</summary>
    public float WaveCount = 1.5f;
    public float PullSpeed = 4;

    Transform[] links = [];
    bool isHoldingShip;

    protected override void Start()
    {
        links = [.. Chain.Transform.Find("Links")!.Children];
        Arm.SetActive(false);
    }

    public void Spawn()
    {
        isHoldingShip = false;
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
        isHoldingShip = true;
        Chain.GameObject.SetActive(true);
    }

    /// <summary>Releases the ship and hides the tentacle.</summary>
    public void ReleaseShip()
    {
        // The chain first gets thin. The template hides the whole arm after that.
        if (isHoldingShip)
            Chain.Get<LineThinner>()!.Play();
        else
            Arm.SetActive(false);
        isHoldingShip = false;
    }

    protected override void Update()
    {
        if (!isHoldingShip || TheShip.Transform is not { } ship)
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

    /// <summary>Places the links in moving waves between two points.</summary>
    void PlaceLinks(Vector2 from, Vector2 to)
    {
        Vector2 line = to - from;
        Vector2 sideways = new Vector2(-line.Y, line.X) / Math.Max(0.01f, line.Length());
        float waveOffset = (float)(Time.Now * WavesPerSecond % 1);
        for (int i = 0; i < links.Length; i++)
        {
            float fraction = (float)i / (links.Length - 1);
            float wave = MathF.Sin((fraction * WaveCount - waveOffset) * MathF.Tau);
            // Both ends stay in place.
            float strength = MathF.Sin(fraction * MathF.PI);
            links[i].Position = from + line * fraction + sideways * (wave * strength * WaveWidth);
        }
    }
}
