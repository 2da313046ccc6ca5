namespace Vantorix.Game;

/// <summary>
/// The saved values of the hangar: which drones, skins, wings and costumes the player owns, their levels, and how far
/// each ship can evolve. <see cref="Ships"/> has the levels of the ships.
/// </summary>
public static class PlayerHangar
{
    /// <summary>The last ship that is not made by merging two others.</summary>
    internal const int LastUnmergedShip = Ships.FirstMergedShip - 1;

    /// <summary>Every player owns the ships up to this one.</summary>
    internal const int LastStarterShip = 3;

    /// <summary>Seconds that each star of a pair of wings adds to the super mode.</summary>
    public const int SuperSecondsPerWingStar = 2;

    public static void SetDroneOwned(int drone) => PlayerValues.SetProtected(SaveKeys.DroneOwned + drone, 1);

    public static int GetDroneLevel(int drone) => PlayerValues.GetProtected(SaveKeys.DroneLevel + drone);

    public static void SetDroneLevel(int drone, int value) =>
        PlayerValues.SetProtected(SaveKeys.DroneLevel + drone, value);

    public static void RaiseDroneLevel(int drone) => SetDroneLevel(drone, GetDroneLevel(drone) + 1);

    /// <summary>Returns the highest drone owned; 0 for none.</summary>
    public static int GetBestDrone()
    {
        int drone = GameNumbers.DroneCount;
        while (drone > 0 && !Drones.IsOwned(drone))
            drone--;
        return drone;
    }

    public static int GetSkinLevel(int ship, int skin) =>
        Math.Min(PlayerValues.GetProtected($"{SaveKeys.ShipSkinLevel}{ship}{skin}"), GameNumbers.MaxSkinLevel);

    public static void SetSkinLevel(int ship, int skin, int level) =>
        PlayerValues.SetProtected($"{SaveKeys.ShipSkinLevel}{ship}{skin}", level);

    public static void RaiseSkinLevel(int ship, int skin) => SetSkinLevel(ship, skin, GetSkinLevel(ship, skin) + 1);

    public static bool IsDroneSkinOwned(int drone, int skin) =>
        PlayerValues.GetProtected($"{SaveKeys.DroneSkinOwned}{drone}{skin}") == 1;

    /// <param name="bindingToken">Links the log entries that one action of the player causes.</param>
    public static void UnlockDroneSkin(int drone, int skin, DroneUnlockType unlockType, string? bindingToken)
    {
        PlayerValues.SetProtected($"{SaveKeys.DroneSkinOwned}{drone}{skin}", 1);
        if (unlockType != DroneUnlockType.Sync)
            ProfileChangeLog.Report(
                errorPrefix: "",
                log => log.LogDroneSkinUnlocked(drone, skin, unlockType, bindingToken)
            );
    }

    public static int GetDroneSkinLevel(int drone, int skin) =>
        PlayerValues.GetProtected($"{SaveKeys.DroneSkinLevel}{drone}{skin}");

    public static void RaiseDroneSkinLevel(int drone, int skin, string? bindingToken)
    {
        int level = GetDroneSkinLevel(drone, skin).AddSaturated(1);
        PlayerValues.SetProtected($"{SaveKeys.DroneSkinLevel}{drone}{skin}", level);
        ProfileChangeLog.Report(errorPrefix: "", log => log.LogDroneSkinUpgrade(drone, skin, level, bindingToken));
    }

    public static bool IsWingOwned(int wing) => PlayerValues.GetProtected(SaveKeys.WingsOwned + wing) == 1;

    public static void SetWingOwned(int wing, bool value) =>
        PlayerValues.SetProtected(SaveKeys.WingsOwned + wing, value ? 1 : 0);

    /// <summary>
    /// Unlocks a pair of wings. It is also put on if the player wears the first pair, which has no skill.
    /// </summary>
    public static void UnlockWing(int wing)
    {
        SetWingOwned(wing, true);
        if (EquippedLooks.GetWing() <= 1)
            EquippedLooks.SetWing(wing);
    }

    /// <summary>Returns the number of wings owned. Every player has the first pair.</summary>
    public static int CountOwnedWings() =>
        1 + Enumerable.Range(2, GameNumbers.WingCount - 1).Count(wing => IsWingOwned(wing));

    public static int GetWingStars(int wing) => PlayerValues.GetProtected(SaveKeys.WingStars + wing);

    public static void AddWingStar(int wing) =>
        PlayerValues.SetProtected(SaveKeys.WingStars + wing, GetWingStars(wing) + 1);

    /// <summary>Returns how far the ship can evolve during a battle, from 0 to 3.</summary>
    public static int GetEvolveStage(int ship) => PlayerValues.GetProtected(SaveKeys.ShipEvolveStage + ship);

