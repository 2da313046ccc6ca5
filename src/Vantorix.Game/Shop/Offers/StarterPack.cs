namespace Vantorix.Game;

/// <summary>
/// A pack that is bought once and granted in three parts: the first with the purchase, and the others on later days.
/// The shop also sells two other packs for beginners, once each.
/// </summary>
public static class StarterPack
{
    public const int DayCount = 3;
    public const string UsualSku = "startpack3day";
    const string DiscountedSku = "startpack3sub";
    const int DiscountHours = 5;
    const int DaysOfferedAtFullPrice = 4;

    /// <summary>The value under <see cref="SaveKeys.IsStarterPackSeen"/> once the player has seen the pack.</summary>
    const int SeenState = 2;
    const RewardType DroneSkin = RewardType.Drone1Skin1;
    const string LastClaimDayKey = "StarterPackDay";
    const string BoughtKey = "StartPackNew";

    static DateTime Now => TrustedTime.Instance.Now;

    public static int ClaimedDays => OfferCounters.GetStarterPackDaysClaimed();

    public static bool IsBought => ClaimedDays > 0;

    /// <summary>
    /// Whether the pack is in the list of offers. It stays there for some days after the player first sees it or, once
    /// bought, until the last day is claimed.
    /// </summary>
    public static bool IsOffered
    {
        get
        {
            if (IsBought)
                return ClaimedDays < DayCount;
            if (HomeEntries.HighestOpenLevel < OfferCatalog.UsualUnlockLevel)
                return false;
            return !IsSeen || DiscountEnd.AddDays(DaysOfferedAtFullPrice) > Now;
        }
    }

    static bool IsSeen => SaveData.GetInt(SaveKeys.IsStarterPackSeen) != 0;

    public static bool IsDiscounted => !IsBought && DiscountEnd > Now;

    public static string CurrentSku => DiscountEnd > Now ? DiscountedSku : UsualSku;

    /// <summary>The end of the lower price. It lasts five hours, which start when this is first read.</summary>
    public static DateTime DiscountEnd
    {
        get
        {
            if (!IsSeen)
            {
                Counters.WriteTimestamp(SaveKeys.StarterPackEnd, Now.AddHours(DiscountHours));
                SaveData.SetInt(SaveKeys.IsStarterPackSeen, SeenState);
            }
            return Counters.ReadTimestamp(SaveKeys.StarterPackEnd, Now);
        }
    }

    public static PackContents GetGoods(int day) =>
        PackTable.Find(PurchaseCategory.StartPack, Math.Clamp(day, 0, DayCount - 1));

    /// <summary>Whether the goods of another day can be claimed, which is possible once per calendar day.</summary>
    public static bool CanClaim =>
        IsBought
        && ClaimedDays < DayCount
        && GameCalendar.HasNewPeriodStarted(LastClaimDayKey, SaveData.GetInt(LastClaimDayKey), GameCalendar.Today);

    public static void ClaimNextDay()
    {
        if (!CanClaim)
            return;
        PackContents goods = GetGoods(ClaimedDays);
        MarkDayClaimed();
        RewardPopup.Instance.Show(goods.Grant(null, TransactionSource.StarterPack));
    }

    static void MarkDayClaimed()
    {
        OfferCounters.CountStarterPackDay();
        SaveData.SetInt(LastClaimDayKey, GameCalendar.Today);
    }

    /// <summary>Grants the drone skin of the first day to players who have paid for it but never received it.</summary>
    public static void GrantMissingSkin()
    {
        if (IsBought && Rewards.GetOwnedAmount(DroneSkin) == 0)
            OwedGoods.Add(new PackItem(DroneSkin, 1), LastClaimDayKey);
    }

    /// <summary>Converts the record of an older version, in which the second pack had no number.</summary>
    public static void ConvertOldRecord()
    {
        if (SaveData.GetInt(BoughtKey) == 1)
            MarkPackBought(pack: 2);
    }

    /// <param name="pack">0 for the pack of three days; otherwise another one for beginners.</param>
    public static bool IsPackBought(int pack) => pack == 0 ? IsBought : SaveData.GetInt(BoughtKey + pack) == 1;

    /// <param name="pack">0 for the pack of three days; otherwise another one for beginners.</param>
    public static void MarkPackBought(int pack)
    {
        if (pack == 0)
            MarkDayClaimed();
        else
            SaveData.SetInt(BoughtKey + pack, 1);
    }
}
