namespace Vantorix.Game;

/// <summary>
/// A web that sticks to the ship on contact and pulls it in until the ship breaks free. Only one web pulls at a time.
/// </summary>
public class MGSpiderWeb : Component
{
    static MGSpiderWeb? pullingWeb;

    public GameObject? objLink;

    /// <summary>Distance at which the ship breaks free; 0 for never.</summary>
    public float breakDistance = 4;
    public float stickDuration = 3;
    public float pullForce = 30;
    public float lifeTime = 4.6f;

    /// <summary>Seconds of pulling left; -1 when idle.</summary>
    public float curDur = -1;
    public MGPullPlayer puller = null!;

    protected override void OnEnable()
    {
        puller = GameObject.GetOrAdd<MGPullPlayer>();
        puller.speed = pullForce;
        puller.Enabled = false;
        curDur = -1;
        objLink?.SetActive(false);
        Transform.LocalScale = new Vector2(0.1f);
        Transform.TweenScale(1, 0.5f).Ease(Ease.OutBack);
        Invoke(nameof(Shrink), lifeTime);
    }

    public void Shrink() => Transform.TweenScale(0.001f, 0.3f).OnComplete(() => PoolUtils.Despawn(Transform));

    protected override void OnContactBegin(Contact contact)
    {
        if (curDur <= -1 && !pullingWeb.IsAlive() && GameManager.isPlaying && contact.Tag == "Player")
            StartPulling();
    }

    public void StartPulling()
    {
        if (pullingWeb != this && pullingWeb.IsAlive())
            pullingWeb.StopPulling();
        pullingWeb = this;
        curDur = stickDuration;
        puller.Enabled = true;
        objLink?.SetActive(true);
    }

    protected override void Update()
    {
        if (curDur <= -1)
            return;
        bool isTorn =
            breakDistance > 0
            && TheShip.Transform is { } ship
            && Vector2.Distance(ship.Position, Transform.Position) > breakDistance;
        if (curDur <= 0 || isTorn)
            StopPulling();
        else
            curDur -= Time.Delta;
    }

    public void StopPulling()
    {
        if (pullingWeb == this)
            pullingWeb = null;
        curDur = -1;
        puller.Enabled = false;
        objLink?.SetActive(false);
    }

    protected override void OnDisable()
    {
        CancelInvoke();
        StopPulling();
    }
}

/// <summary>Draws strands from their anchors to the ship.</summary>
public class MGSpiderWebLink : Component
{
    public LineRenderer[] lrs = [];

    protected override void LateUpdate()
    {
        if (TheShip.Transform is not { } ship)
            return;
        foreach (LineRenderer strand in lrs)
            strand.SetPoints(strand.Transform.Position, ship.Position);
    }
}

/// <summary>An eye whose pupil follows the ship.</summary>
public class MGTrackingEye : Component
{
    public float radius = 0.2f;
    public Transform eye = null!;

    protected override void LateUpdate()
    {
        if (TheShip.Transform is { } ship && eye.Parent is { } socket && ship.Position != eye.Position)
            eye.Position = socket.Position + Vector2.Normalize(ship.Position - eye.Position) * radius;
    }
}
