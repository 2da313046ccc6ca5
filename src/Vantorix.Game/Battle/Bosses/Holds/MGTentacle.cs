namespace Vantorix.Game;

/// <summary>
/// An arm that a boss's clip stretches out, lets grab the ship, and takes back. Meanwhile the ship is dragged along; whoever shoots
/// the root of the arm, or steers against it, gets away.
/// </summary>
public class MGTentacle : Component
{
    /// <summary>Shown while the arm is out.</summary>
    public GameObject arm = null!;
    public Enemy root = null!;

    /// <summary>Of the boss's health.</summary>
    public float rootShare = 0.02f;

    /// <summary>Where the ship is dragged to.</summary>
    public Transform host = null!;
    public LineRenderer chain = null!;

    /// <summary>The arm winds: how far to the sides, and how often in its length.</summary>
    public float wind = 0.28f, turns = 1.5f;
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
        if (!arm.Active || root.hp <= 0 || TheShip.Body is not { IsSealed: false })
            return;
        grabbed = true;
        chain.GameObject.SetActive(true);
    }

    /// <summary>A torn arm thins out.</summary>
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
        if (root.hp <= 0 || !root.GameObject.Active || TheShip.Body is { isDead: true })
        {
            CancelGrab();
            return;
        }
        Vector2 way = host.Position - ship.Position;
        float step = pullSpeed * Time.Delta;
        ship.Position += way.Length() <= step ? way : Vector2.Normalize(way) * step;
        Wind(root.Transform.Position, ship.Position);
    }

    void Wind(Vector2 from, Vector2 to)
    {
        Transform links = chain.Transform.Find("Links")!;
        Vector2 way = to - from, aside = new Vector2(-way.Y, way.X) / Math.Max(0.01f, way.Length());
        for (int i = 0; i < links.ChildCount; i++)
        {
            float along = (float)i / (links.ChildCount - 1);
            float swing = MathF.Sin((along * turns - (float)(Time.Now * 1.2 % 1)) * MathF.Tau) * MathF.Sin(along * MathF.PI) * wind;
            links.Child(i).Position = from + way * along + aside * swing;
        }
    }
}
