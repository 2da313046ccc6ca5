using System.Globalization;

namespace Vantorix.Game;

/// <summary>What the developer wants in every battle: a ship, its power and skin, and a drone.</summary>
public sealed class BattleStartTools(DevPanel panel)
{
    const int MaxDroneSkin = 4;
    const string ShipKey = "DebugDdShip";

    /// <summary>
    /// In the next boss battle, <see cref="ShipDamageTest"/> tests all ships from this number on. 0 for no test.
    /// </summary>
    public int FirstTestedShip;

    static readonly string[] ShipNames =
    [
        .. Enumerable.Range(1, GameNumbers.ShipCount).Select(static ship => $"Ship {ship}"),
    ];

    /// <summary>Number of the ship to fly in every battle. 0 leaves the choice to the game.</summary>
    public int ForcedShip;

    /// <summary>Skin of the first ten ships.</summary>
    public int ForcedSkin;

    /// <summary>Power level at the start of every battle. 0 leaves the choice to the game.</summary>
    public int StartPower;

    /// <summary>Number of a drone that is always present. 0 for none.</summary>
    public int TestDrone;
    public int TestDroneSkin;
    public int TestDronePower;
    public int TestDroneEvolveStage;
    (int Number, int Skin, int Power, int EvolveLevel) shownDrone;
    static int[] powerByWave = [];

    internal DevControl[] CreateControls() =>
        [
            DevControl.CreateDropdown("Ship", ["as chosen", .. ShipNames], () => ForcedShip, SetForcedShip),
            DevControl.CreateTextField("Power (0: none)", () => $"{StartPower}", SetStartPower, ContentType.Integer),
            DevControl.CreateTextField("Skin of all ships", () => $"{ForcedSkin}", SetForcedSkin, ContentType.Integer),
            DevControl.CreateIntegerField(
                "Drone",
                0,
                GameNumbers.DroneCount,
                () => TestDrone,
                value => TestDrone = value
            ),
            DevControl.CreateIntegerField(
                "Drone skin",
                0,
                MaxDroneSkin,
                () => TestDroneSkin,
                value => TestDroneSkin = value
            ),
            DevControl.CreateIntegerField(
                "Drone power",
                0,
                DroneController.MaxPower,
                () => TestDronePower,
                value => TestDronePower = value
            ),
            DevControl.CreateIntegerField(
                "Drone evolve level",
                0,
                3,
                () => TestDroneEvolveStage,
                value => TestDroneEvolveStage = value
            ),
            DevControl.CreateTextField(
                "Dummy health",
                () => $"{panel.Boss.HealthFactor}",
                panel.Boss.SetHealthFactor,
                ContentType.Decimal
            ),
            DevControl.CreateTextField(
                "Dummy test from",
                () => $"{FirstTestedShip}",
                SetFirstTestedShip,
                ContentType.Integer
            ),
        ];

    void SetFirstTestedShip(string text) => FirstTestedShip = DevPanel.ParseNumberOr(text, 0);

    /// <summary>
    /// Power level of the current wave, from a stored list such as "1,3,5". Null if there is no list.
    /// </summary>
    public static int? WavePower =>
        powerByWave.Length == 0 ? null : powerByWave[Math.Min(LevelManager.CurrentOrNextWave, powerByWave.Length) - 1];

    internal void LoadChoices()
    {
        powerByWave =
        [
            .. SaveData
                .GetString("testWavePower")
                .Split(',', StringSplitOptions.RemoveEmptyEntries)
                .Select(static text => DevPanel.ParseNumberOr(text, 0)),
        ];
        ForcedShip = SaveData.GetInt(ShipKey);
    }

    internal void KeepForcedShip(PlayerController ship)
    {
        if (ForcedShip <= 0 || ForcedShip == ship.CurrentShip)
            return;
        panel.Ship.SwitchShip(ForcedShip);
        PlayerShip.CanPickUpShips = false;
    }

    internal void KeepTestDrone(PlayerShip ship)
    {
        if (TestDrone == 0 || !BattleManager.IsPlaying || ship.IsDead)
            return;
        (int, int, int, int) chosenDrone = (TestDrone, TestDroneSkin, TestDronePower, TestDroneEvolveStage);
        GameObject droneObject = ship.FindDrone(TestDrone)!;
        if (chosenDrone == shownDrone && droneObject.IsActive)
            return;
        shownDrone = chosenDrone;
        droneObject.SetActive(false);
        DroneController.SetSkin(TestDrone, TestDroneSkin);
        DronePickup.AddDroneBesideShip(TestDrone);
        DroneController drone = droneObject.Get<DroneController>()!;
        drone.Weapon.HoldFire();
        drone.PowerLevel = TestDronePower;
        drone.EvolveStage = TestDroneEvolveStage;
        drone.Weapon.UpdateStrength();
    }

    public void SetForcedShip(int ship)
    {
        ForcedShip = ship;
        SaveData.SetInt(ShipKey, ship);
    }

    public void SetForcedSkin(string text)
    {
        ForcedSkin = Math.Clamp(DevPanel.ParseNumberOr(text, 0), 0, ShipTools.MaxSkin);
        ShipTools.SetAllShipSkins(ForcedSkin);
        panel.Ship.ReloadShip();
    }

    public void SetStartPower(string text) => StartPower = Math.Max(0, DevPanel.ParseNumberOr(text, 0));
}
