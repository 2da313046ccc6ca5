namespace Vantorix.Game;

/// <summary>
/// The shield of the pod. It is on for a moment when an enemy bullet comes near, and then has to cool down. Sometimes
/// the pod also throws blades.
/// </summary>
public partial class Ship14Pod
{
    const float ShieldSeconds = 0.2f;
    const float ShieldCooldownSeconds = 1;

    // The blades fly in a fan, from the direction of the ship outwards.
    const int ThrownBladeCount = 5;
    const float BladeSpeed = 26;
    const float FirstBladeAngle = 10;
    const float DegreesBetweenBlades = 18;

    public ParticleSystem? ShieldEffect;
    public ParticleSystem? CooldownEffect;
    public Collider? ShieldCollider;

    /// <summary>Whether the shield is on or cooling down.</summary>
    public bool IsShieldBusy;

    float secondsSinceShieldStart;

    /// <summary>Called when an enemy bullet comes near the wing.</summary>
    public void StartShield()
    {
        if (IsShieldBusy || Guns is not { CanAbsorbBullets: true })
            return;
        ShieldEffect?.Play();
        SoundManager.Instance.PlayEffect("shield-on", 0.6f, 0.1f);
        IsShieldBusy = true;
        secondsSinceShieldStart = 0;
        if (GameRandom.Fraction <= OperatorRules.Current.Ship14ShieldSlashChance)
            ThrowBlades();
    }

    /// <summary>
    /// Keeps the shield on for a moment, starting with the next update. Then it cools down, except in super mode.
    /// </summary>
    void UpdateShield(float delta)
    {
        secondsSinceShieldStart += delta;
        bool isOn = secondsSinceShieldStart <= ShieldSeconds;
        if (ShieldCollider != null)
            ShieldCollider.Enabled = isOn;
        if (isOn)
            return;
        BattleEffects.SetPlaying(CooldownEffect, !Controller.SuperMode.IsActive);
        if (Controller.SuperMode.IsActive || secondsSinceShieldStart > ShieldSeconds + ShieldCooldownSeconds)
            ResetShield();
    }

    /// <summary>Throws a fan of blades from the wing. Their hits also charge the main gun.</summary>
    void ThrowBlades()
    {
        for (int i = 0; i < ThrownBladeCount; i++)
        {
            float outwardAngle = FirstBladeAngle + DegreesBetweenBlades * i;
            PlayerBullet blade = Pools.Spawn<PlayerBullet>("PlayerBullet", Transform.Position, -Side * outwardAngle);
            blade.CanDestroyEnemyBullets = true;
            blade.Initialise(BulletHitShape.Blade, Ship14Guns.Weapon.MissileDamage, BladeSpeed);
            blade.SetSprite(
                PlayerBulletLooks.Instance.Ship14BladeSprites[BattleSkins.GetSkin(14), Controller.Power.ShotStrength]
            );
            blade.TargetHit.Add(_ => Guns!.TryAbsorbHit());
        }
    }

    public void ResetShield()
    {
        if (ShieldCollider != null)
            ShieldCollider.Enabled = false;
        BattleEffects.SetPlaying(CooldownEffect, false);
        IsShieldBusy = false;
    }
}

/// <summary>
/// Detects enemy bullets. Those near the wing switch its shield on, and those that hit the shield charge the main gun.
/// </summary>
public sealed class Ship14PodSensor : Component
{
    public Ship14Pod? Pod;
    public bool IsOnShield;

    protected override void OnContactBegin(Contact contact)
    {
        bool isBullet =
            contact.Object.Layer == CollisionLayers.EnemyBullet || contact.Object.Get<EnemyBullet>() != null;
        if (!isBullet)
            return;
        if (IsOnShield)
            Pod?.Guns?.TryAbsorbHit();
        else
            Pod?.StartShield();
    }
}
