/*
 * Runs a rock from spawn to removal. OnEnable draws its chances and enters it in
 * GameManager.aliveStones, SetInfo gives it the wave's data, draws again and picks its kind and
 * look, and Update moves it down. It ends in Destroy, either at the bottom or through CheckDie
 * when hits have used up its health. Rocks go back to a pool, so SetInfo, Destroy and OnDisable
 * clear what an earlier life left behind; the creature is destroyed for good.
 */
namespace Vantorix.Game;

/// <summary>
/// A rock that can be shot to pieces: plain, iron or explosive. A creature that flies like a rock uses the same class.
/// </summary>
public partial class Stone : Component, IHitReceiver
{
    /// <summary>The sizes of rocks.</summary>
    public const int Small = 1;
    public const int Large = 3;

    const float Bottom = -8;

    public float hp;
    public float maxHp;
    public float speed;
    public bool dropBonus;

    /// <summary>Chance of a drop, in percent.</summary>
    public int percentBonus;
    public int pointForDie;

    /// <summary>Whether this is the creature instead of a rock, and whether it fires.</summary>
    public bool pluvet;
    public bool pluvetFire;

    /// <summary>Two sprites for each of the three sizes.</summary>
    public Sprite[] sprites = [];
    public Sprite? sprIronStone;
    public Sprite? sprExplosiveStone;
    /// <summary>
    /// Indexed by size minus one. Iron and explosive rocks use the collider of the largest size.
    /// </summary>
    public Collider[] bCol2D = [];
    public GameObject[] effectSub = [];
    public GameObject? fxIronStone;
    public SpriteRenderer? mSpriteRenderer;
    public SkarvelShotCtrl? fireSpecialEnemyStone;
    public SkarvelShotCtrl? fireSpecial;
    public SkarvelShotCtrl? fireStoneExplosion;
    public float randomFireSpecial = -1;
    public float maxFireSpecial;
    public float randomIronStone = -1;
    public float maxIronStone;
    public float randomExplosiveStone = -1;
    public float maxExplosiveStone;
    public bool isIron;
    public bool isExplosive;
    public float distanceToPlayer;
    public bool addedToAliveStones;
    public int hpBonus;
    public int levelEndless;
    public UniverseXImpact? impact;

    static GameManager? Battle => GameManager.Instance;

    public Transform mTransform => Transform;
    public Collider? hitBox { get; private set; }
    public UniverseXImpact Impact => impact ??= GameObject.GetOrAdd<UniverseXImpact>();
    public bool isInsideScreen => GameManager.IsInsideScreen(Transform.Position);

    protected override void Wake()
    {
        hitBox = Get<Collider>();
        mSpriteRenderer ??= Get<SpriteRenderer>();
        // In percent: a talent value of 100 gives 2, and 4 while the event runs.
        dropQuestRate =
            ((Battle?.talentQuestItemValue ?? 0) / 100 + 1)
            * (ItemManager.CheckMiniEvent(MiniEvent.DRONE_FORCE) ? 2 : 1);
        if (pluvet)
        {
            speed *= 2;
            ConfigHPForPvP();
        }
        if (Battle is { isUniverseX: true })
            Impact.stone = this;
    }

    protected override void OnEnable()
    {
        // Must come before CheckStoneSpecial, because it resets maxFireSpecial to 0.
        Init();
        if (!pluvet)
            CheckStoneSpecial();
        if (addedToAliveStones)
            return;
        GameManager.aliveStones.Add(this);
        addedToAliveStones = true;
    }

    protected override void OnDisable()
    {
        isIron = false;
        isExplosive = false;
        GameManager.aliveStones.Remove(this);
        addedToAliveStones = false;
    }

    public void Init()
    {
        int roll = Rng.Range(0, 100);
        float chance = Battle?.mod_AddPowerChance.total ?? 0;
        // Both tests use the same roll, so a bonus widens the range of winning rolls instead of
        // adding a second draw.
        forceDropPower = chance > 0 && roll < Enemy.WithBonus(percentBonus, chance);
        // The comparison is inclusive: at 10 percent the rolls 0 to 10 win, 11 in 100.
        dropBonus = roll <= percentBonus || forceDropPower;
        randomFireSpecial = -1;
        maxFireSpecial = 0;
        if (pluvet)
            Invoke(nameof(StartAnim), 0.1f);
    }

    public void StartAnim() => GetInChildren<Animator>()?.SetInt("state", 1);

    /// <summary>Applies the wave's data to this rock.</summary>
    public void SetInfo(StoneObject data)
    {
        // The upper bound is excluded, so a random size is 1 or 2. A rock is large, and may change
        // its kind by chance, only if the data asks for size 3.
        int type = data.type is < Small or > Large ? Rng.Range(Small, Large) : data.type;
        hp = ScaledHealth(data.hp);
        speed = data.speed;
        percentBonus = data.percentDrop;
        pointForDie = data.point;
        isIron = data.isIron;
        isExplosive = data.isExplosive;
        HideKinds();
        Transform.LocalScale = new Vector2(Rng.Range(0.85f, 1.2f));
        // Needs the new percentBonus for its roll, and resets maxFireSpecial, so it must stand
        // before TurnExplosive and CheckStoneSpecial, which set that.
        Init();
        if (isIron)
        {
            // Init has left maxFireSpecial at 0 and nothing raises it here. A rock that turns iron
            // by chance below keeps the chance for its mode.
            TurnIron();
        }
        else if (isExplosive)
        {
            TurnExplosive();
        }
        else if (!pluvet)
        {
            CheckStoneSpecial();
            if (type == Large && !hasPower)
                SetIronExplosiveStone();
        }
        if (!isIron && !isExplosive)
            ShowSize(type);
        checkStayDmg = false;
        // Weapons that take a share of a rock's health go by its health before scaling.
        maxHp = data.hp;
    }

