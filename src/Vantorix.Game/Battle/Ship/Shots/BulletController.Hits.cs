using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The bullet's own reactions to a hit. The target reads the damage from the bullet's fields and calls <see
/// cref="Destroy"/>.
/// </summary>
public partial class BulletController
{
    static readonly Collider[] ColliderBuffer = new Collider[32];

    /// <summary>Layers that bullets check if they detect hits themselves.</summary>
    public int maskCheck = Layers.Mask("Enemy", "Shield", "Wall");

    /// <summary>If this is the roguelite mode, <see cref="CheckHit"/> only calls <see cref="_OnHitContact"/>.</summary>
    public GamePlayMode Mode = GamePlayMode.Endless;

    protected override void OnContactBegin(Contact contact)
    {
        if (!useVelocity)
            return;
        _OnHitContact?.Invoke(contact.Other, this);
        OnGetHit(contact.Object, contact.Other);
    }

    protected override void PhysicsStep()
    {
        if (!useVelocity && !isEnding)
            CheckHit();
    }

    public void CheckHit()
    {
        int generation = GameObject.Generation;
        int count = Physics.OverlapCircle(Transform.Position, baseBox.Size.X, ColliderBuffer, maskCheck);
        for (int i = 0; i < count && GameObject.Active && GameObject.Generation == generation; i++)
        {
            Collider collider = ColliderBuffer[i];
            if (Mode != GamePlayMode.UniverseX)
            {
                foreach (IHitReceiver receiver in collider.GetAll<IHitReceiver>())
                    receiver.OnGetHit(GameObject);
                OnGetHit(collider.GameObject, collider);
            }
            _OnHitContact?.Invoke(collider, this);
        }
    }

    public void OnGetHit(GameObject hitObject, Collider hitCollider)
    {
        if (hitObject.Tag != "ShieldEnemy")
            return;
        RunImpactCallback(hitObject);
        HitShield(hitObject);
    }

    /// <summary>
    /// Called when an enemy or a rock takes the hit. Other objects do not trigger the bullet's hit effects.
    /// </summary>
    public void OnHitAccepted(GameObject target)
    {
        onHitTarget.Raise(this);
        if (
            typeBull is >= BULLET_MAIN_6 and <= BULLET_MAIN_6_LAST
            && target.Tag == "Ebull"
            && !PlayerController.ship6_noFrags
        )
            BurstIntoFragments();
        RunImpactCallback(target);
    }

    void RunImpactCallback(GameObject target)
    {
        Action<BulletController, GameObject>? callback = tempImpactCallback;
        tempImpactCallback = null;
        callback?.Invoke(this, target);
    }

    void HitShield(GameObject shield)
    {
        if (typeBull == NIGHT_MARE)
            return;
        if (typeBull is BULLET_MAIN_13_LEFT or BULLET_MAIN_13_RIGHT or BULLET_BLADE_13)
            Enemy.BreakShield(shield);
        else if (!Enemy.TryBreakShield(shield))
            OnHitShield();
    }

    /// <summary>Ship 6's shells burst into more fragments the higher their type is.</summary>
    void BurstIntoFragments()
    {
        Vector2 position = Transform.Position;
        SpawnImpact("ExplosionSpecial", position, 0, ImpactType.BulletImpact, true);
        int count = (typeBull - BULLET_MAIN_6) / 7 * 2 + 6;
        for (int i = 0; i < count; i++)
            FireSubBullet(position, 360f / count * i, dmg * PlayerController.DMGMULT_6_FRAG / count);
    }

    public void FireSubBullet(Vector2 posFire, float rot, float damage)
    {
        BulletController fragment = Pools.Spawn<BulletController>("BullPlayer", posFire, rot);
        fragment.setBull(BulletBox.Fragment, damage * PlayerController.DMGMULT_6_FRAG, 10);
        fragment.SetSprite(MGBulletConfig.instance.ship6_bullExp_sprites[ItemManager.SkinOf(6)]);
        fragment.PlayScaleFade(1, 1, 0.3f, 1.7f, 0.7f);
        Player ship = Player.Instance;
        float lifeFactor = 1;
        if (ship.IsEvolving)
            lifeFactor = ship.evolveLevel >= 2 ? 2 : 1.5f;
        fragment.DelayDestroy(0.35f * lifeFactor);
    }

    /// <summary>
    /// Ship 7's drone bullet loses 40 % of its damage at each target that it passes, ship 11's main bullet 35 %.
    /// </summary>
    public void ReduceDmgMini7() => dmg *= 0.6f;

    public void ReduceDmgMain11() => dmg *= 0.65f;

    public void DecreaseDamageAfterHitEnemy(float downPercentage)
    {
        float keep = 1 - downPercentage / 100;
        dmg *= keep;
        dmgPerEnemy *= keep;
        if (dmg <= 0 || dmgPerEnemy <= 0)
            Destroy();
    }
}
