using System.Numerics;

namespace Vantorix.Game;

/// <summary>The initialisers for each family of bullets, and the bonuses that they add to the damage.</summary>
public partial class BulletController
{
    const float DefaultTurn = 15;

    /// <summary>Points of the damage talent, worth 5 % each; -1 until they are read.</summary>
    static float damageOfCard = -1;

    /// <summary>The next battle must read the player's talent again.</summary>
    static BulletController()
    {
        World.OnSceneEnd(ResetDamageTalent);
        World.OnReset(ResetDamageTalent);
    }

    static void ResetDamageTalent() => damageOfCard = -1;

    /// <summary>
    /// The general initialiser. The caller sets the sprite afterwards. If there is a target, the bullet homes on it.
    /// </summary>
    public void setBull(
        int hitBoxIndex,
        float damage,
        float bulletSpeed,
        Transform? target = null,
        int type = BULLET_DEFAULT,
        float dmgPercentagePerBoss = 0,
        float dmgPercentagePerEnemy = 0,
        int sortOrder = DEFAULT_SORTORDER,
        bool reHitSameTarget = true,
        DamageType dmgType = DamageType._NONE,
        bool alwaysSeekTarget = false
    )
    {
        // A bullet that checks for hits itself would otherwise hit the same target at every physics step.
        this.reHitSameTarget = reHitSameTarget && useVelocity;
        this.alwaysSeekTarget = alwaysSeekTarget;
        hitTargets.Clear();
        isSkill10 = type == BULLET_SKILL10;
        if (sprite != null)
        {
            sprite.Sprite = null;
            sprite.Order = sortOrder;
        }
        SetCol(hitBoxIndex);
        this.dmgPercentagePerBoss = dmgPercentagePerBoss;
        this.dmgPercentagePerEnemy = dmgPercentagePerEnemy;
        SetCore(WithDamageBonuses(damage), bulletSpeed, type, target, dmgType);
        if (isSkill10)
            AttachObject("FxSkill10");
        if (type is BULLET_MAIN_8 or NIGHT_MARE)
            FlyFalling(type == NIGHT_MARE ? -0.05f : -5);
        else
            Launch(target, DefaultTurn, 0);
    }

    /// <summary>Initialises a drone's bullet.</summary>
    public void setBullMini(int image, int hitBoxIndex, float damage, float bulletSpeed, Transform? target, int type)
    {
        SetSprite(MGBulletConfig.instance.imageBullMini[image]);
        SetCol(hitBoxIndex);
        SetCore(WithDamageBonuses(damage), bulletSpeed, type, target, damageType);
        if (type == BULLET_MINISHIP7)
        {
            Transform.LocalScale = new Vector2(1 / 20f);
            Transform.TweenScale(1, 1.5f);
        }
        Launch(target, DefaultTurn, 0);
    }

    /// <summary>
    /// Initialises a bullet with its own turning limit in degrees per update, and a random offset from its target.
    /// </summary>
    public void setBullet(
        float dmg,
        float bulletSpeed,
        Transform? target = null,
        int type = BULLET_DEFAULT,
        float maxTurn = DefaultTurn,
        float offsetRadius = 0,
        DamageType dmgType = DamageType._NONE
    )
    {
        SetCore(WithDamageBonuses(dmg), bulletSpeed, type, target, dmgType);
        if (type == BULLET_MAIN_7)
            SetSprite(MGBulletConfig.instance.ship7_bullMain_sprites[ItemManager.SkinOf(7)]);
        SetCol(type == BULLET_MAIN_7 ? BulletBox.Bolt : BulletBox.Spark);
        Launch(target, maxTurn, offsetRadius);
    }

    public void SetShip9Rocket(float dmg, float bulletSpeed, Transform? target, float maxTurn)
    {
        SetCore(WithRocketDamageBonuses(dmg), bulletSpeed, BULLET_ROCKET_9, target, damageType);
        SetSprite(MGBulletConfig.instance.ship9_bullHoming_sprites[ItemManager.SkinOf(9)]);
        SetCol(BulletBox.Spark);
        Launch(target, maxTurn, 0);
    }

    /// <summary>Initialises a drone's rocket. Only half of the given speed is used.</summary>
    public void setBulletRocketMini(
        int image,
        float dmg,
        float bulletSpeed,
        Transform? target,
        float scale,
        int type,
        float maxTurn
    )
    {
        SetSprite(MGBulletConfig.instance.imageBullMini[image]);
        SetCore(WithRocketDamageBonuses(dmg), bulletSpeed * 0.5f, type, target, damageType);
        Transform.LocalScale = new Vector2(scale);
        SetCol(BulletBox.Spark);
        if (target != null || alwaysSeekTarget)
            Launch(target, maxTurn, 0);
        else
            Fly(speed);
    }

    public void SetDamage(float dmg, bool attachElement)
    {
        this.dmg = WithDamageBonuses(dmg);
        if (attachElement)
            AttachElementalBullet(ref this.dmg);
    }

    void SetCore(float damage, float bulletSpeed, int type, Transform? target, DamageType dmgType)
    {
        dmg = damage;
        speed = bulletSpeed;
        typeBull = type;
        damageType = target != null ? DamageType.Homing : dmgType;
        AttachElementalBullet(ref dmg);
    }

    /// <summary>Adds the player's damage bonuses, except in modes that make all players equal.</summary>
    internal static float WithDamageBonuses(float damage) =>
        ItemManager.isPVPSurvival ? damage : WithRocketDamageBonuses(damage);

    static float WithRocketDamageBonuses(float damage)
    {
        if (!ItemManager.isPvpFullSkill)
            CalculateCardDamage(ref damage);
        return damage;
    }

    /// <summary>Adds the bonuses from the damage talent and the evolve rank.</summary>
    public static void CalculateCardDamage(ref float damage)
    {
        if (damageOfCard == -1)
            damageOfCard = ItemManager.GetTalentLevel(TalentID.DAMAGE) / 3f;
        if (damageOfCard > 4 || GameManager.Instance.survival)
            damageOfCard = 0;
        float rank = PlayerController.instanceExists ? PlayerController.Instance.rankEvolve : 0;
        damage += damage / 20 * damageOfCard + damage * rank / 100;
    }
}
