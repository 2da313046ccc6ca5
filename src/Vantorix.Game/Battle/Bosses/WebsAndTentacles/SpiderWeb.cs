/*
 * A web pulls by switching on the ShipPuller of its own object. Contact with the player leads to
 * StartPulling, Update counts PullSecondsLeft down, and StopPulling ends the pull on timeout,
 * tearing or disabling. The static pullingWeb, shared by all webs, names the one at work.
 * ShrinkAndDespawn, scheduled in OnEnable, limits the web's life whether or not it has caught the
 * ship. Two separate components draw strands to the ship and turn a pupil towards it.
 */
namespace Vantorix.Game;

/// <summary>
/// A web that sticks to the ship on contact and pulls it in until the ship breaks free. Only one web pulls at a time.
/// </summary>
public class SpiderWeb : Component
{
    static SpiderWeb? pullingWeb;

    public GameObject? Strands;

    /// <summary>Distance at which the ship breaks free; 0 for never.</summary>
    public float BreakDistance = 4;
    public float PullSeconds = 3;
    public float PullSpeed = 30;
    public float LifetimeSeconds = 4.6f;

    /// <summary>Seconds of pulling left; -1 when idle.</summary>
    public float PullSecondsLeft = -1;
    public ShipPuller Puller = null!;

    /// <summary>
    /// The last countdown step may end just below 0: 0.01 less a frame of 0.016 gives -0.006, which
    /// still counts as pulling, so the next Update calls StopPulling.
    /// </summary>
    bool IsPulling => PullSecondsLeft > -1;

    protected override void OnEnable()
    {
        Puller = GameObject.GetOrAdd<ShipPuller>();
        Puller.BaseSpeed = PullSpeed;
        Puller.Enabled = false;
        PullSecondsLeft = -1;
        Strands?.SetActive(false);
        Transform.LocalScale = new Vector2(0.1f);
        Transform.TweenScale(1, 0.5f).Ease(Ease.OutBack);
        CallLater(nameof(ShrinkAndDespawn), LifetimeSeconds);
    }

    public void ShrinkAndDespawn() =>
        Transform.TweenScale(0.001f, 0.3f).OnComplete(() => BattlePool.Despawn(Transform));

    protected override void OnContactBegin(Contact contact)
    {
        if (!IsPulling && !pullingWeb.Exists() && BattleManager.IsPlaying && contact.Tag == "Player")
            StartPulling();
    }

    public void StartPulling()
    {
        if (pullingWeb != this && pullingWeb.Exists())
            pullingWeb.StopPulling();
        pullingWeb = this;
        PullSecondsLeft = PullSeconds;
        Puller.Enabled = true;
        Strands?.SetActive(true);
    }

    protected override void Update()
    {
        if (!IsPulling)
            return;
        bool isTorn =
            BreakDistance > 0
            && TheShip.Transform is { } ship
            && Vector2.Distance(ship.Position, Transform.Position) > BreakDistance;
        if (PullSecondsLeft <= 0 || isTorn)
            StopPulling();
        else
            PullSecondsLeft -= Time.Delta;
    }

    public void StopPulling()
    {
        // OnDisable also comes here for a web that is not pulling, which must not clear another
        // web's claim.
        if (pullingWeb == this)
            pullingWeb = null;
        PullSecondsLeft = -1;
        Puller.Enabled = false;
        Strands?.SetActive(false);
    }

    protected override void OnDisable()
    {
        // A web disabled early would otherwise leave its ShrinkAndDespawn pending, which could cut
        // short its next use.
        CancelCalls();
        StopPulling();
    }
}

/// <summary>Draws strands from their anchors to the ship.</summary>
public class SpiderWebStrands : Component
{
    public LineRenderer[] Strands = [];

    protected override void LateUpdate()
    {
        if (TheShip.Transform is not { } ship)
            return;
        foreach (LineRenderer strand in Strands)
            strand.SetPoints(strand.Transform.Position, ship.Position);
    }
}

/// <summary>An eye whose pupil follows the ship.</summary>
public class TrackingEye : Component
{
    public float PupilRange = 0.2f;
    public Transform Pupil = null!;

    protected override void LateUpdate()
    {
        // Normalizing a zero vector gives NaN, so the pupil stays put when the ship is exactly on
        // it.
        if (TheShip.Transform is { } ship && Pupil.Parent is { } socket && ship.Position != Pupil.Position)
            Pupil.Position = socket.Position + Vector2.Normalize(ship.Position - Pupil.Position) * PupilRange;
    }
}
