namespace Vantorix.Game;

/// <summary>A reward that jumps out of an enemy, falls slowly, and flies to the ship after touching it.</summary>
public abstract class DropItem : Component
{
    const float Bottom = -10;
    const float MaxX = 3.4f;

    public float speed = 5;
    public float attractSpeed = 15;
    public float sqrTakeDistance = 0.04f;
    public bool isMoveToPlayer;
    public bool isDone;

    /// <summary>Seconds that the item stays visible before it flies to the ship by itself.</summary>
    public const float FlightDelay = 0.9f;

    protected Body body = null!;

    float age;

    protected virtual float WaitCollect => 0.01f;

    protected override void Wake() => body = Get<Body>()!;

    protected override void OnEnable()
    {
        GameManager.Instance?.droppingBonuses.Add(this);
        isMoveToPlayer = false;
        isDone = false;
        age = 0;
        body.Velocity = Vector2.Zero;
        Jump();
    }

    protected override void OnDisable() => GameManager.Instance?.droppingBonuses.Remove(this);

    protected virtual void Jump() => body.Push(speed * new Vector2(Rng.Range(-0.3f, 0.3f), Rng.Range(0.3f, 1f)));

    /// <summary>Returns a random horizontal direction that leads away from the edges.</summary>
    protected float RandomJumpX() =>
        Transform.Position.X switch
        {
            >= 2.7f => Rng.Range(-0.2f, 0f),
            <= -2.7f => Rng.Range(0f, 0.2f),
            _ => Rng.Range(-0.2f, 0.2f),
        };

    protected override void OnContactBegin(Contact contact) => isMoveToPlayer |= contact.Tag == "Player";

    protected override void PhysicsStep()
    {
        age += Time.StepDelta;
        isMoveToPlayer |= age >= FlightDelay && GameManager.Instance is { ShouldCollectDrops: true };
        bool isWaiting = !isMoveToPlayer && GameManager.IsReviveOffered;
        body.GravityScale = isMoveToPlayer || isWaiting ? 0 : 0.5f;
        if (isWaiting)
            body.Velocity = Vector2.Zero;
        if (isMoveToPlayer && PlayerController.instanceExists)
            FlyTo(PlayerController.Instance.Transform.Position);
        else
            StayWithinReach();
    }

    void StayWithinReach()
    {
        Vector2 position = WithinReach(Transform.Position);
        if (position != Transform.Position)
        {
            Transform.Position = position;
            body.Velocity = body.Velocity with { X = 0 };
        }
        if (position.Y <= Bottom)
            Pools.Despawn(GameObject);
    }

    void FlyTo(Vector2 ship)
    {
        Vector2 toShip = ship - Transform.Position;
        if (toShip.LengthSquared() > sqrTakeDistance)
        {
            Vector2 targetVelocity = Vector2.Normalize(toShip) * attractSpeed;
            body.Velocity += (targetVelocity - body.Velocity) * Math.Clamp(attractSpeed * Time.StepDelta, 0, 1);
        }
        else if (!isDone)
        {
            isDone = true;
            Invoke(nameof(Collect), WaitCollect);
        }
    }

    /// <summary>Lets the item fly to the ship by itself. Used for rewards that the player already has.</summary>
    protected void FlyToShipSoon()
    {
        GameManager.Instance?.droppingBonuses.Remove(this);
        Invoke(() => isMoveToPlayer = true, FlightDelay);
    }

    /// <summary>
    /// Keeps the item between the side edges, where the ship can reach it, even if its enemy died while leaving the
    /// field.
    /// </summary>
    internal static Vector2 WithinReach(Vector2 position) => new(Math.Clamp(position.X, -MaxX, MaxX), position.Y);

    public void Collect()
    {
        Player.Instance.SpawnEffectTakeBonus();
        OnCollected();
        Pools.Despawn(GameObject);
    }

    protected abstract void OnCollected();
}

/// <summary>A coin. It is mostly for show, because the gold of a battle is calculated at its end.</summary>
public sealed class ItemGoldDrop : DropItem
{
    protected override void OnCollected()
    {
        SoundManager.instance.PlaySoundFx(Sounds.SOUND_COIN, 0.2f);
        SurvivalRun.Current?.AddCoin();
    }
}

public sealed class ItemEvolveController : DropItem
{
    public SpriteRenderer sprItem = null!;

    int kind;

    /// <summary>Whether the player already has the stone, and sees it only for show.</summary>
    bool isGranted;

    protected override void Jump() => body.Push(speed * new Vector2(RandomJumpX(), 0.7f));

    /// <summary>
    /// Sets the kind of stone; each boss has its own. Stones from bosses and in the daily challenge are granted at once
    /// and fly to the ship by themselves.
    /// </summary>
    public void SetInfoStone(bool isDropByBoss)
    {
        GameManager battle = GameManager.Instance;
        isGranted = isDropByBoss || battle.isDailyChallenge;
        if (isDropByBoss)
        {
            int boss = GameManager.levelScene / BossRecord.LevelsPerBoss;
            int index = Math.Clamp(boss, 1, ItemManager.typeStoneBoss.Length) - 1;
            battle.typeEvolveDrop = ItemManager.typeStoneBoss[index];
        }
        else
        {
            ItemManager.AddStoneLimitDropToday(battle.typeEvolveDrop);
        }
        kind = battle.typeEvolveDrop;
        sprItem.Sprite = Sprite.Load($"pickups/stone-{Math.Clamp(kind, 1, 10):00}");
        if (!isGranted)
            return;
        Grant();
        FlyToShipSoon();
    }

    protected override void OnCollected()
    {
        SoundManager.instance.PlaySoundFx("gem");
        if (!isGranted)
            Grant();
    }

    void Grant()
    {
        GameManager battle = GameManager.Instance;
        bool isDaily = battle.isDailyChallenge;
        ItemManager.AddEvolveStone(
            kind,
            1,
            isDaily ? battle.upb_dailyChallengeBT : "TODOGamePlay",
            isDaily ? TransactionSource.DailyChalenge : TransactionSource.None
        );
        MGEncryptedData.AddInt(SaveKeys.STONE_COLLECT_GAMEPLAY + kind, 1);
        UIGameplay.instance?.foundInBattle.Add(TypeRewardAll.EVOLVE_STONE_1 + Math.Clamp(kind, 1, 10) - 1);
    }
}

/// <summary>
/// An item that only shows a reward which the player already has. It soon flies to the ship by itself.
/// </summary>
public abstract class GrantedDrop : DropItem
{
    protected override void OnEnable()
    {
        base.OnEnable();
        FlyToShipSoon();
    }
}

/// <summary>A crystal dropped by a boss.</summary>
public sealed class ItemCrystalDrop : GrantedDrop
{
    protected override void OnCollected() => SoundManager.instance.PlaySoundFx("gem");
}

/// <summary>A prize of the daily challenge.</summary>
public sealed class ItemDropRewardDailyChallenge : GrantedDrop
{
    const int LargeCoin = 100;

    public SpriteRenderer sprItem = null!;

    public void SetReward(TypeChallenge typeChallenge, int totalGold) =>
        sprItem.Sprite = Sprite.Load(
            typeChallenge switch
            {
                TypeChallenge.Crystal => "pickups/crystal",
                TypeChallenge.Ticket => "icons/ticket-drone",
                TypeChallenge.Piece => "icons/piece",
                _ => totalGold >= LargeCoin ? "pickups/gold-l" : "pickups/gold-m",
            }
        );

    protected override void OnCollected() => SoundManager.instance.PlaySoundFx(Sounds.SOUND_COIN);
}
