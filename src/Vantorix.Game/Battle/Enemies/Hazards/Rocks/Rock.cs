namespace Vantorix.Game;

/// <summary>
/// A rock that can be shot to pieces. Some large ones are of iron, which ordinary shots do not hurt, and others are
/// explosive. A creature that flies like a rock uses the same class.
/// </summary>
public partial class Rock : Component, IHitReceiver
{
    // The smallest and the largest of the three sizes.
    public const int SmallestSize = 1;
    public const int LargestSize = 3;

    const float DespawnY = -8;

    public float Health;

    /// <summary>
    /// The health before scaling. Weapons that take a share of a rock's health go by this, so they are no stronger on
    /// higher difficulties.
    /// </summary>
    public float MaxHealth;
    public float Speed;
    public int ScoreForKill;
    public bool IsIron;
    public bool IsExplosive;

    /// <summary>
    /// Chance in percent that the rock fires a death shot when it is removed: 100 for an explosive rock, and 0 for the
    /// creature.
    /// </summary>
    public float DeathShotChance;
    public PatternGun? DeathGun;

    /// <summary>The gun for the death shot of an explosive rock.</summary>
    public PatternGun? ExplosiveDeathGun;

    public int DropChancePercent;

    /// <summary>
    /// Whether the rock may drop a random power-up when it is destroyed. This is drawn at the start of its life, with a
    /// chance of <see cref="DropChancePercent"/>.
    /// </summary>
    public bool ShouldDropPickup;

    /// <summary>Whether this is the creature instead of a rock.</summary>
    public bool IsCreature;
    public bool CanCreatureFire;
    public PatternGun? CreatureGun;

    public SpriteRenderer? Picture;

    /// <summary>Two sprites for each of the three sizes.</summary>
    public Sprite[] Sprites = [];
    public Sprite? IronSprite;
    public Sprite? ExplosiveSprite;
    public GameObject? IronEffect;
    public Collider[] SizeColliders = [];

    /// <summary>Whether the rock is in <see cref="Battlefield.Rocks"/>.</summary>
    public bool IsListedAsAlive;

    static BattleManager? Battle => BattleManager.Instance;

    public Collider? HitBox { get; private set; }
    public bool IsInsideScreen => Battlefield.Contains(Transform.Position);

    protected override void Wake()
    {
        HitBox = Get<Collider>();
        Picture ??= Get<SpriteRenderer>();
        QuestDropChance = Talent.Of(TalentId.QuestItem).Bonus / 100 + 1;
        if (MiniEvents.IsRunning(MiniEvent.Drones))
            QuestDropChance *= 2;
    }

    protected override void OnEnable()
    {
        BeginLife();
        DeathShotChance = IsCreature ? 0 : Chances.DeathShot;
        if (IsListedAsAlive)
            return;
        Battlefield.Rocks.Add(this);
        IsListedAsAlive = true;
    }

    protected override void OnDisable()
    {
        IsIron = false;
        IsExplosive = false;
        Battlefield.Rocks.Remove(this);
        IsListedAsAlive = false;
    }

    void BeginLife()
    {
        RollDrops();
        if (IsCreature)
            CallLater(nameof(StartAnimation), 0.1f);
    }

    public void RollDrops()
    {
        int roll = GameRandom.Range(0, 100);
        float powerUpBonus = Battle?.Stats.PowerUpDropBonus.Total ?? 0;
        IsScavengerDrop = powerUpBonus > 0 && roll < EnemyDrops.AddChanceBonus(DropChancePercent, powerUpBonus);
        ShouldDropPickup = roll <= DropChancePercent || IsScavengerDrop;
    }

    public void StartAnimation() => GetInChildren<Animator>()?.SetInt("state", 1);

    /// <summary>
    /// Gives the rock its data from the wave. Then its life begins again, because its chances depend on the data.
    /// </summary>
    public void ApplyWaveData(RockData data)
    {
        int size = data.Size is >= SmallestSize and <= LargestSize ? data.Size : PickRandomSize();
        Health = ScaleHealth(data.Health);
        MaxHealth = data.Health;
        Speed = data.Speed;
        DropChancePercent = data.DropChancePercent;
        ScoreForKill = data.ScoreForKill;
        IsIron = data.IsIron;
        IsExplosive = data.IsExplosive;
        IsImmuneToBeam = false;
        ResetShape();
        Transform.LocalScale = new Vector2(GameRandom.Range(0.85f, 1.2f));
        BeginLife();
        DeathShotChance = IsIron || IsCreature ? 0 : Chances.DeathShot;
        if (IsIron)
            BecomeIron();
        else if (IsExplosive)
            BecomeExplosive();
        else if (!IsCreature && size == LargestSize && !hasPowerUp)
            RollSpecialKind();
        // Iron and explosive rocks have sprites of their own. This rock may just have become one of them by chance.
        if (!IsIron && !IsExplosive)
            ShowSize(size);
    }

