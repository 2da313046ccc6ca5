namespace Vantorix.Game;

/// <summary>Bought once, paid out on three days of play: the first day with the purchase. Two more packs for beginners are sold once each in the shop.</summary>
public static class StarterPack
{
    public const int Days = 3;
    const int HoursCheap = 5, DaysOffered = 4;

    static DateTime Now => TrustedTime.Instance.Now;

    public static int Claimed => ItemManager.GetCountDayClaimed();

    public static bool IsBought => Claimed > 0;

    /// <summary>For some days from when it was first looked at; who has bought it sees it until the last day is paid.</summary>
    public static bool IsOffered => IsBought ? Claimed < Days : HomeWays.Level >= OfferBook.UsualLevel && (!IsSeen || CheapUntil.AddDays(DaysOffered) > Now);

    static bool IsSeen => MGEncryptedData.GetInt(GAMESTATE.SET_STARTER_TIME) != 0;

    const string DayKey = "StarterPackDay";

    /// <summary>A day between two days.</summary>
    public static bool CanClaim => IsBought && Claimed < Days && DayMark.HasTurned(DayKey, MGEncryptedData.GetInt(DayKey), DayMark.Today);

    static void CountDay()
    {
        ItemManager.CountDayClaimed();
        MGEncryptedData.SetInt(DayKey, DayMark.Today);
    }

    public static PackGoods GoodsOf(int day) => Packs.Find(IapStatus.StartPack, Math.Clamp(day, 0, Days - 1));

    /// <summary>Cheaper for five hours after it was first shown.</summary>
    public static DateTime CheapUntil
    {
        get
        {
            if (!IsSeen)
            {
                ItemManager.WriteTimestamp(GAMESTATE.STARTER_PACK_TIME, Now.AddHours(HoursCheap));
                MGEncryptedData.SetInt(GAMESTATE.SET_STARTER_TIME, 2);
            }
            return ItemManager.ReadTimestamp(GAMESTATE.STARTER_PACK_TIME, Now);
        }
    }

    public static bool IsCheap => !IsBought && CheapUntil > Now;

    public const string UsualSku = "startpack3day";

    public static string Sku => CheapUntil > Now ? "startpack3sub" : UsualSku;

    const TypeRewardAll Look = TypeRewardAll.DRONE1_SKIN1;

    /// <summary>The first day's look of the drone was once paid for and never came.</summary>
    public static void HandOverLook()
    {
        if (IsBought && Rewards.Owned(Look) == 0)
            OwedGoods.Add(new PackGood(Look.ToString(), 1), DayKey);
    }

    static string SoldKey(int pack) => "StartPackNew" + pack;

    public static bool IsSold(int pack) => pack == 0 ? IsBought : MGEncryptedData.GetInt(SoldKey(pack)) == 1;

    /// <summary>Pack 0 is the one of three days.</summary>
    public static void Count(int pack)
    {
        if (pack == 0)
            CountDay();
        else
            MGEncryptedData.SetInt(SoldKey(pack), 1);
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
