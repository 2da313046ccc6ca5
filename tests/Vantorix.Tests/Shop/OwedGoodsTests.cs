/*
 * Checks that OwedGoods keeps bought goods in the save until they can be handed over, and hands
 * them over only once. A restart is played by TestProfile.Restart, after which GrantAll pays what
 * it can and opens a popup for goods that need a choice. OwedGoods.Count is what is still open, so
 * tests compare it along with the stock. Choices concern either a pilot or pieces of a matrix
 * item.
 */
namespace Vantorix.Tests;

/// <summary>Goods of choice are owed until the player has chosen, and others until they could be granted.</summary>
public class OwedGoodsTests : GameTest
{
    [Fact]
    public void Owed_goods_are_granted_once_at_the_next_start()
    {
        OwedGoods.Add(new PackItem("PIECE", 5), "t1");
        World.RunFrame();
        // The debt has to be in the save before the restart, or there would be nothing left to
        // grant.
        SaveData.WriteBeforeQuit();
        TestProfile.Restart();
        OwedGoods.GrantAll();
        // The second call must find nothing to pay, or the stock would be 10 instead of 5.
        OwedGoods.GrantAll();
        Assert.Equal(5, ItemStock.GetShipPieces());
    }

    [Fact]
    public void Unknown_owed_good_does_not_block_the_others()
    {
        // The unknown good is added first, so that it stands in the way of the other. It remains
        // owed, which leaves a count of 1.
        OwedGoods.Add(new PackItem("FORGOTTEN_GOOD", 1), "t1");
        OwedGoods.Add(new PackItem("PIECE", 5), "t1");
        OwedGoods.GrantAll();
        Assert.Equal((5, 1), (ItemStock.GetShipPieces(), OwedGoods.Count));
    }

    [Fact]
    public void Purchased_pilot_stays_owed_until_the_player_chooses_one()
    {
        TestStore.Buy("monthlysale6");
        SaveData.WriteBeforeQuit();
        TestProfile.Restart();
        OwedGoods.GrantAll();
        Assert.Equal(1, OwedGoods.Count);
        Assert.True(ChoosePilotPopup.HasInstance);
        // Setting the choice gives the good a definite reward, so the next GrantAll can pay the
        // debt that the earlier one had to leave.
        PilotChoice.ChosenPilot = 7;
        Assert.Equal(RewardType.Pilot7, new PackItem(PilotChoice.ItemName, 1).DisplayedReward);
        OwedGoods.GrantAll();
        Assert.Equal((0, true), (OwedGoods.Count, PilotManager.IsOwned(7)));
    }

    [Fact]
    public void Player_who_lacks_a_single_pilot_can_choose_it()
    {
        int[] pilots = [.. Enumerable.Range(1, GameNumbers.PilotCount)];
        foreach (int pilot in pilots)
            PilotManager.SetOwned(pilot, true, PilotSource.None, null);
        Assert.Empty(PilotChoice.MissingPilots);
        foreach (int pilot in pilots)
        {
            // One pilot is taken away at a time and given back afterwards, so that exactly one is
            // missing in each pass, including the first and the last.
            PilotManager.SetOwned(pilot, false, PilotSource.None, null);
            Assert.Equal([pilot], PilotChoice.MissingPilots);
            PilotManager.SetOwned(pilot, true, PilotSource.None, null);
        }
    }

    /// <summary>Grants a choice of pieces, and returns the popup with the items to choose from.</summary>
    static ChooseMatrixItemPopup OfferPieces(string goods)
    {
        PackContents.Parse(goods).Grant("deal", TransactionSource.IAP);
        // The popup opens only in the next frame.
        World.RunFrame();
        return ChooseMatrixItemPopup.Instance;
    }

    /// <summary>
    /// The index of the item starts at 0, as in MatrixItem.GetItems, so tests can use the same
    /// number for both.
    /// </summary>
    static void Choose(ChooseMatrixItemPopup popup, int item) =>
        popup.ItemContainer.GetChild(item).GameObject.Get<Button>()!.Clicked.Raise();

    /// <summary>If the popup is closed without a choice, it opens again at the next start.</summary>
    [Fact]
    public void Purchased_pieces_of_choice_stay_owed_until_the_player_has_chosen()
    {
        OfferPieces("CHOICE_A 10");
        TestProfile.Restart();
        SessionRunner.EnsureInstance();
        Assert.Equal(1, OwedGoods.Count);
        OwedGoods.GrantAll();
        World.RunFrame();
        ChooseMatrixItemPopup popup = ChooseMatrixItemPopup.Instance;
        // OK without a selected item must neither grant anything nor clear the debt.
        popup.OkButton.Clicked.Raise();
        Assert.Equal(1, OwedGoods.Count);
        Choose(popup, 2);
        popup.OkButton.Clicked.Raise();
        Assert.Equal((10, 0), (MatrixItem.GetItems(MatrixRank.A)[2].CollectedPieces, OwedGoods.Count));
    }

    /// <summary>Two packs wait for a choice. Each is chosen separately and has its own number of pieces.</summary>
    [Fact]
    public void Double_tap_on_OK_grants_only_one_of_two_owed_choices()
    {
        ChooseMatrixItemPopup popup = OfferPieces("CHOICE_A 10 CHOICE_A 2");
        Choose(popup, 2);
        popup.OkButton.Clicked.Raise();
        // The second tap hits the same popup again. If it counted, the item would have 12 pieces
        // and nothing would be owed.
        popup.OkButton.Clicked.Raise();
        Assert.Equal((10, 1), (MatrixItem.GetItems(MatrixRank.A)[2].CollectedPieces, OwedGoods.Count));
    }

    [Fact]
    public void Choice_of_pieces_tells_how_many_would_be_spare()
    {
        MatrixItem item = MatrixItem.GetItems(MatrixRank.A)[1];
        // Three pieces are missing and ten are offered, so seven would be spare.
        item.AddPieces(item.TotalPieces - 3, ItemSource.Iap, null);
        ChooseMatrixItemPopup popup = OfferPieces("CHOICE_A 10");
        Choose(popup, 1);
        Assert.EndsWith(Localizer.Localize("shop_ask_spare", 7), popup.NameText.Value);
    }

    [Fact]
    public void Explanation_before_the_purchase_lists_all_items_to_choose_from()
    {
        new PackItem("CHOICE_A", 10).Explain!();
        World.RunFrame();
        // The explanation is still open while the real choice is opened beside it, so both lists
        // can be counted.
        Assert.Equal(
            OfferPieces("CHOICE_A 10").ItemContainer.ChildCount,
            MatrixItemsPopup.Instance.ItemContainer.ChildCount
        );
    }
}
