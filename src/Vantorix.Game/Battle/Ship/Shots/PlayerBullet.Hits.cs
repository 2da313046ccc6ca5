using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// What the bullet itself does at a hit. Everything else is up to the target: it reads the damage from the bullet's
/// fields, and decides whether to call <see cref="SurviveHitOrEnd"/>.
/// </summary>
public partial class PlayerBullet
{
    static readonly Collider[] ColliderBuffer = new Collider[32];

    /// <summary>Layers that bullets check if they detect hits themselves.</summary>
    public int HitLayers = CollisionLayers.MaskOf("Enemy", "Shield", "Wall");

    /// <summary>
    /// The game mode, which only matters if the bullet detects hits itself. In the roguelite mode, it then leaves them
    /// to its <see cref="ColliderHitHandler"/>.
    /// </summary>
    public BattleModeId Mode = BattleModeId.Endless;

    protected override void OnContactBegin(Contact contact)
    {
        if (!ShouldDetectHitsByContact)
            return;
        ColliderHitHandler?.Invoke(contact.OtherCollider, this);
        HitShieldIfAny(contact.Object, contact.OtherCollider);
    }

    protected override void PhysicsStep()
    {
        if (!ShouldDetectHitsByContact && !isEnding)
            HitOverlappingTargets();
    }

    /// <summary>Hits everything that the bullet touches now.</summary>
    public void HitOverlappingTargets()
    {
        int spawnCount = GameObject.SpawnCount;
        int count = Physics.FindInCircle(Transform.Position, HitShape.Size.X, ColliderBuffer, HitLayers);
        for (int i = 0; i < count; i++)
        {
            // A hit may end the bullet, and its object may already be the next bullet.
            if (!GameObject.IsActive || GameObject.SpawnCount != spawnCount)
                return;
            Collider collider = ColliderBuffer[i];
            if (Mode != BattleModeId.UniverseX)
            {
                foreach (IHitReceiver receiver in collider.GetAll<IHitReceiver>())
                    receiver.OnGetHit(GameObject);
                HitShieldIfAny(collider.GameObject, collider);
            }
            ColliderHitHandler?.Invoke(collider, this);
        }
    }

    public void HitShieldIfAny(GameObject hitObject, Collider hitCollider)
    {
        if (hitObject.Tag != "ShieldEnemy")
            return;
        RunNextHitCallback(hitObject);
        HitShield(hitObject);
    }

    /// <summary>
    /// Called when an enemy or a rock takes the hit. Other objects do not trigger the bullet's hit effects.
    /// </summary>
    public void OnHitAccepted(GameObject target)
    {
        TargetHit.Raise(this);
        bool isFragmentShell = BulletType is >= Ship6FirstShell and <= Ship6LastShell;
        bool isDeadlyToTouch = target.Tag == "Ebull";
        if (isFragmentShell && isDeadlyToTouch && !PlayerController.AreShip6FragmentsDisabled)
            BurstIntoFragments();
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
        if (BulletType == Ship9Fireball)
            return;
        if (BulletType is Ship13LeftHeavyShot or Ship13RightHeavyShot or Ship13ThrownBlade)
            EnemyShield.Break(shield);
        else if (!EnemyShield.TryBreak(shield))
            HandleBlockedHit();
    }

    /// <summary>
    /// Bursts a shell of ship 6 into fragments that fly in all directions. Small shells have six, and every seven types
    /// add two more.
    /// </summary>
    void BurstIntoFragments()
    {
        Vector2 position = Transform.Position;
        SpawnImpact("ExplosionSpecial", position);
        int count = 6 + 2 * ((BulletType - Ship6FirstShell) / 7);
        float damage = Damage * PlayerController.Ship6FragmentDamageFactor / count;
        for (int i = 0; i < count; i++)
            FireFragment(position, rotation: 360f / count * i, damage);
    }

    /// <summary>
    /// Fires a fragment, which shrinks and ends after a short time. Those of the evolved ship fly further.
    /// </summary>
    public void FireFragment(Vector2 position, float rotation, float damage)
    {
        const float LifeSeconds = 0.35f;
        PlayerBullet fragment = Pools.Spawn<PlayerBullet>("BullPlayer", position, rotation);
        fragment.Initialise(
            BulletHitShape.Fragment,
            damage * PlayerController.Ship6FragmentDamageFactor,
            bulletSpeed: 10
        );
        fragment.SetSprite(PlayerBulletLooks.Instance.Ship6FragmentSprites[BattleSkins.OfShip(6)]);
        fragment.AnimateAlphaAndScale(duration: 1, fromAlpha: 1, toAlpha: 0.3f, fromScale: 1.7f, toScale: 0.7f);
        PlayerShip ship = PlayerShip.Instance;
        float lifeFactor = 1;
        if (ship.IsEvolved)
            lifeFactor = ship.EvolveStage >= 2 ? 2 : 1.5f;
        fragment.HitAfterDelay(LifeSeconds * lifeFactor);
    }

    /// <summary>Called at each target that a bullet of drone 7 passes through.</summary>
    public void WeakenDrone7Bullet() => Damage *= 0.6f;

    /// <summary>Called at each target that a main bullet of ship 11 passes through.</summary>
    public void WeakenShip11Bullet() => Damage *= 0.65f;
}
