namespace Vantorix.Game;

/// <summary>
/// A rock that can be shot to pieces: plain, iron or explosive. A creature that flies like a rock uses the same class.
/// </summary>
public partial class Rock : Component, IHitReceiver
{
    // Sizes of rocks; 2 is between them.
    public const int Small = 1;
    public const int Large = 3;

    const float DespawnY = -8;

    public float Hp;
    public float MaxHp;
    public float Speed;
    public bool ShouldDropBonus;

    public int DropChancePercent;
    public int ScoreForKill;

    /// <summary>Whether this is the creature instead of a rock.</summary>
    public bool IsCreature;
    public bool CanCreatureFire;

    /// <summary>Two sprites for each of the three sizes.</summary>
    public Sprite[] Sprites = [];
    public Sprite? IronSprite;
    public Sprite? ExplosiveSprite;
    public Collider[] SizeColliders = [];
    public GameObject[] SizeEffects = [];
    public GameObject? IronEffect;
    public SpriteRenderer? Picture;
    public ShotController? CreatureShot;
    public ShotController? LastShot;
    public ShotController? ExplosionShot;
    public float LastShotRoll = -1;
    public float LastShotChance;
    public float IronRoll = -1;
    public float IronChance;
    public float ExplosiveRoll = -1;
    public float ExplosiveChance;
    public bool IsIron;
    public bool IsExplosive;
    public float DistanceToShip;
    public bool IsListedAsAlive;
    public int HpBonus;
    public int EndlessLevel;
    public UniverseXTarget? CachedImpact;

    static BattleManager? Battle => BattleManager.Instance;

    public Transform OwnTransform => Transform;
    public Collider? HitBox { get; private set; }
    public UniverseXTarget Impact => CachedImpact ??= GameObject.GetOrAdd<UniverseXTarget>();
    public bool IsInsideScreen => BattleManager.IsInsideScreen(Transform.Position);

    protected override void Wake()
    {
        HitBox = Get<Collider>();
        Picture ??= Get<SpriteRenderer>();
        QuestDropChance = (Battle?.QuestItemTalentBonus ?? 0) / 100 + 1;
        if (StoneStock.IsMiniEventRunning(MiniEvent.DRONE_FORCE))
            QuestDropChance *= 2;
        if (IsCreature)
        {
            Speed *= 2;
            ScaleCreatureHp();
        }
        if (Battle is { IsUniverseX: true })
            Impact.Stone = this;
    }

    protected override void OnEnable()
    {
        RollDrops();
        if (!IsCreature)
            SetLastShotChance();
        if (IsListedAsAlive)
            return;
        BattleManager.AliveRocks.Add(this);
        IsListedAsAlive = true;
    }

    protected override void OnDisable()
    {
        IsIron = false;
        IsExplosive = false;
        BattleManager.AliveRocks.Remove(this);
        IsListedAsAlive = false;
    }

    public void RollDrops()
    {
        int roll = GameRandom.Range(0, 100);
        float powerUpBonus = Battle?.PowerUpDropBonus.Total ?? 0;
        IsPowerUpForced = powerUpBonus > 0 && roll < Enemy.WithBonus(DropChancePercent, powerUpBonus);
        ShouldDropBonus = roll <= DropChancePercent || IsPowerUpForced;
        LastShotRoll = -1;
        LastShotChance = 0;
        if (IsCreature)
            CallLater(nameof(StartAnimation), 0.1f);
    }

    public void StartAnimation() => GetInChildren<Animator>()?.SetInt("state", 1);

    public void ApplyWaveData(RockData data)
    {
        // A random size is never large, because the upper limit is excluded.
        bool hasFixedSize = data.Size is >= Small and <= Large;
        int size = hasFixedSize ? data.Size : GameRandom.Range(Small, Large);
        Hp = ScaledHealth(data.Hp);
        Speed = data.Speed;
        DropChancePercent = data.DropChancePercent;
        ScoreForKill = data.ScoreForKill;
        IsIron = data.IsIron;
        IsExplosive = data.IsExplosive;
        HideLooks();
        Transform.LocalScale = new Vector2(GameRandom.Range(0.85f, 1.2f));
        RollDrops();
        if (IsIron)
        {
            TurnIron();
        }
        else if (IsExplosive)
        {
            TurnExplosive();
        }
        else if (!IsCreature)
        {
            SetLastShotChance();
            if (size == Large && !hasPowerUp)
                TurnSpecialByChance();
        }
        if (!IsIron && !IsExplosive)
            ShowSize(size);
        IsImmuneToBeam = false;
        // Weapons that take a share of a rock's health go by its health before scaling.
        MaxHp = data.Hp;
    }

