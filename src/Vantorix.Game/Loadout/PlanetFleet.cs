namespace Vantorix.Game;

/// <summary>
/// The three ships that the player takes to a planet or to hell. The first one starts, and the second can be called at
/// any time. After a loss, the second and then the third come to help. They are saved as indexes from 0.
/// </summary>
static class PlanetFleet
{
    public const int ShipsPerFleet = 3;
    public const int SelectableShipCount = 10;

    static string GetKey(int place) => $"BackUpShip{place + 1}";

    /// <summary>Whether the player can use the ship. Everybody has the first one.</summary>
    public static bool IsOwned(int ship) => ship == 1 || Ships.IsAvailable(ship);

    public static int GetShip(int place) => SaveData.GetInt(GetKey(place)) + 1;

    /// <summary>
    /// Returns the saved ships. If there are none, or one is no longer available, returns the best ones.
    /// </summary>
    public static int[] LoadOrChooseBest()
    {
        int[] lastShips = [.. Enumerable.Range(0, ShipsPerFleet).Select(GetShip)];
        bool wasSaved = lastShips.Any(static ship => ship != 1);
        if (wasSaved && lastShips.All(IsOwned))
            return lastShips;
        int[] bestShips = [.. Enumerable.Range(1, SelectableShipCount).Reverse().Where(IsOwned).Take(ShipsPerFleet)];
        return [.. bestShips, .. Enumerable.Repeat(1, ShipsPerFleet - bestShips.Length)];
    }

    /// <summary>Returns the energy that a ship needs. Stronger ships need more.</summary>
    public static int GetEnergy(int ship) => ship;

    /// <summary>Takes the saved ships into the next battle, or the best ones if none are saved.</summary>
    public static void TakeIntoBattle()
    {
        int[] ships = LoadOrChooseBest();
        Save(ships);
        BattleEquipment.StartShip = ships[0];
        FleetTables.ReviveShips[0] = ships[1];
        FleetTables.ReviveShips[1] = ships[2];
    }

    public static void Save(int[] ships)
    {
        for (int place = 0; place < ShipsPerFleet; place++)
            SaveData.SetInt(GetKey(place), ships[place] - 1);
    }
}
