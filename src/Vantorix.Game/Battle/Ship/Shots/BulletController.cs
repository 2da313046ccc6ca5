using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// A projectile of the player's side. A pattern spawns it, one initialiser gives it damage, look and motion,
/// and from then on it flies by itself until what it hits ends it. It belongs to its pool and never destroys itself.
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

    /// <summary>Flat damage on ordinary enemies, and shares of the target's health in percent; ship 9 uses them.</summary>
    public float dmgPerEnemy, dmgPercentagePerBoss, dmgPercentagePerEnemy;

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

    /// <summary>Enemy bullets that it touches are destroyed.</summary>
    public bool canDestroyEBulls;

    // How it ends.
    public bool destroyedOnHit = true;
    public int hitsBeforeDes = 1;
    public bool reHitSameTarget = true;
    public bool isSkill10;
    public List<GameObject> hitTargets = [];

    /// <summary>An auxiliary bullet that nobody sees.</summary>
    public bool InvisibleBullet { get; set; }

    /// <summary>Called at every accepted hit, and at every enemy bullet that it clears. Listeners added during a life leave with it.</summary>
    public Signal<BulletController> onHitTarget { get; } = new();

    /// <summary>Called once, at the next hit.</summary>
    public Action<BulletController, GameObject>? tempImpactCallback;
    public Action<Collider, BulletController>? _OnHitContact, _OnBulletDisabled;

    BulletDefaults defaults;
    int boundListeners;

    public int GetTypeBullet() => typeBull;

    public void SetTypeBullet(int type) => typeBull = type;

    protected override void Wake()
    {
        sprite = GetInChildren<SpriteRenderer>(inactive: true);
        hitBox ??= Get<BoxCollider>();
        oriScale = Transform.LocalScale;
        defaults = BulletDefaults.Of(this);
        boundListeners = onHitTarget.Count;
    }

    /// <summary>Runs at every spawn, before the pattern sets the bullet up.</summary>
    protected override void OnEnable()
    {
        isEnding = false;
        isMove = false;
        untilDestroy = 0;
        velocity = Vector2.Zero;
        homing = false;
        randomY10 = Rng.Range(3f, 6f);
        tempImpactCallback = null;
        if (hitBox != null)
            hitBox.Enabled = true;
        if (sprite != null && hideSpriteOnDes)
            sprite.Enabled = true;
        SetScaleFade(1, 1);
        isSuper = PlayerController.instanceExists && PlayerController.Instance.super;
    }

    /// <summary>Nothing that this life was given reaches the next one.</summary>
    protected override void OnDisable()
    {
        _OnBulletDisabled?.Invoke(hitBox!, this);
        onHitTarget.KeepFirst(boundListeners);
        hitTargets.Clear();
        defaults.Restore(this);
        HideGlow();
        DestroyFireBallParticle();
    }

    /// <summary>The next battle reads the player's talent again.</summary>
    protected override void OnDestroy() => damageOfCard = -1;
}