    float ScaledHealth(float hp)
    {
        if (Battle is { IsUniverseX: true })
            return UniverseXManager.Instance.RockHealth();
        if (hasPowerUp)
            return hp;
        return hp + hp * 0.2f * BattleManager.CampaignDifficultyIndex * WaveNumber;
    }

    void HideLooks()
    {
        foreach (Collider shape in SizeColliders)
            shape.Enabled = false;
        foreach (GameObject look in SizeEffects)
            look.SetActive(false);
        IronEffect?.SetActive(false);
    }

    void ShowSize(int size)
    {
        EnableSizeParts(size);
        int endOfSize = 2 * size;
        if (Picture != null && Sprites.Length >= endOfSize)
            Picture.Sprite = Sprites[endOfSize - GameRandom.Range(1, 3)];
    }

    void EnableSizeParts(int size)
    {
        if (size <= SizeColliders.Length)
            SizeColliders[size - 1].Enabled = true;
        if (size <= SizeEffects.Length)
            SizeEffects[size - 1].SetActive(true);
    }

    void TurnIron()
    {
        IsIron = true;
        IronEffect?.SetActive(true);
        SetSprite(IronSprite);
        if (Large <= SizeColliders.Length)
            SizeColliders[Large - 1].Enabled = true;
    }

    void TurnExplosive()
    {
        IsExplosive = true;
        LastShotChance = 100;
        EnableSizeParts(Large);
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
        float fallSpeed = IsCreature ? Speed : Speed + 2 * BattleManager.CampaignDifficultyIndex;
        Transform.Position -= Transform.Up * (fallSpeed * Time.Delta);
        if (IsCreature && CanCreatureFire && Transform.LocalPosition.Y <= 8)
            CreatureShot?.GameObject.SetActive(true);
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
        if (GameSession.IsMission || LastShotChance != 0)
            FireLastShot();
        HideLooks();
        IsIron = false;
        IsExplosive = false;
        BattlePool.Despawn(Transform, resetParent: true);
        BattleManager.TotalEnemiesKilled++;
    }

    /// <summary>
    /// Fires a last shot, with a chance of <see cref="LastShotChance"/> percent. Rocks low on the field do not fire.
    /// </summary>
    public void FireLastShot()
    {
        const float LowestShot = -4;
        const float SafeDistance = 3;
        if (IsCreature || Transform.LocalPosition.Y < LowestShot)
            return;
        LastShotRoll = GameRandom.Range(0f, 101f);
        if (LastShotRoll > LastShotChance)
            return;
        DistanceToShip = TheShip.Transform is { } ship ? Vector2.Distance(ship.Position, Transform.Position) : 0;
        if (!IsExplosive)
            LastShot?.StartShooting();
        else if (DistanceToShip > SafeDistance)
            ExplosionShot?.StartShooting();
    }
}

/// <summary>A rock surrounded by sparks.</summary>
public partial class ElectricRock : Rock
{
    public GameObject? Sparks;
}

/// <summary>Data of one rock in a rock wave.</summary>
public class RockData
{
    public float X { get; set; }
    public float Y { get; set; }
    public float SpawnDelay { get; set; }

    /// <summary>The size, from <see cref="Rock.Small"/> to <see cref="Rock.Large"/>.</summary>
    public int Size { get; set; }
    public int Hp { get; set; }
    public bool CanDropBonus { get; set; }
    public bool IsExplosive { get; set; }
    public bool IsIron { get; set; }
    public int DropChancePercent { get; set; }
    public int ScoreForKill { get; set; }
    public float Speed { get; set; }

    /// <summary>Whether the rock always drops a power-up.</summary>
    public bool HasPowerUp { get; set; }

    public RockData Copy() => (RockData)MemberwiseClone();
}
