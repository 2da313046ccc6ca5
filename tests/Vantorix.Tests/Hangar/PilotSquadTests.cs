/*
 * Checks how pilots get into the three seats, how seats and squads are sold, and what an active
 * squad does in battle. The constructor prepares a session and grants crystals for the purchases.
 * Tests of the interface open the squad popup or the details of a pilot and click there, while
 * tests of the rules change PilotManager directly. A squad becomes active only when it is unlocked
 * and its three members are seated; SeatMembers does the seating, and the tests unlock the squad
 * themselves.
 */
using static Vantorix.Tests.TestHangar;

namespace Vantorix.Tests;

public class PilotSquadTests : GameTest
{
    public PilotSquadTests()
    {
        SessionRunner.EnsureInstance();
        SessionStart.PrepareProgress();
        Rewards.Grant(RewardType.Crystal, 1000, TransactionSource.None, null);
    }

    /// <summary>
    /// Half a second passes before the popup is returned, so that it is open when the tests click
    /// in it.
    /// </summary>
    static PilotSquadPopup OpenSquads()
    {
        PilotSquadPopup.Instance.Show();
        Run(0.5f);
        return PilotSquadPopup.Instance;
    }

    /// <summary>The rows of all squads that can be bought.</summary>
    static List<PilotSquadRow> FindRows(PilotSquadPopup popup) =>
        popup.GameObject.GetAllInChildren<PilotSquadRow>(inactive: true);

    /// <summary>Puts the three pilots of a squad into the seats.</summary>
    static void SeatMembers(PilotSquad squad)
    {
        // The order matters: the first member becomes the captain, the next two the co-pilots in
        // seats 1 and 2.
        int[] members = PilotBook.GetSquad(squad).Members;
        OwnPilots(members);
        PilotManager.SetCaptain(members[0]);
        PilotManager.SetCoPilot(1, members[1]);
        PilotManager.SetCoPilot(2, members[2]);
    }

    [Fact]
    public void Double_click_on_a_pilot_or_a_seat_fills_one_seat_and_empties_none()
    {
        // Seat 0 belongs to the captain, and the co-pilots have seats 1 and 2.
        const int Captain = 0;
        OwnPilots(1, 2);
        // Seat 2 stays locked, so there are exactly as many open seats as pilots.
        PilotManager.SetCoPilotSeatUnlocked(1, true);
        PilotSquadPopup squad = OpenSquads();
        PilotCard[] cards = [.. squad.PilotContainer.GameObject.GetAllInChildren<PilotCard>()];
        // The second click of each pair hits a pilot or seat that the first one has just handled.
        // It must neither take the pilot out again nor show a message, and on the occupied
        // captain's seat it only leaves that seat selected.
        DoubleClick(cards[0].Button);
        DoubleClick(cards[1].Button);
        DoubleClick(squad.Seats[Captain].Button);
        Assert.Equal((1, 2, Captain), (PilotManager.GetCaptain(), PilotManager.GetCoPilot(1), squad.SelectedSeat));
        Assert.False(ToastManager.Instance.IsToastNew);
        // A pilot in another seat stays there, and a message says so.
        cards[1].Button.Click();
        Assert.Equal((1, 2), (PilotManager.GetCaptain(), PilotManager.GetCoPilot(1)));
        Assert.Contains(PilotBook.GetPilot(2).Name, ToastManager.Instance.MessageText.Value);
    }

    /// <summary>If all seats are taken, nobody is replaced: the player chooses the seat.</summary>
    [Theory]
    [InlineData(true, "pilot_seat", 2)]
    [InlineData(false, "pilot_to_squad", 0)]
    public void Equip_button_puts_a_pilot_into_a_free_seat(bool isSeatOpen, string buttonText, int coPilot)
    {
        OwnPilots(1, 2);
        PilotManager.SetCaptain(1);
        // With seat 1 open, the button seats pilot 2 there. With it locked, the button has another
        // text and leaves the seat empty, which reads as 0. The squad popup opens in both cases,
        // and the captain stays.
        PilotManager.SetCoPilotSeatUnlocked(1, isSeatOpen);
        PilotDetailsPopup.Instance.Show(2);
        Run(0.5f);
        Assert.Equal(buttonText, PilotDetailsPopup.Instance.SeatText.Key);
        PilotDetailsPopup.Instance.SeatButton.Get<Button>()!.Click();
        Run(1);
        Assert.Equal(
            (true, 1, coPilot),
            (PilotSquadPopup.HasInstance, PilotManager.GetCaptain(), PilotManager.GetCoPilot(1))
        );
    }

    [Fact]
    public void Next_selected_pilot_takes_the_seat_beside_the_one_that_was_just_equipped()
    {
        OwnPilots(1, 2);
        PilotManager.SetCoPilotSeatUnlocked(1, true);
        PilotDetailsPopup.Instance.Show(1);
        Run(0.5f);
        PilotDetailsPopup.Instance.SeatButton.Get<Button>()!.Click();
        Run(1);
        // No seat is clicked before this card. Pilot 2 can reach seat 1 only if the popup has
        // moved its selection on from the captain's seat, which pilot 1 has just taken.
        PilotSquadPopup.Instance.ClickPilotCard(2);
        Assert.Equal((1, 2), (PilotManager.GetCaptain(), PilotManager.GetCoPilot(1)));
    }

