namespace Vantorix.Game;

/// <summary>An offer that the player can look at whenever he likes.</summary>
public sealed record BookedOffer(string Text, string Picture, Func<bool> IsOn, Action Open)
{
    /// <summary>In cents. What has none never opens by itself.</summary>
    public Func<int>? Price { get; init; }

    public Func<DateTime?> Ends { get; init; } = static () => null;

    /// <summary>What changes from one time to the next shows what it sells now.</summary>
    public Func<Product?> Product { private get; init; } = static () => null;

    public Sprite? Look => Product()?.Goods.Goods is [var first, ..] ? first.Icon : Sprite.Load(Picture);

    /// <summary>Stands below its name where no clock does.</summary>
    public Func<string> Note { get; init; } = static () => "";

    /// <summary>The campaign level from which it stands in the list.</summary>
    public int Level { get; init; } = OfferBook.UsualLevel;

    /// <summary>Something in it waits to be taken.</summary>
    public Func<bool> HasNews { get; init; } = static () => false;

    /// <summary>That comes again every day: the list alone marks it. A dot at home would lead to things for sale each morning.</summary>
    public bool IsDaily { get; init; }
}

/// <summary>All offers that run, behind one button of the home screen.</summary>
public static partial class OfferBook
{
    /// <summary>Beginners find only what will not wait for them: a gift, and what has a clock that their own steps have started.</summary>
    public const int FirstLevel = 8, UsualLevel = 20;

    public static readonly BookedOffer Piggy = new("pack_piggy_bank", "icons/piggy-bank", static () => HomeWays.Level >= PiggyBank.FirstLevel, UIPiggyBank.Show)
    {
        Note = static () => PiggyBank.IsFull ? Say("piggy_full") : Text.LikeWords($"{(int)(100 * PiggyBank.Fullness)}%"),
    };

    static readonly BookedOffer[] All =
    [
        new("pack_starter", "icons/pack-starter", static () => StarterPack.IsOffered, static () => UIStarterPack3Day.Show()) { Ends = static () => StarterPack.IsCheap ? StarterPack.CheapUntil : null, HasNews = static () => StarterPack.CanClaim },
        new("best_sale", "icons/shop", static () => BestSale.IsRunning, UIBestSale.Show) { Ends = static () => BestSale.LocalEnds, Product = static () => BestSale.Offers.First().Product },
        new("offer_of_the_month", "icons/calendar", static () => MonthlySale.IsRunning, UIMonthlySale.Show) { Ends = static () => MonthlySale.Ends },
        new("offer_of_the_day", "icons/sale", static () => SaleOfTheDay.IsRunning, static () => SaleOfTheDay.Show()) { Ends = static () => SaleOfTheDay.Ends, Price = static () => SaleOfTheDay.Price, Product = static () => SaleOfTheDay.Product },
        new("pack_boss", "icons/pack-boss", static () => BossOffer.IsRunning, BossOffer.Show) { Level = FirstLevel, Price = static () => BossOffer.Price },
        Piggy,
        new("grateful_title", "icons/gift", static () => Grateful.IsRunning, UIGrateful.Show) { Level = FirstLevel, Ends = static () => Grateful.Ends, HasNews = static () => Enumerable.Range(0, 3).Any(Grateful.CanClaim) },
        new("rent_title", "icons/ship", static () => RentedShip.Offered != 0, UIRentGun.Show),
        new("live_offer", "icons/hangar-costume", static () => LiveOffer.Ship != 0, UILiveOps.Show) { Ends = static () => LiveOffer.Ends },
        new("zorvane_title", "icons/gold-bag", static () => HomeWays.Level >= ZorvaneShop.FirstLevel, UIZorvaneShop.Show) { HasNews = static () => ZorvaneShop.HasFreePack, IsDaily = true },
        new("home_subscription", "icons/crystal-pile", static () => HomeWays.Level >= PiggyBank.FirstLevel && ClientSubscriptionManager.Recommended != SubscriptionState.Nothing,
            static () => UiSubscription.Show(ClientSubscriptionManager.Recommended, null)),
    ];

    public static bool Shows(BookedOffer offer) => HomeWays.Level >= offer.Level && offer.IsOn();

    public static IEnumerable<BookedOffer> Running => All.Where(Shows)
        .Concat(FlashSaleManager.Running().Select(static flash => new BookedOffer("offer_flash", flash.Picture, () => flash.Ends > TrustedTime.Instance.Now, flash.Open) { Ends = () => flash.Ends }));

    /// <summary>On the home screen's own initiative: one that the purse can pay, if it is time for any.</summary>
    public static void Suggest()
    {
        if (!HomeController.instanceExists || !HomeController.Instance.MayOpen || UIWelcomePaid.TryShow() || FirstPurchase.TryInvite() || HomeWays.Level < UsualLevel)
            return;
        if (Running.FirstOrDefault(static offer => offer.Price?.Invoke() <= PlayMoney.Held) is { } offer && Offers.TryBegin())
            offer.Open();
    }
}
