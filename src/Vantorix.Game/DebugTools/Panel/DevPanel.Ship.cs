using System.Globalization;

namespace Vantorix.Game;

public partial class DevPanel
{
    /// <summary>
    /// <see cref="ApplyPickup"/> uses the pickup types of <see cref="Pickup"/>, except that ship 11 is 12
    /// and so on: its index, plus the offset below.
    /// </summary>
    const int SuperMode = Pickup.SuperMode;
    const int LastPlainShip = Pickup.LastNormalShip;
    const int MergedShipOffset = 2;

    const int MaxSkin = 6;

    /// <summary>
    /// Key of the setting that allows the ship to die. Unless it is set, the ship survives everything while the panel
    /// exists.
    /// </summary>
    public const string CanDieKey = "enableHitBox";
    const string CollidesKey = "playerColEnabled";
    const string EvolveIntervalKey = "evolveIntervalMult";
    const string ShipKey = "DebugDdShip";

    /// <summary>Number of the ship to fly in every battle. 0 leaves the choice to the game.</summary>
    public int ForcedShip;

    /// <summary>
    /// Skin of all ships, and power level at the start of every battle. A power of 0 leaves it to the game.
    /// </summary>
    public int ForcedSkin;
    public int StartPower;

    const int MaxDroneSkin = 4;

    /// <summary>Number of a drone that is always present, with its skin, power and evolve level. 0 for none.</summary>
    public int TestDroneNumber;
    public int TestDroneSkin;
    public int TestDronePower;
    public int TestDroneEvolveLevel;

    (int, int, int, int) shownDrone;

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
        ship.Ship.CanDie = SaveData.GetInt(CanDieKey) > 0;
        if (!CanChangeShip)
            return;
        if (SaveData.HasKey(EvolveIntervalKey))
            ship.Ship.EvolveIntervalFactor = SaveData.GetFloat(EvolveIntervalKey);
        if (SaveData.HasKey(CollidesKey))
            ship.Ship.SetHittable(SaveData.GetInt(CollidesKey) > 0);
        if (StartPower > 0)
            ship.WeaponPower = ship.CollectedPower = StartPower - 1;
    }

    void KeepForcedShip(PlayerController ship)
    {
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
        (int, int, int, int) chosenDrone = (TestDroneNumber, TestDroneSkin, TestDronePower, TestDroneEvolveLevel);
        if (chosenDrone == shownDrone && ship.Drones[index].Active)
            return;
        shownDrone = chosenDrone;
        ship.Drones[index].SetActive(false);
        PlayerState.DroneSkinsInBattle[index] = TestDroneSkin;
        DronePickup.AddDroneBesideShip(index);
        DroneController drone = ship.Drones[index].Get<DroneController>()!;
        drone.HoldFire();
        drone.PowerLevel = TestDronePower;
        drone.EvolveLevel = TestDroneEvolveLevel;
        drone.CalculateAttack();
    }

    public void SetForcedShip(int ship)
    {
        ForcedShip = ship;
        SaveData.SetInt(ShipKey, ship);
    }

    public void SwitchShip(float ship)
    {
        if (!CanChangeShip || Ship == null)
            return;
        int type = (int)MathF.Floor(ship) - 1;
        DeveloperLog.Log(LogChannel.Irvath, "DEBUG set gun type: " + type);
        ApplyPickup(type <= LastPlainShip ? type : type + MergedShipOffset, false);
    }

    public void ApplyPickup(int type, bool forced)
    {
        DeveloperLog.Log(LogChannel.Irvath, "DEBUG set player bonus 1 (ship): " + type);
        if (!CanChangeShip || Ship is not { } ship)
            return;
        if (type == SuperMode)
        {
            ship.Ship.StartSuperMode(0);
        }
        else
        {
            if (type > SuperMode)
                type -= MergedShipOffset;
            DeveloperLog.Log(LogChannel.Irvath, "DEBUG set player bonus 2 (ship): " + type);
            ship.SetShipAndLimitPower(type);
            ship.Ship.ChangeShip(type);
        }
        PlayerController.RefreshPowerDisplay();
        SoundManager.Instance.PlayEffect("smb_coin");
        ship.Ship.PlayPickupEffect();
    }

    public void ReloadShip()
    {
        if (Ship is { } ship)
            ship.Ship.ChangeShip(ship.CurrentShipIndex);
    }

    public void StartSuperMode()
    {
        if (Ship is { } ship)
            ship.Ship.StartSuperMode(0);
    }

    public void SetWeaponPower(float level)
    {
        if (!CanChangeShip || Ship is not { } ship)
            return;
        ship.WeaponPower = ship.CollectedPower = (int)MathF.Floor(level) - 1;
        PlayerController.RefreshPowerDisplay();
    }

    /// <summary>Returns the skin of the current ship, or -1 if there is none.</summary>
    public static int CurrentSkin() =>
        Ship is { CurrentShipIndex: < 20 } ship ? PlayerState.SkinOf(ship.CurrentShipIndex + 1) : -1;

    public static void SetSkinOfShip(int shipIndex, int skinIndex) => PlayerShip.StoreSkin(shipIndex, skinIndex);

    public static void SetSkinOfAllShips(int skinIndex)
    {
        for (int ship = 0; ship <= LastPlainShip; ship++)
            SetSkinOfShip(ship, skinIndex);
    }

    public void SetCurrentSkin(float skin) => Ship?.Ship.ChangeSkin((int)skin);

    public void SetForcedSkin(string text)
    {
        ForcedSkin = Math.Clamp(ParseNumberOr(text, 0), 0, MaxSkin);
        SetSkinOfAllShips(ForcedSkin);
        ReloadShip();
    }

    public void SetStartPower(string text) => StartPower = Math.Max(0, ParseNumberOr(text, 0));

    static int ParseNumberOr(string text, int fallback) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? number : fallback;

    public void SetShieldType(float type)
    {
        if (Ship is { } ship)
            ship.ShieldType = (ShieldType)(int)MathF.Round(type);
    }

    public void SetCanDie(bool canDie)
    {
        if (!IsPlaying)
            return;
        PlayerShip.Instance.CanDie = canDie;
        SaveData.SetInt(CanDieKey, canDie ? 1 : 0);
    }

    public void SetCollides(bool on)
    {
        Ship?.Ship.SetHittable(on);
        SaveData.SetInt(CollidesKey, on ? 1 : 0);
    }

    /// <summary>Sets the evolve level. An evolution that is already running continues.</summary>
    public void SetEvolveLevel(float level)
    {
        if (Ship is not { } ship)
            return;
        PlayerState.BattleEvolveStages[ship.CurrentShipIndex] = (int)MathF.Round(level);
        if (!ship.Ship.IsEvolved)
            ship.Ship.RestartEvolveWait(false);
    }

    public void SetEvolveDurationFactor(float factor) =>
        SetEvolveFactor("evolveDurationMult", factor, static (ship, value) => ship.EvolvedSecondsFactor = value);

    public void SetEvolveIntervalFactor(float factor) =>
        SetEvolveFactor(EvolveIntervalKey, factor, static (ship, value) => ship.EvolveIntervalFactor = value);

    static void SetEvolveFactor(string key, float factor, Action<PlayerShip, float> set)
    {
        factor = Math.Clamp(factor, 0.1f, 2);
        SaveData.SetFloat(key, factor);
        if (Ship is { } ship)
            set(ship.Ship, factor);
    }

    public void EvolveNow() => Ship?.Ship.StartTransformation(true);
}