    public static void LoadEvolveStages()
    {
        for (int ship = 1; ship <= BattleEquipment.EvolveStages.Count; ship++)
            BattleEquipment.EvolveStages[ship] = GetEvolveStage(ship);
    }

    /// <summary>Returns the sum of the evolve stages of all ships.</summary>
    public static int GetEvolveRank() =>
        Enumerable
            .Range(1, GameNumbers.ShipCount)
            .Select(GetEvolveStage)
            .Where(static stage => stage is >= 1 and <= 3)
            .Sum();

    public static void SetEvolveStage(int ship, int value)
    {
        PlayerValues.SetProtected(SaveKeys.ShipEvolveStage + ship, value);
        ProgressSync.RequestSave(isUrgent: false, SaveUploadReason.UnlockEvolve);
    }

    public static int GetDroneEvolveStage(int drone) => PlayerValues.GetProtected(SaveKeys.DroneEvolveStage + drone);

    /// <summary>Whether power-ups can count twice for this ship.</summary>
    public static bool HasTwinPower(int ship) => PlayerValues.GetProtected(SaveKeys.TwinPower + ship) == 1;

    public static void SetTwinPowerOwned(int ship, bool value) =>
        PlayerValues.SetProtected(SaveKeys.TwinPower + ship, value ? 1 : 0);

    public static bool IsCostumeOwned(int ship, int costume) =>
        PlayerValues.GetProtected($"{SaveKeys.ShipCostumeOwned}{ship}{costume}") == 1;

    public static void SetCostumeOwned(int ship, int costume, bool value) =>
        PlayerValues.SetProtected($"{SaveKeys.ShipCostumeOwned}{ship}{costume}", value ? 1 : 0);

    public static int GetEquippedCostume(int ship) => PlayerValues.GetProtected(SaveKeys.EquippedShipCostume + ship);

    public static void SetEquippedCostume(int ship, int costume) =>
        PlayerValues.SetProtected(SaveKeys.EquippedShipCostume + ship, costume);

    public static bool IsNewShipSeen(int ship) => PlayerValues.GetPlain(SaveKeys.SeenNewShip + ship) == 1;

    public static void SetNewShipSeen(int ship) => PlayerValues.SetPlain(SaveKeys.SeenNewShip + ship, 1);

    public static bool IsNewDroneSeen(int drone) => PlayerValues.GetPlain(SaveKeys.SeenNewDrone + drone) == 1;

    public static void SetNewDroneSeen(int drone) => PlayerValues.SetPlain(SaveKeys.SeenNewDrone + drone, 1);

    /// <summary>Returns how many single uses of the ship are in stock.</summary>
    public static int GetExtraShipCount(int ship) => PlayerValues.GetPlain(SaveKeys.ExtraShips + ship);

    public static void AddExtraShips(int ship, int amount) => SaveData.AddInt(SaveKeys.ExtraShips + ship, amount);

    /// <summary>
    /// Returns the highest ship that the player owns, merged ships not included: a number from 3 to 10.
    /// </summary>
    public static int GetBestUnmergedShip()
    {
        int ship = LastUnmergedShip;
        while (ship > LastStarterShip && !Ships.IsOwned(ship))
            ship--;
        return ship;
    }

    /// <summary>Converts ship powers of an older version to the current scale.</summary>
    public static void MigrateUpgradeLevels()
    {
        for (int ship = 1; ship <= LastUnmergedShip; ship++)
        {
            MigrateUpgradeLevel(
                SaveKeys.OldShipPowerLevel,
                ship,
                old => Math.Min(2 * old, GameNumbers.MaxShipPowerLevel)
            );
            MigrateUpgradeLevel(
                SaveKeys.OldShipLimitLevel,
                ship,
                old => Math.Min(old + 2, GameNumbers.MaxShipLimitLevel)
            );
        }
        SaveMigrations.RunOnce("ConvertNewUpgradeNew", RaiseOldEvolveStages);
    }

    /// <summary>The current level is stored under the old key with a 2 before the number of the ship.</summary>
    static void MigrateUpgradeLevel(string oldKey, int ship, Func<int, int> scale)
    {
        string key = $"{oldKey}2{ship}";
        int oldLevel = PlayerValues.GetProtected(oldKey + ship);
        if (oldLevel != 0 && PlayerValues.GetProtected(key) == 0)
            PlayerValues.SetProtected(key, scale(oldLevel));
    }

    /// <summary>What was stage 1 in an older version is stage 2 now.</summary>
    static void RaiseOldEvolveStages()
    {
        for (int ship = 1; ship <= LastUnmergedShip; ship++)
        {
            if (GetEvolveStage(ship) == 1)
                SetEvolveStage(ship, 2);
        }
    }
}
