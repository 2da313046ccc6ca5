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
    public int HitLayers = CollisionLayers.GetMask("Enemy", "Shield", "Wall");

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
            foreach (IHitReceiver receiver in collider.GetAll<IHitReceiver>())
                receiver.OnHitBy(GameObject);
            HitShieldIfAny(collider.GameObject, collider);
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
        bool isFragmentShell = BulletType is >= PlayerBulletType.Ship6FirstShell and <= PlayerBulletType.Ship6LastShell;
        bool isDeadlyToTouch = target.Tag == "Ebull";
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
