/*
 * Keeps the player's hangar as saved numbers, each under a key made of a prefix and the number of
 * the ship, drone or wing, with the skin or costume number behind it where there is one. The
 * getters read the save directly. UpdatePowerSkin and UpdateEvolve copy powers and evolve levels
 * into the shared arrays upgradeSkin1 to upgradeSkin6 and evolveLevel; the setters do not touch
 * these arrays, so the copy has to be repeated after a change. ConvertNewUpgrade carries old ship
 * powers over to new keys.
 */
namespace Vantorix.Game;

// Drones, skins, wings and costumes that the player owns, and their upgrades.
public partial class ItemManager
{
    public static int GetMiniShip(int drone) => GetEncoded(SaveKeys.MINI_SHIP + drone);

    public static void SetMiniShip(int drone) => SetEncoded(SaveKeys.MINI_SHIP + drone, 1);

    public static int GetPowerMiniShip(int drone) => GetEncoded(SaveKeys.POWER_MINI_SHIP + drone);

    public static void SetPowerMiniShip(int drone, int value) => SetEncoded(SaveKeys.POWER_MINI_SHIP + drone, value);

    public static void AddPowerMiniShip(int drone) => SetPowerMiniShip(drone, GetPowerMiniShip(drone) + 1);

    /// <summary>Returns the highest drone owned; 0 for none.</summary>
    public static int GetBestMiniShip()
    {
        // Counts down from the last drone, so gaps below do not matter: with drones 1 and 5 the
        // result is 5. Any value other than 0 counts as owned.
        int drone = GameNumbers.MAX_DRONE;
        while (drone > 0 && GetMiniShip(drone) == 0)
            drone--;
        return drone;
    }

    /// <summary>
    /// The limit is applied on reading, so a larger saved number does no more than SKIN_POWER. Ship
    /// and skin are joined without a separator: ship 10, skin 4 ends in "104". The keys stay
    /// distinct only while skin numbers have one digit.
    /// </summary>
    public static int GetPowerSkinShip(int ship, int skin) =>
        Math.Min(GetEncoded($"{SaveKeys.POWER_SKIN_SHIP}{ship}{skin}"), GameNumbers.SKIN_POWER);

    public static void SetPowerSkinShip(int ship, int skin, int power) =>
        SetEncoded($"{SaveKeys.POWER_SKIN_SHIP}{ship}{skin}", power);

    /// <summary>
    /// Starts from the limited power. At the limit it saves SKIN_POWER + 1, which reads as
    /// SKIN_POWER again, so repeated calls do not let the number grow further.
    /// </summary>
    public static void AddPowerSkinShip(int ship, int skin) =>
        SetPowerSkinShip(ship, skin, GetPowerSkinShip(ship, skin) + 1);

    public static void UpdatePowerSkin()
    {
        // The outer array holds references, so the loop below writes into the shared arrays
        // themselves. Ships and skins count from 1 and indexes from 0: ship 3, skin 2 goes to
        // upgradeSkin2[2]. Each array needs room for MAX_SHIP ships.
        int[][] bySkin = [upgradeSkin1, upgradeSkin2, upgradeSkin3, upgradeSkin4, upgradeSkin5, upgradeSkin6];
        for (int ship = 1; ship <= GameNumbers.MAX_SHIP; ship++)
        {
            for (int skin = 1; skin <= bySkin.Length; skin++)
                bySkin[skin - 1][ship - 1] = GetPowerSkinShip(ship, skin);
        }
    }

    public static int GetDroneSkin(int drone, int skin) => GetEncoded($"{SaveKeys.SKIN_DRONE}{drone}{skin}");

