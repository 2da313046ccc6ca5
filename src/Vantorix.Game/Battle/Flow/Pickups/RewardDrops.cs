namespace Vantorix.Game;

/// <summary>A reward that jumps out of an enemy, falls slowly, and flies to the ship after touching it.</summary>
public abstract class RewardDrop : Component
{
    /// <summary>Seconds that the item stays visible before it flies to the ship by itself.</summary>
    public const float FlightDelay = 0.9f;

    const float Bottom = -10;
    const float MaxX = 3.4f;

    public float JumpSpeed = 5;
    public float FlightSpeed = 15;
    public float CollectDistanceSquared = 0.04f;
    public bool IsFlyingToShip;
    public bool IsCollected;

    protected PhysicsBody Body = null!;

    float age;

    protected virtual float CollectDelay => 0.01f;

    protected override void Wake() => Body = Get<PhysicsBody>()!;

    protected override void OnEnable()
    {
        Battlefield.Pickups.Add(this);
        IsFlyingToShip = false;
        IsCollected = false;
        age = 0;
        Body.Velocity = Vector2.Zero;
        Jump();
    }

    protected override void OnDisable() => Battlefield.Pickups.Remove(this);

    protected virtual void Jump() =>
        Body.ApplyImpulse(JumpSpeed * new Vector2(GameRandom.Range(-0.3f, 0.3f), GameRandom.Range(0.3f, 1f)));

    /// <summary>Returns a random horizontal direction that leads away from the edges.</summary>
    protected float PickJumpX()
    {
        const float NearEdge = 2.7f;
        return Transform.Position.X switch
        {
            >= NearEdge => GameRandom.Range(-0.2f, 0f),
            <= -NearEdge => GameRandom.Range(0f, 0.2f),
            _ => GameRandom.Range(-0.2f, 0.2f),
        };
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Tag == "Player")
            IsFlyingToShip = true;
    }

    protected override void PhysicsStep()
    {
        age += Time.PhysicsDelta;
        if (age >= FlightDelay && BattleManager.Instance is { ShouldCollectDrops: true })
            IsFlyingToShip = true;
        bool isWaiting = !IsFlyingToShip && BattleManager.IsReviveOffered;
        Body.GravityScale = IsFlyingToShip || isWaiting ? 0 : 0.5f;
        if (isWaiting)
            Body.Velocity = Vector2.Zero;
        if (IsFlyingToShip && PlayerController.HasInstance)
            FlyTo(PlayerController.Instance.Transform.Position);
        else
            StayWithinReach();
    }

    void StayWithinReach()
    {
        Vector2 position = ClampToReach(Transform.Position);
        if (position != Transform.Position)
        {
            Transform.Position = position;
            Body.Velocity = Body.Velocity with { X = 0 };
        }
        if (position.Y <= Bottom)
            Pools.Despawn(GameObject);
    }

    void FlyTo(Vector2 ship)
    {
        Vector2 toShip = ship - Transform.Position;
        if (toShip.LengthSquared() > CollectDistanceSquared)
        {
            Vector2 targetVelocity = Vector2.Normalize(toShip) * FlightSpeed;
            Body.Velocity += (targetVelocity - Body.Velocity) * Math.Clamp(FlightSpeed * Time.PhysicsDelta, 0, 1);
        }
        else if (!IsCollected)
        {
            IsCollected = true;
            CallLater(nameof(Collect), CollectDelay);
        }
    }

    /// <summary>Lets the item fly to the ship by itself. Used for rewards that the player already has.</summary>
    protected void FlyToShipSoon()
    {
        Battlefield.Pickups.Remove(this);
        CallLater(() => IsFlyingToShip = true, FlightDelay);
    }

    /// <summary>
    /// Keeps the item between the side edges, where the ship can reach it, even if its enemy died while leaving the
    /// field.
    /// </summary>
    internal static Vector2 ClampToReach(Vector2 position) => new(Math.Clamp(position.X, -MaxX, MaxX), position.Y);

    public void Collect()
    {
        PlayerShip.Instance.PlayPickupEffect();
        OnCollected();
        Pools.Despawn(GameObject);
    }

    protected abstract void OnCollected();
}

/// <summary>A coin. It is mostly for show, because the gold of a battle is calculated at its end.</summary>
public sealed class GoldDrop : RewardDrop
{
    protected override void OnCollected()
    {
        SoundManager.Instance.PlayEffect(Sounds.Coin, 0.2f);
        SurvivalGifts.Current?.AddGoldForCoin();
    }
}

public sealed class EvolveStoneDrop : RewardDrop
{
    const int StoneKinds = 10;

    /// <summary>
    /// Takes the place of the token for stones from most battles, which have none. The log contains this text, so it
    /// must stay as it is.
    /// </summary>
    const string BattleToken = "TODOGamePlay";

    public SpriteRenderer Picture = null!;

    int kind;

    /// <summary>Whether the player already has the stone, so that it only drops for show.</summary>
    bool isGranted;

    protected override void Jump() => Body.ApplyImpulse(JumpSpeed * new Vector2(PickJumpX(), 0.7f));

    /// <summary>Shows a stone that the player has to collect.</summary>
    public void Show(int kind)
    {
        this.kind = kind;
        isGranted = false;
        Picture.Sprite = Sprite.Load($"pickups/stone-{Math.Clamp(kind, 1, StoneKinds):00}");
    }

    /// <summary>Grants a stone at once. It only drops for show, and flies to the ship by itself.</summary>
    public void GrantAndShow(int kind, string token = BattleToken, TransactionSource source = TransactionSource.None)
    {
        Show(kind);
        isGranted = true;
        Grant(token, source);
        FlyToShipSoon();
    }

    protected override void OnCollected()
    {
        SoundManager.Instance.PlayEffect("gem");
        if (!isGranted)
            Grant(BattleToken, TransactionSource.None);
    }

    void Grant(string token, TransactionSource source)
    {
        StoneStock.Add(kind, 1, token, source);
        SaveData.AddInt(SaveKeys.StonesCollectedInBattles + kind, 1);
        BattleScreen.Instance?.FoundRewards.Add(StoneStock.GetReward(Math.Clamp(kind, 1, StoneKinds)));
    }
}

/// <summary>
/// An item that only shows a reward which the player already has. It soon flies to the ship by itself.
/// </summary>
public abstract class GrantedDrop : RewardDrop
{
    protected override void OnEnable()
    {
        base.OnEnable();
        FlyToShipSoon();
    }
}

/// <summary>A crystal dropped by a boss.</summary>
public sealed class CrystalDrop : GrantedDrop
{
    protected override void OnCollected() => SoundManager.Instance.PlayEffect("gem");
}

/// <summary>A prize of the daily challenge.</summary>
public sealed class DailyChallengeDrop : GrantedDrop
{
    const int MinGoldForLargeCoin = 100;

    public SpriteRenderer Picture = null!;

    public void ShowPrize(ChallengePrize prize, int gold)
    {
        string coin = gold >= MinGoldForLargeCoin ? "pickups/gold-large" : "pickups/gold-medium";
        Picture.Sprite = prize switch
        {
            ChallengePrize.Gold => Sprite.Load(coin),
            ChallengePrize.Crystal => Sprite.Load("pickups/crystal"),
            _ => Rewards.FindIcon(DailyChallenge.Of(prize).PrizeItem),
        };
    }

    protected override void OnCollected() => SoundManager.Instance.PlayEffect(Sounds.Coin);
}
