/*
 * Checks that a ship rented for crystals can be flown but never counts as owned, and that it is
 * given up when its time ends. Most tests call Rent, look at the ship, then call EndRental, which
 * just moves the clock past the hour. Nothing announces the end, so game state and open screens
 * have to notice it from the time.
 */
namespace Vantorix.Tests;

public class RentedShipTests : ShopTest
{
    /// <summary>Rents the offered ship for an hour, and returns its number.</summary>
    static int Rent()
    {
        // Sets the crystals to exactly the price of an hour, so the rental uses them up.
        ProtectedData.Set(SaveKeys.Crystals, RentedShip.HourPrice);
        int ship = RentedShip.OfferedShip;
        Assert.True(RentedShip.TryRent(ship, forDay: false));
        return ship;
    }

    /// <summary>
    /// An hour's rental from Noon ends at 60 minutes, so 61 is just past it.
    /// </summary>
    static void EndRental() => DeviceClock.SystemClock = static () => Noon.AddMinutes(61);

    [Fact]
    public void Two_quick_taps_rent_one_ship_and_pay_once()
    {
        int price = RentedShip.DayPrice;
        // Three day prices leave two after one rental. A second one would be affordable too, and
        // would show as a single price left.
        Rewards.Grant(RewardType.Crystal, 3 * price, TransactionSource.None, null);
        RentShipPopup.Show();
        Run(0.5f);
        RentShipPopup.Instance.RentDayButton.Clicked.Raise();
        Run(0.5f);
        PurchasePopup question = PurchasePopup.Instance;
        question.BuyButton.Clicked.Raise();
        question.BuyButton.Clicked.Raise();
        Run(0.5f);
        Assert.Equal((2 * price, Noon.AddDays(1)), (ProtectedData.Get(SaveKeys.Crystals), RentedShip.EndTime));
    }

    [Fact]
    public void Rented_ship_flies_with_the_promised_upgrades_until_its_time_is_up()
    {
        int ship = Rent();
        Assert.Equal(
            (true, RentedShip.PowerLevel, RentedShip.LimitLevel),
            (Ships.IsAvailable(ship), Ships.GetBattlePowerLevel(ship), Ships.GetBattleLimitLevel(ship))
        );
        EndRental();
        // No frame runs after the clock moves, so these calls must check the time themselves.
        Assert.Equal(
            (false, 0, 0),
            (Ships.IsAvailable(ship), Ships.GetBattlePowerLevel(ship), Ships.GetBattleLimitLevel(ship))
        );
    }

    [Fact]
    public void Rented_ship_unlocks_no_other_ship_and_cannot_be_upgraded()
    {
        int ship = Rent();
        Assert.False(Ships.IsOwned(ship));
        Assert.False(Ships.IsReadyFor(ship + 1, ship));
        // Upgrades lent for battle must stay apart from the ship's own levels, which remain 0.
        Assert.Equal((0, 0), (Ships.GetPowerLevel(ship), Ships.GetLimitLevel(ship)));
        Assert.True(Pickup.GetUnlockedShipFlags(canBorrow: true)[ship]);
        Assert.False(Pickup.GetUnlockedShipFlags(canBorrow: false)[ship]);
    }

    [Fact]
    public void Rented_ship_is_unselected_everywhere_when_its_time_is_up()
    {
        // Gives the player a ship of his own that can take the place of the rented one.
        Ships.Unlock(3);
        int ship = Rent();
        // A local function, so the selection is read afresh after the rental ends.
        static int[] Selected() => [BossRushState.ShipNumber, FavouriteShip.Shown.Ship];
        BossRushState.ShipNumber = ship;
        FavouriteShip.Choose(ship);
        Assert.Equal([ship, ship], Selected());
        EndRental();
        Assert.DoesNotContain(ship, Selected());
    }

    [Fact]
    public void Rivals_do_not_see_a_rented_ship()
    {
        int ship = Rent();
        FavouriteShip.Choose(ship);
        Assert.NotEqual(ship, SpecialMatchRules.ShownShip.Ship);
    }

    [Fact]
    public void A_rented_ship_is_locked_again_in_the_open_hangar_when_its_time_is_up()
    {
        int ship = Rent();
        Scenes.Load("Hangar");
        Run(0.2f);
        HangarScreen.Instance!.Select(ship);
        Run(0.5f);
        // Ship numbers start at 1 and the cards at 0, hence the subtraction.
        Assert.False(HangarScreen.Instance.ShipCards[ship - 1].LockMark.IsActiveSelf);
        EndRental();
        Run(0.5f);
        Assert.True(HangarScreen.Instance.ShipCards[ship - 1].LockMark.IsActiveSelf);
    }

    [Fact]
    public void Open_loadout_shows_the_price_of_a_rented_ship_again_when_its_time_is_up()
    {
        int ship = Rent();
        StartingShipPopup.Instance.ShowOnTop();
        Run(0.5f);
        // The row is looked up once and kept, so the checks below prove that the open row itself
        // changes its price.
        StartingShipRow row = StartingShipPopup.Instance.ShipRows.Single(row =>
            row.NameText.Value == HangarDetailsPanel.GetShipName(ship, 0)
        );
        Assert.Equal(Localizer.Localize("loadout_ship_free"), row.PriceText.Value);
        EndRental();
        Run(0.1f);
        Assert.Equal(Localizer.FormatNumber(ExtraShips.GetPrice(ship)), row.PriceText.Value);
    }
}
