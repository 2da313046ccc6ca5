/*
 * Checks buying, upgrading, promoting and evolving ships through the hangar, and which ship the
 * upgrade quest and the red dot point to. The constructor gives the player ships 1 to 3, and tests
 * that need others add them. A typical test writes levels into the save, sets the funds to exact
 * prices, opens the hangar at a ship and clicks, then compares the saved level and the remaining
 * funds. Levels and funds have to be set before the hangar is opened, so that it shows them. Exact
 * funds reveal a payment that is missing, doubled or in the wrong currency.
 */
using static Vantorix.Tests.TestHangar;

namespace Vantorix.Tests;

/// <summary>Ships are bought, upgraded and evolved in the hangar.</summary>
public class ShipUpgradeTests : GameTest
{
    public ShipUpgradeTests() => Own(1, 2, 3);

    [Theory]
    [InlineData(1, 0)] // costs gold
    [InlineData(1, 4)] // costs evolve stones as well
    [InlineData(1, 14)] // costs crystals
    [InlineData(12, 0)] // costs ship pieces
    public void Double_click_on_a_power_upgrade_pays_and_upgrades_only_once(int ship, int power)
    {
        Own(ship);
        ProtectedData.Set(SaveKeys.ShipPowerLevel + ship, power);
        Price next = ShipPrices.GetNextPowerLevelPrice(ship, power + 1);
        // The funds cover this upgrade and the following one, so a second upgrade wouldn't fail
        // for lack of money. What is left must be exactly the price of the following one.
        SetFunds(ShipPrices.GetNextPowerLevelPrice(ship, power) + next);
        ShipUpgradeCard card = Open(ship).PowerUpgradeCard;
        // The second click comes while the upgrade effect is still playing.
        card.ClickUpgrade();
        card.ClickUpgrade();
        Assert.Equal((power + 1, next), (Ships.GetPowerLevel(ship), GetFunds(next.StoneKind)));
    }

    /// <summary>From a certain level on, upgrades of the first ship cost crystals instead of gold.</summary>
    [Theory]
    [InlineData(false, 13)]
    [InlineData(true, 4)]
    public void Rapid_upgrade_taps_stop_when_the_price_changes_from_gold_to_crystals(bool isForLimit, int level)
    {
        // The 1 is appended to the key as the number of the ship.
        ProtectedData.Set((isForLimit ? SaveKeys.ShipLimitLevel : SaveKeys.ShipPowerLevel) + 1, level);
        Price last = ShipUpgrades.GetNextPrice(1, isForLimit)!.Value;
        Price next = isForLimit
            ? ShipPrices.GetNextLimitLevelPrice(1, level + 1)
            : ShipPrices.GetNextPowerLevelPrice(1, level + 1);
        SetFunds(last + next);
        HangarScreen hangar = Open(1);
        ShipUpgradeCard card = isForLimit ? hangar.LimitUpgradeCard : hangar.PowerUpgradeCard;
        // The first pair is what the rapid taps leave: the gold is spent, the crystals are
        // untouched. The second pair follows a separate tap, which may spend the crystals, so the
        // price change stops only the rapid series.
        Assert.Equal([(0, next.Crystals), (0, 0)], TapRapidlyThenOnce(card.LevelCard.Button.GetTapPoint()));
    }

    [Fact]
    public void Rapid_upgrade_taps_do_not_buy_the_missing_gold_with_crystals()
    {
        // The gold is enough for one upgrade, so the next tap of the series meets a price that
        // can't be paid, with 10 crystals at hand.
        SetFunds(ShipPrices.GetNextPowerLevelPrice(3, 0) + new Price(Crystals: 10));
        Button upgrade = Open(3).PowerUpgradeCard.LevelCard.Button;
        Bounds box = upgrade.Rect.WorldBounds;
        // The button that buys the missing gold appears at this position.
        (int Gold, int Crystals)[] left = TapRapidlyThenOnce(
            Canvas.ToView(upgrade.Transform, box.Center + box.Size * new Vector2(0.4f, 0.2f))
        );
        Assert.Equal((0, 10), left[0]);
        // The separate tap does buy gold with crystals. This proves that the taps hit the right
        // spot, and that the series was held back.
        Assert.True(left[1].Crystals < 10);
    }

