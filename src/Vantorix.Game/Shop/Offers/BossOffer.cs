namespace Vantorix.Game;

/// <summary>
/// Offers the first nine <see cref="BossPacks"/>: pack 1 from level 16 on, pack 2 from level 32 on, and so on. Each is
/// offered once, for a day. No countdown is shown, because the shop continues to sell them.
/// </summary>
public static class BossOffer
{
    const int LastPack = 9;
    const int LevelsPerPack = 16;
    const int OfferHours = 24;
    const string NextPackKey = "BossPackShowed2";
    const string EndKey = "BossPackEnds";

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>The pack that was offered last; 0 before the first one.</summary>
    static int OfferedPack
    {
        get => SaveData.GetInt(NextPackKey, 1) - 1;
        set => SaveData.SetInt(NextPackKey, value + 1);
    }

    static DateTime EndTime => PlayerValues.ReadTimestamp(EndKey, Now);

    public static bool IsRunning => OfferedPack > 0 && EndTime > Now && !BossPacks.IsBought(OfferedPack);

    /// <summary>Starts the offer of the next pack. One that was already bought in the shop is skipped.</summary>
    public static void StartNextOffer()
    {
        int nextPack = OfferedPack + 1;
        bool isPackUnlocked = nextPack <= LastPack && HomeEntries.HighestOpenLevel >= LevelsPerPack * nextPack;
        if (!isPackUnlocked || IsRunning)
            return;
        OfferedPack = nextPack;
        if (!BossPacks.IsBought(nextPack))
            PlayerValues.WriteTimestamp(EndKey, Now.AddHours(OfferHours));
    }

    public static void Show() => OfferPopup.Show(new Offer(BossPacks.GetProductId(OfferedPack)));

    public static int Price => ProductCatalog.Find(BossPacks.GetProductId(OfferedPack))!.PriceInCents;
}
