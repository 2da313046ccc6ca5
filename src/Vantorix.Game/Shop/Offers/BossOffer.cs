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
    const string BoughtKeyPrefix = "BossPack";
    const string NextPackKey = "BossPackShowed2";
    const string EndKey = "BossPackEnds";

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>The pack that is offered next. Packs are numbered from 1.</summary>
    static int NextPack => SaveData.GetInt(NextPackKey, 1);

    /// <summary>The pack that was offered last; 0 before the first one.</summary>
    static int CurrentPack => NextPack - 1;

    static DateTime EndTime => Counters.ReadTimestamp(EndKey, Now);

    public static bool IsRunning => CurrentPack > 0 && EndTime > Now && !IsBought(CurrentPack);

    public static bool IsBought(int pack) => SaveData.GetInt(BoughtKeyPrefix + pack) == 1;

    public static void MarkBought(int pack) => SaveData.SetInt(BoughtKeyPrefix + pack, 1);

    /// <summary>Starts the offer of the next pack. One that was already bought in the shop is skipped.</summary>
    public static void StartNextOffer()
    {
        int pack = NextPack;
        bool isPackUnlocked = pack <= PackCount && HomeEntries.HighestOpenLevel >= LevelsPerPack * pack;
        if (!isPackUnlocked || IsRunning)
            return;
        SaveData.SetInt(NextPackKey, pack + 1);
        if (!IsBought(pack))
            Counters.WriteTimestamp(EndKey, Now.AddHours(OfferHours));
    }

    public static void Show() => OfferPopup.Show(new Offer(GetProductId(CurrentPack)));

    public static int Price => ProductCatalog.Find(GetProductId(CurrentPack))!.PriceInCents;

    static string GetProductId(int pack) =>
        ProductCatalog.All.First(product => product.Kind == PurchaseCategory.BossPack && product.Pack == pack).Id;

    /// <summary>
    /// Returns whether the pack of this boss can be bought. Every fourth boss has one. It can be bought a single time,
    /// after the player has beaten the boss.
    /// </summary>
    public static bool HasPack(int boss) =>
        boss % BossesPerPack == 1
        && boss <= LastBossWithPack
        && HomeEntries.HighestOpenLevel > boss * BossRecord.LevelsPerBoss
        && !IsBought(GetPack(boss));

    static int GetPack(int boss) => boss / BossesPerPack + 1;

    public static int GetFirstBoss(int pack) => BossesPerPack * (pack - 1) + 1;

    public static void ShowBossPack(int boss, Action onBought) =>
        OfferPopup.Show(new Offer(GetProductId(GetPack(boss))) { OnBought = onBought });
}
