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

    public bool CanEvade = true;

    /// <summary>Whether the ship stays close below the lowest enemy and never evades.</summary>
    public bool ShouldStayClose;

    /// <summary>Distance between the ship and its target while it stays close.</summary>
    public float CloseTargetDistance = 2;

    /// <summary>
    /// Whether the bot divides the field into zones and goes to one that no bullet is about to enter. See
    /// PlayerBot.SafeZones.cs.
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
        PlayerBot bot = Instance ?? new GameObject("PlayerBot").Add<PlayerBot>();
        bot.Enabled = on;
        return bot;
    }

    protected override void Wake() => createdBot = this;

    protected override void OnEnable() => StartRoutine(Prepare());

    IEnumerator Prepare()
    {
        yield return Wait.EndOfFrame;
        halfScreenWidth = ScreenWidth / 2;
        halfScreenHeight = ScreenHeight / 2;
        dangerLayerMask = CollisionLayers.GetMask("Enemy", "EnemyBullet");
        if (ShouldUseSafeZones)
            BuildZones();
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
        // While a boss plays its ball game, there is nothing else to do.
        if (PlayPong() || PongGame.Instance is { IsGameStarted: true })
            return;
        bool lacksSafeZones = ShouldUseSafeZones && Zones.Count == 0;
        if (BattleManager.State != BattleState.Playing || lacksSafeZones)
            return;
        DropMines();
        FlyToDestination();
        // For the next frame.
        RememberTargetPosition();
        ChoosePickup();
    }

    /// <summary>Flies to where the ship can hit the target, unless it must escape or can fetch a pickup.</summary>
    void FlyToDestination()
    {
        currentRandomOffset += (targetRandomOffset - currentRandomOffset) * Math.Clamp(2 * Time.Delta, 0, 1);
        if (secondsSincePlan >= PlanIntervalSeconds || Destination == ShipPosition)
            PlanDestination();
        bool isEscaping = MustEscape();
        if (isEscaping)
            Destination = ShipPosition + NormalizeOrZero(escapeDirection);
        if (Destination != ShipPosition)
        {
            secondsSincePlan += Time.Delta;
            Move(isEscaping);
        }
        ShowAim();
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

    void ShowAim()
    {
        if (AimLine is { GameObject.IsActive: true } && aimedCollider.Exists())
            AimLine.SetPoints(ShipPosition, aimedCollider.Bounds.Center);
    }

    /// <summary>Returns the vector at length 1, or zero if it is zero.</summary>
    static Vector2 NormalizeOrZero(Vector2 vector) =>
        vector.LengthSquared() > 1e-10f ? Vector2.Normalize(vector) : Vector2.Zero;
}
