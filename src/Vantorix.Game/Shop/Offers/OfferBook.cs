namespace Vantorix.Game;

/// <summary>An offer that the player can open at any time.</summary>
public sealed record ListedOffer(string Text, string Picture, Func<bool> IsOn, Action Open)
{
    /// <summary>Price in cents. Offers without one never open by themselves.</summary>
    public Func<int>? Price { get; init; }

    public Func<DateTime?> Ends { get; init; } = static () => null;

    /// <summary>The product, for offers that change. Its icon then replaces the usual one.</summary>
    public Func<Product?> Product { private get; init; } = static () => null;

    public Sprite? Icon => Product()?.Goods.Goods is [var first, ..] ? first.Icon : Sprite.Load(Picture);

    /// <summary>Shown below the name if there is no countdown.</summary>
    public Func<string> Note { get; init; } = static () => "";

    /// <summary>Campaign level from which the offer is listed.</summary>
    public int Level { get; init; } = OfferBook.UsualLevel;

    /// <summary>Whether the offer contains something to claim.</summary>
    public Func<bool> HasNews { get; init; } = static () => false;

    /// <summary>
    /// Whether there is something to claim every day. It is then marked in the list only: a red dot on the home screen
    /// would lead the player to things for sale every morning.
    /// </summary>
    public bool IsDaily { get; init; }
}

/// <summary>All running offers, listed behind one button of the home screen.</summary>
public static partial class OfferBook
{
    /// <summary>
    /// Beginners only see offers that will not wait for them: gifts, and those whose countdown was started by their own
    /// progress.
    /// </summary>
    public const int FirstLevel = 8;
    public const int UsualLevel = 20;

    public static readonly ListedOffer Piggy = new(
        "pack_piggy_bank",
        "icons/piggy-bank",
        static () => HomeEntries.Level >= PiggyBank.FirstLevel,
        UIPiggyBank.Show
    )
    {
        Note = static () =>
            PiggyBank.IsFull ? Localize("piggy_full") : Text.AlignLikeWords($"{(int)(100 * PiggyBank.Fullness)}%"),
    };

    static readonly ListedOffer[] All =
    [
        new(
            "pack_starter",
            "icons/pack-starter",
            static () => StarterPack.IsOffered,
            static () => UIStarterPack3Day.Show()
        )
        {
            Ends = static () => StarterPack.IsCheap ? StarterPack.CheapUntil : null,
            HasNews = static () => StarterPack.CanClaim,
        },
        new("best_sale", "icons/shop", static () => BestSale.IsRunning, UIBestSale.Show)
        {
            Ends = static () => BestSale.LocalEnds,
            Product = static () => BestSale.Offers.First().Product,
        },
        new("offer_of_the_month", "icons/calendar", static () => MonthlySale.IsRunning, UIMonthlySale.Show)
        {
            Ends = static () => MonthlySale.Ends,
        },
        new("offer_of_the_day", "icons/sale", static () => SaleOfTheDay.IsRunning, static () => SaleOfTheDay.Show())
        {
            Ends = static () => SaleOfTheDay.Ends,
            Price = static () => SaleOfTheDay.Price,
            Product = static () => SaleOfTheDay.Product,
        },
        new("pack_boss", "icons/pack-boss", static () => BossOffer.IsRunning, BossOffer.Show)
        {
            Level = FirstLevel,
            Price = static () => BossOffer.Price,
        },
        Piggy,
        new("grateful_title", "icons/gift", static () => Grateful.IsRunning, UIGrateful.Show)
        {
            Level = FirstLevel,
            Ends = static () => Grateful.Ends,
            HasNews = static () => Enumerable.Range(0, Grateful.Tiers.Length).Any(Grateful.CanClaim),
        },
        new("rent_title", "icons/ship", static () => RentedShip.Offered != 0, UIRentGun.Show),
        new("live_offer", "icons/hangar-costume", static () => LiveOffer.Ship != 0, UILiveOps.Show)
        {
            Ends = static () => LiveOffer.Ends,
        },
        new(
            "zorvane_title",
            "icons/gold-bag",
            static () => HomeEntries.Level >= ZorvaneShop.FirstLevel,
            UIZorvaneShop.Show
        )
        {
            HasNews = static () => ZorvaneShop.HasFreePack,
            IsDaily = true,
        },
        new(
            "home_subscription",
            "icons/crystal-pile",
            static () =>
                HomeEntries.Level >= PiggyBank.FirstLevel
                && ClientSubscriptionManager.Recommended != SubscriptionState.Nothing,
            static () => UiSubscription.Show(ClientSubscriptionManager.Recommended, null)
        ),
    ];

    public static bool IsListed(ListedOffer offer) => HomeEntries.Level >= offer.Level && offer.IsOn();

    public static IEnumerable<ListedOffer> Running =>
        All.Where(IsListed)
            .Concat(
                FlashSaleManager
                    .Running()
                    .Select(static flash => new ListedOffer(
                        "offer_flash",
                        flash.Picture,
                        () => flash.Ends > TrustedTime.Instance.Now,
                        flash.Open
                    )
                    {
                        Ends = () => flash.Ends,
                    })
            );

    /// <summary>
    /// Opens an offer by itself on the home screen, if it is time for one and the player can pay for it.
    /// </summary>
    public static void Suggest()
    {
        if (
            !HomeController.instanceExists
            || !HomeController.Instance.CanAutoOpen
            || UIWelcomePaid.TryShow()
            || FirstPurchase.TryInvite()
            || HomeEntries.Level < UsualLevel
        )
            return;
        if (
            Running.FirstOrDefault(static offer => offer.Price?.Invoke() <= PlayMoney.Balance) is { } offer
            && OfferPacing.TryStartOffer()
        )
            offer.Open();
    }
}
