namespace Vantorix.Game;

/// <summary>
/// Nine packs for boss fights, a stronger one every sixteen levels. Each is offered once, for a day. No countdown is
/// shown, because the shop continues to sell them.
/// </summary>
public static class BossOffer
{
    const int Packs = 9;
    const int LevelsPerPack = 16;
    const int Hours = 24;
    const int BossesPerPack = 4;
    const int LastBossWithPack = 37;
    const string NextKey = "BossPackShowed2";
    const string EndKey = "BossPackEnds";

    static DateTime Now => TrustedTime.Instance.Now;

    static int Next => MGEncryptedData.GetInt(NextKey, 1);

    static DateTime Ends => ItemManager.ReadTimestamp(EndKey, Now);

    public static bool IsRunning => Next > 1 && Ends > Now && !IsBought(Next - 1);

    public static bool IsBought(int pack) => MGEncryptedData.GetInt("BossPack" + pack) == 1;

    public static void MarkBought(int pack) => MGEncryptedData.SetInt("BossPack" + pack, 1);

    /// <summary>Starts the offer of the next pack. One that was already bought in the shop is skipped.</summary>
    public static void Begin()
    {
        int pack = Next;
        if (pack > Packs || HomeEntries.Level / LevelsPerPack < pack || IsRunning)
            return;
        MGEncryptedData.SetInt(NextKey, pack + 1);
        if (!IsBought(pack))
            ItemManager.WriteTimestamp(EndKey, Now.AddHours(Hours));
    }

    public static void Show() => UIOffer.Show(new Offer(ProductOf(Next - 1)));

    public static int Price => ProductCatalog.Find(ProductOf(Next - 1))!.Price;

    static string ProductOf(int pack) =>
        ProductCatalog.All.First(product => product.Kind == IapStatus.BossPack && product.Pack == pack).Id;

    /// <summary>
    /// Returns whether the boss has a pack: every fourth one does, once the campaign is past it and until the pack is
    /// bought.
    /// </summary>
    public static bool HasPack(int boss) =>
        boss % BossesPerPack == 1
        && boss <= LastBossWithPack
        && HomeEntries.Level > boss * BossRecord.LevelsPerBoss
        && !IsBought(PackOf(boss));

    static int PackOf(int boss) => boss / BossesPerPack + 1;

    public static int BossOf(int pack) => BossesPerPack * (pack - 1) + 1;

    public static void ShowPackOf(int boss, Action bought) =>
        UIOffer.Show(new Offer(ProductOf(PackOf(boss))) { Bought = bought });
}
