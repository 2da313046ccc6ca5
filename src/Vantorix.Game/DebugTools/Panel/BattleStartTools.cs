using System.Globalization;

namespace Vantorix.Game;

/// <summary>What the developer wants in every battle: a ship, its power and skin, and a drone.</summary>
public sealed class BattleStartTools(DevPanel panel)
{
    const int MaxDroneSkin = 4;
    const int MaxEvolveStage = 3;
    const string ShipKey = "DebugDdShip";

    static readonly string[] ShipNames =
    [
        .. Enumerable.Range(1, GameNumbers.ShipCount).Select(static ship => $"Ship {ship}"),
    ];

    static int[] powerByWave = [];

    /// <summary>Number of the ship to fly in every battle. 0 leaves the choice to the game.</summary>
    public int Ship;

    /// <summary>Skin of all ships that are not merged from others.</summary>
    public int Skin;

    /// <summary>Power level at the start of every battle. 0 leaves the choice to the game.</summary>
    public int Power;

    /// <summary>Number of a drone that is always present. 0 for none.</summary>
    public int Drone;
    public int DroneSkin;
    public int DronePower;
    public int DroneEvolveStage;

    /// <summary>
    /// In the next boss battle, <see cref="ShipDamageTest"/> tests the ships from this number on. 0 for no test.
    /// </summary>
    public int FirstTestedShip;

    (int Number, int Skin, int Power, int EvolveStage) shownDrone;

    internal DevRow[] CreateRows() =>
        [
            DevRow.CreateDropdown("Ship", ["as chosen", .. ShipNames], () => Ship, SetShip),
            DevRow.CreateTextField("Power (0: none)", () => $"{Power}", SetPower, ContentType.Integer),
            DevRow.CreateTextField("Skin of ships 1-10", () => $"{Skin}", SetSkin, ContentType.Integer),
            DevRow.CreateIntegerField("Drone", 0, GameNumbers.DroneCount, () => Drone, value => Drone = value),
            DevRow.CreateIntegerField("Drone skin", 0, MaxDroneSkin, () => DroneSkin, value => DroneSkin = value),
            DevRow.CreateIntegerField(
                "Drone power",
                0,
                DroneController.MaxPower,
                () => DronePower,
                value => DronePower = value
            ),
            DevRow.CreateIntegerField(
                "Drone evolve stage",
                0,
                MaxEvolveStage,
                () => DroneEvolveStage,
                value => DroneEvolveStage = value
            ),
            DevRow.CreateTextField(
                "Dummy health",
                () => $"{panel.Boss.HealthFactor}",
                panel.Boss.SetHealthFactor,
                ContentType.Decimal
            ),
            DevRow.CreateTextField(
                "Dummy test from",
                () => $"{FirstTestedShip}",
                SetFirstTestedShip,
                ContentType.Integer
            ),
        ];

    void SetFirstTestedShip(string text) => FirstTestedShip = TypedText.ParseNumberOr(text, 0);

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
                .Select(static text => TypedText.ParseNumberOr(text, 0)),
        ];
        Ship = SaveData.GetInt(ShipKey);
    }

    internal void KeepShip(PlayerController ship)
    {
        if (Ship <= 0 || Ship == ship.CurrentShip)
            return;
        panel.Ship.SwitchShip(Ship);
        PlayerShip.CanPickUpShips = false;
    }

    internal void KeepDrone(PlayerShip ship)
    {
        if (Drone == 0 || !BattleManager.IsPlaying || ship.IsDead)
            return;
        (int, int, int, int) chosenDrone = (Drone, DroneSkin, DronePower, DroneEvolveStage);
        GameObject droneObject = ship.FindDrone(Drone)!;
        if (chosenDrone == shownDrone && droneObject.IsActive)
            return;
        shownDrone = chosenDrone;
        droneObject.SetActive(false);
        DroneController.SetSkin(Drone, DroneSkin);
        DronePickup.AddDroneBesideShip(Drone);
        DroneController drone = droneObject.Get<DroneController>()!;
        drone.Weapon.HoldFire();
        drone.PowerLevel = DronePower;
        drone.EvolveStage = DroneEvolveStage;
        drone.Weapon.UpdateStrength();
    }

    public void SetShip(int ship)
    {
        Ship = ship;
        SaveData.SetInt(ShipKey, ship);
    }

    public void SetSkin(string text)
    {
        Skin = Math.Clamp(TypedText.ParseNumberOr(text, 0), 0, ShipTools.MaxSkin);
        ShipTools.SetSkins(Skin);
        panel.Ship.ReloadShip();
    }

    public void SetPower(string text) => Power = Math.Max(0, TypedText.ParseNumberOr(text, 0));
}