    [Fact]
    public void Buy_button_of_a_squad_is_grey_unless_the_player_owns_all_its_pilots()
    {
        PilotBook.Squad complete = PilotBook.Squads[0];
        OwnPilots(complete.Members);
        // Rows are named after the id of their squad. The comparison covers the whole list, so it
        // also fails if the button of an incomplete squad is coloured.
        Assert.Equal(
            [complete.Id.ToString()],
            FindRows(OpenSquads())
                .Where(static row => row.UnlockButton.GameObject.Get<Image>()!.Effects.Grey == 0)
                .Select(static row => row.GameObject.Name)
        );
    }

    /// <summary>A squad has no effect without all three seats.</summary>
    [Theory]
    [InlineData(0, 500)]
    [InlineData(1, 250)]
    [InlineData(2, 0)]
    public void Confirmation_for_buying_a_squad_includes_the_price_of_the_locked_seats(int unlockedSeats, int price)
    {
        PilotBook.Squad squad = PilotBook.Squads[0];
        OwnPilots(squad.Members);
        // Each locked seat adds 250 to the price: 500 for two, 250 for one. Once both are unlocked
        // the price is 0, and the sentence about seats must be missing instead of naming a price
        // of 0.
        for (int seat = 1; seat <= unlockedSeats; seat++)
            PilotManager.SetCoPilotSeatUnlocked(seat, true);
        FindRows(OpenSquads()).Single(row => row.GameObject.Name == squad.Id.ToString()).UnlockButton.Clicked.Raise();
        Assert.Equal(
            price > 0,
            ConfirmPopup.Instance.ContentText.Value.EndsWith(Localizer.Localize("pilot_squad_needs_seats", price))
        );
    }

    [Theory]
    [InlineData(1, 0, true)]
    [InlineData(2, 0, false)]
    [InlineData(2, 1, true)]
    public void Confirmation_for_buying_a_seat_warns_if_no_pilot_is_left_for_it(
        int pilots,
        int unlockedSeats,
        bool isWarned
    )
    {
        OwnPilots([.. Enumerable.Range(1, pilots)]);
        for (int seat = 1; seat <= unlockedSeats; seat++)
            PilotManager.SetCoPilotSeatUnlocked(seat, true);
        // Clicks the first locked seat. The captain's seat needs a pilot as well, so nobody is
        // left if there are fewer pilots than unlocked seats + 2: one pilot is too few for seat 1,
        // two are enough for it, but too few for seat 2.
        OpenSquads().ClickSeat(unlockedSeats + 1);
        Assert.Equal(
            isWarned,
            ConfirmPopup.Instance.ContentText.Value.EndsWith(Localizer.Localize("pilot_seat_nobody"))
        );
    }

    [Fact]
    public void Squad_is_active_only_if_it_was_bought_and_its_three_pilots_are_seated()
    {
        // The conditions are tested one after another: seated but not bought, then both, then
        // bought with one seat empty. Only the middle state counts as active, and 0 means no
        // squad.
        SeatMembers(PilotSquad.Magic);
        Assert.Equal(0, PilotManager.GetActiveSquad());
        PilotManager.SetSquadUnlocked((int)PilotSquad.Magic, true);
        Assert.Equal((int)PilotSquad.Magic, PilotManager.GetActiveSquad());
        PilotManager.SetCoPilot(2, 0);
        Assert.Equal(0, PilotManager.GetActiveSquad());
    }

    /// <summary>A shield from stock would be wasted.</summary>
    [Fact]
    public void Squad_that_starts_with_a_shield_leaves_the_shield_of_the_player_in_stock()
    {
        SeatMembers(PilotSquad.Eastern);
        PilotManager.SetSquadUnlocked((int)PilotSquad.Eastern, true);
        // Makes the seated pilots take part without paying energy, which has to happen before the
        // battle begins below.
        PlayerEnergy.ActivatePilotsForFree();
        LoadoutBooster shield = LoadoutBoosters.Find(RewardType.Shield);
        Rewards.Grant(shield.Item, 1, TransactionSource.None, null);
        // Counted before the shield is requested. The same number after the start of the battle
        // shows that none was used, although the shield remains selected.
        int owned = shield.OwnedPieces;
        Assert.True(shield.TryTakeFromStock(0));
        TestBattle.Begin(12);
        Assert.Equal(
            ((int)PilotSquad.Eastern, true, owned),
            (BattleScreen.Instance!.ActivePilotSquad, shield.IsSelected(), shield.OwnedPieces)
        );
    }

    /// <summary>The squad costs crystals, so a flash without any effect would not be worth it.</summary>
    [Fact]
    public void Squad_BigBoy_raises_the_power_level_with_each_flash()
    {
        // The ship comes first, because the battle screen is needed on the next line. Setting the
        // squad there directly makes owning, seating and buying it unnecessary.
        TestShip ship = new();
        BattleScreen.Instance!.ActivePilotSquad = (int)PilotSquad.BigBoy;
        ship.State.Revive();
        Run(61);
        Assert.Equal(2, ship.Controller.Power.Level);
    }
}
