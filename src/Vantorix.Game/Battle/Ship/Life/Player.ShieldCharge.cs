/*
 * Turns the damage dealt and the kills made during ship 8's shield into a charge from 0 to 1 and
 * releases it as an explosion just before the shield ends. ActivateShield records the starting
 * damage in ship8_shieldStartDmg and shows the shield before it calls StartShieldCharge, and the
 * Charge loop depends on both. On each frame Charge recalculates the fraction and passes it to
 * ShowCharge, and near the end it calls ReleaseCharge once. HideShieldCharge hides the object that
 * the loop watches, so a shield that is ended early gives no explosion.
 */
using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// With two of its skins, ship 8's shield collects the damage dealt while it is up and releases it as an explosion.
/// </summary>
public partial class Player
{
    const float MaxShownCharge = 9999;

    public Animator? ship8skin4_shieldAnim;
    public ArcBar? ship8skin4_shieldChargeProg;
    public ParticleSystem? ship8skin4_fxCharge;
    public Text? ship8skin4_dmgText;
    public Text? ship8skin4_dmgTextOverDmg;
    public GameObject? ship8skin4_centerExpMarker;
    public string? ship8skin4_explosion;

    /// <summary>
    /// Damage per power level that fills the bar, the share of the bar that each kill adds, and the share of the damage
    /// that the explosion deals.
    /// </summary>
    public float ship8skin4_shieldExpReq = 300;
    public float ship8skin4_chargePerKill = 0.15f;
    public float ship8skin4_expDmgMult = 0.015f;

    /// <summary>
    /// Seconds before the shield's end at which it explodes, and the length of its closing animation.
    /// </summary>
    public float ship8skin4_shieldEscTime = 0.05f;
    public float ship8skin4_shieldTransDur = 0.2f;
    public float[] ship8skin4_chargeFxSize = [1, 2];
    /// <summary>
    /// Raw damage since the shield started. Charge overwrites it on each pass before ShowCharge and
    /// ReleaseCharge read it.
    /// </summary>
    public double ship8skin4_chargedDamage;

    Routine? corShip8Skin4ShieldCharge;

    void StartShieldCharge(float duration)
    {
        if (ship8skin4_shieldAnim == null)
            return;
        ship8skin4_shieldAnim.GameObject.SetActive(true);
        ship8skin4_shieldAnim.Play("Open");
        // A restarted shield must not leave two loops running, or both would drive the same bar
        // and could both explode.
        StopRoutine(corShip8Skin4ShieldCharge);
        corShip8Skin4ShieldCharge = StartRoutine(Charge(duration));
    }

    void HideShieldCharge() => ship8skin4_shieldAnim?.GameObject.SetActive(false);

    IEnumerator Charge(float duration)
    {
        GameObject shield = ship8skin4_shieldAnim!.GameObject;
        double endTime = Time.Now + duration;
        int killsBefore = GameManager.totalEnemiesKilled;
        // Either object being hidden ends the loop without a release.
        while (safeSpaceShip8 is { ActiveSelf: true } && shield.ActiveSelf)
        {
            ship8skin4_chargedDamage = GameManager.totalDamageDealt - ship8_shieldStartDmg;
            float killCharge = ship8skin4_chargePerKill * (GameManager.totalEnemiesKilled - killsBefore);
            float requiredDamage = ship8skin4_shieldExpReq * (playerCtrl.levelBull + 1);
            // Kills and damage add up. At power level 3, a full bar needs 300 * 4 = 1200 damage,
            // so 600 damage and two kills give 0.5 + 0.3 = 0.8.
            float fraction = (float)Math.Clamp(killCharge + ship8skin4_chargedDamage / requiredDamage, 0, 1);
            ShowCharge(fraction);
            double timeLeft = endTime - Time.Now;
            // With 0.05 and 0.2 seconds, closing starts 0.25 seconds before the end. The state
            // check keeps the animation from restarting on each frame.
            if (
                timeLeft <= ship8skin4_shieldEscTime + ship8skin4_shieldTransDur
                && ship8skin4_shieldAnim.State != "Close"
            )
                ship8skin4_shieldAnim.Play("Close");
            if (timeLeft <= ship8skin4_shieldEscTime)
            {
                // Hiding the shield makes the loop condition fail after the next yield, so the
                // charge is released only once.
                shield.SetActive(false);
                ReleaseCharge(fraction);
            }
            yield return null;
        }
    }

    void ShowCharge(float fraction)
    {
        float size = ship8skin4_chargeFxSize[0] + fraction * (ship8skin4_chargeFxSize[1] - ship8skin4_chargeFxSize[0]);
        if (ship8skin4_fxCharge != null)
            ship8skin4_fxCharge.Transform.LocalScale = new(size);
        if (ship8skin4_shieldChargeProg != null)
        {
            ship8skin4_shieldChargeProg.progress = fraction;
            ship8skin4_shieldChargeProg.Transform.LocalScale = new(size);
        }
        bool isFull = fraction >= 1;
        // Scaled for display only and independent of the power level: with 300 as the requirement,
        // 100 damage reads as 3333.
        double shownDamage = ship8skin4_chargedDamage * MaxShownCharge / ship8skin4_shieldExpReq;
        if (ship8skin4_dmgText != null)
            ship8skin4_dmgText.Value = isFull ? Localize("shield_charged") : FormatRounded(shownDamage);
        if (ship8skin4_dmgTextOverDmg != null)
            ship8skin4_dmgTextOverDmg.Value = isFull ? FormatRounded(shownDamage * 2) : "";
        ship8skin4_centerExpMarker?.SetActive(isFull);
    }

    static string FormatRounded(double number) => number.ToString("F0", CultureInfo.InvariantCulture);

    void ReleaseCharge(float fraction)
    {
        // The damage must exceed 1 even if kills alone have filled the bar.
        if (ship8skin4_chargedDamage <= 1 || ship8skin4_explosion == null)
            return;
        bool isFull = fraction >= 1;
        MGBombExplosion explosion = Pools.Spawn<MGBombExplosion>(ship8skin4_explosion, Transform.Position);
        // Grows from 0.6 when empty to 1.2 when full, so half a charge gives 0.9.
        explosion.Transform.LocalScale = new(fraction * 0.6f + 0.6f);
        if (explosion.bulletCtrl != null)
        {
            // Uses the raw damage, not the displayed number: 1000 damage at 0.015 gives 15. The
            // fraction changes only the size and the extras of a full charge.
            explosion.bulletCtrl.dmg = (float)ship8skin4_chargedDamage * ship8skin4_expDmgMult;
            explosion.bulletCtrl.canDestroyEBulls = isFull;
        }
        explosion.bulletCtrlCenter?.GameObject.SetActive(isFull);
        explosion.psExpCenter?.GameObject.SetActive(isFull);
        SetInvul(isFull ? 1 : 0.5f);
        if (isFull)
            CameraFollow.instance?.ShakeCamera(false, 0.2f, 0.5f, 10, 90, false, true);
        explosion.Explode();
    }
}
