namespace Vantorix.Game;

/// <summary>
/// A pack that is bought once and granted in three parts: the first with the purchase, and the others on later days.
/// The shop also sells two other packs for beginners, once each.
/// </summary>
public static class StarterPack
{
    public const int DayCount = 3;

    /// <summary>The number of this pack. The other two packs for beginners have higher numbers.</summary>
    public const int PackNumber = 0;
    public const string UsualSku = "startpack3day";
    const string DiscountedSku = "startpack3sub";
    const int DiscountHours = 5;
    const int DaysOfferedAtFullPrice = 4;

    /// <summary>
    /// The value of <see cref="SaveKeys.IsStarterPackSeen"/> once the player has seen the pack. Only 0 means that the
    /// player has not.
    /// </summary>
    const int SeenState = 2;
    const RewardType DroneSkin = RewardType.Drone1Skin1;
    const string LastClaimDayKey = "StarterPackDay";
    const string BoughtKey = "StartPackNew";

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>How many of the three parts were granted. The first one comes with the purchase.</summary>
    public static int ClaimedDays => PlayerValues.GetProtected(SaveKeys.StarterPackDaysClaimed);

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
            // Ask for the end only after the first view, because asking starts the discount.
            return !IsSeen || DiscountEnd.AddDays(DaysOfferedAtFullPrice) > Now;
        }
    }

    static bool IsSeen => SaveData.GetInt(SaveKeys.IsStarterPackSeen) != 0;

    public static bool IsDiscounted => !IsBought && DiscountEnd > Now;

    public static string CurrentSku => DiscountEnd > Now ? DiscountedSku : UsualSku;

    /// <summary>
    /// The end of the lower price. It lasts five hours, which start with the first call: that is when the player first
    /// sees the pack.
    /// </summary>
    public static DateTime DiscountEnd
    {
        get
        {
            if (!IsSeen)
            {
                PlayerValues.WriteTimestamp(SaveKeys.StarterPackEnd, Now.AddHours(DiscountHours));
                SaveData.SetInt(SaveKeys.IsStarterPackSeen, SeenState);
            }
            return PlayerValues.ReadTimestamp(SaveKeys.StarterPackEnd, Now);
        }
    }

    public static PackContents GetGoods(int day) =>
        PackTable.Find(PurchaseCategory.StartPack, Math.Clamp(day, 0, DayCount - 1));

    /// <summary>Whether the goods of another day can be claimed, which is possible once per calendar day.</summary>
    public static bool CanClaim =>
        IsBought
        && ClaimedDays < DayCount
        && GameCalendar.DetectNewPeriod(LastClaimDayKey, SaveData.GetInt(LastClaimDayKey), GameCalendar.Today);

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
        PlayerValues.SetProtected(SaveKeys.StarterPackDaysClaimed, ClaimedDays + 1);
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

    /// <summary>Returns whether one of the packs for beginners was bought.</summary>
    public static bool IsPackBought(int pack) => pack == PackNumber ? IsBought : SaveData.GetInt(BoughtKey + pack) == 1;

    /// <summary>Records the purchase of one of the packs for beginners.</summary>
    public static void MarkPackBought(int pack)
    {
        // The purchase has granted the first of the three parts.
        if (pack == PackNumber)
            MarkDayClaimed();
        else
            SaveData.SetInt(BoughtKey + pack, 1);
    }
}
