namespace Vantorix.Game;

/// <summary>
/// Nine packs for boss fights, a stronger one every sixteen levels. Each is offered once, for a day. No countdown is
/// shown, because the shop continues to sell them.
/// </summary>
public static class BossOffer
{
    const int PackCount = 9;
    const int LevelsPerPack = 16;
    const int OfferHours = 24;
    const int BossesPerPack = 4;
    const int LastBossWithPack = 37;
    const string NextPackKey = "BossPackShowed2";
    const string EndKey = "BossPackEnds";

    static DateTime Now => TrustedTime.Instance.Now;

    static int NextPack => SaveData.GetInt(NextPackKey, 1);

    static DateTime Ends => PlayerState.ReadTimestamp(EndKey, Now);

    public static bool IsRunning => NextPack > 1 && Ends > Now && !IsBought(NextPack - 1);

    public static bool IsBought(int pack) => SaveData.GetInt("BossPack" + pack) == 1;

    public static void MarkBought(int pack) => SaveData.SetInt("BossPack" + pack, 1);

    /// <summary>Starts the offer of the next pack. One that was already bought in the shop is skipped.</summary>
    public static void StartNextOffer()
    {
        int pack = NextPack;
        if (pack > PackCount || HomeEntries.NextCampaignLevel / LevelsPerPack < pack || IsRunning)
            return;
        SaveData.SetInt(NextPackKey, pack + 1);
        if (!IsBought(pack))
            PlayerState.WriteTimestamp(EndKey, Now.AddHours(OfferHours));
    }

    public static void Show() => OfferPopup.Show(new Offer(ProductOf(NextPack - 1)));

    public static int Price => ProductCatalog.Find(ProductOf(NextPack - 1))!.PriceInCents;

    static string ProductOf(int pack) =>
        ProductCatalog.All.First(product => product.Kind == PurchaseCategory.BossPack && product.Pack == pack).Id;

    /// <summary>
    /// Returns whether the boss has a pack: every fourth one does, once the campaign is past it and until the pack is
    /// bought.
    /// </summary>
    public static bool HasPack(int boss) =>
        boss % BossesPerPack == 1
        && boss <= LastBossWithPack
        && HomeEntries.NextCampaignLevel > boss * BossRecord.LevelsPerBoss
        && !IsBought(PackOf(boss));

    static int PackOf(int boss) => boss / BossesPerPack + 1;

    public static int BossOf(int pack) => BossesPerPack * (pack - 1) + 1;

    public static void ShowPackOf(int boss, Action bought) =>
        OfferPopup.Show(new Offer(ProductOf(PackOf(boss))) { OnBought = bought });
}
