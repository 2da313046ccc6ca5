namespace Vantorix.Game;

/// <summary>
/// The three ships for planets and for hell. The first one starts, and the second can be called at any time. After a
/// loss, the second and then the third come to help.
/// </summary>
static class HeroFleet
{
    public const int Size = 3;
    public const int ShipTypes = 10;

    static string Key(int place) => $"BackUpShip{place + 1}";

    /// <summary>Whether the player can use the ship. Types start at 0, ship numbers at 1.</summary>
    public static bool IsOwned(int type) => type == 0 || Ships.IsAvailable(type + 1);

    public static int ShipAt(int place) => MGEncryptedData.GetInt(Key(place));

    /// <summary>Returns the ships of the last battle, or the best ones.</summary>
    public static int[] Load()
    {
        int[] last = [.. Enumerable.Range(0, Size).Select(ShipAt)];
        if (last.Any(static type => type != 0) && last.All(IsOwned))
            return last;
        int[] best = [.. Enumerable.Range(0, ShipTypes).Reverse().Where(IsOwned).Take(Size)];
        return [.. best, .. Enumerable.Repeat(0, Size - best.Length)];
    }

    /// <summary>Returns the energy that a ship needs: the stronger, the more.</summary>
    public static int EnergyOf(int type) => type + 1;

    /// <summary>Saves the selection and takes the ships into the next battle.</summary>
    public static void Send()
    {
        int[] ships = Load();
        Save(ships);
        ItemManager.startShip = ships[0];
        GAMESTATE.ListShipBackUp[0] = ships[1];
        GAMESTATE.ListShipBackUp[1] = ships[2];
    }

    public static void Save(int[] ships)
    {
        for (int place = 0; place < Size; place++)
            MGEncryptedData.SetInt(Key(place), ships[place]);
    }
}