    /// <summary>Returns a random size, but never the largest.</summary>
    static int PickRandomSize() => GameRandom.Range(SmallestSize, LargestSize);

    float ScaleHealth(float health)
    {
        if (hasPowerUp)
            return health;
        return health + health * 0.2f * CurrentBattle.StepsAboveNormal * WaveNumber;
    }

    void ResetShape()
    {
        foreach (Collider shape in SizeColliders)
            shape.Enabled = false;
        IronEffect?.SetActive(false);
    }

    void ShowSize(int size)
    {
        EnableCollider(size);
        int spriteEnd = 2 * size;
        if (Picture != null && Sprites.Length >= spriteEnd)
            Picture.Sprite = Sprites[spriteEnd - GameRandom.Range(1, 3)];
    }

    void EnableCollider(int size)
    {
        if (size <= SizeColliders.Length)
            SizeColliders[size - 1].Enabled = true;
    }

    void BecomeIron()
    {
        IsIron = true;
        IronEffect?.SetActive(true);
        SetSprite(IronSprite);
        EnableCollider(LargestSize);
    }

    void BecomeExplosive()
    {
        IsExplosive = true;
        DeathShotChance = 100;
        EnableCollider(LargestSize);
        SetSprite(ExplosiveSprite);
    }

    void SetSprite(Sprite? sprite)
    {
        if (Picture != null && sprite != null)
            Picture.Sprite = sprite;
    }

    protected override void Update()
    {
        if (!BattleManager.IsPlaying)
            return;
        float fallSpeed = IsCreature ? Speed : Speed + 2 * CurrentBattle.StepsAboveNormal;
        Transform.Position -= Transform.Up * (fallSpeed * Time.Delta);
        if (IsCreature && CanCreatureFire && Transform.LocalPosition.Y <= 8)
            CreatureGun?.GameObject.SetActive(true);
        if (Transform.LocalPosition.Y <= DespawnY)
            Despawn();
    }

    /// <summary>Removes the rock, whether it was shot or not.</summary>
    public virtual void Despawn()
    {
        if (IsCreature)
        {
            GameObject.Destroy();
            return;
        }
        if (DeathShotChance != 0)
            FireDeathShot();
        ResetShape();
        IsIron = false;
        IsExplosive = false;
        BattlePool.Despawn(Transform);
        Battlefield.TotalKills++;
    }

    /// <summary>
    /// Fires a death shot, with a chance of <see cref="DeathShotChance"/> percent. A rock low on the field does not
    /// fire, and an explosive one neither if the ship is near.
    /// </summary>
    public void FireDeathShot()
    {
        const float LowestShot = -4;
        const float SafeDistance = 3;
        if (IsCreature || Transform.LocalPosition.Y < LowestShot || GameRandom.Range(0f, 101f) > DeathShotChance)
            return;
        float distanceToShip = TheShip.Transform is { } ship ? Vector2.Distance(ship.Position, Transform.Position) : 0;
        if (!IsExplosive)
            DeathGun?.StartShooting();
        else if (distanceToShip > SafeDistance)
            ExplosiveDeathGun?.StartShooting();
    }
}

/// <summary>
/// A rock surrounded by sparks. It often fires when it is removed, but is never of iron or explosive.
/// </summary>
public partial class ElectricRock : Rock
{
    public GameObject? Sparks;

    protected override RockChances Chances => new(DeathShot: 30);

    protected override void RollSpecialKind() { }
}

/// <summary>One rock of a wave.</summary>
public class RockData
{
    /// <summary>Distance from the middle of the line from which the rocks fall.</summary>
    public float X { get; set; }
    public float Y { get; set; }
    public float SpawnDelay { get; set; }

    /// <summary>
    /// The size, from <see cref="Rock.SmallestSize"/> to <see cref="Rock.LargestSize"/>. Any other number stands for a
    /// random size.
    /// </summary>
    public int Size { get; set; }
    public int Health { get; set; }
    public bool CanDropPickup { get; set; }
    public bool IsExplosive { get; set; }
    public bool IsIron { get; set; }
    public int DropChancePercent { get; set; }
    public int ScoreForKill { get; set; }
    public float Speed { get; set; }

    /// <summary>Whether the rock always drops a power-up.</summary>
    public bool HasPowerUp { get; set; }

    public RockData Copy() => (RockData)MemberwiseClone();
}
