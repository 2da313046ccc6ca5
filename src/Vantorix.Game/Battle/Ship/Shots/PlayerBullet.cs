using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// A bullet of the player's side. A weapon spawns it and calls an initialiser, which sets damage, look and movement. It
/// then flies on its own until a hit ends it. It is pooled and never destroys itself.
/// </summary>
public partial class PlayerBullet : Component
{
    public const int DefaultSortingOrder = -3;

    /// <summary>The type, which decides how hits are handled. See BulletController.Types.cs.</summary>
    public int BulletType;
    public DamageType DamageType;
    public float Damage;

    /// <summary>
    /// Flat damage to ordinary enemies, and damage in percent of the target's health. Used by ship 9.
    /// </summary>
    public float EnemyDamage;
    public float BossHealthPercent;
    public float EnemyHealthPercent;

    // Effects of a hit. Chances are 0 to 1, durations are in seconds.
    public float CriticalChance;
    public float CriticalDamageFactor = 2;
    public float BossDamageFactor = 1;
    public float HeadshotChance;
    public float SmallBossHeadshotFactor = 0.1f;
    public float ShieldPiercingChance;
    public float StunSeconds;
    public float EmpSeconds;
    public float FreezeSeconds;
    public bool ShouldNotFreezeNearBottom = true;
    public TemperatureState TemperatureState;
    public bool HasToxicBlast;
    public float ToxicBlastChance = 1;

    /// <summary>Whether the bullet destroys enemy bullets that it touches.</summary>
    public bool CanDestroyEnemyBullets;

    public bool ShouldEndOnHit = true;
    public int HitsLeft = 1;
    public bool CanHitTargetAgain = true;
    public bool IsGuardArrow10;
    public List<GameObject> HitTargets = [];

    /// <summary>Whether this is an invisible helper bullet.</summary>
    public bool IsInvisible { get; set; }

    /// <summary>
    /// Raised at every accepted hit, and for every enemy bullet that the bullet destroys. Listeners added after a spawn
    /// are removed at the despawn.
    /// </summary>
    public Signal<PlayerBullet> OnHitTarget { get; } = new();

    /// <summary>Called once, at the next hit.</summary>
    public Action<PlayerBullet, GameObject>? NextHitCallback;
    public Action<Collider, PlayerBullet>? ColliderHitHandler;
    public Action<Collider, PlayerBullet>? DisabledHandler;

    BulletDefaults defaults;
    int templateListenerCount;

    public int GetBulletType() => BulletType;

    public void SetBulletType(int type) => BulletType = type;

    protected override void Wake()
    {
        sprite = GetInChildren<SpriteRenderer>(inactive: true);
        HitBox ??= Get<BoxCollider>();
        BaseScale = Transform.LocalScale;
        defaults = BulletDefaults.Of(this);
        templateListenerCount = OnHitTarget.Count;
    }

    /// <summary>Runs at every spawn, before the weapon initialises the bullet.</summary>
    protected override void OnEnable()
    {
        isEnding = false;
        hasStartedMoving = false;
        secondsToDelayedHit = 0;
        velocity = Vector2.Zero;
        isHoming = false;
        BurstY10 = GameRandom.Range(3f, 6f);
        NextHitCallback = null;
        if (HitBox != null)
            HitBox.Enabled = true;
        if (sprite != null && ShouldHideAtEnd)
            sprite.Enabled = true;
        SetAlphaAndScale(1, 1);
        isFiredInSuperMode = PlayerController.HasInstance && PlayerController.Instance.IsSuper;
    }

    /// <summary>Resets everything that was set for this shot, because the bullet will be reused.</summary>
    protected override void OnDisable()
    {
        DisabledHandler?.Invoke(HitBox!, this);
        OnHitTarget.KeepFirst(templateListenerCount);
        HitTargets.Clear();
        defaults.Restore(this);
        HideGlow();
        DespawnFireball();
    }
}
