using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// A bullet of the player's side. A weapon spawns it and calls an initialiser, which sets damage, look and movement. It
/// then flies on its own until a hit ends it, and returns to its pool.
/// </summary>
public partial class PlayerBullet : Component
{
    public const int DefaultSortingOrder = -3;

    /// <summary>Decides what happens at a hit. PlayerBullet.Types.cs explains the types.</summary>
    public int BulletType;
    public DamageType DamageType;
    public float Damage;

    // The next three values replace the damage for some targets, unless they are 0. Only ship 9 uses them.
    /// <summary>What ordinary enemies lose instead of <see cref="Damage"/>.</summary>
    public float EnemyDamage;

    /// <summary>Percentage of its health that a boss loses instead of <see cref="Damage"/>.</summary>
    public float BossHealthPercent;

    /// <summary>Percentage of its health that an ordinary enemy loses instead of <see cref="Damage"/>.</summary>
    public float EnemyHealthPercent;

    // Effects of a hit. Chances are 0 to 1, durations are in seconds.
    public float CriticalChance;
    public float CriticalDamageFactor = 2;
    public float BossDamageFactor = 1;

    /// <summary>Chance to kill an ordinary enemy at once.</summary>
    public float InstantKillChance;

    /// <summary>Factor on the <see cref="InstantKillChance"/> if the target is a mini-boss.</summary>
    public float MiniBossInstantKillFactor = 0.1f;
    public float ShieldPiercingChance;
    public float StunSeconds;
    public float GunSilenceSeconds;
    public float FreezeSeconds;
    public bool ShouldNotFreezeNearBottom = true;
    public TemperatureState TemperatureState;

    /// <summary>Whether the bullet can make its target explode when that dies.</summary>
    public bool HasToxicBlast;
    public float ToxicBlastChance = 1;

    public bool CanDestroyEnemyBullets;

    /// <summary>Whether the bullet ends after <see cref="HitsLeft"/> hits. Otherwise it survives all of them.</summary>
    public bool ShouldEndOnHit = true;
    public int HitsLeft = 1;
    public bool CanHitTargetAgain = true;
    public bool IsShip10GuardArrow;

    /// <summary>What the bullet has hit so far, if it cannot hit the same target again.</summary>
    public List<GameObject> HitTargets = [];
    public bool IsInvisible { get; set; }

    /// <summary>
    /// Raised at every accepted hit, and for every enemy bullet that the bullet destroys. Listeners added after a spawn
    /// are removed at the despawn.
    /// </summary>
    public Signal<PlayerBullet> TargetHit { get; } = new();

    /// <summary>Called once, at the next hit.</summary>
    public Action<PlayerBullet, GameObject>? NextHitCallback;

    /// <summary>Called whenever the bullet touches something.</summary>
    public Action<Collider, PlayerBullet>? ColliderHitHandler;

    /// <summary>Called when the bullet returns to its pool.</summary>
    public Action<Collider, PlayerBullet>? DisabledHandler;

    BulletDefaults defaults;

    /// <summary>Number of listeners that the template has, and that remain at a despawn.</summary>
    int templateListenerCount;

    protected override void Wake()
    {
        sprite = GetInChildren<SpriteRenderer>(inactive: true);
        HitBox ??= Get<BoxCollider>();
        BaseScale = Transform.LocalScale;
        defaults = BulletDefaults.Of(this);
        templateListenerCount = TargetHit.Count;
    }

    /// <summary>Runs at every spawn, before the weapon initialises the bullet.</summary>
    protected override void OnEnable()
    {
        isEnding = false;
        secondsToDelayedHit = 0;
        velocity = Vector2.Zero;
        isHoming = false;
        Ship10BurstY = GameRandom.Range(3f, 6f);
        NextHitCallback = null;
        if (HitBox != null)
            HitBox.Enabled = true;
        if (sprite != null && ShouldHideAtEnd)
            sprite.Enabled = true;
        SetAlphaAndScale(1, 1);
        isFiredInSuperMode = PlayerController.HasInstance && PlayerController.Instance.SuperMode.IsActive;
    }

    /// <summary>Resets everything that was set for this shot, because the bullet will be reused.</summary>
    protected override void OnDisable()
    {
        DisabledHandler?.Invoke(HitBox!, this);
        TargetHit.KeepFirst(templateListenerCount);
        HitTargets.Clear();
        defaults.Restore(this);
        HideGlow();
        DespawnFireballFlames();
    }
}
