namespace Vantorix.Game;

/// <summary>An offer that the player can open at any time.</summary>
public sealed record ListedOffer(string TextKey, string Picture, Func<bool> IsOn, Action Open)
{
    /// <summary>Offers without a price never open by themselves.</summary>
    public Func<int>? PriceInCents { get; init; }

    public Func<DateTime?> EndTime { get; init; } = static () => null;

    /// <summary>The current product of an offer that changes. Its icon replaces the usual one.</summary>
    public Func<Product?> Product { private get; init; } = static () => null;

    public Sprite? Icon => Product()?.Contents.Items is [var first, ..] ? first.Icon : Sprite.Load(Picture);

    /// <summary>Shown below the name if there is no countdown.</summary>
    public Func<string> NoteText { get; init; } = static () => "";

    /// <summary>Campaign level from which the offer is listed.</summary>
    public int UnlockLevel { get; init; } = OfferCatalog.UsualUnlockLevel;

    /// <summary>Whether the offer contains something to claim.</summary>
    public Func<bool> HasNews { get; init; } = static () => false;

    /// <summary>
    /// Whether there is something to claim every day. Then only the list shows a red dot. One on the home screen would
    /// lead the player to things for sale every morning.
    /// </summary>
    public bool IsDaily { get; init; }
}

/// <summary>All running offers, listed behind one button of the home screen.</summary>
public static partial class OfferCatalog
{
    /// <summary>
    /// The unlock level of offers that beginners see, too: gifts, and those that start when the player reaches
    /// something.
    /// </summary>
    public const int BeginnerUnlockLevel = 8;

    public const int UsualUnlockLevel = 20;

    public static readonly ListedOffer PiggyBankOffer = new(
        "pack_piggy_bank",
        "icons/piggy-bank",
        static () => HomeEntries.HighestOpenLevel >= PiggyBank.UnlockLevel,
        PiggyBankPopup.Show
    )
    {
        NoteText = static () =>
            PiggyBank.IsFull ? Localize("piggy_full") : Text.AlignLikeWords($"{(int)(100 * PiggyBank.FilledShare)}%"),
    };

    static readonly ListedOffer[] All =
    [
        new("pack_starter", "icons/pack-starter", static () => StarterPack.IsOffered, StarterPackPopup.Show)
        {
            EndTime = static () => StarterPack.IsDiscounted ? StarterPack.DiscountEnd : null,
            HasNews = static () => StarterPack.CanClaim,
        },
        new("best_sale", "icons/shop", static () => BestSale.IsRunning, BestSalePopup.Show)
        {
            EndTime = static () => BestSale.LocalEnd,
            Product = static () => BestSale.Offers.First().Product,
        },
        new("offer_of_the_month", "icons/calendar", static () => MonthlySale.IsRunning, MonthlySalePopup.Show)
        {
            EndTime = static () => MonthlySale.EndTime,
        },
        new("offer_of_the_day", "icons/sale", static () => SaleOfTheDay.IsRunning, SaleOfTheDay.Show)
        {
            EndTime = static () => SaleOfTheDay.EndTime,
            PriceInCents = static () => SaleOfTheDay.Price,
            Product = static () => SaleOfTheDay.Product,
        },
        new("pack_boss", "icons/pack-boss", static () => BossOffer.IsRunning, BossOffer.Show)
        {
            UnlockLevel = BeginnerUnlockLevel,
            PriceInCents = static () => BossOffer.Price,
        },
        PiggyBankOffer,
        new("grateful_title", "icons/gift", static () => ThankYouGifts.IsRunning, ThankYouGiftsPopup.Show)
        {
            UnlockLevel = BeginnerUnlockLevel,
            EndTime = static () => ThankYouGifts.EndTime,
            HasNews = static () => Enumerable.Range(0, ThankYouGifts.Tiers.Length).Any(ThankYouGifts.CanClaim),
        },
        new("rent_title", "icons/ship", static () => RentedShip.OfferedShip != 0, RentShipPopup.Show),
        new("live_offer", "icons/hangar-costume", static () => WeeklySkinOffer.OfferedShip != 0, WeeklySkinPopup.Show)
        {
            EndTime = static () => WeeklySkinOffer.EndTime,
        },
        new(
            "zorvane_title",
            "icons/gold-bag",
            static () => HomeEntries.HighestOpenLevel >= ZorvaneShop.UnlockLevel,
            ZorvaneShopPopup.Show
        )
        {
            HasNews = static () => ZorvaneShop.HasFreePack,
            IsDaily = true,
        },
        new(
            "home_subscription",
            "icons/crystal-pile",
            static () =>
                HomeEntries.HighestOpenLevel >= PiggyBank.UnlockLevel
                && Subscriptions.Recommended != SubscriptionKind.Nothing,
            static () => SubscriptionPopup.Show(Subscriptions.Recommended)
        ),
    ];

    public static bool IsListed(ListedOffer offer) => HomeEntries.HighestOpenLevel >= offer.UnlockLevel && offer.IsOn();

    public static IEnumerable<ListedOffer> Running =>
        All.Where(IsListed)
            .Concat(
                FlashSales
                    .GetRunningSales()
                    .Select(static flash => new ListedOffer(
                        "offer_flash",
                        flash.Picture,
                        () => flash.EndTime > TrustedTime.Instance.Now,
                        flash.Open
                    )
                    {
                        EndTime = () => flash.EndTime,
                    })
            );

    /// <summary>
    /// Opens an offer by itself on the home screen, if it is time for one and the player can pay for it.
    /// </summary>
    public static void OpenDueOffer()
    {
        if (!HomeScreen.HasInstance || !HomeScreen.Instance.CanAutoOpen)
            return;
        if (VipWelcomePopup.TryShow() || FirstPurchase.TryInvite())
            return;
        if (HomeEntries.HighestOpenLevel < UsualUnlockLevel)
            return;
        ListedOffer? offer = Running.FirstOrDefault(static offer => offer.PriceInCents?.Invoke() <= PlayMoney.Balance);
        if (offer != null && OfferPacing.TryStartOffer())
            offer.Open();
    }
}
