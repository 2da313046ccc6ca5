/*
 * Covers the boss rush shop: drawing and buying offers, the confirmation for stones of a ship that
 * the player lacks, and how a card presents its prize. The first test works on BossRushShop
 * directly, while the others go through the popup or a single card. Coins have to be added before
 * anything is bought.
 */
namespace Vantorix.Tests;

public class BossRushShopTests : GameTest
{
    public BossRushShopTests() => SessionRunner.EnsureInstance();

    [Fact]
    public void Every_offer_of_the_boss_rush_shop_can_be_bought_once_and_grants_something()
    {
        BossRushState.AddCoins(100_000);
        for (int draw = 0; draw < 60; draw++)
        {
            BossRushShop.PickOffers();
            for (int place = 0; place < BossRushShop.OfferCount; place++)
            {
                int coins = BossRushState.GetCoins();
                int cost = BossRushShop.GetOffer(place).Cost;
                Assert.NotEmpty(BossRushShop.Buy(place)!.Ids);
                // The second purchase must return null and charge nothing, since the coins are
                // compared only after both calls.
                Assert.Null(BossRushShop.Buy(place));
                Assert.Equal(coins - cost, BossRushState.GetCoins());
            }
        }
    }

    [Theory]
    [InlineData(8, 2, false)]
    [InlineData(7, 0, true)]
    public void Buying_evolve_stones_for_a_ship_that_is_not_owned_asks_for_confirmation(
        int ships,
        int bought,
        bool asks
    )
    {
        for (int ship = 1; ship <= ships; ship++)
            Ships.Unlock(ship);
        BossRushState.AddCoins(100);
        BossRushShop.PickOffers();
        // PickOffers draws offers itself, so the wanted one is written into place 1 only
        // afterwards; that is the card which ElementAt(1) clicks.
        ProtectedData.Set(SaveKeys.BossRushShopItem + 1, 7);
        BossRushShopPopup.Instance.Show();
        BossRushShopPopup.Instance.Offers.GameObject.GetAllInChildren<OfferCard>().ElementAt(1).Button.Clicked.Raise();
        // With ships 1 to 8 the two stones arrive at once; with 1 to 7, ship 8 is missing and the
        // stock stays 0 until Yes is clicked.
        Assert.Equal((bought, asks), (StoneStock.GetCount(8), ConfirmPopup.HasInstance));
        if (asks)
        {
            Run(0.5f);
            ConfirmPopup.Instance.ClickYes();
        }
        Run(1);
        Assert.Equal(2, StoneStock.GetCount(8));
    }

    /// <summary>Players who collect the parts of a golden ship see whether this one belongs to it.</summary>
    [Fact]
    public void Offer_of_a_golden_part_shows_its_ship_and_part_number()
    {
        OfferCard card = Templates.Create("UI/OfferCard").Get<OfferCard>()!;
        card.Show(new OfferEntry(new Prize(RewardType.GoldenShip2Part3, 1), [], static () => { }));
        Assert.Equal(
            (true, Rewards.FindIcon(RewardType.GoldenShip2), "III"),
            (card.PartShipImage.GameObject.IsActive, card.PartShipImage.Sprite, card.PrizeTag.AmountText.Value)
        );
        // The same card is reused, so showing a plain prize must also hide the ship image left by
        // the golden part.
        card.Show(new OfferEntry(new Prize(RewardType.ShipPiece, 1), [], static () => { }));
        Assert.Equal((false, "x1"), (card.PartShipImage.GameObject.IsActive, card.PrizeTag.AmountText.Value));
    }
}
