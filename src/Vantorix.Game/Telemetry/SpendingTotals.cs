namespace Vantorix.Game;

/// <summary>What the player has spent since the installation.</summary>
public static class SpendingTotals
{
    public static int Gold => ProtectedData.Get(SaveKeys.TotalGoldSpent);

    public static int Crystals => ProtectedData.Get(SaveKeys.TotalCrystalsSpent);

    /// <summary>The total price of all purchases, in whole dollars.</summary>
    public static int Dollars => ProtectedData.Get(SaveKeys.TotalSpentDollars);

    public static void AddGold(int amount) => Add(SaveKeys.TotalGoldSpent, amount);

    public static void AddCrystals(int amount) => Add(SaveKeys.TotalCrystalsSpent, amount);

    public static void AddDollars(int amount) => Add(SaveKeys.TotalSpentDollars, amount);

    static void Add(string key, int amount) => ProtectedData.Set(key, ProtectedData.Get(key).AddSaturated(amount));
}
