/*
 * Checks how the hangar and the popups above it react to clicks, to switching ships and to changes
 * of the player's stock. Each test opens a screen, changes something by a click or behind its
 * back, lets game time pass and reads what is shown. Several tests are about timing: a display
 * must neither keep an old state nor run ahead of the player.
 */
using static Vantorix.Tests.TestHangar;

namespace Vantorix.Tests;

public class HangarTests : GameTest
{
    /// <summary>
    /// Ship 4 is left out, because two tests need a ship that is still to be bought.
    /// </summary>
    public HangarTests() => Own(1, 2, 3);

    [Fact]
    public void Double_click_puts_on_a_costume_without_taking_it_off_again()
    {
        const int Ship = 1;
        const int Costume = 3;
        Open(Ship);
        PlayerHangar.SetCostumeOwned(Ship, Costume, true);
        CostumePopup.Instance.Show(Ship);
        Run(0.5f);
        Button button = CostumePopup.Instance.CostumeButtons[Costume - 1];
        // A single click toggles the costume, so a double click taken as two would put it on and
        // off again.
        DoubleClick(button);
        Assert.Equal(Costume, Costumes.GetEquippedCostume(Ship));
        button.Click();
        Assert.Equal(0, Costumes.GetEquippedCostume(Ship));
    }

    [Fact]
    public void Switching_ships_quickly_does_not_show_the_halo_of_an_evolved_ship_on_another_one()
    {
        // Only ship 2 is evolved, so its halo has to be invisible at ship 1 and return when ship 2
        // is selected again.
        ProtectedData.Set(SaveKeys.ShipEvolveStage + 2, 1);
        HangarScreen hangar = Open(2);
        Run(0.65f);
        hangar.ClickShip(1);
        Run(1.5f);
        Assert.Equal(0, GameObject.FindFirst<ShipSkin>()!.Halo!.Color.A);
        hangar.ClickShip(2);
        Run(2);
        Assert.NotEqual(0, GameObject.FindFirst<ShipSkin>()!.Halo!.Color.A);
    }

    [Fact]
    public void Price_turns_from_red_to_white_once_the_player_can_afford_it()
    {
        SetFunds(default);
        Text price = Open(4).DetailsPanel.UnlockPrice.Parts[0].AmountText;
        Assert.Equal(PriceTag.UnaffordableColor, price.Color);
        // The hangar is not told of the new funds, so the price has to notice them by itself.
        SetFunds(ShipPrices.GetShipPrice(4));
        Run(0.1f);
        Assert.Equal(Color.White, price.Color);
    }

    [Fact]
    public void Popups_below_the_shop_show_what_was_bought_when_it_closes()
    {
        HangarScreen hangar = Open(4);
        ExpertItemsPopup.Instance.Show(1);
        Run(0.5f);
        StoneFusionPopup.Instance.Show(1);
        Run(0.5f);
        ShopPopup.Show(ShopContents.Tab.Gold);
        Run(0.5f);
        // Added while the shop covers two popups and the hangar. Each has to show the new stock
        // once the one above it closes: 10 tickets, then 7 of 10 stones, then the page of the
        // owned ship 4.
        Own(4);
        StoneStock.Add(1, 7, null, TransactionSource.None);
        ItemStock.AddDroneTickets(10, false, null, TransactionSource.None);
        ShopPopup.Instance.Hide();
        Run(0.5f);
        Assert.Equal("x10", StoneFusionPopup.Instance.LuckItems[1].StockText.Value);
        StoneFusionPopup.Instance.Hide();
        Run(0.5f);
        Assert.Equal("7/10", ExpertItemsPopup.Instance.RankPrice.Parts[1].AmountText.Value);
        ExpertItemsPopup.Instance.Hide();
        Run(0.5f);
        Assert.True(hangar.DetailsPanel.OwnedShipPage.IsActiveSelf);
    }

    [Fact]
    public void New_ship_is_presented_after_the_player_has_claimed_the_reward()
    {
        RewardPopup.Instance.Show(new RewardList().Grant(RewardType.Ship8, 1, TransactionSource.Spin));
        Run(3);
        // The reward is still open after three seconds, and the new ship must not be presented
        // over it.
        Assert.False(ShipUnlockedPopup.HasInstance);
        RewardPopup.Instance.ClickClaim();
        Run(4);
        Assert.True(ShipUnlockedPopup.HasInstance);
    }
}
