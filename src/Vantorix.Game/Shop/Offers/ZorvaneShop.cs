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

    /// <summary>A page with the packs from number First to number Last.</summary>
    /// <param name="FreePack">Number of the free pack among them.</param>
    /// <param name="Claims">How often the player must claim the free pack before it is granted.</param>
    sealed record Page(int First, int Last, int FreePack, int Claims);

    static readonly Page[] Pages =
    [
        new(First: 1, Last: 6, FreePack: 1, Claims: 1),
        new(First: 7, Last: 15, FreePack: 7, Claims: 3),
        new(First: 16, Last: 24, FreePack: 16, Claims: 7),
    ];

    /// <summary>Packs on the daily page that are only sold during the big event.</summary>
    static readonly int[] EventPacks = [25, 26, 27];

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

    static bool IsBigEventRunning => EventRuns.IsBigEventActive;

    public static IEnumerable<ShopOffer> GetOffers(int page) =>
        Enumerable
            .Range(Pages[page].First, Pages[page].Last - Pages[page].First + 1)
            .Concat(page == DailyPage && IsBigEventRunning ? EventPacks : [])
            .Where(pack => pack != Pages[page].FreePack)
            .Select(pack =>
            {
                Product product = ProductCatalog.Find("zorvane" + pack)!;
                return new ShopOffer(
                    product,
                    product,
                    IsDoubled: false,
                    IsSoldOut: OfferCounters.IsZorvanePackBought(pack)
                )
                {
                    IsRenewedDaily = page == DailyPage,
                };
            })
            .Where(static offer => !offer.Product.Contents.Items.All(static item => item.IsComplete));

    /// <summary>Returns the free pack of a page. It can be claimed once a day, and the last claim grants it.</summary>
    public static ShopFreeReward GetFreePack(int page)
    {
        int pack = Pages[page].FreePack;
        int neededClaims = Pages[page].Claims;
        bool needsSeveralClaims = neededClaims > 1;
        return new ShopFreeReward(
            "zorvane_free",
            PackTable.Find(PurchaseCategory.ZorvaneShop, pack),
            FreeRewardPlace.ZorvaneShop,
            CountClaim
        )
        {
            NextClaim = FindNextClaim,
            TimeUntilReady = GetTimeUntilNextClaim,
        };

        bool CountClaim()
        {
            OfferCounters.SetZorvanePackBought(pack, true);
            if (needsSeveralClaims)
                OfferCounters.CountZorvaneFreeReward(pack);
            return IsGranted();
        }

        bool IsClaimedToday() => OfferCounters.IsZorvanePackBought(pack);

        bool IsGranted() =>
            needsSeveralClaims ? OfferCounters.GetZorvaneFreeRewards(pack) >= neededClaims : IsClaimedToday();

        (int Next, int Of)? FindNextClaim()
        {
            if (!needsSeveralClaims || IsGranted())
                return null;
            return (OfferCounters.GetZorvaneFreeRewards(pack) + 1, neededClaims);
        }

        TimeSpan GetTimeUntilNextClaim()
        {
            DateTime now = TrustedTime.Instance.Now;
            if (IsGranted())
                return GetRenewalDate(page) - now;
            return IsClaimedToday() ? now.Date.AddDays(1) - now : TimeSpan.Zero;
        }
    }
}
