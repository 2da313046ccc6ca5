namespace Vantorix.Game;

/// <summary>
/// Costumes that some ships can wear over any skin. They are numbered from 1: festive, sport, winter.
/// </summary>
public static class Costumes
{
    public const int KindCount = 3;

    /// <summary>The ships that can wear each costume.</summary>
    static readonly int[][] ShipsByCostume =
    [
        [1, 4, 9],
        [2, 7, 10, 12],
        [1, 3, 11],
    ];

    static readonly string[] Palettes = ["costume-festive", "costume-sport", "costume-winter"];

    public static bool Exists(int ship, int costume) => ShipsByCostume[costume - 1].Contains(ship);

    public static bool HasAny(int ship) => Enumerable.Range(1, KindCount).Any(costume => Exists(ship, costume));

    public static bool IsOwned(int ship, int costume) => PlayerHangar.IsCostumeOwned(ship, costume);

    /// <summary>Returns the costume that the ship wears, or 0.</summary>
    public static int GetEquippedCostume(int ship) => HasAny(ship) ? PlayerHangar.GetEquippedCostume(ship) : 0;

    public static string GetPalette(int costume) => Palettes[Math.Clamp(costume, 1, KindCount) - 1];

    /// <summary>Returns the palette of the costume, or that of the skin if the ship wears none.</summary>
    public static string? GetPalette(int costume, int skin) =>
        costume > 0 ? GetPalette(costume) : ShipLooks.GetPalette(skin);

    /// <summary>Puts the costume on, or takes it off if the ship wears it.</summary>
    public static void ToggleCostume(int ship, int costume)
    {
        PlayerHangar.SetEquippedCostume(ship, GetEquippedCostume(ship) == costume ? 0 : costume);
        SaveData.Save();
    }
}
