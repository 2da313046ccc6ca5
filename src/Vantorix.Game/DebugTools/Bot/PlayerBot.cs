using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Plays a battle automatically: moves the ship below the weakest enemy, evades dangers and fetches pickups. The ship
/// fires by itself.
/// </summary>
public sealed partial class PlayerBot : Component
{
    const float MaxAcceleration = 120;

    /// <summary>Maximum speed per unit of remaining distance, so that the ship slows down before it arrives.</summary>
    const float SpeedPerDistance = 15;

    /// <summary>Seconds before the end of a shield at which the bot starts evading again.</summary>
    const float ShieldEndMargin = 0.8f;

    static PlayerBot? createdBot;

    /// <summary>Null if the bot has been destroyed together with its scene.</summary>
    public static PlayerBot? Instance => createdBot.Exists() ? createdBot : null;

    public bool ShouldFetchPickups = true;
    public bool CanEvade = true;

    /// <summary>Whether the ship stays close below the lowest enemy and never evades.</summary>
    public bool ShouldStayClose;

    /// <summary>Distance between the ship and its target while it stays close.</summary>
    public float CloseTargetDistance = 2;

    /// <summary>
    /// Whether the bot divides the field into zones and goes to one that no bullet is about to enter. See
    /// PlayerBot.Sensors.cs.
    /// </summary>
    public bool ShouldUseSafeZones;

    public float PlanIntervalSeconds = 0.1f;

    /// <summary>
    /// If this is above 0, the ship glides straight to its destination at this rate, instead of steering around
    /// dangers.
    /// </summary>
    public float ApproachRate;
    public float MinSpeed = 10;
    public float MaxSpeed = 20;
    public float ScreenWidth = 7;
    public float ScreenHeight = 12.5f;

    /// <summary>Whether to show a line to the target, for developers.</summary>
    public static bool ShouldShowAim { get; set; }

    public Vector2 Destination { get; set; }
    public LineRenderer? AimLine;

    float secondsSincePlan;
    float halfScreenWidth;
    float halfScreenHeight;
    Vector2 velocity;
    Vector2 targetRandomOffset;
    Vector2 currentRandomOffset;
    Vector2 restingPosition;
    GameObject? targetPickup;
    int dangerLayerMask;

    static PlayerController Controller => PlayerController.Instance;

    static Vector2 ShipPosition
    {
        get => Controller.Transform.Position;
        set => Controller.Transform.Position = value;
    }

    /// <summary>
    /// Whether the bot need not evade, because the ship is invulnerable for long enough or evading is switched off.
    /// </summary>
    public bool CanIgnoreDangers =>
        !CanEvade
        || PlayerShip.Instance.Protection.LastsFor(ShieldEndMargin)
        || Controller.Weapons.Current.CanIgnoreDangers;

    /// <summary>Enables or disables the bot. Creates it on first use.</summary>
    public static PlayerBot SetEnabled(bool on)
    {
        PlayerBot bot = Instance ?? new GameObject("MGPlayerAI").Add<PlayerBot>();
        bot.Enabled = on;
        return bot;
    }

    protected override void Wake() => createdBot = this;

    protected override void OnEnable()
    {
        LoadSkillCombinations(false);
        StartRoutine(Prepare());
    }

    IEnumerator Prepare()
    {
        yield return Wait.EndOfFrame;
        halfScreenWidth = ScreenWidth / 2;
        halfScreenHeight = ScreenHeight / 2;
        dangerLayerMask = CollisionLayers.GetMask("Enemy", "EnemyBullet");
        if (ShouldUseSafeZones)
            BuildSensors();
        Destination = Transform.Position;
    }

    protected override void Start()
    {
        restingPosition = new Vector2(0, -0.4f * ScreenHeight);
        if (AimLine == null)
        {
            AimLine = new GameObject("Line", active: false, Transform).Add<LineRenderer>();
            AimLine.WorldSpace = true;
            AimLine.WidthFactor = 0.2f;
            AimLine.Color = Color.FromHex("#40FF8060");
        }
        StartRoutine(VaryDestination());
    }

    /// <summary>Varies the target position at random, because a human hand is never quite still.</summary>
    IEnumerator VaryDestination()
    {
        while (true)
        {
            targetRandomOffset =
                Angles.ToDirection(GameRandom.Range(0f, 360f)) * MathF.Sqrt(GameRandom.Fraction) * 0.3f;
            yield return Wait.Seconds(1);
        }
    }

    protected override void OnDisable() => AimLine?.GameObject.SetActive(false);