    float ScaledHealth(float hp)
    {
        if (Battle is { isUniverseX: true })
            return UniverseXManager.Instance.RockHealth();
        if (hasPower)
            return hp;
        int wave = LevelManager.instanceExists ? LevelManager.Instance.countWave : 0;
        // Health 100 on difficulty 1 in wave 5 gives 100 + 100 * 0.2 * 1 * 5 = 200; in wave 0 it
        // stays 100.
        return hp + hp * 0.2f * GameManager.difficultLevelCampaign * wave;
    }

    void HideKinds()
    {
        foreach (Collider shape in bCol2D)
            shape.Enabled = false;
        foreach (GameObject look in effectSub)
            look.SetActive(false);
        fxIronStone?.SetActive(false);
    }

    void ShowSize(int type)
    {
        Switch(type);
        // Size 2 picks index 4 - 1 or 4 - 2, so 3 or 2, which needs at least four sprites.
        if (mSpriteRenderer != null && sprites.Length >= 2 * type)
            mSpriteRenderer.Sprite = sprites[2 * type - Rng.Range(1, 3)];
    }

    void Switch(int type)
    {
        if (type <= bCol2D.Length)
            bCol2D[type - 1].Enabled = true;
        if (type <= effectSub.Length)
            effectSub[type - 1].SetActive(true);
    }

    void TurnIron()
    {
        isIron = true;
        fxIronStone?.SetActive(true);
        SetSprite(sprIronStone);
        // Not done through Switch, which would also show the effect for the size.
        if (Large <= bCol2D.Length)
            bCol2D[Large - 1].Enabled = true;
    }

    void TurnExplosive()
    {
        isExplosive = true;
        maxFireSpecial = 100;
        Switch(Large);
        SetSprite(sprExplosiveStone);
    }

    void SetSprite(Sprite? sprite)
    {
        if (mSpriteRenderer != null && sprite != null)
            mSpriteRenderer.Sprite = sprite;
    }

    protected override void Update()
    {
        if (!GameManager.isPlaying)
            return;
        float fallSpeed = pluvet ? speed : speed + 2 * GameManager.difficultLevelCampaign;
        // Moves against the rock's own up direction, so a rotated rock falls at a slant.
        Transform.Position -= Transform.Up * (fallSpeed * Time.Delta);
        if (pluvet && pluvetFire && Transform.LocalPosition.Y <= 8)
            fireSpecialEnemyStone?.GameObject.SetActive(true);
        // Goes past CheckDie, so a rock that gets away brings no score or drops.
        if (Transform.LocalPosition.Y <= Bottom)
            Destroy();
    }

    /// <summary>Removes the rock, whether it was shot or not.</summary>
    public virtual void Destroy()
    {
        if (pluvet)
        {
            // The creature is not pooled, fires no last shot and does not raise
            // totalEnemiesKilled.
            GameObject.Destroy();
            return;
        }
        // Must run while isExplosive is still set, because that selects the gun, and before the
        // rock goes back to the pool.
        if (ItemManager.isSpecialMode || maxFireSpecial != 0)
            FireSpecial();
        HideKinds();
        isIron = false;
        isExplosive = false;
        PoolUtils.Despawn(Transform, resetParent: true);
        // Counts rocks that fell off the bottom as well as those shot.
        GameManager.totalEnemiesKilled++;
    }

    /// <summary>
    /// Fires a last shot, with a chance of <see cref="maxFireSpecial"/> percent. Rocks low on the field do not fire.
    /// </summary>
    public void FireSpecial()
    {
        const float LowestShot = -4;
        const float SafeDistance = 3;
        if (pluvet || Transform.LocalPosition.Y < LowestShot)
            return;
        // The roll goes up to 101, so even a chance of 100 can fail, about once in 101 times.
        randomFireSpecial = Rng.Range(0f, 101f);
        if (randomFireSpecial > maxFireSpecial)
            return;
        // Without a ship the distance is 0, so an explosive rock does not fire.
        distanceToPlayer = TheShip.Transform is { } ship ? Vector2.Distance(ship.Position, Transform.Position) : 0;
        if (!isExplosive)
            fireSpecial?.StartShotRoutine();
        else if (distanceToPlayer > SafeDistance)
            fireStoneExplosion?.StartShotRoutine();
    }
}

/// <summary>A rock surrounded by sparks.</summary>
public partial class StoneElectric : Stone
{
    public GameObject? electronic;
}

/// <summary>Data of one rock in a rock wave.</summary>
public class StoneObject
{
    public float x { get; set; }
    public float y { get; set; }
    public float delayTime { get; set; }

    /// <summary>The size, from <see cref="Stone.Small"/> to <see cref="Stone.Large"/>.</summary>
    public int type { get; set; }
    public int hp { get; set; }
    public bool isDrop { get; set; }
    public bool isExplosive { get; set; }
    public bool isIron { get; set; }
    public int percentDrop { get; set; }
    public int point { get; set; }
    public float speed { get; set; }

    /// <summary>Whether the rock always drops a power-up.</summary>
    public bool hasPower { get; set; }

    /// <summary>
    /// The members are numbers and flags, so the shallow copy shares nothing with this one.
    /// </summary>
    public StoneObject Copy() => (StoneObject)MemberwiseClone();
}
