namespace Vantorix.Game;

/// <summary>
/// A projectile of the player's side. A pattern spawns it, one initialiser gives it damage, look and motion,
/// and from then on it flies by itself until what it hits ends it.
/// </summary>
public partial class BulletController : Component
{
    public const int DEFAULT_SORTORDER = -3;
    public const int NIGHT_MARE = 31;
    public const int BULLET_MAIN_9 = 35;
    public const int BULLET_SKILL10 = 56;
    public const int BULLET_MINISHIP7 = 101;
    public const int BULLET_MINISHIP6 = 200;
    public const int BULLET_MAIN_11 = 300;
    public const int BULLET_ROCKET_11 = 301;
    public const int BULLET_SUB_11 = 302;
    public const int BULLET_MAIN_13_LEFT = 303;
    public const int BULLET_MAIN_13_RIGHT = 304;
    public const int BULLET_BLADE_13 = 305;
    public const int UNIVERSEX_PENETRATE = 1000;
    public const int UNIVERSEX_SKILL_10 = 1009;

    /// <summary>The bullet code, on which the hit rules act.</summary>
    public int typeBull;
    public DamageType damageType;
    public float dmg;
    public float dmgPerEnemy;
    public float dmgPercentagePerBoss;
    public float dmgPercentagePerEnemy;
    public float speed;

    // What a hit does; chances are 0 to 1, times in seconds.
    public float critChance;
    public float critDmgMult = 2;
    public float bossMult = 1;
    public float headShotChance;
    public float miniBossHSMult = 0.1f;
    public float shieldPiercingChance;
    public float stunDuration;
    public float empDur;
    public float frozenDur;
    public bool noFreezeBottom = true;
    public TemperatureState tempState;
    public bool bull6_injExp;
    public float bull6_injExpChance = 1;
    public bool canDestroyEBulls;

    // How it ends.
    public bool destroyedOnHit = true;
    public int hitsBeforeDes = 1;
    public bool reHitSameTarget = true;
    public List<GameObject> hitTargets = [];
    public bool isSkill10;
    public bool InvisibleBullet { get; set; }

    public Signal<GameObject> onHitTarget { get; } = new();

    [Unbuilt("bullet set-up")]
    public void setBull(int img, int box, float damage, float sp, Transform? dir, int type, int levelBullet,
        float dmgPercentagePerBoss = 0, float dmgPercentagePerEnemy = 0, float damagePerEnemy = 0, int sortOrder = DEFAULT_SORTORDER,
        bool reHitSameTarget = true, DamageType dmgType = DamageType._NONE, bool alwaysSeekTarget = false, bool isInviBull = false)
    { }

    [Unbuilt("bullet set-up")]
    public static void CalculateCardDamage(ref float damage) { }

    /// <summary>Ends the bullet on a hit, or counts a hit down.</summary>
    [Unbuilt("bullet end")]
    public void Destroy() { }

    /// <summary>Ends the bullet at once.</summary>
    [Unbuilt("bullet end")]
    public void Destroy2(bool auto) { }

    [Unbuilt("enemy shields")]
    public void OnHitShield() { }

    public void ReduceDmgMini7() => dmg *= 0.6f;

    public void ReduceDmgMain11() => dmg *= 0.65f;

    /// <summary>Shows an impact unless its class is at its cap. One-shots play on a cached explosion of that name.</summary>
    [Unbuilt("impacts")]
    public static Transform? SpawnImpact(string templateName, System.Numerics.Vector2 position, float rotation, ImpactType iType, bool oneShot, float scale = 1) => null;
}
