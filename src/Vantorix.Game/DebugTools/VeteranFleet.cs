namespace Vantorix.Game;

/// <summary>
/// A fleet for modes whose opponents depend on the player's combat power and not on his level. It is what a player has
/// after some months.
/// </summary>
static class VeteranFleet
{
    /// <summary>
    /// Simulates months of play until the combat power is reached: upgrades, evolves and merges ships, and adds skins
    /// and drones.
    /// </summary>
    public static void UpgradeToPower(int power)
    {
        const int MaxMonths = 24;
        for (int month = 1; PlayerSession.CombatPower < power && month <= MaxMonths; month++)
        {
            UpgradeShips(month);
            UpgradeDrones(month);
            CombatPowerCalculator.Recalculate(saveToCloud: false);
        }
    }

    static void UpgradeShips(int month)
    {
        const int FirstMonthWithMergedShips = 12;
        int lastShip = month < FirstMonthWithMergedShips ? PlayerHangar.LastUnmergedShip : GameNumbers.ShipCount;
        for (int ship = 1; ship <= lastShip; ship++)
            UpgradeShip(ship, month);
    }

    static void UpgradeShip(int ship, int month)
    {
        const int MinPower = 16;
        const int MonthsPerStage = 3;
        int stage = month / MonthsPerStage;
        ProtectedData.Set(Ships.GetOwnedKey(ship), 1);
        int power = Math.Max(Ships.GetPowerLevel(ship), MinPower) + 2;
        ProtectedData.Set(SaveKeys.ShipPowerLevel + ship, Math.Min(GameNumbers.MaxShipPowerLevel, power));
        ProtectedData.Set(
            SaveKeys.ShipLimitLevel + ship,
            Math.Min(GameNumbers.MaxShipLimitLevel, Ships.GetLimitLevel(ship) + 1)
        );
        ProtectedData.Set(SaveKeys.ShipEvolveStage + ship, Math.Min(Ships.EvolveRequirements.Length, stage));
        for (int skin = 1; skin <= Math.Min(GameNumbers.OldSkinsPerShip, stage); skin++)
        {
            ProtectedData.Set($"{SaveKeys.ShipSkinOwned}{ship}{skin}", 1);
            PlayerHangar.SetSkinLevel(ship, skin, Math.Min(GameNumbers.MaxSkinLevel, month));
        }
    }

    static void UpgradeDrones(int month)
    {
        for (int drone = 1; drone <= GameNumbers.DroneCount; drone++)
        {
            PlayerHangar.SetDroneOwned(drone);
            PlayerHangar.SetDroneLevel(drone, Math.Min(GameNumbers.MaxDroneLevel, month));
        }
    }
}
