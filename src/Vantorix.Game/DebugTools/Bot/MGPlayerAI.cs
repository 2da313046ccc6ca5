using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Plays a battle automatically: moves the ship below the weakest enemy, evades dangers and fetches pickups. The ship
/// fires by itself.
/// </summary>
public sealed partial class MGPlayerAI : Component
{
    /// <summary>The ship's maximum acceleration, and its maximum speed per unit of remaining distance.</summary>
    const float MaxAcceleration = 120;
    const float SpeedPerDistance = 15;

    /// <summary>Seconds before the end of a shield at which the bot starts evading again.</summary>
    const float ShieldEndMargin = 0.8f;

    static MGPlayerAI? made;

    /// <summary>Null if the bot has been destroyed together with its scene.</summary>
    public static MGPlayerAI? instance => made.IsAlive() ? made : null;

    public bool takeDrops = true;
    public bool useMelee;
    public bool canEvade = true;
    public bool useSafeZones;
    public float meleeDistance = 2;
    public float checkInterval = 0.1f;
    public float moveSpeed;
    public float moveSpeedLinearMin = 10;
    public float moveSpeedLinearMax = 20;
    public float screenWidth = 7;
    public float screenHeight = 12.5f;

    /// <summary>Whether to show a line to the target, for developers.</summary>
    public static bool ShowsAim { get; set; }

    public Vector2 targetPos { get; set; }
    public LineRenderer? lrAim;

    float curCheckInterval;
    float halfScreenWidth;
    float halfScreenHeight;
    Vector2 velocity;
    Vector2 targetRandomOffset;
    Vector2 currentRandomOffset;
    Vector2 defaultCenterPoint;
    GameObject? targetBonus;
    int layerDanger;

    static PlayerController Ship => PlayerController.Instance;

    static Vector2 ShipPosition
    {
        get => Ship.Transform.Position;
        set => Ship.Transform.Position = value;
    }

    /// <summary>
    /// Whether the bot need not evade, because the ship is invulnerable for long enough or evading is switched off.
    /// </summary>
    public bool canIgnoreEvade =>
        !canEvade
        || Math.Max(Player.Instance.invulUntil, Player.Instance.shieldUntil) >= Time.Now + ShieldEndMargin
        || (Ship.typeBull == ShipIndex.Ship9 && Player.Instance.IsEvolving);

    /// <summary>Enables or disables the bot. Creates it on first use.</summary>
    public static MGPlayerAI Switch(bool on)
    {
        MGPlayerAI bot = instance ?? new GameObject("MGPlayerAI").Add<MGPlayerAI>();
        bot.Enabled = on;
        return bot;
    }

    protected override void Wake() => made = this;

    protected override void OnEnable()
    {
        InitUniX(false);
        StartRoutine(Prepare());
    }

    IEnumerator Prepare()
    {
        yield return Wait.EndOfFrame;
        halfScreenWidth = screenWidth / 2;
        halfScreenHeight = screenHeight / 2;
        layerDanger = Layers.Mask("Enemy", "EnemyBullet");
        if (useSafeZones)
            BuildSensors();
        targetPos = Transform.Position;
    }

    protected override void Start()
    {
        defaultCenterPoint = new Vector2(0, -0.4f * screenHeight);
        if (lrAim == null)
        {
            lrAim = new GameObject("Line", active: false, Transform).Add<LineRenderer>();
            lrAim.WorldSpace = true;
            lrAim.Width = 0.2f;
            lrAim.Color = Color.Hex("#40FF8060");
        }
        StartRoutine(VaryTarget());
    }

    /// <summary>Varies the target position at random, because a human hand is never quite still.</summary>
    IEnumerator VaryTarget()
    {
        while (true)
        {
            targetRandomOffset = Angles.Direction(Rng.Range(0f, 360f)) * MathF.Sqrt(Rng.Value) * 0.3f;
            yield return Wait.Seconds(1);
        }
    }

    protected override void OnDisable() => lrAim?.GameObject.SetActive(false);

