/*
 * Repeatedly fills a bar over a random time and then sends out an ice or fire pulse while the
 * player holds an elemental shield. Revive starts the ShieldPulse routine, which idles while there
 * is no such shield but ends for good once hasShieldPulse is false, so it must then be started
 * again. ActivateShip10ShieldBuff is separate and only plays ship 10's buff animation.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>An unused ice or fire shield item sends out a pulse of its element at intervals.</summary>
public partial class Player
{
    public float[] shieldPulseInterval = [20, 25];
    public Animator? shieldPulse_anim;
    public ParticleSystem? shieldPulseIce_ps;
    public ParticleSystem? shieldPulseFire_ps;

    /// <summary>Applies the pulse's temperature to the enemies it touches.</summary>
    public BulletController? shieldPulseBulletCtrl;

    public Animator? ship10ShieldBuff;

    static bool hasShieldPulse
    {
        get
        {
            GameManager battle = GameManager.Instance;
            bool inMode = battle.isCampaign || battle.endless || battle.isEvent || ItemManager.isSpecialMode;
            return inMode && !ItemManager.isSpecialDrone && !battle.isPvP;
        }
    }

    bool hasElementalShield => playerCtrl.shieldType != ShieldType.Basic && ItemManager.activeInvi;

    public IEnumerator ShieldPulse()
    {
        while (hasShieldPulse)
        {
            // Without an elemental shield, it looks again every half second, so a shield picked up
            // later starts charging without a new routine.
            if (!hasElementalShield)
            {
                HideShieldBar();
                yield return Wait.Seconds(0.5f);
                continue;
            }
            float chargeTime = PlayerController.RandomInRange(shieldPulseInterval);
            ShowBar(shieldPulse_prog, true);
            shieldPulse_prog?.TweenProgress(0, 1, chargeTime);
            yield return Wait.Seconds(chargeTime);
            // The shield may have been used up or replaced during the wait. In that case nothing
            // is sent, and the next pass hides the bar.
            if (hasElementalShield)
                Pulse();
        }
    }

    void Pulse()
    {
        // Any type other than Ice counts as fire. Basic does not get here, because
        // hasElementalShield excludes it.
        bool isIce = playerCtrl.shieldType == ShieldType.Ice;
        (isIce ? shieldPulseIce_ps : shieldPulseFire_ps)?.Play();
        shieldPulse_anim?.Play("Pulse");
        if (shieldPulseBulletCtrl != null)
            shieldPulseBulletCtrl.tempState = isIce ? TemperatureState.chilled : TemperatureState.burned;
    }

    public void ActivateShip10ShieldBuff(bool isOn)
    {
        // Switching off leaves the object active, because the outro could not play on a hidden
        // one.
        if (isOn)
            ship10ShieldBuff?.GameObject.SetActive(true);
        ship10ShieldBuff?.Play(isOn ? "Intro" : "Outro");
    }
}
