/*
 * Checks the packs of the monthly sale, from the purchase limit printed on a card to the pilot
 * that the player may choose. Purchases go through TestStore, and the results are read from the
 * cards, the popups and the owned goods. The pilot tests cover both a choice that is put off and a
 * player with no pilot left to choose.
 */
namespace Vantorix.Tests;

public class MonthlySaleTests : ShopTest
{
    [Fact]
    public void Pack_of_the_monthly_sale_is_sold_as_often_as_its_card_says()
    {
        static ShopOffer Pack() => MonthlySale.Packs.First();
        // The card shows purchases and limit as in "0/3", so the limit is the part after the
        // slash.
        int limit = int.Parse(Pack().PurchaseCountText!.Split('/')[1]);
        for (int purchase = 0; purchase < limit; purchase++)
        {
            // The card is fetched anew for each check, since its count and sold-out state change
            // with every purchase.
            Assert.Equal(($"{purchase}/{limit}", false), (Pack().PurchaseCountText, Pack().IsSoldOut));
            TestStore.Buy(Pack().Product.Id);
        }
        Assert.True(Pack().IsSoldOut);
    }

    [Fact]
    public void Pilot_of_the_month_can_still_be_chosen_in_the_sale_after_closing_the_choice()
    {
        ProtectedData.Set(PlayMoney.BalanceKey, PlayMoney.Balance + 5000);
        MonthlySalePopup.Show();
        Run(0.5f);
        TestStore.Buy("monthlysale6");
        // Closing without a choice must not lose the pilot. The button in the sale has to bring
        // the popup back.
        ChoosePilotPopup.Instance.Hide();
        Run(1);
        Assert.False(ChoosePilotPopup.HasInstance);
        MonthlySalePopup.Instance.ChoosePilotButton.Clicked.Raise();
        Assert.True(ChoosePilotPopup.HasInstance);
        Run(0.5f);
        // The index starts at 0, so element 6 is the button of pilot 7.
        ChoosePilotPopup.Instance.PilotContainer.GameObject.GetAllInChildren<Button>().ElementAt(6).Clicked.Raise();
        ChoosePilotPopup.Instance.DoneButton.Clicked.Raise();
        Run(1);
        Assert.Equal(
            (true, PilotBook.LoadPortrait(7), false),
            (
                PilotManager.IsOwned(7),
                MonthlySalePopup.Instance.PilotImage.Sprite,
                MonthlySalePopup.Instance.ChoosePilotText.GameObject.IsActiveSelf
            )
        );
    }

    [Fact]
    public void Monthly_pack_shows_and_grants_a_substitute_if_the_player_owns_all_pilots()
    {
        // Granting a pilot shortens the list of missing ones, so the loop runs over a copy.
        foreach (int pilot in PilotChoice.MissingPilots.ToArray())
            Rewards.Grant(NumberedRewards.FindPilot(pilot), 1, TransactionSource.None, null);
        PackItem good = new(PilotChoice.ItemName, 1);
        // Reward and amount are read before the grant, so that the player gets what was announced.
        // An amount above 1 shows that it is a substitute, as the pack holds a single pilot.
        RewardType told = good.DisplayedReward;
        int amount = good.ShownAmount;
        int before = Rewards.GetOwnedAmount(told);
        good.Grant(new RewardList(), TransactionSource.IAP);
        Assert.Equal((true, before + amount), (amount > 1, Rewards.GetOwnedAmount(told)));
    }
}
