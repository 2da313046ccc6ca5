namespace Vantorix.Game;

/// <summary>
/// What the shop does when the player returns to the home screen: it grants owed goods, fills the piggy bank, and may
/// suggest an offer.
/// </summary>
public static class HomeShopActions
{
    public const float OfferDelay = 2;

    public static void Begin(HomeController home)
    {
        PaidEntry.Refund();
        StarterPack.GrantMissingSkin();
        OwedGoods.GrantAll();
        PiggyFlight.ShowNewItems(home, PiggyBank.Fill());
        SaleOfTheDay.Begin();
        BossOffer.Begin();
        BestSale.AskServer();
        if (ItemManager.countGoHome > 1)
            home.WhenReadyForPopup(OfferDelay, OfferBook.Suggest);
    }
}
