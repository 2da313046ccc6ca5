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
    /// <param name="target">What the bullet homes on; null to fly straight.</param>
    /// <param name="type">One of the constants in <see cref="PlayerBulletType"/>.</param>
    /// <param name="shouldSeekTarget">Whether the bullet looks for a target itself if it has none.</param>
    public void Initialise(
        BulletHitShape hitShape,
        float damage,
        float bulletSpeed,
        Transform? target = null,
        int type = PlayerBulletType.OrdinaryBullet,
        int sortOrder = DefaultSortingOrder,
        DamageType damageType = DamageType.None,
        bool shouldSeekTarget = false
    )
    {
        if (Picture != null)
        {
            Picture.Sprite = null;
            Picture.Order = sortOrder;
        }
        SetHitShape(hitShape);
        SetDamageSpeedAndType(DamageBonuses.Apply(damage), bulletSpeed, type, target, damageType);
        ShouldSeekTarget = shouldSeekTarget;
        if (IsShip10GuardArrow)
            AttachEffect("ArrowSparks");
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
        BulletHitShape hitShape,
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
    /// Initialises a small bullet, which can have its own turning limit and miss its target a little. The shower shots
    /// of ship 7 also get their sprite here.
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
        bool isShowerShot = type == PlayerBulletType.Ship7ShowerShot;
        if (isShowerShot)
            SetSprite(PlayerBulletLooks.Instance.Ship7MainSprites[BattleSkins.GetSkin(7)]);
        SetHitShape(isShowerShot ? BulletHitShape.Bolt : BulletHitShape.Spark);
        SetDamageSpeedAndType(DamageBonuses.Apply(damage), bulletSpeed, type, target, damageType);
        Flight.Launch(target, maxTurn, offsetRadius);
    }

    /// <summary>Initialises a rocket of ship 9.</summary>
    /// <param name="maxTurn">Limit for turning towards the target, in degrees per update.</param>
    public void InitialiseAsShip9Rocket(float damage, float bulletSpeed, Transform? target, float maxTurn)
    {
        SetSprite(PlayerBulletLooks.Instance.Ship9RocketSprites[BattleSkins.GetSkin(9)]);
        SetHitShape(BulletHitShape.Spark);
        float fullDamage = DamageBonuses.ApplyToRocket(damage);
        SetDamageSpeedAndType(fullDamage, bulletSpeed, PlayerBulletType.Ship9Rocket, target, DamageType);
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
        SetHitShape(BulletHitShape.Spark);
        SetDamageSpeedAndType(DamageBonuses.ApplyToRocket(damage), bulletSpeed * 0.5f, type, target, DamageType);
        Transform.LocalScale = new Vector2(scale);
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
