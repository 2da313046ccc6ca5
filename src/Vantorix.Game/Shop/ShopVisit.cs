namespace Vantorix.Game;

/// <summary>
/// What the shop does when the player returns to the home screen: it grants owed goods, fills the piggy bank, and may suggest an offer.
/// </summary>
public static class ShopVisit
{
    public const float BeforeOffer = 2;

    public static void Begin(HomeController home)
    {
        PaidEntry.GiveBack();
        StarterPack.HandOverLook();
        OwedGoods.PayAll();
        PiggyFlight.Tell(home, PiggyBank.Fill());
        SaleOfTheDay.Begin();
        BossOffer.Begin();
        BestSale.AskServer();
        if (ItemManager.countGoHome > 1)
            home.WhenAtRest(BeforeOffer, OfferBook.Suggest);
    }
}
