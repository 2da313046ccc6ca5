using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The pulses of an ice or fire shield that the player carries but has not used yet. Each pulse chills or burns the
/// enemies around the ship.
/// </summary>
public sealed class ShieldPulses(PlayerShip ship)
{
    const float MinInterval = 20;
    const float MaxInterval = 25;

    public ParticleSystem? IceEffect;
    public ParticleSystem? FireEffect;

    /// <summary>Its clip "Pulse" lets the <see cref="Bullet"/> appear and grow.</summary>
    public Animator? Animator;

    /// <summary>A ring around the ship, which chills or burns the enemies that it touches.</summary>
    public PlayerBullet? Bullet;

    bool HasElementalShield => ship.Controller.ShieldType != ShieldType.Basic && ActiveBoosters.HasShield;

    /// <summary>Sends pulses at intervals for as long as the ship lives.</summary>
    internal void Start() => ship.StartRoutine(SendPeriodically());

    IEnumerator SendPeriodically()
    {
        while (BattleManager.Instance.Mode.ShipRules.SendsShieldPulses)
        {
            if (!HasElementalShield)
            {
                ship.Bars.ShowShieldPulseBar(false);
                yield return Wait.Seconds(0.5f);
                continue;
            }
            float chargeSeconds = GameRandom.Range(MinInterval, MaxInterval);
            ship.Bars.ShowShieldPulseBar(true);
            ship.Bars.ShieldPulseBar?.TweenProgress(0, 1, chargeSeconds);
            yield return Wait.Seconds(chargeSeconds);
            // The player may have used the shield in the meantime.
            if (HasElementalShield)
                Send();
        }
    }

    void Send()
    {
        bool isIce = ship.Controller.ShieldType == ShieldType.Ice;
        ParticleSystem? effect = isIce ? IceEffect : FireEffect;
        effect?.Play();
        Animator?.Play("Pulse");
        if (Bullet != null)
            Bullet.TemperatureState = isIce ? TemperatureState.Chilled : TemperatureState.Burned;
    }
}