    public static void SetDroneSkin(int drone, int skin, int value, DroneUnlockType unlockType, string? bindingToken)
    {
        SetEncoded($"{SaveKeys.SKIN_DRONE}{drone}{skin}", value);
        // Only an unlock is reported, not a removal, and not a value that comes from a sync. The
        // former value is not compared, so setting 1 twice reports twice.
        if (value == 1 && unlockType != DroneUnlockType.Sync)
            Report("", log => log.OnUnlockDroneSkin(drone, skin, unlockType, bindingToken));
    }

    public static int GetDroneSkinPower(int drone, int skin) => GetEncoded($"{SaveKeys.SKIN_DRONE_POWER}{drone}{skin}");

    public static void AddDroneSkinPower(int drone, int skin, string? bindingToken)
    {
        int power = GetDroneSkinPower(drone, skin).AddSaturated(1);
        SetEncoded($"{SaveKeys.SKIN_DRONE_POWER}{drone}{skin}", power);
        // The report carries the new total power, not the step of one.
        Report("", log => log.OnUpgradeDroneSkin(drone, skin, power, bindingToken));
    }

    public static int GetSuperWing(int wing) => GetEncoded(SaveKeys.SUPER_WING + wing);

    public static void SetSuperWing(int wing, int value) => SetEncoded(SaveKeys.SUPER_WING + wing, value);

    /// <summary>
    /// Unlocks a pair of wings. It is also put on if the player wears the first pair, which has no skill.
    /// </summary>
    public static void WinSuperWing(int wing)
    {
        SetSuperWing(wing, 1);
        // A saved 0 is treated like the first pair. Someone who wears pair 2 or higher keeps it.
        // SetSuperWingUsing also changes indexSuperWing, so the new pair is in use without a
        // further update.
        if (GetSuperWingUsing() <= 1)
            SetSuperWingUsing(wing);
    }

    /// <summary>Returns the number of wings owned. Every player has the first pair.</summary>
    public static int GetMaxWing() =>
        1 + Enumerable.Range(2, GameNumbers.MAX_WING - 1).Count(wing => GetSuperWing(wing) == 1);

    /// <summary>Seconds that each star of a pair of wings adds to the super mode.</summary>
    public const int SecondsPerWingStar = 2;

    public static int GetSuperWingStar(int wing) => GetEncoded(SaveKeys.SUPER_WING_STAR + wing);

    public static void AddSuperWingStar(int wing) =>
        SetEncoded(SaveKeys.SUPER_WING_STAR + wing, GetSuperWingStar(wing) + 1);

    /// <summary>Returns a level from 0 to 3.</summary>
    public static int GetShipUnlockEvolve(int ship) => GetEncoded(SaveKeys.SHIP_UNLOCK_EVOLVE + ship);

    public static void UpdateEvolve()
    {
        // The array's length sets the number of ships here, not MAX_SHIP as in GetEvolveRank.
        for (int ship = 1; ship <= evolveLevel.Length; ship++)
            evolveLevel[ship - 1] = GetShipUnlockEvolve(ship);
    }

    /// <summary>Returns the sum of the evolve levels of all ships.</summary>
    public static int GetEvolveRank() =>
        Enumerable
            .Range(1, GameNumbers.MAX_SHIP)
            .Select(GetShipUnlockEvolve)
            .Where(static stage => stage is >= 1 and <= 3)
            .Sum();

    public static void SetShipUnlockEvolve(int ship, int value)
    {
        SetEncoded(SaveKeys.SHIP_UNLOCK_EVOLVE + ship, value);
        // Each call asks for a cloud save, so a loop over several ships asks once per ship.
        // evolveLevel keeps the former level until UpdateEvolve runs.
        SaveToCloud(SendSaveReason.UnlockEvolve);
    }

    public static int GetDroneUnlockEvolve(int drone) => GetEncoded(SaveKeys.DRONE_UNLOCK_EVOLVE + drone);

    public static int GetTwinPower(int ship) => GetEncoded(SaveKeys.TWIN_POWER + ship);

    public static void SetTwinPower(int ship, int value) => SetEncoded(SaveKeys.TWIN_POWER + ship, value);

