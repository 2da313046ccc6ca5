/*
 * Holds the developer choices for ship, skin, power, drone and evolution, and applies them to the
 * ship in battle. LoadChoices reads stored choices, RestoreBattleSettings applies the settings of
 * a battle's start, and the two Keep methods compare the ship and drone with the choice and act
 * only on a difference. Most setters fetch the current ship from Controller and do nothing to it
 * if there is none, though some still save the value. Numbers that are chosen or typed count ships
 * and power levels from 1, while the game's indexes and levels start at 0.
 */
using System.Globalization;

namespace Vantorix.Game;

// Changes the ship during a battle, and what it starts with.
public partial class DevPanel
{
    const int MaxSkin = 6;
    const int MaxDroneSkin = 4;

    /// <summary>
    /// Key of the setting that allows the ship to die. Unless it is set, the ship survives everything while the panel
    /// exists.
    /// </summary>
    public const string CanDieKey = "enableHitBox";
    const string HittableKey = "playerColEnabled";
    const string EvolveIntervalKey = "evolveIntervalMult";
    const string ShipKey = "DebugDdShip";

    /// <summary>Number of the ship to fly in every battle. 0 leaves the choice to the game.</summary>
    public int ForcedShip;

    /// <summary>Skin of the first ten ships.</summary>
    public int ForcedSkin;

    /// <summary>Power level at the start of every battle. 0 leaves the choice to the game.</summary>
    public int StartPower;

    /// <summary>Number of a drone that is always present. 0 for none.</summary>
    public int TestDroneNumber;
    public int TestDroneSkin;
    public int TestDronePower;
    public int TestDroneEvolveStage;

    (int Number, int Skin, int Power, int EvolveLevel) shownDrone;

    /// <summary>
    /// Stays empty until LoadChoices fills it, which makes PowerOfWave null. With "1,3,5", the wave
    /// indexes 0, 1 and 2 get 1, 3 and 5, and later waves stay at 5 because the index is clamped.
    /// </summary>
    static int[] powerByWave = [];

    /// <summary>
    /// Power level of the current wave, from a stored list such as "1,3,5". Null if there is no list.
    /// </summary>
    public static int? PowerOfWave =>
        powerByWave.Length == 0
            ? null
            : powerByWave[Math.Clamp(LevelManager.GetWaveIndex(), 0, powerByWave.Length - 1)];

    void LoadChoices()
    {
        // Empty entries vanish, so "1,,5" is a list of two and the 5 applies to the second wave.
        // An entry that is not a number keeps its place as 0.
        powerByWave =
        [
            .. SaveData
                .GetString("testWavePower")
                .Split(',', StringSplitOptions.RemoveEmptyEntries)
                .Select(static text => ParseNumberOr(text, 0)),
        ];
        ForcedShip = SaveData.GetInt(ShipKey);
        LoadBossChoice();
    }

    void RestoreBattleSettings(PlayerController ship)
    {
        hasRestoredSettings = true;
        // Applied before the check of CanChangeShip, so this setting is restored even when the
        // other ones are skipped.
        ship.Ship.CanDie = SaveData.GetInt(CanDieKey) > 0;
        if (!CanChangeShip)
            return;
        // A setting that was never stored has no key, and the ship then keeps the value that it
        // already has.
        if (SaveData.HasKey(EvolveIntervalKey))
            ship.Ship.Evolution.Wait.DurationFactor = SaveData.GetFloat(EvolveIntervalKey);
        if (SaveData.HasKey(HittableKey))
            ship.Ship.SetHittable(SaveData.GetInt(HittableKey) > 0);
        // StartPower counts from 1 and the level from 0, so 3 becomes level 2. Both levels are set
        // to the same value.
        if (StartPower > 0)
            ship.Power.Level = ship.Power.CollectedLevel = StartPower - 1;
    }

    void KeepForcedShip(PlayerController ship)
    {
        // The stored number starts at 1 and the index at 0. Once they agree, the method returns
        // here, so it can be called repeatedly without switching the ship again.
        if (ForcedShip <= 0 || ForcedShip == ship.CurrentShipIndex + 1)
            return;
        SwitchShip(ForcedShip);
        PlayerShip.CanPickUpShips = false;
    }

    void KeepTestDrone(PlayerShip ship)
    {
        if (TestDroneNumber == 0 || !BattleManager.IsPlaying || ship.IsDead)
            return;
        int index = TestDroneNumber - 1;
        (int, int, int, int) chosenDrone = (TestDroneNumber, TestDroneSkin, TestDronePower, TestDroneEvolveStage);
        // The drone is rebuilt only if one of the four choices has changed or the drone is no
        // longer active. Without this check, each call would replace it.
        if (chosenDrone == shownDrone && ship.Drones[index].IsActive)
            return;
        shownDrone = chosenDrone;
        // An active drone is switched off first, and the skin is stored before the drone is added
        // again.
        ship.Drones[index].SetActive(false);
        BattleEquipment.DroneSkins[index] = TestDroneSkin;
        DronePickup.AddDroneBesideShip(index);
        DroneController drone = ship.Drones[index].Get<DroneController>()!;
        drone.Weapon.HoldFire();
        drone.PowerLevel = TestDronePower;
        drone.EvolveStage = TestDroneEvolveStage;
        // Comes last, when the new power level and evolve stage are in place.
        drone.Weapon.CalculateStrength();
    }