    protected override void Update()
    {
        bool isPrepared = dangerLayerMask != 0;
        if (CurrentBattle.IsPaused || Time.Delta <= 0 || !PlayerController.HasInstance || !isPrepared)
            return;
        if (PlayPong() || PongGame.Instance is { IsGameStarted: true })
            return;
        bool lacksSafeZones = ShouldUseSafeZones && Sensors.Count == 0;
        if (BattleManager.State != BattleState.Playing || lacksSafeZones)
            return;
        DropMines();
        currentRandomOffset += (targetRandomOffset - currentRandomOffset) * Math.Clamp(2 * Time.Delta, 0, 1);
        if (secondsSincePlan >= PlanIntervalSeconds || Destination == ShipPosition)
            PlanDestination();
        bool isEscaping = ScanSurroundings() && blockedRatio > EscapeRatio;
        if (isEscaping)
            Destination = ShipPosition + NormalizeOrZero(escapeDirection);
        if (Destination != ShipPosition)
        {
            secondsSincePlan += Time.Delta;
            Move(isEscaping);
        }
        ShowAim();
        if (watchedCollider.Exists())
            lastWatchedPosition = watchedCollider.Transform.Position;
        ChoosePickup();
    }

    void Move(bool isEscaping)
    {
        if (!isEscaping && ShouldFetchPickups && CanShipTouch && HasTargetPickup)
            Destination = targetPickup!.Transform.Position;
        Vector2 newPosition =
            ApproachRate > 0
                ? Vector2.Lerp(ShipPosition, Destination, Math.Clamp(Time.Delta * ApproachRate, 0, 1))
                : ShipPosition + Steer() * Time.Delta;
        ShipPosition = new Vector2(
            Math.Clamp(newPosition.X, -PlayerShip.MaxX, PlayerShip.MaxX),
            Math.Clamp(newPosition.Y, -PlayerShip.MaxY, PlayerShip.MaxY)
        );
    }

    /// <summary>Whether the bot has chosen a pickup that can still be collected.</summary>
    bool HasTargetPickup => targetPickup is { IsDestroyed: false, IsActive: true };

    static bool CanShipTouch => PlayerShip.Instance.Get<Collider>() is { IsActiveAndEnabled: true };

    void ShowAim()
    {
        if (AimLine is { GameObject.IsActive: true } && aimedCollider.Exists())
            AimLine.SetPoints(ShipPosition, aimedCollider.Bounds.Center);
    }

    /// <summary>
    /// During a fight, a careful player leaves pickups above this height of the field, because they fall anyway.
    /// </summary>
    const float MaxPickupHeight = -1.5f;

    /// <summary>During a fight, a careful player climbs no higher than this for a pickup.</summary>
    const float MaxPickupClimb = 4;

    /// <summary>
    /// Chooses the first falling pickup that is useful. Those far above the ship are left until all enemies are gone.
    /// </summary>
    void ChoosePickup()
    {
        if (!ShouldFetchPickups || !CanShipTouch || HasTargetPickup)
            return;
        targetPickup = null;
        bool isFighting = Battlefield.Enemies.Count + Battlefield.Rocks.Count > 0;
        float maxHeight =
            isFighting && !Skill.IsGreedy
                ? Math.Min(ShipPosition.Y + MaxPickupClimb, MaxPickupHeight)
                : float.PositiveInfinity;
        foreach (Component pickup in Battlefield.Pickups)
        {
            if (!pickup.Exists() || !pickup.GameObject.IsActive || pickup.Transform.Position.Y > maxHeight)
                continue;
            if (!IsUseful(pickup))
                continue;
            // The ship can take only one of the gifts that fall together.
            Component choice = pickup;
            if (pickup is SurvivalGiftPickup && SurvivalGifts.Current is { OfferedPickups: { Count: > 0 } gifts })
                choice = ChooseGift(gifts);
            targetPickup = choice.GameObject;
            return;
        }
    }

    static bool IsUseful(Component pickup)
    {
        bool isTrap = pickup is WhackItem { ItemKind.Type: WhackItemType.Enemy or WhackItemType.Mine };
        if (isTrap)
            return false;
        if (pickup is Pickup { Type: <= Pickup.LastNormalShip } ship)
            return PlayerShip.CanPickUpShips && Pickup.GetShip(ship.Type) > Controller.CurrentShip;
        return true;
    }

    /// <summary>Gifts in survival battles that the bot prefers to all others.</summary>
    public SurvivalGiftType[] PreferredGifts = [];

    SurvivalGiftPickup ChooseGift(List<SurvivalGiftPickup> gifts) =>
        gifts.Find(gift => PreferredGifts.Contains(gift.Gift.Type)) ?? GameRandom.Pick(gifts);

    /// <summary>Returns the vector at length 1, or zero if it is zero.</summary>
    static Vector2 NormalizeOrZero(Vector2 vector) =>
        vector.LengthSquared() > 1e-10f ? Vector2.Normalize(vector) : Vector2.Zero;
}
