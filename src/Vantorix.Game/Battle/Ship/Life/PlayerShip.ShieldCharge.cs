using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// With two of its skins, ship 8's shield collects the damage dealt while it is up and releases it as an explosion.
/// </summary>
public partial class PlayerShip
{
    const float ShownDamageAtFullCharge = 9999;

    public Animator? ShieldChargeAnimator;
    public ArcBar? ShieldChargeBar;
    public ParticleSystem? ShieldChargeEffect;
    public Text? ShieldChargeText;
    public Text? FullShieldChargeText;
    public GameObject? FullShieldChargeMarker;
    public string? ShieldExplosionTemplate;

    /// <summary>
    /// Damage per power level that fills the bar, the share of the bar that each kill adds, and the share of the damage
    /// that the explosion deals.
    /// </summary>
    public float ShieldChargeDamagePerPower = 300;
    public float ShieldChargePerKill = 0.15f;
    public float ShieldExplosionDamageShare = 0.015f;

    /// <summary>
    /// Seconds before the shield's end at which it explodes, and the length of its closing animation.
    /// </summary>
    public float ExplosionSecondsBeforeShieldEnd = 0.05f;
    public float ShieldCloseSeconds = 0.2f;
    public float[] ShieldChargeEffectSizes = [1, 2];
    public double ShieldChargedDamage;

    Routine? shieldChargeRoutine;

    void StartShieldCharge(float duration)
    {
        if (ShieldChargeAnimator == null)
            return;
        ShieldChargeAnimator.GameObject.SetActive(true);
        ShieldChargeAnimator.Play("Open");
        StopRoutine(shieldChargeRoutine);
        shieldChargeRoutine = StartRoutine(ChargeShield(duration));
    }

    void HideShieldCharge() => ShieldChargeAnimator?.GameObject.SetActive(false);

    IEnumerator ChargeShield(float duration)
    {
        GameObject shield = ShieldChargeAnimator!.GameObject;
        double endTime = Time.Now + duration;
        int killsBefore = BattleManager.TotalEnemiesKilled;
        while (Shield8 is { IsActiveItself: true } && shield.IsActiveItself)
        {
            ShieldChargedDamage = BattleManager.TotalDamageDealt - DamageDealtAtShieldStart;
            float killCharge = ShieldChargePerKill * (BattleManager.TotalEnemiesKilled - killsBefore);
            float requiredDamage = ShieldChargeDamagePerPower * (Controller.WeaponPower + 1);
            float fraction = (float)Math.Clamp(killCharge + ShieldChargedDamage / requiredDamage, 0, 1);
            ShowShieldCharge(fraction);
            double timeLeft = endTime - Time.Now;
            if (
                timeLeft <= ExplosionSecondsBeforeShieldEnd + ShieldCloseSeconds
                && ShieldChargeAnimator.State != "Close"
            )
                ShieldChargeAnimator.Play("Close");
            if (timeLeft <= ExplosionSecondsBeforeShieldEnd)
            {
                shield.SetActive(false);
                ExplodeShieldCharge(fraction);
            }
            yield return null;
        }
    }

    void ShowShieldCharge(float fraction)
    {
        float size = ShieldChargeEffectSizes[0] + fraction * (ShieldChargeEffectSizes[1] - ShieldChargeEffectSizes[0]);
        if (ShieldChargeEffect != null)
            ShieldChargeEffect.Transform.LocalScale = new(size);
        if (ShieldChargeBar != null)
        {
            ShieldChargeBar.Progress = fraction;
            ShieldChargeBar.Transform.LocalScale = new(size);
        }
        bool isFull = fraction >= 1;
        double shownDamage = ShieldChargedDamage * ShownDamageAtFullCharge / ShieldChargeDamagePerPower;
        if (ShieldChargeText != null)
            ShieldChargeText.Value = isFull ? Localize("shield_charged") : FormatRounded(shownDamage);
        if (FullShieldChargeText != null)
            FullShieldChargeText.Value = isFull ? FormatRounded(shownDamage * 2) : "";
        FullShieldChargeMarker?.SetActive(isFull);
    }

    static string FormatRounded(double number) => number.ToString("F0", CultureInfo.InvariantCulture);

    void ExplodeShieldCharge(float fraction)
    {
        if (ShieldChargedDamage <= 1 || ShieldExplosionTemplate == null)
            return;
        bool isFull = fraction >= 1;
        GrowingExplosion explosion = Pools.Spawn<GrowingExplosion>(ShieldExplosionTemplate, Transform.Position);
        explosion.Transform.LocalScale = new(fraction * 0.6f + 0.6f);
        if (explosion.Bullet != null)
        {
            explosion.Bullet.Damage = (float)ShieldChargedDamage * ShieldExplosionDamageShare;
            explosion.Bullet.CanDestroyEnemyBullets = isFull;
        }
        explosion.CenterBullet?.GameObject.SetActive(isFull);
        explosion.CenterEffect?.GameObject.SetActive(isFull);
        ExtendInvulnerability(isFull ? 1 : 0.5f);
        if (isFull)
            BattleCamera.LastInstance?.ShakeCamera(false, 0.2f, 0.5f, 10, 90, false, true);
        explosion.Explode();
    }
}
