namespace Vantorix.Game;

/// <summary>
/// Ten packs for boss fights. Pack 1 belongs to boss 1, pack 2 to boss 5, pack 3 to boss 9, and so on. Each can be
/// bought once, in the shop or at its boss.
/// </summary>
public static class BossPacks
{
    const int BossesPerPack = 4;
    const int LastBossWithPack = 37;
    const string BoughtKeyPrefix = "BossPack";

    public static bool IsBought(int pack) => SaveData.GetInt(BoughtKeyPrefix + pack) == 1;

    public static void MarkBought(int pack) => SaveData.SetInt(BoughtKeyPrefix + pack, 1);

    public static string GetProductId(int pack) =>
        ProductCatalog.All.First(product => product.Kind == PurchaseCategory.BossPack && product.Pack == pack).Id;

    public static int GetBoss(int pack) => BossesPerPack * (pack - 1) + 1;

    static int GetPack(int boss) => boss / BossesPerPack + 1;

    /// <summary>
    /// Returns whether the boss has a pack that can be bought now. It can be bought after the player has beaten the
    /// boss.
    /// </summary>
    public static bool HasPack(int boss) =>
        boss % BossesPerPack == 1
        && boss <= LastBossWithPack
        && HomeEntries.HighestOpenLevel > boss * BossRecord.LevelsPerBoss
        && !IsBought(GetPack(boss));

    public static void ShowPackOfBoss(int boss, Action onBought) =>
        OfferPopup.Show(new Offer(GetProductId(GetPack(boss))) { OnBought = onBought });
}
