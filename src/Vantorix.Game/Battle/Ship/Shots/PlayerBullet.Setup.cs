using System.Numerics;

namespace Vantorix.Game;

/// <summary>The initialisers for each family of bullets, and the bonuses that they add to the damage.</summary>
public partial class PlayerBullet
{
    const float DefaultMaxTurn = 15;

    /// <summary>Points of the damage talent, worth 5 % each; -1 until they are read in the current battle.</summary>
    static float damageTalentPoints = -1;

    static PlayerBullet()
    {
        World.OnSceneEnd(ResetDamageTalent);
        World.OnReset(ResetDamageTalent);
    }

    static void ResetDamageTalent() => damageTalentPoints = -1;

    /// <summary>
    /// The general initialiser. The caller sets the sprite afterwards. If there is a target, the bullet homes on it.
    /// </summary>
    public void Initialise(
        int hitShape,
        float damage,
        float bulletSpeed,
        Transform? target = null,
        int type = OrdinaryBullet,
        float dmgPercentagePerBoss = 0,
        float dmgPercentagePerEnemy = 0,
        int sortOrder = DefaultSortingOrder,
        bool reHitSameTarget = true,
        DamageType dmgType = DamageType.None,
        bool alwaysSeekTarget = false
    )
    {
        // A bullet that checks for hits itself would otherwise hit the same target at every physics step.
        CanHitTargetAgain = reHitSameTarget && ShouldDetectHitsByContact;
        ShouldSeekTarget = alwaysSeekTarget;
        HitTargets.Clear();
        IsGuardArrow10 = type == GuardArrow10;
        if (sprite != null)
        {
            sprite.Sprite = null;
            sprite.Order = sortOrder;
        }
        SetHitShape(hitShape);
        BossHealthPercent = dmgPercentagePerBoss;
        EnemyHealthPercent = dmgPercentagePerEnemy;
        SetDamageSpeedAndType(WithDamageBonuses(damage), bulletSpeed, type, target, dmgType);
        if (IsGuardArrow10)
            AttachEffect("FxSkill10");
        if (type == PlainBullet8)
            FlyAccelerating(-5);
        else if (type == ShieldWave9)
            FlyAccelerating(-0.05f);
        else
            Launch(target, DefaultMaxTurn, 0);
    }

    /// <summary>Initialises a drone's bullet.</summary>
    public void InitialiseForDrone(
        int image,
        int hitShape,
        float damage,
        float bulletSpeed,
        Transform? target,
        int type
    )
    {
        SetSprite(PlayerBulletLooks.Instance.DroneSprites[image]);
        SetHitShape(hitShape);
        SetDamageSpeedAndType(WithDamageBonuses(damage), bulletSpeed, type, target, DamageType);
        if (type == PiercingDroneBullet7)
        {
            Transform.LocalScale = new Vector2(1 / 20f);
            Transform.TweenScale(1, 1.5f);
        }
        Launch(target, DefaultMaxTurn, 0);
    }

    /// <summary>
    /// Initialises a bullet with its own turning limit in degrees per update, and a random offset from its target.
    /// </summary>
    public void InitialiseWithTurnLimit(
        float dmg,
        float bulletSpeed,
        Transform? target = null,
        int type = OrdinaryBullet,
        float maxTurn = DefaultMaxTurn,
        float offsetRadius = 0,
        DamageType dmgType = DamageType.None
    )
    {
        SetDamageSpeedAndType(WithDamageBonuses(dmg), bulletSpeed, type, target, dmgType);
        if (type == StunningBullet7)
            SetSprite(PlayerBulletLooks.Instance.Ship7MainSprites[BattleSkins.OfShip(7)]);
        SetHitShape(type == StunningBullet7 ? BulletHitShape.Bolt : BulletHitShape.Spark);
        Launch(target, maxTurn, offsetRadius);
    }

    public void InitialiseAsRocket9(float dmg, float bulletSpeed, Transform? target, float maxTurn)
    {
        SetDamageSpeedAndType(WithRocketDamageBonuses(dmg), bulletSpeed, Rocket9, target, DamageType);
        SetSprite(PlayerBulletLooks.Instance.Ship9RocketSprites[BattleSkins.OfShip(9)]);
        SetHitShape(BulletHitShape.Spark);
        Launch(target, maxTurn, 0);
    }

    /// <summary>Initialises a drone's rocket. Only half of the given speed is used.</summary>
    public void InitialiseAsDroneRocket(
        int image,
        float dmg,
        float bulletSpeed,
        Transform? target,
        float scale,
        int type,
        float maxTurn
    )
    {
        SetSprite(PlayerBulletLooks.Instance.DroneSprites[image]);
        SetDamageSpeedAndType(WithRocketDamageBonuses(dmg), bulletSpeed * 0.5f, type, target, DamageType);
        Transform.LocalScale = new Vector2(scale);
        SetHitShape(BulletHitShape.Spark);
        if (target != null || ShouldSeekTarget)
            Launch(target, maxTurn, 0);
        else
            Fly(Speed);
    }

    /// <param name="attachElement">Whether the bullet takes on the ship's heat or cold.</param>
    public void SetDamage(float damage, bool attachElement)
    {
        Damage = WithDamageBonuses(damage);
        if (attachElement)
            ApplyShipTemperature(ref Damage);
    }

    void SetDamageSpeedAndType(float damage, float bulletSpeed, int type, Transform? target, DamageType dmgType)
    {
        Damage = damage;
        Speed = bulletSpeed;
        BulletType = type;
        DamageType = target != null ? DamageType.Homing : dmgType;
        ApplyShipTemperature(ref Damage);
    }

    /// <summary>Adds the player's damage bonuses, except in matches that make all players equal.</summary>
    internal static float WithDamageBonuses(float damage) =>
        GameSession.IsSurvivalMatch ? damage : WithRocketDamageBonuses(damage);

    static float WithRocketDamageBonuses(float damage)
    {
        if (!GameSession.IsSuperLeagueMatch)
            AddTalentAndRankDamage(ref damage);
        return damage;
    }

    /// <summary>Adds the bonuses from the damage talent and the evolve rank.</summary>
    public static void AddTalentAndRankDamage(ref float damage)
    {
        if (damageTalentPoints == -1)
            damageTalentPoints = TalentLevels.Get(TalentId.DAMAGE) / 3f;
        // More than 4 points are impossible, unless somebody has tampered with the save.
        if (damageTalentPoints > 4 || BattleManager.Instance.IsSurvival)
            damageTalentPoints = 0;
        float rankPercent = PlayerController.HasInstance ? PlayerController.Instance.EvolveRankDamagePercent : 0;
        damage += damage / 20 * damageTalentPoints + damage * rankPercent / 100;
    }
}
