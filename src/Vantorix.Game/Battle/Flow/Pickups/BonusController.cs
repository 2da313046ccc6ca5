namespace Vantorix.Game;

/// <summary>
/// A pickup that changes the player's ship. It falls, or flies to the ship from a given height on, and is collected on
/// touch.
/// </summary>
public partial class BonusController : Component
{
    // The types of pickups. TypeOfShip returns the type for a ship.

    /// <summary>No pickup.</summary>
    public const int NOTHING = -1;
    public const int SHIP_1_INDEX = 0;
    public const int SHIP_10_INDEX = 9;

    /// <summary>A power-up: the ship's weapon gets one level stronger.</summary>
    public const int BULLET_ITEM_INDEX = 10;

    /// <summary>Super mode.</summary>
    public const int SUPER_ITEM_INDEX = 11;

    /// <summary>Two power-ups at once.</summary>
    public const int TWIN_POWER = 12;
    public const int SHIP_11_INDEX = 13;
    public const int SHIP_20_INDEX = 22;

    const float NeverAttractY = -99;
    const float Bottom = -9;
    const float Edge = 3.7f;
    const float InsideEdge = 3.6f;
    const float ShipSpeedFactor = 1.1f;

    /// <summary>
    /// The type of pickup, as listed above. In the minigame with the holes, types start at <see
    /// cref="MGWTA_HoleItem.HOLEITEM_BASETYPE"/>.
    /// </summary>
    public int type;

    /// <summary>Sprites by pickup type.</summary>
    public Sprite?[] sprites = [];
    public Sprite?[] spritesTwinPower = [];
    public SpriteRenderer picture = null!;
    public SpriteRenderer? skinIcon;

    public float speed = 2.3f;
    public float attractSpeed = 15;
    public bool useTakeBonusFx = true;
    public bool usePool = true;
    public bool isProtected;
    public ParticleSystem? psTakeBonus;

    /// <summary>The skin that comes with the ship; -1 for the one the player has chosen.</summary>
    public int forcedSkin = -1;

    /// <summary>Height at which the pickup starts to fly to the ship.</summary>
    public float forceAttractY = NeverAttractY;
    public bool isMoveToPlayer;
    public Vector2 velocity;
    public Vector2 attractDir;

    public static bool IsShip(int type) => type is >= SHIP_1_INDEX and <= SHIP_10_INDEX;

    public static bool IsAnyShip(int type) => type is < BULLET_ITEM_INDEX or > TWIN_POWER;

    static Transform? Ship => PlayerController.instanceExists ? PlayerController.Instance.Transform : null;

    /// <summary>
    /// A ship that is just evolving cannot collect a new ship pickup at once, as it would be replaced immediately.
    /// </summary>
    protected override void OnEnable()
    {
        GameManager.Instance?.droppingBonuses.Add(this);
        isProtected = IsShip(type) && Player.instanceExists && Player.Instance.IsEvolving;
        if (isProtected)
            Invoke(nameof(EndProtection), PlayerController.Instance.typeBull == ShipIndex.Ship8 ? 1 : 0.5f);
    }

    public void EndProtection() => isProtected = false;

    protected override void OnDisable()
    {
        GameManager.Instance?.droppingBonuses.Remove(this);
        CancelInvoke();
        isMoveToPlayer = false;
        forceAttractY = NeverAttractY;
        velocity = Vector2.Zero;
    }

    public void MoveToPlayer() => isMoveToPlayer = true;

    protected override void Update()
    {
        if (Transform.Position.Y <= forceAttractY)
            isMoveToPlayer = true;
        if (isMoveToPlayer && Ship is { } ship)
        {
            attractDir = ship.Position - Transform.Position;
            Vector2 target = attractDir == Vector2.Zero ? Vector2.Zero : Vector2.Normalize(attractDir) * attractSpeed;
            velocity += (target - velocity) * Math.Clamp(attractSpeed * Time.Delta, 0, 1);
        }
        else if (GameManager.IsReviveOffered)
        {
            velocity = Vector2.Zero;
        }
        else
        {
            velocity = new Vector2(0, -speed * (IsAnyShip(type) ? ShipSpeedFactor : 1));
        }
        Transform.Position += velocity * Time.Delta;
        if (Transform.Position.Y > Bottom)
            return;
        if (IsShip(type))
            GameManager.ExpertItem_OnConditionTriggered(ExpertItem_ConditionId.OnShipDropSkipped, false, null);
        Pools.Despawn(GameObject);
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Tag == "Player" && !isProtected)
            ApplyBonus();
    }
}
