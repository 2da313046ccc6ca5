namespace Vantorix.Game;

/// <summary>
/// What a bullet does to its target, and what the bullet itself does at a hit. The target reads the damage and all
/// effects from the bullet's fields, and decides whether to call <see cref="SurviveHitOrEnd"/>.
/// </summary>
/// <remarks>
/// A weapon can react to hits in three ways. <see cref="TargetHit"/> is for enemies, rocks and bullets that were hit,
/// each time. <see cref="NextHitCallback"/> is also called for shields, but only once. <see cref="ColliderHitHandler"/>
/// is called for everything that the bullet touches, even if that is not a hit.
/// </remarks>
public partial class PlayerBullet
{
    static readonly Collider[] ColliderBuffer = new Collider[32];

    /// <summary>
    /// Whether contacts of the bullet's collider report its hits. Otherwise, it looks for targets itself at every
    /// physics step.
    /// </summary>
    public bool ShouldDetectHitsByContact = true;

    /// <summary>Layers on which a bullet finds targets if it looks for them itself.</summary>
    public int HitLayers = CollisionLayers.GetMask("Enemy", "Shield", "Wall");

    public DamageType DamageType;
    public float Damage;

    // The next two values replace the damage, unless they are 0. Only ship 9 uses them.
    /// <summary>Percentage of its health that a boss loses instead of <see cref="Damage"/>.</summary>
    public float BossHealthPercent;

    /// <summary>Percentage of its health that an ordinary enemy loses instead of <see cref="Damage"/>.</summary>
    public float EnemyHealthPercent;

    /// <summary>Chance of a critical hit, 0 to 1.</summary>
    public float CriticalChance;
    public float CriticalDamageFactor = 2;

    /// <summary>Factor on the damage to bosses and mini-bosses.</summary>
    public float BossDamageFactor = 1;

    /// <summary>Chance to kill an enemy at once, 0 to 1. Bosses are immune to this.</summary>
    public float InstantKillChance;

    /// <summary>Factor on the <see cref="InstantKillChance"/> if the target is a mini-boss.</summary>
    public float MiniBossInstantKillFactor = 0.1f;

    /// <summary>Chance to hit an enemy in spite of its shield, 0 to 1.</summary>
    public float ShieldPiercingChance;

    // What else a hit does to the target.
    public float StunSeconds;
    public float GunSilenceSeconds;
    public float FreezeSeconds;
    public bool ShouldNotFreezeNearBottom = true;
    public TemperatureState TemperatureState;

    /// <summary>Whether the target explodes when it dies.</summary>
    public bool HasToxicBlast;

    /// <summary>Chance of the toxic blast, 0 to 1.</summary>
    public float ToxicBlastChance = 1;
    public bool CanDestroyEnemyBullets;

    /// <summary>Whether the bullet ends after <see cref="HitsLeft"/> hits. Otherwise it survives all of them.</summary>
    public bool ShouldEndOnHit = true;
    public int HitsLeft = 1;
    public bool CanHitTargetAgain = true;

    /// <summary>
    /// What the bullet has hit so far, if it cannot hit the same target again. With spawn counts, because a pool may
    /// reuse a dead enemy at once as another one.
    /// </summary>
    readonly HashSet<(GameObject Target, int SpawnCount)> hitTargets = [];

    public bool IsShip10GuardArrow => BulletType == PlayerBulletType.Ship10GuardArrow;

    /// <summary>
    /// Raised at every accepted hit, and for every enemy bullet that the bullet destroys. Listeners added after a spawn
    /// are removed at the despawn.
    /// </summary>
    public Signal<PlayerBullet> TargetHit { get; } = new();

    /// <summary>Called once, at the next hit.</summary>
    public Action<PlayerBullet, GameObject>? NextHitCallback;

    /// <summary>Called whenever the bullet touches something. Only the roguelite mode uses it.</summary>
    public Action<Collider, PlayerBullet>? ColliderHitHandler;

    protected override void OnContactBegin(Contact contact)
    {
        if (!ShouldDetectHitsByContact)
            return;
        ColliderHitHandler?.Invoke(contact.OtherCollider, this);
        HitShieldIfAny(contact.Object);
    }

    protected override void PhysicsStep()
    {
        if (!ShouldDetectHitsByContact && !isEnding && HitBox != null)
            HitOverlappingTargets(HitBox.Size.X);
    }

    /// <summary>Hits everything that the bullet touches now.</summary>
    void HitOverlappingTargets(float radius)
    {
        int spawnCount = GameObject.SpawnCount;
        int count = Physics.FindInCircle(Transform.Position, radius, ColliderBuffer, HitLayers);
        for (int i = 0; i < count; i++)
        {
            // A hit may end the bullet, and its object may already be the next bullet.
            if (!GameObject.IsActive || GameObject.SpawnCount != spawnCount)
                return;
            Collider collider = ColliderBuffer[i];
            foreach (IHitReceiver receiver in collider.GetAll<IHitReceiver>())
                receiver.OnHitBy(GameObject);
            HitShieldIfAny(collider.GameObject);
            ColliderHitHandler?.Invoke(collider, this);
        }
    }

    void HitShieldIfAny(GameObject hitObject)
    {
        if (hitObject.Tag != "EnemyShield")
            return;
        RunNextHitCallback(hitObject);
        HitShield(hitObject);
    }

    /// <summary>Returns false if the bullet has already hit the target and cannot hit it again.</summary>
    public bool TryHit(GameObject target) => CanHitTargetAgain || hitTargets.Add((target, target.SpawnCount));

    /// <summary>
    /// Called when an enemy or a rock takes the hit. Other objects do not trigger the bullet's hit effects.
    /// </summary>
    public void OnHitAccepted(GameObject target)
    {
        TargetHit.Raise(this);
        bool isFragmentShell = BulletType is >= PlayerBulletType.Ship6FirstShell and <= PlayerBulletType.Ship6LastShell;
        bool isDeadlyToTouch = target.Tag == ContactTags.DeadlyToShip;
        if (isFragmentShell && isDeadlyToTouch)
            PlayerController.Instance.Weapons.Get<Ship6Weapon>().BurstShell(this);
        RunNextHitCallback(target);
    }

    void RunNextHitCallback(GameObject target)
    {
        Action<PlayerBullet, GameObject>? callback = NextHitCallback;
        NextHitCallback = null;
        callback?.Invoke(this, target);
    }

    /// <summary>Most bullets end at an enemy's shield, unless they break it by chance.</summary>
    void HitShield(GameObject shield)
    {
        if (BulletType == PlayerBulletType.Ship9Fireball)
            return;
        if (
            BulletType
            is PlayerBulletType.Ship13LeftHeavyShot
                or PlayerBulletType.Ship13RightHeavyShot
                or PlayerBulletType.Ship13ThrownBlade
        )
            EnemyShield.Break(shield);
        else if (!EnemyShield.TryBreak(shield))
            HandleBlockedHit();
    }

    /// <summary>Called at each target that a bullet of drone 7 passes through.</summary>
    public void WeakenDrone7Bullet() => Damage *= 0.6f;

    /// <summary>Called at each target that a main bullet of ship 11 passes through.</summary>
    public void WeakenShip11Bullet() => Damage *= 0.65f;
}
