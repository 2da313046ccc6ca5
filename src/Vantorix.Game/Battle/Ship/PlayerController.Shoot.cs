using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The shot timer. It fires at most one shot per update, so real fire rates are whole numbers of updates.
/// </summary>
public partial class PlayerController
{
    public float ShotInterval = 0.12f;

    /// <summary>Seconds since the last shot. It keeps running while the weapon is disabled.</summary>
    public float SecondsSinceShot;
    public float AcidIntervalFactor = 1;

    // Seconds since the last shots of the secondary weapons of ships 5, 7 and 9.
    public float SecondsSinceShip9MainShot;
    public float SecondsSinceShip9Rockets;
    public float SecondsSinceShip9Spray;
    public float SecondsSinceShip7SideGuns;
    public float SecondsSinceShip5SideGuns;

    /// <summary>Seconds for which ship 7's side guns fire at a time.</summary>
    const float Ship7SideGunSeconds = 0.07f;

    /// <summary>Ship 7's side guns fire while this is 0 or less.</summary>
    public float Ship7SideGunTimer = -Ship7SideGunSeconds;

    /// <summary>Seconds between two lightning chains of an electro bomb.</summary>
    public float ElectroBombInterval = 2;
    float secondsToElectroBombChain;

    public float Ship7EvolveShotInterval = 1.5f;
    public float SecondsToShip7EvolveShot;

    /// <summary>Seconds between two lightning chains of the evolved ship 12, by evolve level.</summary>
    public float[] Ship12LightningIntervals = [1.1f, 0.9f, 0.7f];
    float secondsToShip12Lightning;

    /// <summary>
    /// Seconds between two shots by ship and power level. All other ships use 0.115, or 0.12 in super mode.
    /// </summary>
    static readonly Dictionary<int, (Func<int, float> Normal, float Super)> ShotIntervals = new()
    {
        [ShipIndex.Ship1] = (static _ => 0.108f, 0.108f),
        [ShipIndex.Ship3] = (static level => level <= 4 ? 0.115f : 0.12f - 0.0075f * (level - 4), 0.05f),
        [ShipIndex.Ship4] = (static _ => 0.08f, 0.12f),
        [ShipIndex.Ship5] = (static _ => 0.07f, 0.033333f),
        [ShipIndex.Ship6] = (static level => 0.15f - 0.005f * level, 0.050000012f),
        [ShipIndex.Ship7] = (static _ => 0.08f, 0.08f),
        [ShipIndex.Ship8] = (static _ => 0.08f, 0.08f),
        [ShipIndex.Ship9] = (static _ => 0.07f, 0.07f),
        [ShipIndex.Ship10] = (static level => 0.45f - 0.015f * level, 0.225f),
        [ShipIndex.Ship13] = (static level => 0.15f - 0.003f * level, 0.1f),
    };

    /// <summary>Whether the ship is evolved at a level that changes its weapon.</summary>
    public bool HasEvolvedWeapon => Ship.IsEvolved && Ship.EvolveStage > 1;

    /// <summary>Fires all weapons whose time has come, unless the ship must not fire.</summary>
    public void ShootWhenDue()
    {
        if (BattleManager.Instance.GetModeId() == BattleModeId.UniverseX || UpdateFiringBan())
            return;
        UpdateSideWeapons();
        AcidIntervalFactor = Debuffs.Has(PlayerDebuff.Corroded) ? 1 + Ship.Acid.Amount * 4 : 1;
        ShotInterval = CurrentShotInterval();
        if (Ship.Temperature.State == TemperatureState.Burned && !ElementalShieldEffect.IsShieldOn)
        {
            bool hasFireShield = ShieldType == ShieldType.Fire;
            ShotInterval /= hasFireShield
                ? ShipTemperature.ShieldedBurnedFireRateFactor
                : ShipTemperature.BurnedFireRateFactor;
        }
        if (SecondsSinceShot < ShotInterval * AcidIntervalFactor)
            return;
        Fire(SuperMode.IsActive);
        SecondsSinceShot = 0;
    }

    float CurrentShotInterval()
    {
        if (HasEvolvedWeapon && CurrentShipIndex == ShipIndex.Ship1)
            return 0.0918f;
        if (HasEvolvedWeapon && CurrentShipIndex == ShipIndex.Ship2)
            return 0.08f;
        if (!ShotIntervals.TryGetValue(CurrentShipIndex, out (Func<int, float> Normal, float Super) interval))
            return SuperMode.IsActive ? 0.12f : 0.115f;
        return SuperMode.IsActive ? interval.Super : interval.Normal(Power.TableLevel);
    }

    /// <summary>Fires the weapons that have a timer of their own, independent of the main gun.</summary>
    void UpdateSideWeapons()
    {
        if (CurrentShipIndex == ShipIndex.Ship7 && HasEvolvedWeapon)
        {
            if (SecondsToShip7EvolveShot > 0)
                SecondsToShip7EvolveShot -= Time.Delta;
            else if (TryFireFreezingShot())
                SecondsToShip7EvolveShot = Ship7EvolveShotInterval;
        }
        bool hasElectroBomb = BombType == BombType.Electro && SessionRunner.HasUnusedBomb;
        if (hasElectroBomb && CountDownAndRestart(ref secondsToElectroBombChain, ElectroBombInterval))
            FireLightningChain(Transform.Position, baseDamage: 0.5f);
        bool isShip12Evolved =
            CurrentShipIndex == ShipIndex.Ship12 && Ship.EvolveStage > 0 && Ship.Shields.IsShip12ShieldFromEvolve;
        if (
            isShip12Evolved
            && CountDownAndRestart(ref secondsToShip12Lightning, Ship12LightningIntervals[Ship.EvolveStage - 1])
        )
            FireShip12Lightning();
    }

    /// <summary>Counts a timer down. Returns true and restarts it when it has run out.</summary>
    static bool CountDownAndRestart(ref float timer, float interval)
    {
        if (timer > 0)
        {
            timer -= Time.Delta;
            return false;
        }
        timer = interval;
        return true;
    }

    void UpdateShotTimers()
    {
        float delta = Time.Delta;
        SecondsSinceShot += delta;
        SecondsSinceShip9MainShot += delta;
        SecondsSinceShip9Rockets += delta;
        SecondsSinceShip9Spray += delta;
        SecondsSinceShip7SideGuns += delta;
        SecondsSinceShip5SideGuns += delta;
    }

    /// <summary>Ship 7's side guns fire more often at higher power levels, and twice as often with skin 2.</summary>
    void UpdateShip7SideGunTimer()
    {
        Ship7SideGunTimer += Time.Delta;
        int power = SuperMode.IsActive || Ship.IsEvolved ? WeaponPower.MaxLevel : Power.TableLevel;
        bool hasSkin2 = CurrentShipIndex == ShipIndex.Ship7 && BattleSkins.OfShip(7) == 2;
        float secondsPerMissingLevel = hasSkin2 ? 0.075f : 0.15f;
        if (Ship7SideGunTimer > (WeaponPower.MaxLevel + 1 - power) * secondsPerMissingLevel)
            Ship7SideGunTimer = -Ship7SideGunSeconds;
    }
}