    public void SetForcedShip(int ship)
    {
        ForcedShip = ship;
        SaveData.SetInt(ShipKey, ship);
    }

    public void SwitchShip(float shipNumber)
    {
        if (!CanChangeShip || Controller is not { } ship)
            return;
        // Fractions are cut off: 3.7 selects ship 3, which is index 2.
        int shipIndex = (int)MathF.Floor(shipNumber) - 1;
        DeveloperLog.Log(LogChannel.Irvath, "Developer panel: ship index " + shipIndex);
        ship.SetShipAndLimitPower(shipIndex);
        ship.Ship.ChangeShip(shipIndex);
        PowerDisplay.Refresh();
        SoundManager.Instance.PlayEffect(Sounds.Coin);
        ship.Ship.PlayPickupEffect();
    }

    public void ReloadShip()
    {
        // Changes to the ship that is already flown, which lets SetForcedSkin show a newly stored
        // skin during a battle.
        if (Controller is { } ship)
            ship.Ship.ChangeShip(ship.CurrentShipIndex);
    }

    public void StartSuperMode()
    {
        if (Controller is { } ship)
            ship.SuperMode.Start(0);
    }

    public void SetWeaponPower(float level)
    {
        if (!CanChangeShip || Controller is not { } ship)
            return;
        // A value of 5.9 becomes level 4, since it is rounded down and then counted from 0.
        ship.Power.Level = ship.Power.CollectedLevel = (int)MathF.Floor(level) - 1;
        PowerDisplay.Refresh();
    }

    /// <summary>Returns the skin of the current ship, or -1 if there is none.</summary>
    public static int CurrentSkin() =>
        Controller is { CurrentShipIndex: < 20 } ship ? BattleSkins.OfShip(ship.CurrentShipIndex + 1) : -1;

    public static void SetSkinOfShip(int shipIndex, int skinIndex) => BattleSkins.Store(shipIndex, skinIndex);

    public static void SetSkinOfAllShips(int skinIndex)
    {
        for (int shipIndex = 0; shipIndex <= Pickup.LastNormalShip; shipIndex++)
            SetSkinOfShip(shipIndex, skinIndex);
    }

    public void SetCurrentSkin(float skin) => Controller?.Ship.ChangeSkin((int)skin);

    public void SetForcedSkin(string text)
    {
        // Text that is not a number selects skin 0, and 9 is reduced to MaxSkin. The skins are
        // stored for the ships before the reload.
        ForcedSkin = Math.Clamp(ParseNumberOr(text, 0), 0, MaxSkin);
        SetSkinOfAllShips(ForcedSkin);
        ReloadShip();
    }

    /// <summary>
    /// Negative numbers and other text become 0, which leaves the power to the game.
    /// </summary>
    public void SetStartPower(string text) => StartPower = Math.Max(0, ParseNumberOr(text, 0));

    /// <summary>
    /// The fallback also covers empty text, decimals and numbers too large for an int. Spaces
    /// around the number and a leading sign are accepted.
    /// </summary>
    static int ParseNumberOr(string text, int fallback) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? number : fallback;

    public void SetShieldType(float type)
    {
        if (Controller is { } ship)
            ship.ShieldType = (ShieldType)(int)MathF.Round(type);
    }

    public void SetCanDie(bool canDie)
    {
        // Outside play, the choice is neither applied nor saved.
        if (!IsPlaying)
            return;
        PlayerShip.Instance.CanDie = canDie;
        SaveData.SetInt(CanDieKey, canDie ? 1 : 0);
    }

    public void SetHittable(bool on)
    {
        Controller?.Ship.SetHittable(on);
        // Saved even if there is no ship, so RestoreBattleSettings can apply it when a battle
        // starts.
        SaveData.SetInt(HittableKey, on ? 1 : 0);
    }

    /// <summary>Sets the evolve level. An evolution that is already running continues.</summary>
    public void SetEvolveStage(float level)
    {
        if (Controller is not { } ship)
            return;
        BattleEquipment.EvolveStages[ship.CurrentShipIndex] = (int)MathF.Round(level);
        // Only a ship that has not evolved starts its wait again. The stage stored above belongs
        // to the current ship alone.
        if (!ship.Ship.IsEvolved)
            ship.Ship.Evolution.RestartWait();
    }

    public void SetEvolveDurationFactor(float factor) =>
        SetEvolveFactor("evolveDurationMult", factor, static (ship, value) => ship.Evolution.DurationFactor = value);

    public void SetEvolveIntervalFactor(float factor) =>
        SetEvolveFactor(EvolveIntervalKey, factor, static (ship, value) => ship.Evolution.Wait.DurationFactor = value);

    static void SetEvolveFactor(string key, float factor, Action<PlayerShip, float> set)
    {
        // Limits the factor before it is saved, so 0 is stored as 0.1 and 5 as 2. The value is
        // stored with or without a ship.
        factor = Math.Clamp(factor, 0.1f, 2);
        SaveData.SetFloat(key, factor);
        if (Controller is { } ship)
            set(ship.Ship, factor);
    }

    public void EvolveNow() => Controller?.Ship.Evolution.Start(true);
}
