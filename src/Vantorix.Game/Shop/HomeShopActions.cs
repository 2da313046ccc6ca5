namespace Vantorix.Game;

/// <summary>
/// What the shop does when the player returns to the home screen: it grants owed goods, fills the piggy bank, and may
/// suggest an offer.
/// </summary>
public static class HomeShopActions
{
    public const float OfferDelaySeconds = 2;

    public static void RunOnHomeScreen(HomeScreen home)
    {
        PaidEntry.Refund();
        StarterPack.GrantMissingSkin();
        OwedGoods.GrantAll();
        PiggyFlight.ShowNewItems(home, PiggyBank.DepositEarnedExperience());
        SaleOfTheDay.ChooseTodaysPack();
        BossOffer.StartNextOffer();
        BestSale.RequestSale();
        if (SessionNotices.HomeVisitCount > 1)
            home.RunWhenReadyForPopup(OfferDelaySeconds, OfferCatalog.OpenDueOffer);
    }
}