    public static int GetShipCostume(int ship, int costume) => GetEncoded($"{SaveKeys.SHIP_COSTUME}{ship}{costume}");

    public static void SetShipCostume(int ship, int costume, int value) =>
        SetEncoded($"{SaveKeys.SHIP_COSTUME}{ship}{costume}", value);

    public static int GetShipCostumeUsing(int ship) => GetEncoded(SaveKeys.SHIP_COSTUME_USING + ship);

    public static void SetShipCostumeUsing(int ship, int costume) =>
        SetEncoded(SaveKeys.SHIP_COSTUME_USING + ship, costume);

    public static int GetSeenNewShip(int ship) => GetStored(SaveKeys.SEEN_NEW_SHIP + ship);

    public static void SetSeenNewShip(int ship) => SetStored(SaveKeys.SEEN_NEW_SHIP + ship, 1);

    public static int GetSeenNewMini(int drone) => GetStored(SaveKeys.SEEN_NEW_DRONE + drone);

    public static void SetSeenNewMini(int drone) => SetStored(SaveKeys.SEEN_NEW_DRONE + drone, 1);

    public static void SetClickSkin(int ship, int value) => SetStored("ClickSkinNoti" + ship, value);

    /// <summary>Returns how many single uses of the ship are in stock.</summary>
    public static int GetNumSpaceShip(int ship) => GetStored(SaveKeys.SHIP_STOCK + ship);

    public static void AddNumSpaceShip(int ship, int value) =>
        MGEncryptedData.AddInt(SaveKeys.SHIP_STOCK + ship, value);

    /// <summary>
    /// Only the value 1 counts as owned. The key comes from UpgradeWP, so it must not be built by
    /// hand from a prefix here.
    /// </summary>
    static bool OwnsShip(int ship) => GetEncoded(UpgradeWP.GetSpaceShipPrefsNew(ship)) == 1;

    /// <summary>Returns the highest of ships 4 to 10 that is owned, or else 3.</summary>
    public static int GetSpaceshipMax()
    {
        // With ships 5 and 8 owned the search stops at 8. Ship 3 is the floor and is not checked.
        int ship = 10;
        while (ship > 3 && !OwnsShip(ship))
            ship--;
        return ship;
    }

    /// <summary>Converts ship powers of an older version to the current scale.</summary>
    public static void ConvertNewUpgrade()
    {
        for (int ship = 1; ship <= 10; ship++)
        {
            // Both conversions may run at every call, because Convert skips ships that already
            // have a new value. An old power of 7 becomes 14 and an old limit of 3 becomes 5,
            // unless the maximum is lower.
            Convert(SaveKeys.POWER_UP_SHIP, ship, old => Math.Min(2 * old, GameNumbers.POWER));
            Convert(SaveKeys.LIMIT_POWER, ship, old => Math.Min(old + 2, GameNumbers.LIMIT_POWER));
        }
        // This step needs a flag, since level 1 is also valid on the current scale. Without the
        // flag, a ship that reaches level 1 later would be lifted to 2 at the next call.
        RunOnce(
            "ConvertNewUpgradeNew",
            () =>
            {
                for (int ship = 1; ship <= 10; ship++)
                {
                    if (GetShipUnlockEvolve(ship) == 1)
                        SetShipUnlockEvolve(ship, 2);
                }
            }
        );
    }

    /// <summary>
    /// Saves the converted value under a second key with a 2 before the ship number: ship 4 moves
    /// from key "4" to key "24" behind the prefix. The old value stays. A new value other than 0 is
    /// left alone, so later progress is not overwritten.
    /// </summary>
    static void Convert(string key, int ship, Func<int, int> scale)
    {
        int old = GetEncoded(key + ship);
        if (old != 0 && GetEncoded($"{key}2{ship}") == 0)
            SetEncoded($"{key}2{ship}", scale(old));
    }
}
