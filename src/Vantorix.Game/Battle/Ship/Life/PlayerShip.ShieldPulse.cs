using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The pulses of an ice or fire shield that the player carries but has not used yet. Each pulse chills or burns the
/// enemies around the ship.
/// </summary>
public partial class PlayerShip
{
    /// <summary>Minimum and maximum seconds between two pulses.</summary>
    public float[] ShieldPulseInterval = [20, 25];
    public Animator? ShieldPulseAnimator;
    public ParticleSystem? IcePulseEffect;
    public ParticleSystem? FirePulseEffect;

    /// <summary>Chills or burns the enemies that the pulse touches.</summary>
    public PlayerBullet? ShieldPulseBullet;

    static bool CanSendShieldPulses
    {
        get
        {
            BattleManager battle = BattleManager.Instance;
            bool hasPulses =
                battle.Mode.IsCampaign || battle.Mode.IsEndless || battle.Mode.IsEvent || CurrentMission.IsRunning;
            return hasPulses && !CurrentMission.IsForDrone && !battle.Mode.IsMatch;
        }
    }

    bool HasElementalShield => Controller.ShieldType != ShieldType.Basic && SessionRunner.HasUnusedShield;

    /// <summary>Sends pulses at intervals for as long as the ship lives.</summary>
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
            float chargeSeconds = GameRandom.Range(ShieldPulseInterval);
            ShowBar(ShieldPulseBar, isShown: true);
            ShieldPulseBar?.TweenProgress(0, 1, chargeSeconds);
            yield return Wait.Seconds(chargeSeconds);
            // The player may have used the shield in the meantime.
            if (HasElementalShield)
                SendShieldPulse();
        }
    }

    void SendShieldPulse()
    {
        bool isIce = Controller.ShieldType == ShieldType.Ice;
        ParticleSystem? effect = isIce ? IcePulseEffect : FirePulseEffect;
        effect?.Play();
        ShieldPulseAnimator?.Play("Pulse");
        if (ShieldPulseBullet != null)
            ShieldPulseBullet.TemperatureState = isIce ? TemperatureState.Chilled : TemperatureState.Burned;
    }
}
