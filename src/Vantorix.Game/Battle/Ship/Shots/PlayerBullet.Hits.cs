using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The bullet's own reactions to a hit. The target reads the damage from the bullet's fields and calls <see
/// cref="SurviveHitOrEnd"/>.
/// </summary>
public partial class PlayerBullet
{
    static readonly Collider[] ColliderBuffer = new Collider[32];

    /// <summary>Layers that bullets check if they detect hits themselves.</summary>
    public int HitLayers = CollisionLayers.Mask("Enemy", "Shield", "Wall");

    /// <summary>
    /// The game mode, which only matters if the bullet detects hits itself. In the roguelite mode, it then leaves them
    /// to its <see cref="ColliderHitHandler"/>.
    /// </summary>
    public GamePlayMode Mode = GamePlayMode.Endless;

    protected override void OnContactBegin(Contact contact)
    {
        if (!ShouldDetectHitsByContact)
            return;
        ColliderHitHandler?.Invoke(contact.Other, this);
        HitShieldIfAny(contact.Object, contact.Other);
    }

    protected override void PhysicsStep()
    {
        if (!ShouldDetectHitsByContact && !isEnding)
            HitOverlappingTargets();
    }

    public void HitOverlappingTargets()
    {
        int spawnCount = GameObject.SpawnCount;
        int count = Physics.FindInCircle(Transform.Position, HitShape.Size.X, ColliderBuffer, HitLayers);
        for (int i = 0; i < count; i++)
        {
            // A hit may end the bullet, and its object may already be the next bullet.
            if (!GameObject.Active || GameObject.SpawnCount != spawnCount)
                return;
            Collider collider = ColliderBuffer[i];
            if (Mode != GamePlayMode.UniverseX)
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
        OnHitTarget.Raise(this);
        bool isFragmentShell = BulletType is >= FirstFragmentShell6 and <= LastFragmentShell6;
        if (isFragmentShell && target.Tag == "Ebull" && !PlayerController.HasNoFragments6)
            BurstIntoFragments();
        RunNextHitCallback(target);
    }

    void RunNextHitCallback(GameObject target)
    {
        Action<PlayerBullet, GameObject>? callback = NextHitCallback;
        NextHitCallback = null;
        callback?.Invoke(this, target);
    }

    void HitShield(GameObject shield)
    {
        if (BulletType == ShieldWave9)
            return;
        if (BulletType is LeftSplittingBullet13 or RightSplittingBullet13 or ThrownBlade13)
            Enemy.BreakShield(shield);
        else if (!Enemy.TryBreakShield(shield))
            HandleBlockedHit();
    }

    /// <summary>Ship 6's shells burst into more fragments the higher their type is.</summary>
    void BurstIntoFragments()
    {
        Vector2 position = Transform.Position;
        SpawnImpact("ExplosionSpecial", position, 0, ImpactType.BulletImpact, true);
        int count = (BulletType - FirstFragmentShell6) / 7 * 2 + 6;
        for (int i = 0; i < count; i++)
            FireFragment(position, 360f / count * i, Damage * PlayerController.Ship6FragmentDamageFactor / count);
    }

    public void FireFragment(Vector2 position, float rotation, float damage)
    {
        PlayerBullet fragment = Pools.Spawn<PlayerBullet>("BullPlayer", position, rotation);
        fragment.Initialise(BulletHitShape.Fragment, damage * PlayerController.Ship6FragmentDamageFactor, 10);
        fragment.SetSprite(PlayerBulletLooks.Instance.Ship6FragmentSprites[BattleSkins.OfShip(6)]);
        fragment.AnimateAlphaAndScale(1, 1, 0.3f, 1.7f, 0.7f);
        PlayerShip ship = PlayerShip.Instance;
        float lifeFactor = 1;
        if (ship.IsEvolved)
            lifeFactor = ship.EvolveLevel >= 2 ? 2 : 1.5f;
        fragment.HitAfterDelay(0.35f * lifeFactor);
    }

    /// <summary>Called at each target that a bullet of drone 7 passes through.</summary>
    public void WeakenDrone7Bullet() => Damage *= 0.6f;

    /// <summary>Called at each target that a main bullet of ship 11 passes through.</summary>
    public void WeakenShip11Bullet() => Damage *= 0.65f;
}
