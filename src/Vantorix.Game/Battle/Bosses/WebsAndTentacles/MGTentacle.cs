namespace Vantorix.Game;

/// <summary>
/// An arm with which a boss grabs the ship and drags it along, controlled by the boss's animation. The player can steer
/// against it, or shoot the arm's root to get free.
/// </summary>
public class MGTentacle : Component
{
    const double WavesPerSecond = 1.2;

    /// <summary>Visible while the arm is extended.</summary>
    public GameObject arm = null!;
    public Enemy root = null!;

    /// <summary>Health of the root, as a fraction of the boss's.</summary>
    public float rootShare = 0.02f;

    /// <summary>Point to which the ship is dragged.</summary>
    public Transform host = null!;
    public LineRenderer chain = null!;

    /// <summary>The arm's waves: their width to each side, and how many fit into its length.</summary>
    public float wind = 0.28f;
    public float waveCount = 1.5f;
    public float pullSpeed = 4;
    public bool grabbed;

    protected override void Start() => arm.SetActive(false);

    public void Spawn()
    {
        grabbed = false;
        chain.GameObject.SetActive(false);
        arm.SetActive(true);
        root.GameObject.SetActive(true);
        root.SetHp(GetInParent<MGBossController>() is { } boss ? boss.HelperHealth(rootShare) : root.maxHp);
        root.UpdateHealthBar();
    }

    public void Grab()
    {
        if (!arm.Active || root.hp <= 0 || TheShip.Player is not { IsProtected: false })
            return;
        grabbed = true;
        chain.GameObject.SetActive(true);
    }

    /// <summary>Releases the ship. An arm that held it fades out; one that did not disappears at once.</summary>
    public void CancelGrab()
    {
        if (grabbed)
            chain.Get<MGTweenLineWidth>()!.Play();
        else
            arm.SetActive(false);
        grabbed = false;
    }

    protected override void Update()
    {
        if (!grabbed || TheShip.Transform is not { } ship)
            return;
        if (root.hp <= 0 || !root.GameObject.Active || TheShip.Player is { isDead: true })
        {
            CancelGrab();
            return;
        }
        Vector2 toHost = host.Position - ship.Position;
        float step = pullSpeed * Time.Delta;
        ship.Position += toHost.Length() <= step ? toHost : Vector2.Normalize(toHost) * step;
        PlaceLinks(root.Transform.Position, ship.Position);
    }

    void PlaceLinks(Vector2 from, Vector2 to)
    {
        Transform links = chain.Transform.Find("Links")!;
        Vector2 line = to - from;
        Vector2 sideways = new Vector2(-line.Y, line.X) / Math.Max(0.01f, line.Length());
        float waveOffset = (float)(Time.Now * WavesPerSecond % 1);
        for (int i = 0; i < links.ChildCount; i++)
        {
            float fraction = (float)i / (links.ChildCount - 1);
            float wave = MathF.Sin((fraction * waveCount - waveOffset) * MathF.Tau);
            // Both ends of the arm stay in place.
            float strength = MathF.Sin(fraction * MathF.PI);
            links.Child(i).Position = from + line * fraction + sideways * (wave * strength * wind);
        }
    }
}
