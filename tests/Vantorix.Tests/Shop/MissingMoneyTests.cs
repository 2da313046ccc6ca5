/*
 * Follows the chain of questions that PurchasePopup opens when money is missing: gold is bought
 * with crystals, and crystals with a store purchase. Tests accept or decline at different points
 * and check which popup comes next. The same popup class also shows the free gift, so its title,
 * question or free button has to tell the cases apart. Run gives popups time to open and close
 * between clicks.
 */
namespace Vantorix.Tests;

/// <summary>What happens if the player has too little gold or too few crystals for something.</summary>
public class MissingMoneyTests : ShopTest
{
    [Fact]
    public void Declining_to_buy_crystals_offers_one_free_crystal_and_starts_a_flash_sale()
    {
        // Declines the question and tells whether another PurchasePopup has come up in its place.
        static bool IsOffered()
        {
            PurchasePopup.OfferMissingCrystals(50);
            Run(0.5f);
            PurchasePopup.Instance.Hide();
            Run(1);
            return PurchasePopup.HasInstance;
        }
        PlayTwoDays();
        Assert.True(IsOffered());
        Assert.Equal("icons/crystal-pile", Assert.Single(FlashSales.GetRunningSales()).Picture);
        Assert.Equal("btn_free", PurchasePopup.Instance.TitleText.Key);
        PurchasePopup.Instance.FreeRewardButton.Click();
        Run(400);
        Assert.Equal(1, ProtectedData.Get(SaveKeys.Crystals));
        // The free crystal has just been taken, so declining again leads to nothing.
        Assert.False(IsOffered());
    }

    /// <summary>The player lacks gold, then the crystals to buy it with, and is asked whether to buy those.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void Declining_to_buy_what_is_missing_leads_to_no_further_question(int accepted)
    {
        PurchasePopup.OfferMissingGold(50_000);
        Run(0.5f);
        // With 0 the gold question is declined, with 1 the one about crystals, and with 2 the
        // store card itself.
        for (int question = 0; question < accepted; question++)
        {
            PurchasePopup.Instance.BuyButton.Click();
            Run(0.5f);
        }
        Assert.Equal(accepted == 2, StorePurchasePopup.HasInstance);
        PopupManager.Instance.HideTopPopup();
        Run(1);
        // Only a free gift may follow.
        Assert.DoesNotContain(
            PopupManager.Instance.OpenPopups,
            static popup => popup is not PurchasePopup { FreeRewardButton.GameObject.IsActive: true }
        );
    }

    [Fact]
    public void Player_who_buys_missing_crystals_is_asked_again_whether_to_buy_the_gold()
    {
        PurchasePopup.OfferMissingGold(3000);
        // The first click accepts the gold question, the second the crystal question, which leads
        // to the store card.
        for (int question = 0; question < 2; question++)
        {
            Run(0.5f);
            PurchasePopup.Instance.BuyButton.Click();
        }
        Run(0.5f);
        StorePurchasePopup.Instance.BuyButton.Click();
        Run(0.5f);
        Assert.Equal(Localizer.Localize("msg_not_enough_gold"), PurchasePopup.Instance.QuestionText.Value);
    }

    [Fact]
    public void Double_tap_on_back_does_not_close_the_free_gold_offer_that_has_just_opened()
    {
        static bool IsOffered(float after)
        {
            PopupManager.Instance.HideTopPopup();
            Run(after);
            return PurchasePopup.HasInstance;
        }
        PurchasePopup.OfferMissingGold(1000);
        // Tuples are evaluated from left to right, so back is pressed at 0, 0.5, 0.8 and 1.8
        // seconds. The press at 0.8 follows the one before too closely to close the offer, and
        // only the last one does.
        Assert.Equal((true, true, true, false), (IsOffered(0.5f), IsOffered(0.3f), IsOffered(1), IsOffered(1)));
    }
}
