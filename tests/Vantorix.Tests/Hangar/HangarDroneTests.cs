/*
 * Checks buying, upgrading and promoting drones in the hangar, and which drone its list shows
 * first. The tests set the funds, act through the drone panel or the Drones class, and compare
 * levels, ownership and what is left of the funds. Drones are numbered from 1, while a bought
 * drone starts at level 0.
 */
using static Vantorix.Tests.TestHangar;

namespace Vantorix.Tests;

public class HangarDroneTests : GameTest
{
    [Fact]
    public void Rapid_taps_on_the_buy_button_of_a_drone_do_not_upgrade_it()
    {
        const int Gold = 500_000;
        SetFunds(new(Gold, Tickets: 99));
        HangarDronePanel drones = OpenDrones();
        drones.Select(Enumerable.Range(1, GameNumbers.DroneCount).First(static drone => !Drones.IsOwned(drone)));
        Run(0.5f);
        int afterPurchase = Gold - Drones.GetPrice(drones.SelectedDrone, false).Gold;
        int upgradePrice = Drones.GetNextUpgradePrice(drones.SelectedDrone, 0)!.Value.Gold;
        Bounds box = drones.BuyWithTicketsButton.Rect.WorldBounds;
        (int Gold, int Crystals)[] left = TapRapidlyThenOnce(
            Canvas.ToView(drones.BuyWithTicketsButton.Transform, box.Center - box.Size * new Vector2(0.25f, 0))
        );
        Assert.Equal((afterPurchase, afterPurchase - upgradePrice), (left[0].Gold, left[1].Gold));
    }

    [Fact]
    public void Drone_at_its_first_maximum_level_needs_a_promotion_before_the_next_upgrade()
    {
        const int Drone = 1;
        // Up to this level an upgrade costs gold and no orbs. At the level itself the next step
        // costs only orbs, and after the promotion gold again.
        while (Drones.GetLevel(Drone, 0) < GameNumbers.MaxSkinLevelBeforePromotion)
        {
            Assert.True(Drones.GetNextUpgradePrice(Drone, 0) is { Gold: > 0, Orbs: 0 });
            PlayerHangar.RaiseDroneLevel(Drone);
        }
        Assert.True(Drones.GetNextUpgradePrice(Drone, 0) is { Gold: 0, Orbs: > 0 });
        Drones.Promote(Drone, 0);
        Assert.True(Drones.GetNextUpgradePrice(Drone, 0) is { Gold: > 0, Orbs: 0 });
    }

    [Fact]
    public void Drone_list_opens_scrolled_to_the_best_drone()
    {
        PlayerHangar.SetDroneOwned(8);
        HangarDronePanel drones = OpenDrones();
        // Cards are counted from 0, drones from 1.
        Bounds card = drones.DroneCards[drones.SelectedDrone - 1].Rect.WorldBounds;
        Bounds strip = drones.CardScroll.Get<UIRect>()!.WorldBounds;
        Assert.Equal(8, drones.SelectedDrone);
        Assert.InRange(card.Center.X, strip.Min.X, strip.Max.X);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Drone_can_be_bought_and_upgraded_with_tickets_or_pieces(bool withPieces)
    {
        HangarDronePanel drones = OpenDrones();
        drones.Select(1);
        Price price = Drones.GetPrice(1, withPieces);
        Price upgrade = Drones.GetNextUpgradePrice(1, 0, withPieces)!.Value;
        // Exactly both prices together, so that a wrong price or currency in either step shows in
        // what is left.
        SetFunds(price + upgrade);
        drones.BuyDrone(withPieces);
        Assert.Equal(upgrade, GetFunds());
        drones.Upgrade(0, withPieces);
        Assert.Equal((1, default), (Drones.GetLevel(1, 0), GetFunds()));
    }

    [Fact]
    public void Drone_can_be_bought_only_after_the_one_before()
    {
        HangarDronePanel drones = OpenDrones();
        drones.Select(3);
        // Enough for one purchase. The refused attempt must not take any of it, or the second one
        // would fail too.
        SetFunds(Drones.GetPrice(3, false));
        drones.BuyDrone(false);
        Assert.False(Drones.IsOwned(3));
        PlayerHangar.SetDroneOwned(2);
        drones.BuyDrone(false);
        Assert.True(Drones.IsOwned(3));
    }
}
