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
    public float pullSpeed = 4;
    public bool grabbed;

    protected override void Start() => arm.SetActive(false);

    public void Spawn()
    {
        grabbed = false;
        chain.GameObject.SetActive(false);
        arm.SetActive(true);
        root.GameObject.SetActive(true);
        root.SetHp(GetInParent<MGBossController>() is { } boss ? rootShare * boss.maxHp : root.maxHp);
    }

    public void Grab()
    {
        if (!arm.Active || root.hp <= 0 || TheShip.Body is not { SafeLife: false })
            return;
        grabbed = true;
        chain.GameObject.SetActive(true);
    }

    public void CancelGrab()
    {
        grabbed = false;
        arm.SetActive(false);
    }

    protected override void Update()
    {
        if (!grabbed || TheShip.Transform is not { } ship)
            return;
        if (root.hp <= 0 || !root.GameObject.Active || TheShip.Body is { isDie: true })
        {
            CancelGrab();
            return;
        }
        Vector2 way = host.Position - ship.Position;
        float step = pullSpeed * Time.Delta;
        ship.Position += way.Length() <= step ? way : Vector2.Normalize(way) * step;
        chain.SetPoints(root.Transform.Position, ship.Position);
    }
}
