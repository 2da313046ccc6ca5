namespace Vantorix.Game;

/// <summary>
/// A pack that is bought once and granted on three days, the first with the purchase. The shop also sells two other
/// packs for beginners, once each.
/// </summary>
public static class StarterPack
{
    public const int Days = 3;
    const int HoursCheap = 5;
    const int DaysOffered = 4;

    static DateTime Now => TrustedTime.Instance.Now;

    public static int Claimed => ItemManager.GetCountDayClaimed();

    public static bool IsBought => Claimed > 0;

    /// <summary>
    /// Offered for some days after the player first sees it. Once bought, it stays until the last day is claimed.
    /// </summary>
    public static bool IsOffered =>
        IsBought
            ? Claimed < Days
            : HomeEntries.Level >= OfferBook.UsualLevel && (!IsSeen || CheapUntil.AddDays(DaysOffered) > Now);

    static bool IsSeen => MGEncryptedData.GetInt(SaveKeys.SET_STARTER_TIME) != 0;

    const string DayKey = "StarterPackDay";

    /// <summary>Whether the goods of another day can be claimed, which is possible once per calendar day.</summary>
    public static bool CanClaim =>
        IsBought
        && Claimed < Days
        && GameCalendar.HasNewPeriodStarted(DayKey, MGEncryptedData.GetInt(DayKey), GameCalendar.Today);

    static void CountDay()
    {
        ItemManager.CountDayClaimed();
        MGEncryptedData.SetInt(DayKey, GameCalendar.Today);
    }

    public static PackGoods GoodsOf(int day) => Packs.Find(IapStatus.StartPack, Math.Clamp(day, 0, Days - 1));

    /// <summary>The end of the lower price. It lasts five hours, which start when this is first read.</summary>
    public static DateTime CheapUntil
    {
        get
        {
            if (!IsSeen)
            {
                ItemManager.WriteTimestamp(SaveKeys.STARTER_PACK_TIME, Now.AddHours(HoursCheap));
                MGEncryptedData.SetInt(SaveKeys.SET_STARTER_TIME, 2);
            }
            return ItemManager.ReadTimestamp(SaveKeys.STARTER_PACK_TIME, Now);
        }
    }

    public static bool IsCheap => !IsBought && CheapUntil > Now;

    public const string UsualSku = "startpack3day";

    public static string Sku => CheapUntil > Now ? "startpack3sub" : UsualSku;

    const TypeRewardAll DroneSkin = TypeRewardAll.DRONE1_SKIN1;

    /// <summary>Grants the drone skin of the first day to players who have paid for it but never received it.</summary>
    public static void GrantMissingSkin()
    {
        if (IsBought && Rewards.Owned(DroneSkin) == 0)
            OwedGoods.Add(new PackItem(DroneSkin.ToString(), 1), DayKey);
    }

    const string SoldKey = "StartPackNew";

    /// <summary>Converts the record of an older version, in which the second pack had no number.</summary>
    public static void ConvertOldRecord()
    {
        if (MGEncryptedData.GetInt(SoldKey) == 1)
            Count(2);
    }

    public static bool IsSold(int pack) => pack == 0 ? IsBought : MGEncryptedData.GetInt(SoldKey + pack) == 1;

    /// <summary>Marks a pack as bought. Pack 0 is the one for three days.</summary>
    public static void Count(int pack)
    {
        if (pack == 0)
            CountDay();
        else
            MGEncryptedData.SetInt(SoldKey + pack, 1);
    }

    public static void ClaimDay()
    {
        if (!CanClaim)
            return;
        PackGoods goods = GoodsOf(Claimed);
        CountDay();
        UIRewardAll.instance.Show(goods.Grant(null, TransactionSource.StarterPack));
    }
}
