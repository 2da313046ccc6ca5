using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// A bullet of the player's side. A weapon spawns it and calls an initialiser, which sets damage, look and movement. It
/// then flies on its own until a hit ends it. It is pooled and never destroys itself.
/// </summary>
public partial class BulletController : Component
{
    public const int DEFAULT_SORTORDER = -3;

    /// <summary>The type, which decides how hits are handled. See BulletController.Types.cs.</summary>
    public int typeBull;
    public DamageType damageType;
    public float dmg;

    /// <summary>
    /// Flat damage to ordinary enemies, and damage in percent of the target's health. Used by ship 9.
    /// </summary>
    public float dmgPerEnemy;
    public float dmgPercentagePerBoss;
    public float dmgPercentagePerEnemy;

    // Effects of a hit. Chances are 0 to 1, durations are in seconds.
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

    /// <summary>Whether the bullet destroys enemy bullets that it touches.</summary>
    public bool canDestroyEBulls;

    public bool destroyedOnHit = true;
    public int hitsBeforeDes = 1;
    public bool reHitSameTarget = true;
    public bool isSkill10;
    public List<GameObject> hitTargets = [];

    /// <summary>Whether this is an invisible helper bullet.</summary>
    public bool InvisibleBullet { get; set; }

    /// <summary>
    /// Raised at every accepted hit, and for every enemy bullet that the bullet destroys. Listeners added after a spawn
    /// are removed at the despawn.
    /// </summary>
    public Signal<BulletController> onHitTarget { get; } = new();

    /// <summary>Called once, at the next hit.</summary>
    public Action<BulletController, GameObject>? tempImpactCallback;
    public Action<Collider, BulletController>? _OnHitContact;
    public Action<Collider, BulletController>? _OnBulletDisabled;

    BulletDefaults defaults;
    int templateListenerCount;

    public int GetTypeBullet() => typeBull;

    public void SetTypeBullet(int type) => typeBull = type;

    protected override void Wake()
    {
        sprite = GetInChildren<SpriteRenderer>(inactive: true);
        hitBox ??= Get<BoxCollider>();
        oriScale = Transform.LocalScale;
        defaults = BulletDefaults.Of(this);
        templateListenerCount = onHitTarget.Count;
    }

    /// <summary>Runs at every spawn, before the weapon initialises the bullet.</summary>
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

    /// <summary>Resets everything that was set for this shot, because the bullet will be reused.</summary>
    protected override void OnDisable()
    {
        _OnBulletDisabled?.Invoke(hitBox!, this);
        onHitTarget.KeepFirst(templateListenerCount);
        hitTargets.Clear();
        defaults.Restore(this);
        HideGlow();
        DestroyFireBallParticle();
    }
}
