using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The initialisers. After a weapon has taken a bullet from its pool, it calls one of them to set the damage, the type
/// and the speed, and to start the flight. They also add the player's bonuses to the damage.
/// </summary>
public partial class PlayerBullet
{
    /// <summary>Limit for turning towards a target, in degrees per update.</summary>
    const float DefaultMaxTurn = 15;

    /// <summary>The general initialiser. The caller sets the sprite afterwards.</summary>
    /// <param name="hitShape">One of the constants of <see cref="BulletHitShape"/>.</param>
    /// <param name="target">What the bullet homes on; null to fly straight.</param>
    /// <param name="type">One of the constants in PlayerBulletType.</param>
    /// <param name="bossHealthPercent">
    /// Percentage of its health that a boss loses instead of the damage; 0 for the damage.
    /// </param>
    /// <param name="enemyHealthPercent">The same for ordinary enemies.</param>
    /// <param name="shouldSeekTarget">Whether the bullet looks for a target itself if it has none.</param>
    public void Initialise(
        int hitShape,
        float damage,
        float bulletSpeed,
        Transform? target = null,
        int type = PlayerBulletType.OrdinaryBullet,
        float bossHealthPercent = 0,
        float enemyHealthPercent = 0,
        int sortOrder = DefaultSortingOrder,
        bool canHitTargetAgain = true,
        DamageType damageType = DamageType.None,
        bool shouldSeekTarget = false
    )
    {
        // A bullet that checks for hits itself would otherwise hit the same target at every physics step.
        CanHitTargetAgain = canHitTargetAgain && ShouldDetectHitsByContact;
        ShouldSeekTarget = shouldSeekTarget;
        HitTargets.Clear();
        IsShip10GuardArrow = type == PlayerBulletType.Ship10GuardArrow;
        if (sprite != null)
        {
            sprite.Sprite = null;
            sprite.Order = sortOrder;
        }
        SetHitShape(hitShape);
        BossHealthPercent = bossHealthPercent;
        EnemyHealthPercent = enemyHealthPercent;
        SetDamageSpeedAndType(DamageBonuses.Apply(damage), bulletSpeed, type, target, damageType);
        if (IsShip10GuardArrow)
            AttachEffect("FxSkill10");
        if (type == PlayerBulletType.Ship8PlainBullet)
            Flight.FlyAccelerating(gravityScale: -5);
        else if (type == PlayerBulletType.Ship9Fireball)
            Flight.FlyAccelerating(gravityScale: -0.05f);
        else
            Flight.Launch(target, DefaultMaxTurn, offsetRadius: 0);
    }

    /// <summary>Initialises a drone's bullet.</summary>
    public void InitialiseForDrone(
        Sprite image,
        int hitShape,
        float damage,
        float bulletSpeed,
        Transform? target,
        int type
    )
    {
        SetSprite(image);
        SetHitShape(hitShape);
        SetDamageSpeedAndType(DamageBonuses.Apply(damage), bulletSpeed, type, target, DamageType);
        if (type == PlayerBulletType.Drone7PiercingBullet)
        {
            // This bullet grows while it flies.
            Transform.LocalScale = new Vector2(1 / 20f);
            Transform.TweenScale(1, 1.5f);
        }
        Flight.Launch(target, DefaultMaxTurn, offsetRadius: 0);
    }

    /// <summary>
    /// Initialises a small bullet, which can have its own turning limit and miss its target a little.
    /// </summary>
    /// <param name="maxTurn">Limit for turning towards the target, in degrees per update.</param>
    /// <param name="offsetRadius">How far from the centre of the target the bullet may aim.</param>
    public void InitialiseWithTurnLimit(
        float damage,
        float bulletSpeed,
        Transform? target = null,
        int type = PlayerBulletType.OrdinaryBullet,
        float maxTurn = DefaultMaxTurn,
        float offsetRadius = 0,
        DamageType damageType = DamageType.None
    )
    {
        SetDamageSpeedAndType(DamageBonuses.Apply(damage), bulletSpeed, type, target, damageType);
        if (type == PlayerBulletType.Ship7ShowerShot)
            SetSprite(PlayerBulletLooks.Instance.Ship7MainSprites[BattleSkins.GetSkinRef(7)]);
        SetHitShape(type == PlayerBulletType.Ship7ShowerShot ? BulletHitShape.Bolt : BulletHitShape.Spark);
        Flight.Launch(target, maxTurn, offsetRadius);
    }

    /// <summary>Initialises a rocket of ship 9.</summary>
    /// <param name="maxTurn">Limit for turning towards the target, in degrees per update.</param>
    public void InitialiseAsShip9Rocket(float damage, float bulletSpeed, Transform? target, float maxTurn)
    {
        SetDamageSpeedAndType(
            DamageBonuses.ApplyToRocket(damage),
            bulletSpeed,
            PlayerBulletType.Ship9Rocket,
            target,
            DamageType
        );
        SetSprite(PlayerBulletLooks.Instance.Ship9RocketSprites[BattleSkins.GetSkinRef(9)]);
        SetHitShape(BulletHitShape.Spark);
        Flight.Launch(target, maxTurn, offsetRadius: 0);
    }

    /// <summary>Initialises a drone's rocket. It flies at half the given speed.</summary>
    /// <param name="maxTurn">Limit for turning towards the target, in degrees per update.</param>
    public void InitialiseAsDroneRocket(
        Sprite image,
        float damage,
        float bulletSpeed,
        Transform? target,
        float scale,
        int type,
        float maxTurn
    )
    {
        SetSprite(image);
        SetDamageSpeedAndType(DamageBonuses.ApplyToRocket(damage), bulletSpeed * 0.5f, type, target, DamageType);
        Transform.LocalScale = new Vector2(scale);
        SetHitShape(BulletHitShape.Spark);
        if (target != null || ShouldSeekTarget)
            Flight.Launch(target, maxTurn, offsetRadius: 0);
        else
            Flight.Fly(Speed);
    }

    /// <summary>Sets the damage of a bullet that a pattern has fired, including the player's bonuses.</summary>
    /// <param name="attachElement">Whether the bullet takes on the ship's heat or cold.</param>
    public void SetDamage(float damage, bool attachElement)
    {
        Damage = DamageBonuses.Apply(damage);
        if (attachElement)
            ApplyShipTemperature(ref Damage);
    }

    void SetDamageSpeedAndType(float damage, float bulletSpeed, int type, Transform? target, DamageType damageType)
    {
        Damage = damage;
        Speed = bulletSpeed;
        BulletType = type;
        DamageType = target != null ? DamageType.Homing : damageType;
        ApplyShipTemperature(ref Damage);
    }
}