    [Fact]
    public void Power_and_limit_upgrades_take_effect_in_the_next_battle()
    {
        float damage = new TestShip(2, 5).Controller.Weapons.Current.CalculateDamage(1);
        int limit = WeaponPower.GetCap(2);
        SetFunds(ShipPrices.GetNextPowerLevelPrice(2, 0) + ShipPrices.GetNextLimitLevelPrice(2, 0));
        HangarScreen hangar = Open(2);
        hangar.PowerUpgradeCard.ClickUpgrade();
        // Waits until the upgrade effect is over, since a click during it is ignored.
        Run(0.6f);
        hangar.LimitUpgradeCard.ClickUpgrade();
        Run(0.05f);
        // After the restart, the higher damage and limit can come only from what was saved.
        TestProfile.Restart();
        Assert.True(new TestShip(2, 5).Controller.Weapons.Current.CalculateDamage(1) > damage);
        Assert.Equal((limit + 1, default), (WeaponPower.GetCap(2), GetFunds()));
    }

    [Fact]
    public void Promotion_allows_further_power_upgrades_which_earn_tech_cores()
    {
        const int Level = GameNumbers.MaxShipPowerLevelBeforePromotion;
        ProtectedData.Set(SaveKeys.ShipPowerLevel + 1, Level);
        // The funds pay for the promotion and one level. The first click and its confirmation only
        // promote, so it takes the second click to get beyond the level, and that one earns the
        // core.
        SetFunds(ShipPrices.GetPromotionPrice(1) + ShipPrices.GetNextPowerLevelPrice(1, Level));
        HangarScreen hangar = Open(1);
        hangar.PowerUpgradeCard.ClickUpgrade();
        Confirm();
        Run(0.6f);
        hangar.PowerUpgradeCard.ClickUpgrade();
        Assert.Equal((Level + 1, default, 1), (Ships.GetPowerLevel(1), GetFunds(), TechProgress.GetAvailableCores()));
    }

    [Theory]
    [InlineData(4, true)]
    [InlineData(5, false)] // requires ship 4
    [InlineData(11, true)]
    [InlineData(12, false)] // requires ship 8, which has not evolved twice
    public void Ship_can_be_bought_only_after_the_ships_that_it_requires(int ship, bool canBuy)
    {
        // Ships 3, 7 and 2 get evolve stage 2 in all cases, but ship 7 becomes owned only in the
        // rows for merged ships, as 2 and 3 are owned anyway.
        foreach (int source in (int[])[3, 7, 2])
        {
            if (ship > 10)
                Own(source);
            ProtectedData.Set(SaveKeys.ShipEvolveStage + source, 2);
        }
        Price price = ShipPrices.GetShipPrice(ship);
        // The price is fully covered, so a refusal can only come from the required ships.
        SetFunds(price);
        Open(ship).DetailsPanel.ClickUnlock();
        if (canBuy)
            Confirm();
        Assert.Equal((canBuy, canBuy ? default : price), (Ships.IsOwned(ship), GetFunds()));
    }

