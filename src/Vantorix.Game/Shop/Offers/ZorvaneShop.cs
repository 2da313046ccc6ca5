namespace Vantorix.Game;

/// <summary>
/// The Zorvane shop. It has a page of packs for each day, week and month. One pack on each page is free, and three more
/// are only sold during the big event.
/// </summary>
public static class ZorvaneShop
{
    public const int UnlockLevel = 13;
    const int DailyPage = 0;
    const int WeeklyPage = 1;
    const int MonthlyPage = 2;

    /// <summary>A page with the packs from number First to number Last.</summary>
    /// <param name="FreePack">Number of the free pack among them.</param>
    /// <param name="NeededClaims">
    /// How often the player must claim the free pack before it is granted. One claim a day is possible.
    /// </param>
    sealed record Page(int First, int Last, int FreePack, int NeededClaims)
    {
        public IEnumerable<int> Packs => Enumerable.Range(First, Last - First + 1);

        bool NeedsSeveralClaims => NeededClaims > 1;

        /// <summary>Claims of the free pack in this period. Not counted if it needs only one.</summary>
        int Claims
        {
            get => PlayerValues.GetProtected(SaveKeys.ZorvaneFreeRewardsTaken + FreePack);
            set => PlayerValues.SetProtected(SaveKeys.ZorvaneFreeRewardsTaken + FreePack, value);
        }

        /// <summary>
        /// A claimed free pack is marked like a bought one. On the next day, the mark is removed if further claims are
        /// needed.
        /// </summary>
        public bool IsClaimedToday => IsPackBought(FreePack);

        public bool IsGranted => NeedsSeveralClaims ? Claims >= NeededClaims : IsClaimedToday;

        public (int Number, int Total)? NextClaim =>
            NeedsSeveralClaims && !IsGranted ? (Claims + 1, NeededClaims) : null;

        /// <summary>Claims the free pack, and returns whether this was the last claim that it needs.</summary>
        public bool MakeClaim()
        {
            SetPackBought(FreePack, true);
            if (NeedsSeveralClaims)
                Claims++;
            return IsGranted;
        }

        public void AllowNextClaim()
        {
            if (NeedsSeveralClaims && !IsGranted)
                SetPackBought(FreePack, false);
        }

        public void Renew()
        {
            foreach (int pack in Packs)
                SetPackBought(pack, false);
            if (NeedsSeveralClaims)
                Claims = 0;
        }
    }

    static readonly Page[] Pages =
    [
        new(First: 1, Last: 6, FreePack: 1, NeededClaims: 1),
        new(First: 7, Last: 15, FreePack: 7, NeededClaims: 3),
        new(First: 16, Last: 24, FreePack: 16, NeededClaims: 7),
    ];

    /// <summary>Packs on the daily page that are only sold during the big event.</summary>
    static readonly int[] EventPacks = [25, 26, 27];

    public static bool IsPackBought(int pack) => PlayerValues.GetProtected(SaveKeys.ZorvanePacksBought + pack) == 1;

    public static void SetPackBought(int pack, bool value) =>
        PlayerValues.SetProtected(SaveKeys.ZorvanePacksBought + pack, value ? 1 : 0);

    /// <summary>
    /// Renews the packs of the day, and lets the player make the next claim of the weekly and the monthly free pack.
    /// </summary>
    internal static void BeginDay()
    {
        Pages[DailyPage].Renew();
        foreach (int pack in EventPacks)
            SetPackBought(pack, false);
        foreach (Page page in Pages)
            page.AllowNextClaim();
    }

    internal static void BeginWeek() => Pages[WeeklyPage].Renew();

    internal static void BeginMonth() => Pages[MonthlyPage].Renew();

    static DateTime Today => TrustedTime.Instance.Now.Date;

    public static bool IsFreePackReady(int page) => GetFreePack(page).IsReady;

    public static bool HasFreePack => Enumerable.Range(0, Pages.Length).Any(IsFreePackReady);

    /// <summary>The first page with a free pack, or else the first page.</summary>
    public static int PageToOpen => Enumerable.Range(0, Pages.Length).FirstOrDefault(IsFreePackReady);

    public static DateTime GetRenewalDate(int page) =>
        page switch
        {
            DailyPage => Today.AddDays(1),
            WeeklyPage => Today.AddDays(7 - (int)Today.DayOfWeek),
            _ => new DateTime(Today.Year, Today.Month, 1, 0, 0, 0, Today.Kind).AddMonths(1),
        };

    public static IEnumerable<ShopOffer> GetOffers(int page) =>
        Pages[page]
            .Packs.Concat(page == DailyPage && EventRuns.IsBigEventActive ? EventPacks : [])
            .Where(pack => pack != Pages[page].FreePack)
            .Select(pack =>
                ShopOffer.AtUsualPrice(ProductCatalog.Find("zorvane" + pack)!, IsPackBought(pack)) with
                {
                    IsRenewedDaily = page == DailyPage,
                }
            )
            .Where(static offer => !offer.Product.Contents.Items.All(static item => item.AreAllPiecesSpare));

    /// <summary>Returns the free pack of a page. It can be claimed once a day, and the last claim grants it.</summary>
    public static ShopFreeReward GetFreePack(int page)
    {
        Page data = Pages[page];
        return new ShopFreeReward(
            "zorvane_shop_free",
            PackTable.Find(PurchaseCategory.ZorvaneShop, data.FreePack),
            FreeRewardPlace.ZorvaneShop,
            data.MakeClaim
        )
        {
            NextClaim = () => data.NextClaim,
            TimeUntilReady = () => GetTimeUntilNextClaim(page),
        };
    }

    static TimeSpan GetTimeUntilNextClaim(int page)
    {
        DateTime now = TrustedTime.Instance.Now;
        if (Pages[page].IsGranted)
            return GetRenewalDate(page) - now;
        return Pages[page].IsClaimedToday ? now.Date.AddDays(1) - now : TimeSpan.Zero;
    }
}
