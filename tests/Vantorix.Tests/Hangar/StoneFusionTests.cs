/*
 * Fuses stones directly through StoneFusion and by clicks in the fusion popup, and checks the
 * advice that StoneGuide gives. The constructor gives the player ships 1 to 3 before each test.
 * Stocks are set with SetFunds and read back with GetFunds, which takes the kind of stone to
 * count. A stone kind has the number of the ship it is for.
 */
using static Vantorix.Tests.TestHangar;

namespace Vantorix.Tests;

public class StoneFusionTests : GameTest
{
    public StoneFusionTests() => Own(1, 2, 3);

    [Fact]
    public void Fusion_turns_three_stones_into_one_of_a_higher_kind()
    {
        const int Kind = 9;
        SetFunds(StoneFusion.GetPrice(Kind, withTicket: false, withPiece: true));
        Assert.Equal(Kind + 1, StoneFusion.Fuse(Kind, withShip: false, withTicket: false, withPiece: true));
        // Three stones of kind 9 become one of kind 10. The funds must be empty apart from the
        // kind, so gold, stones and piece are used up.
        Assert.Equal((1, new Price(StoneKind: Kind)), (StoneStock.GetCount(Kind + 1), GetFunds(Kind)));
    }

    [Fact]
    public void Fusion_takes_nothing_if_a_part_of_its_price_is_missing()
    {
        const int Kind = 9;
        Price price = StoneFusion.GetPrice(Kind, withTicket: false, withPiece: true);
        // Each case lacks a single part: one gold, one stone or the piece. Fuse must then return 0
        // and leave the other parts untouched.
        Assert.All(
            [price with { Gold = price.Gold - 1 }, price with { Stones = price.Stones - 1 }, price with { Pieces = 0 }],
            static funds =>
            {
                SetFunds(funds);
                Assert.Equal(0, StoneFusion.Fuse(Kind, withShip: false, withTicket: false, withPiece: true));
                Assert.Equal(funds, GetFunds(Kind));
            }
        );
    }

    [Theory]
    [InlineData(4, false)]
    [InlineData(5, true)]
    [InlineData(9, true)]
    public void Fusion_popup_warns_if_all_possible_stones_are_for_ships_that_are_not_owned(int kind, bool isWarned)
    {
        // Ships 1 to 5 are now owned. Kind 4 can still turn into a stone for one of them, while
        // kinds 5 and 9 cannot.
        Own(4, 5);
        StoneFusionPopup popup = StoneFusionPopup.Instance;
        popup.Show(kind);
        string warning = Localizer.Localize(
            "store_ships_to_come",
            string.Join(
                ", ",
                StoneFusion.GetOutcomes(kind, 0).Select(static stone => HangarDetailsPanel.GetShipName(stone.Kind, 0))
            )
        );
        Assert.Equal(isWarned ? warning : "", popup.UnownedShipsText.Value);
    }

    [Fact]
    public void Fusion_popup_can_be_closed_after_an_attempt_with_too_few_stones()
    {
        // Two stones are one short of the three that a fusion takes. The popup is closed directly
        // after the attempt and gets half a second to disappear.
        SetFunds(new(Gold: 9000, Stones: 2, StoneKind: 1));
        StoneFusionPopup popup = StoneFusionPopup.Instance;
        popup.Show(1);
        Run(0.5f);
        popup.ClickFuse();
        popup.ClickClose();
        Run(0.5f);
        Assert.False(popup.IsShown);
    }

    [Fact]
    public void Ship_for_fusion_luck_can_be_bought_in_the_fusion_popup_and_is_then_selected()
    {
        // Gold is 100 above the price of the extra ship, so exactly 100 must remain: choosing the
        // ship does not pay for the fusion yet.
        SetFunds(new(Gold: StoneFusion.GetExtraShipPrice(2)!.Value.Gold + 100, Stones: 3, StoneKind: 2));
        StoneFusionPopup.Instance.Show(2);
        World.RunFrame();
        StoneFusionPopup.Instance.LuckItems[0].Button.Click();
        Confirm();
        Assert.Equal(
            (100, 1, true),
            (ProtectedData.Get(SaveKeys.Gold), ExtraShips.GetStock(2), StoneFusionPopup.Instance.LuckItems[0].IsChosen)
        );
    }

    [Fact]
    public void Double_click_adds_an_item_for_luck_without_removing_it_again()
    {
        SetFunds(new(Tickets: 1));
        StoneFusionPopup.Instance.Show(1);
        Run(0.5f);
        FusionLuckItem ticket = StoneFusionPopup.Instance.LuckItems[1];
        // A separate click on a chosen item would remove it, so the second click of the pair must
        // be ignored.
        DoubleClick(ticket.Button);
        Assert.True(ticket.IsChosen);
    }

    [Theory]
    [InlineData(3000, 4, 2, 1)]
    [InlineData(2999, 4, 0, 0)] // not enough gold for both the fusion and the upgrade
    [InlineData(3000, 3, 0, 0)] // ship 1 needs one of them itself
    public void Fusion_is_suggested_if_spare_stones_can_pay_for_the_upgrade_of_another_ship(
        int gold,
        int stones,
        int ship,
        int kind
    )
    {
        // Of 4 stones, ship 1 keeps one and three are left for the fusion; of 3 stones only two
        // are left. The result (0, 0) means that nothing is suggested.
        SetFunds(new(gold, Stones: stones, StoneKind: 1));
        Assert.Equal((ship, kind), StoneGuide.SuggestedFusion);
    }

    [Theory]
    [InlineData(10, false)]
    [InlineData(11, true)] // the planet before is finished
    public void Dialog_for_missing_stones_suggests_the_planet_that_drops_them_only_if_it_is_unlocked(
        int reached,
        bool isSuggested
    )
    {
        const int Wanted = 3;
        TypicalPlayers.SetUpPlayer(180);
        // Set after SetUpPlayer, so that this level counts whatever the typical player has.
        ProtectedData.Set(SaveKeys.PlanetLevel, reached);
        Scenes.Load("Hangar");
        Run(0.2f);
        StoneGuide.ShowSources(new(Stones: 1, StoneKind: Wanted));
        Assert.Equal(
            isSuggested,
            ConfirmPopup.Instance.ContentText.Value.Contains(Planet.All[1].Title, StringComparison.Ordinal)
        );
    }
}
