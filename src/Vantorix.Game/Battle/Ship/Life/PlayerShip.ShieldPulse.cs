using System.Collections;

namespace Vantorix.Game;

/// <summary>An unused ice or fire shield item sends out a pulse of its element at intervals.</summary>
public partial class PlayerShip
{
    public float[] ShieldPulseInterval = [20, 25];
    public Animator? ShieldPulseAnimator;
    public ParticleSystem? IcePulseEffect;
    public ParticleSystem? FirePulseEffect;

    /// <summary>Applies the pulse's temperature to the enemies it touches.</summary>
    public PlayerBullet? ShieldPulseBullet;

    public Animator? Ship10ShieldAnimator;

    static bool CanSendShieldPulses
    {
        get
        {
            BattleManager battle = BattleManager.Instance;
            bool inMode = battle.IsCampaign || battle.IsEndless || battle.IsEvent || PlayerState.IsMission;
            return inMode && !PlayerState.IsDroneMission && !battle.IsPvP;
        }
    }

    bool HasElementalShield => Controller.ShieldType != ShieldType.Basic && PlayerState.HasUnusedShield;

    public IEnumerator SendShieldPulses()
    {
        while (CanSendShieldPulses)
        {
            if (!HasElementalShield)
            {
                HideShieldBar();
                yield return Wait.Seconds(0.5f);
                continue;
            }
            float chargeTime = PlayerController.RandomInRange(ShieldPulseInterval);
            ShowBar(ShieldPulseBar, true);
            ShieldPulseBar?.TweenProgress(0, 1, chargeTime);
            yield return Wait.Seconds(chargeTime);
            if (HasElementalShield)
                SendShieldPulse();
        }
    }

    void SendShieldPulse()
    {
        bool isIce = Controller.ShieldType == ShieldType.Ice;
        (isIce ? IcePulseEffect : FirePulseEffect)?.Play();
        ShieldPulseAnimator?.Play("Pulse");
        if (ShieldPulseBullet != null)
            ShieldPulseBullet.TemperatureState = isIce ? TemperatureState.Chilled : TemperatureState.Burned;
    }

    public void ShowShip10Shield(bool isOn)
    {
        if (isOn)
            Ship10ShieldAnimator?.GameObject.SetActive(true);
        Ship10ShieldAnimator?.Play(isOn ? "Intro" : "Outro");
    }
}
