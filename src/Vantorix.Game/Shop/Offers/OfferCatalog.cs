namespace Vantorix.Game;

/// <summary>An offer that the player can open at any time while it runs.</summary>
/// <param name="IsRunning">Returns whether the offer can be bought or claimed now.</param>
public sealed record ListedOffer(string TextKey, string Picture, Func<bool> IsRunning, Action Open)
{
    /// <summary>Campaign level from which the offer is listed.</summary>
    public int UnlockLevel { get; init; } = OfferCatalog.UsualUnlockLevel;

    /// <summary>Whether the offer is in the list: it is running, and the player's level is high enough.</summary>
    public bool IsListed => HomeEntries.HighestOpenLevel >= UnlockLevel && IsRunning();

    /// <summary>
    /// Returns the price in cents. The offer opens by itself for players who can pay it. Null if it never does.
    /// </summary>
    public Func<int?> GetPriceToOpen { get; init; } = static () => null;

    public Func<DateTime?> GetEndTime { get; init; } = static () => null;

    /// <summary>Returns the current product of an offer that changes. Its icon replaces the usual one.</summary>
    public Func<Product?> GetProduct { private get; init; } = static () => null;

    public Sprite? Icon => GetProduct()?.Contents.Items is [var first, ..] ? first.Icon : Sprite.Load(Picture);

    /// <summary>Returns the text below the name if there is no countdown.</summary>
    public Func<string> GetNote { get; init; } = static () => "";

    /// <summary>Returns whether the offer contains something to claim.</summary>
    public Func<bool> CanClaim { get; init; } = static () => false;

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
        IsAlwaysRunning,
        PiggyBankPopup.Show
    )
    {
        GetNote = static () =>
            PiggyBank.IsFull
                ? Localize("piggy_bank_full")
                : Text.AlignLikeWords($"{(int)(100 * PiggyBank.FilledShare)}%"),
    };

    static readonly ListedOffer[] All =
    [
        new("pack_starter", "icons/pack-starter", static () => StarterPack.IsOffered, StarterPackPopup.Show)
        {
            GetEndTime = static () => StarterPack.IsDiscounted ? StarterPack.DiscountEnd : null,
            CanClaim = static () => StarterPack.CanClaim,
        },
        new("offer_best_sale", "icons/shop", static () => BestSale.IsRunning, BestSalePopup.Show)
        {
            GetEndTime = static () => BestSale.LocalEnd,
            GetProduct = static () => BestSale.Offers.First().Product,
        },
        new("offer_of_the_month", "icons/calendar", static () => MonthlySale.IsRunning, MonthlySalePopup.Show)
        {
            GetEndTime = static () => MonthlySale.EndTime,
        },
        new("offer_of_the_day", "icons/sale", static () => SaleOfTheDay.IsRunning, SaleOfTheDay.Show)
        {
            GetEndTime = static () => SaleOfTheDay.EndTime,
            GetPriceToOpen = static () => SaleOfTheDay.Price,
            GetProduct = static () => SaleOfTheDay.Product,
        },
        new("pack_boss", "icons/pack-boss", static () => BossOffer.IsRunning, BossOffer.Show)
        {
            UnlockLevel = BeginnerUnlockLevel,
            GetPriceToOpen = static () => BossOffer.Price,
        },
        PiggyBankOffer,
        new("thank_you_gifts_title", "icons/gift", static () => ThankYouGifts.IsRunning, ThankYouGiftsPopup.Show)
        {
            UnlockLevel = BeginnerUnlockLevel,
            GetEndTime = static () => ThankYouGifts.EndTime,
            CanClaim = static () => Enumerable.Range(0, ThankYouGifts.Tiers.Length).Any(ThankYouGifts.CanClaim),
        },
        new("rent_ship_title", "icons/ship", static () => RentedShip.OfferedShip != 0, RentShipPopup.Show),
        new(
            "weekly_skin_title",
            "icons/hangar-costume",
            static () => WeeklySkinOffer.ChooseShip() != 0,
            WeeklySkinPopup.Show
        )
        {
            GetEndTime = static () => WeeklySkinOffer.EndTime,
        },
        new("zorvane_shop_title", "icons/gold-bag", IsAlwaysRunning, ZorvaneShopPopup.Show)
        {
            CanClaim = static () => ZorvaneShop.HasFreePack,
            IsDaily = true,
        },
        new(
            "home_subscriptions",
            "icons/crystal-pile",
            static () => Subscriptions.Recommended != SubscriptionKind.Nothing,
            static () => SubscriptionPopup.Show(Subscriptions.Recommended)
        ),
    ];

    static bool IsAlwaysRunning() => true;

    /// <summary>The offers that the player sees now, and the flash sales.</summary>
    public static IEnumerable<ListedOffer> Running =>
        All.Where(static offer => offer.IsListed)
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
                        GetEndTime = () => flash.EndTime,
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
        ListedOffer? offer = Running.FirstOrDefault(static offer => offer.GetPriceToOpen() <= PlayMoney.Balance);
        if (offer != null && OfferPacing.TryStartOffer())
            offer.Open();
    }
}