    protected override void Update()
    {
        if (ItemManager.isPause || Time.Delta <= 0 || !PlayerController.instanceExists || layerDanger == 0)
            return;
        if (PlayPong())
            return;
        if (
            MGPongGame.instance is { isGameStarted: true }
            || GameManager.state != GameManager.State.Playing
            || (useSafeZones && sensors.Count == 0)
        )
            return;
        DropMines();
        currentRandomOffset += (targetRandomOffset - currentRandomOffset) * Math.Clamp(2 * Time.Delta, 0, 1);
        if (curCheckInterval >= checkInterval || targetPos == ShipPosition)
            Plan();
        bool isEscaping = ScanSurroundings() && dangerRatio > EscapeRatio;
        if (isEscaping)
            targetPos = ShipPosition + Normal(escapeDir);
        if (targetPos != ShipPosition)
            Move(isEscaping);
        ShowAim();
        if (watchingEnemy.IsAlive())
            watchingEnemyLastPos = watchingEnemy.Transform.Position;
        ChoosePickup();
    }

    void Move(bool isEscaping)
    {
        curCheckInterval += Time.Delta;
        if (!isEscaping && takeDrops && ShipCanTouch && targetBonus is { IsDestroyed: false, Active: true })
            targetPos = targetBonus.Transform.Position;
        Vector2 newPosition =
            moveSpeed > 0
                ? Vector2.Lerp(ShipPosition, targetPos, Math.Clamp(Time.Delta * moveSpeed, 0, 1))
                : ShipPosition + Steer() * Time.Delta;
        ShipPosition = new Vector2(
            Math.Clamp(newPosition.X, -Player.MAX_MOVE_X, Player.MAX_MOVE_X),
            Math.Clamp(newPosition.Y, -Player.MAX_MOVE_Y, Player.MAX_MOVE_Y)
        );
    }

    static bool ShipCanTouch => Player.Instance.Get<Collider>() is { IsActiveAndEnabled: true };

    void ShowAim()
    {
        if (lrAim is { GameObject.Active: true } && aimCol.IsAlive())
            lrAim.SetPoints(ShipPosition, aimCol.Bounds.Center);
    }

    /// <summary>
    /// Maximum height of the pickups that a careful player fetches during a fight, in the field and above the ship.
    /// Others fall anyway.
    /// </summary>
    const float MaxPickupHeight = -1.5f;
    const float MaxPickupClimb = 4;

    /// <summary>
    /// Chooses the first falling pickup that is useful. Those far above the ship are left until all enemies are gone.
    /// </summary>
    void ChoosePickup()
    {
        if (!takeDrops || !ShipCanTouch || targetBonus is { IsDestroyed: false, Active: true })
            return;
        targetBonus = null;
        bool isFighting = GameManager.aliveEnemies.Count + GameManager.aliveStones.Count > 0;
        float maxHeight =
            isFighting && !skill.IsGreedy
                ? Math.Min(ShipPosition.Y + MaxPickupClimb, MaxPickupHeight)
                : float.PositiveInfinity;
        foreach (Component pickup in GameManager.Instance.droppingBonuses)
        {
            if (!pickup.IsAlive() || !pickup.GameObject.Active || pickup.Transform.Position.Y > maxHeight)
                continue;
            if (pickup is MGWTA_HoleItem { holeItemData.type: MGWTA_ItemType.enemy or MGWTA_ItemType.bomb })
                continue;
            if (
                pickup is BonusController { type: <= BonusController.SHIP_10_INDEX } ship
                && (!Player.canTakeShip || ship.type <= Ship.typeBull)
            )
                continue;
            Component choice = pickup;
            if (pickup is SurvivalItemController && SurvivalRun.Current is { Offered: { Count: > 0 } gifts })
                choice = ChooseGift(gifts);
            targetBonus = choice.GameObject;
            return;
        }
    }

    /// <summary>Gifts in survival battles that the bot prefers to all others.</summary>
    public SurvivalItem[] preferredGifts = [];

    SurvivalItemController ChooseGift(List<SurvivalItemController> gifts) =>
        gifts.Find(gift => preferredGifts.Contains(gift.Item.type)) ?? Rng.Pick(gifts);

    /// <summary>Returns the vector at length 1, or zero if it is zero.</summary>
    static Vector2 Normal(Vector2 vector) => vector.LengthSquared() > 1e-10f ? Vector2.Normalize(vector) : Vector2.Zero;
}