    [Theory]
    [InlineData(4, 10, 0, true)]
    [InlineData(3, 10, 0, false)]
    [InlineData(4, 9, 0, false)]
    [InlineData(4, 10, 1, false)]
    public void Evolving_requires_limit_and_power_levels_and_costs_stones(
        int limit,
        int power,
        int missingStones,
        bool canEvolve
    )
    {
        // The first row meets all requirements exactly. Each other row misses a single one by 1:
        // the limit level, the power level or the stones.
        ProtectedData.Set(SaveKeys.ShipLimitLevel + 2, limit);
        ProtectedData.Set(SaveKeys.ShipPowerLevel + 2, power);
        Price price = ShipPrices.GetNextEvolveStagePrice(2);
        Price funds = price with { Stones = price.Stones - missingStones };
        SetFunds(funds);
        Open(2).DetailsPanel.ClickEvolve();
        // Evolving uses up the stones and leaves the other funds alone. A refused attempt changes
        // neither the stage nor the funds.
        Assert.Equal(
            canEvolve ? (1, funds with { Stones = 0 }) : (0, funds),
            (PlayerHangar.GetEvolveStage(2), GetFunds(price.StoneKind))
        );
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 0)]
    public void Unowned_merged_ship_shows_its_two_parts_and_greys_out_those_that_have_not_evolved_twice(
        int evolved,
        float grey
    )
    {
        const int Merged = 11;
        // The parts are owned in both cases, so the grey can depend only on the evolve stage.
        foreach (int part in Ships.GetRequiredShips(Merged))
        {
            Own(part);
            PlayerHangar.SetEvolveStage(part, evolved);
        }
        Image[] parts = Open(Merged).DetailsPanel.RequiredShipImages;
        Assert.All(parts, part => Assert.Equal((true, grey), (part.GameObject.IsActive, part.Effects.Grey)));
    }

    [Fact]
    public void Upgrade_quest_opens_the_hangar_at_a_ship_that_can_be_upgraded()
    {
        const int Best = 5;
        Own(Best);
        ProtectedData.Set(SaveKeys.ShipPowerLevel + Best, 20);
        // The funds match an upgrade of ship 2, while ship 5 is better but already at power level
        // 20. The assertion accepts any ship that can be upgraded, as the same funds may be enough
        // for others too.
        SetFunds(ShipUpgrades.GetNextPrices(2).First());
        QuestDestinations.FindAction(QuestPlace.Upgrade)!();
        Run(2);
        Assert.True(
            ShipUpgrades.CanUpgrade(HangarScreen.Instance!.SelectedShip),
            $"ship {HangarScreen.Instance.SelectedShip}"
        );
    }

    [Theory]
    [InlineData(0)]
    [InlineData(8)]
    public void Upgrade_quest_opens_the_best_owned_ship_and_not_one_on_sale_if_no_upgrade_is_affordable(int lent)
    {
        const int Best = 5;
        Own(Best);
        SetFunds(new(Crystals: RentedShip.DayPrice));
        // Renting ship 0 fails, so that row is the case without a rented ship. The crystals are
        // needed only here and are taken away before the quest is opened.
        Assert.Equal(lent > 0, RentedShip.TryRent(lent, forDay: true));
        // These values together make a sale of ship 6 run. The final assertion includes IsRunning,
        // because without a sale the test would pass without checking anything about it.
        ProtectedData.Set(SaveKeys.CampaignLevel, 20);
        SaveData.SetInt(SaveKeys.DaysPlayed, 9);
        SaveData.SetInt(SaleOfTheDay.PackKey, (int)SalePackType.Ship6);
        SaveData.SetInt("TimeSale", TrustedTime.Instance.Now.DayOfYear);
        PlayerValues.WriteTimestamp(SaveKeys.SalePackEnd, TrustedTime.Instance.Now.AddHours(1));
        SetFunds(default);
        QuestDestinations.FindAction(QuestPlace.Upgrade)!();
        Run(2);
        Assert.Equal((true, Best), (SaleOfTheDay.IsRunning, HangarScreen.Instance!.SelectedShip));
    }

    [Theory]
    [InlineData(60, 50, false)]
    [InlineData(60, 161, true)] // leaves enough for the next ship
    [InlineData(20, 50, true)] // the savings goal is not mentioned yet at this level
    public void Red_dot_ignores_upgrades_that_would_use_crystals_saved_for_the_next_ship(
        int level,
        int crystals,
        bool isAnnounced
    )
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
        // From this level, the next upgrade of ship 1 costs crystals and so competes with the
        // savings for a ship.
        ProtectedData.Set(SaveKeys.ShipPowerLevel + 1, 15);
        SetFunds(new(Crystals: crystals));
        Assert.Equal(isAnnounced, ShipUpgrades.CanUpgrade(1));
        // The card explains the savings exactly when the red dot is held back, so the two must
        // agree.
        Assert.Equal(isAnnounced, Open(1).PowerUpgradeCard.LevelCard.SavingsText.Value == "");
    }
}
