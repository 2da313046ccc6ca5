namespace Vantorix.Game;

/// <summary>Dresses for some ships, worn over any skin: festive, sport, winter.</summary>
public static class Costumes
{
    public const int Kinds = 3;

    /// <summary>Which ships have which.</summary>
    static readonly int[][] Ships = [[1, 4, 9], [2, 7, 10, 12], [1, 3, 11]];

    static readonly string[] Palettes = ["costume-festive", "costume-sport", "costume-winter"];

    /// <summary>Kinds count from 1.</summary>
    public static bool Exists(int ship, int costume) => Ships[costume - 1].Contains(ship);

    public static bool HasAny(int ship) => Enumerable.Range(1, Kinds).Any(costume => Exists(ship, costume));

    public static bool IsOwned(int ship, int costume) => ItemManager.GetShipCostume(ship, costume) == 1;

    /// <summary>0 for none.</summary>
    public static int Worn(int ship) => HasAny(ship) ? ItemManager.GetShipCostumeUsing(ship) : 0;

    public static string PaletteOf(int costume) => Palettes[Math.Clamp(costume, 1, Kinds) - 1];

    /// <summary>Of a ship in that skin, if it wears none.</summary>
    public static string? PaletteOf(int costume, int skin) => costume > 0 ? PaletteOf(costume) : ShipLooks.PaletteOf(skin);

    /// <summary>The worn one comes off again.</summary>
    public static void Toggle(int ship, int costume)
    {
        ItemManager.SetShipCostumeUsing(ship, Worn(ship) == costume ? 0 : costume);
        MGEncryptedData.Save(false);
    }
}
