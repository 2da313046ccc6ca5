namespace Vantorix.Game;

/// <summary>Three ships for a planet or for hell. The first one flies, the second can be called at any time, and after a loss the second and then the third come to help.</summary>
static class HeroFleet
{
    public const int Size = 3, Kinds = 10;

    static string Key(int place) => $"BackUpShip{place + 1}";

    /// <summary>Types count from 0.</summary>
    public static bool IsOwned(int type) => type == 0 || Ships.CanFly(type + 1);

    public static int At(int place) => MGEncryptedData.GetInt(Key(place));

    /// <summary>Those of the last time, or the best.</summary>
    public static int[] Load()
    {
        int[] last = [.. Enumerable.Range(0, Size).Select(At)];
        if (last.Any(static type => type != 0) && last.All(IsOwned))
            return last;
        int[] best = [.. Enumerable.Range(0, Kinds).Reverse().Where(IsOwned).Take(Size)];
        return [.. best, .. Enumerable.Repeat(0, Size - best.Length)];
    }

    /// <summary>Strong ships take more energy.</summary>
    public static int EnergyOf(int type) => type + 1;

    public static void Send()
    {
        int[] ships = Load();
        Keep(ships);
        ItemManager.startShip = ships[0];
        (GAMESTATE.ListShipBackUp[0], GAMESTATE.ListShipBackUp[1]) = (ships[1], ships[2]);
    }

    public static void Keep(int[] ships)
    {
        for (int place = 0; place < Size; place++)
            MGEncryptedData.SetInt(Key(place), ships[place]);
    }
}
