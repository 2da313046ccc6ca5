using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// With two of its skins, ship 8's shield collects the damage dealt while it is up and releases it as an explosion.
/// </summary>
public partial class PlayerShip
{
    /// <summary>
    /// The text shows the collected damage on a scale of its own. This number stands for <see
    /// cref="ShieldChargeDamagePerPower"/>.
    /// </summary>
    const float ShownDamageAtFullCharge = 9999;

    public Animator? ShieldChargeAnimator;
    public ArcBar? ShieldChargeBar;
    public ParticleSystem? ShieldChargeEffect;
    public Text? ShieldChargeText;
    public Text? FullShieldChargeText;
    public GameObject? FullShieldChargeMarker;
    public string? ShieldExplosionTemplate;

    /// <summary>Damage that fills the bar, for each power level.</summary>
    public float ShieldChargeDamagePerPower = 300;

    /// <summary>Share of the bar that each kill adds.</summary>
    public float ShieldChargePerKill = 0.15f;

    /// <summary>Share of the collected damage that the explosion deals.</summary>
    public float ShieldExplosionDamageShare = 0.015f;

    /// <summary>How long before the end of the shield the explosion comes.</summary>
    public float ExplosionSecondsBeforeShieldEnd = 0.05f;

    /// <summary>Duration of the closing animation, which ends with the explosion.</summary>
    public float ShieldCloseSeconds = 0.2f;

    /// <summary>Size of the effect with an empty and with a full charge.</summary>
    public float[] ShieldChargeEffectSizes = [1, 2];

    /// <summary>Damage dealt since the shield went up.</summary>
    public double ShieldChargedDamage;

    Routine? shieldChargeRoutine;

    void StartShieldCharge(float shieldSeconds)
    {
        if (ShieldChargeAnimator == null)
            return;
        ShieldChargeAnimator.GameObject.SetActive(true);
        ShieldChargeAnimator.Play("Open");
        StopRoutine(shieldChargeRoutine);
        shieldChargeRoutine = StartRoutine(ChargeShield(shieldSeconds));
    }

    void HideShieldCharge() => ShieldChargeAnimator?.GameObject.SetActive(false);

    /// <summary>Shows the growing charge while the shield is up, and releases it just before its end.</summary>
    IEnumerator ChargeShield(float shieldSeconds)
    {
        GameObject shield = ShieldChargeAnimator!.GameObject;
        double endTime = Time.Now + shieldSeconds;
        int killsBefore = Battlefield.TotalKills;
        while (Ship8Shield is { IsActiveItself: true } && shield.IsActiveItself)
        {
            ShieldChargedDamage = Battlefield.TotalDamage - DamageDealtAtShieldStart;
            float killCharge = ShieldChargePerKill * (Battlefield.TotalKills - killsBefore);
            float requiredDamage = ShieldChargeDamagePerPower * (Controller.WeaponPower + 1);
            float charge = (float)Math.Clamp(killCharge + ShieldChargedDamage / requiredDamage, 0, 1);
            ShowShieldCharge(charge);
            double secondsLeft = endTime - Time.Now;
            bool shouldClose = secondsLeft <= ExplosionSecondsBeforeShieldEnd + ShieldCloseSeconds;
            if (shouldClose && ShieldChargeAnimator.State != "Close")
                ShieldChargeAnimator.Play("Close");
            if (secondsLeft <= ExplosionSecondsBeforeShieldEnd)
            {
                shield.SetActive(false);
                ExplodeShieldCharge(charge);
            }
            yield return null;
        }
    }

    /// <param name="charge">From 0 to 1.</param>
    void ShowShieldCharge(float charge)
    {
        float size = ShieldChargeEffectSizes[0] + charge * (ShieldChargeEffectSizes[1] - ShieldChargeEffectSizes[0]);
        if (ShieldChargeEffect != null)
            ShieldChargeEffect.Transform.LocalScale = new(size);
        if (ShieldChargeBar != null)
        {
            ShieldChargeBar.Progress = charge;
            ShieldChargeBar.Transform.LocalScale = new(size);
        }
        bool isFull = charge >= 1;
        double shownDamage = ShieldChargedDamage * ShownDamageAtFullCharge / ShieldChargeDamagePerPower;
        if (ShieldChargeText != null)
            ShieldChargeText.Value = isFull ? Localize("shield_charged") : FormatRounded(shownDamage);
        if (FullShieldChargeText != null)
            FullShieldChargeText.Value = isFull ? FormatRounded(shownDamage * 2) : "";
        FullShieldChargeMarker?.SetActive(isFull);
    }

    static string FormatRounded(double number) => number.ToString("F0", CultureInfo.InvariantCulture);

    /// <summary>The fuller the charge, the larger the explosion. That of a full charge also destroys bullets.</summary>
    /// <param name="charge">From 0 to 1.</param>
    void ExplodeShieldCharge(float charge)
    {
        if (ShieldChargedDamage <= 1 || ShieldExplosionTemplate == null)
            return;
        bool isFull = charge >= 1;
        GrowingExplosion explosion = Pools.Spawn<GrowingExplosion>(ShieldExplosionTemplate, Transform.Position);
        explosion.Transform.LocalScale = new(charge * 0.6f + 0.6f);
        if (explosion.Bullet != null)
        {
            explosion.Bullet.Damage = (float)ShieldChargedDamage * ShieldExplosionDamageShare;
            explosion.Bullet.CanDestroyEnemyBullets = isFull;
        }
        explosion.CenterBullet?.GameObject.SetActive(isFull);
        explosion.CenterEffect?.GameObject.SetActive(isFull);
        Protection.ExtendInvulnerability(isFull ? 1 : 0.5f);
        if (isFull)
            BattleCamera.LastInstance?.ShakeCamera(shouldProtectShip: false, seconds: 0.2f, distance: 0.5f);
        explosion.Explode();
    }
}
