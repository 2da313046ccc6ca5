namespace Vantorix.Game;

/// <summary>
/// A pickup that changes the player's ship, and is collected when the ship touches it. It falls at first. Below a given
/// height, it flies to the ship.
/// </summary>
public partial class Pickup : Component
{
    // The types of pickups. They are numbers instead of an enum, because each ship has a type of its own, which
    // GetTypeForShip returns.

    /// <summary>No pickup.</summary>
    public const int Nothing = -1;
    public const int FirstShip = 0;
    public const int LastNormalShip = 9;

    /// <summary>A power-up: the ship's weapon gets one level stronger.</summary>
    public const int PowerUp = 10;

    public const int SuperMode = 11;

    /// <summary>Two power-ups at once.</summary>
    public const int TwinPowerUp = 12;
    public const int FirstMergedShip = 13;
    public const int LastMergedShip = 22;

    const float NoAttractionY = -99;
    const float Bottom = -9;
    const float ShipSpeedFactor = 1.1f;

    /// <summary>
    /// The type of pickup, as listed above. The minigame with the holes has types of its own, which begin with <see
    /// cref="WhackItem.FirstPickupType"/>.
    /// </summary>
    public int Type;

    /// <summary>Sprites by pickup type.</summary>
    public Sprite?[] Sprites = [];
    public SpriteRenderer Picture = null!;
    public SpriteRenderer? SkinIcon;

    public float Speed = 2.3f;
    public float AttractionSpeed = 15;
    public bool HasCollectEffect = true;
    public bool ShouldPool = true;

    /// <summary>Whether the pickup cannot be collected yet; see <see cref="ProtectEvolvedShip"/>.</summary>
    public bool IsLocked;
    public ParticleSystem? CollectParticles;

    /// <summary>The skin that comes with the ship; -1 for the one the player has chosen.</summary>
    public int ForcedSkin = -1;

    /// <summary>Height at which the pickup starts to fly to the ship.</summary>
    public float AttractionStartY = NoAttractionY;
    public bool IsFlyingToShip;
    public Vector2 Velocity;
    public Vector2 AttractionDirection;

    /// <summary>Whether the pickup contains a ship other than a merged one.</summary>
    public static bool IsNormalShip(int type) => type is >= FirstShip and <= LastNormalShip;

    public static bool IsShip(int type) => type is < PowerUp or > TwinPowerUp;

    static Transform? ShipTransform => PlayerController.HasInstance ? PlayerController.Instance.Transform : null;

    protected override void OnEnable() => Battlefield.Pickups.Add(this);

    /// <summary>
    /// Keeps a ship that has just evolved from being replaced at once. Must be called after the type is set, because a
    /// pooled object still has that of its last life.
    /// </summary>
    void ProtectEvolvedShip()
    {
        IsLocked = IsNormalShip(Type) && PlayerShip.HasInstance && PlayerShip.Instance.IsEvolved;
        if (IsLocked)
            CallLater(nameof(Unlock), PlayerController.Instance.Weapons.Current.ShipPickupDelay);
    }

    public void Unlock() => IsLocked = false;

    protected override void OnDisable()
    {
        Battlefield.Pickups.Remove(this);
        CancelCalls();
        IsFlyingToShip = false;
        AttractionStartY = NoAttractionY;
        Velocity = Vector2.Zero;
    }

    public void FlyToShip() => IsFlyingToShip = true;

    protected override void Update()
    {
        if (Transform.Position.Y <= AttractionStartY)
            IsFlyingToShip = true;
        if (IsFlyingToShip && ShipTransform is { } ship)
            TurnTowards(ship.Position);
        else if (BattleManager.IsReviveOffered)
            Velocity = Vector2.Zero;
        else
            Velocity = new Vector2(0, -Speed * (IsShip(Type) ? ShipSpeedFactor : 1));
        Transform.Position += Velocity * Time.Delta;
        if (Transform.Position.Y > Bottom)
            return;
        if (IsNormalShip(Type))
            BattleExpertItems.Report(ExpertItemConditionId.OnShipDropSkipped);
        Pools.Despawn(GameObject);
    }

    void TurnTowards(Vector2 target)
    {
        AttractionDirection = target - Transform.Position;
        Vector2 targetVelocity =
            AttractionDirection == Vector2.Zero
                ? Vector2.Zero
                : Vector2.Normalize(AttractionDirection) * AttractionSpeed;
        Velocity += (targetVelocity - Velocity) * Math.Clamp(AttractionSpeed * Time.Delta, 0, 1);
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Tag == "Player" && !IsLocked)
            Collect();
    }
}
