/*
 * Checks which revives are offered after the ship is lost, what they cost, and what accepting or
 * declining them does. Most tests set the saved progress and money, start a battle, lose the ship
 * and then pass an offer to the revive dialog. Progress and money have to be saved before the
 * battle starts, while flags such as HasRevivedInLevel are set afterwards when they describe the
 * current battle. Some offers are drawn at random, so several tests draw many times, to find a
 * certain offer or to show that it does not occur.
 */
namespace Vantorix.Tests;

public class ReviveTests : GameTest
{
    static BattleScreen Screen => BattleScreen.Instance!;

    /// <summary>
    /// Fails unless the dialog opens, so a loss that should end the battle has to call
    /// TestBattle.LoseShip directly. The returned offers come from a new call of CreateOffers.
    /// Where chance plays a part, they can differ from those on the screen.
    /// </summary>
    static List<ReviveOffer> LoseShip()
    {
        TestBattle.LoseShip();
        Assert.True(Screen.ReviveDialog.IsOpen);
        return ReviveOffers.CreateOffers();
    }

    /// <summary>
    /// Uses the level both as the saved progress and as the level to play, so the battle takes
    /// place at the player's newest level.
    /// </summary>
    static void Begin(int level, int gold, int crystals)
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
        ProtectedData.Set(SaveKeys.Gold, gold);
        ProtectedData.Set(SaveKeys.Crystals, crystals);
        TestBattle.Begin(level);
    }

    [Fact]
    public void Revives_are_free_in_the_first_battles_and_cost_more_each_time_later_on()
    {
        Begin(1, 0, 0);
        Assert.Equal([ReviveOffer.Free], LoseShip());

        // A new profile separates the two cases. At level 1 the revive is plainly free, at level
        // 20 it is a free reward.
        TestProfile.CreatePlayer();
        Begin(20, 5000, 10);
        ReviveOffer free = Assert.Single(LoseShip());
        Assert.True(free.IsFreeReward);
        Screen.ReviveDialog.Accept(free);
        Run(0.2f);
        Assert.Equal((5000, BattleState.Playing), (ProtectedData.Get(SaveKeys.Gold), BattleManager.State));
        // The second loss costs one crystal, which leaves 9 of 10.
        ReviveOffer crystals = LoseShip()[0];
        Assert.Equal(new Price(Crystals: 1), crystals.Price);
        Screen.ReviveDialog.Accept(crystals);
        Assert.Equal((9, false), (ProtectedData.Get(SaveKeys.Crystals), PatternClock.IsPaused));
        // There are two offers in a battle.
        TestBattle.LoseShip();
        // The third loss opens no dialog and ends the battle as lost.
        Assert.Equal((false, BattleOutcome.Lost), (Screen.ReviveDialog.IsOpen, BattleManager.Instance.Outcome));
    }

    /// <summary>In any mode and at any level, a free revive is accompanied only by offers that bring more.</summary>
    [Theory]
    [InlineData("Campaign", 60)]
    [InlineData("Endless", 40)]
    [InlineData("BossCampaign", 40)]
    [InlineData("Terra", 5)]
    public void Plain_paid_revive_is_never_offered_beside_a_free_one(string scene, int level)
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 100);
        ProtectedData.Set(SaveKeys.Gold, 40_000);
        TestBattle.Begin(level, scene);
        // Without lives in reserve, the next loss leads straight to the offers.
        BattleManager.Instance.Lives.Remaining = 0;
        List<ReviveOffer> offers = LoseShip();
        // One draw could miss a rare offer, so 200 more are added before the list is checked.
        for (int draw = 0; draw < 200; draw++)
            offers.AddRange(ReviveOffers.CreateOffers());
        Assert.Contains(offers, static offer => offer.IsFreeReward);
        Assert.DoesNotContain(offers, static offer => !offer.IsFreeReward && offer.Name != "Special");
    }

    [Fact]
    public void Only_a_revive_that_costs_much_of_what_the_player_owns_asks_for_confirmation()
    {
        ProtectedData.Set(SaveKeys.Gold, 10_000);
        ProtectedData.Set(SaveKeys.Crystals, 100);
        // The question depends on the share of what the player owns: all of the gold or all of the
        // crystals asks, while 100 of 10,000 gold or 1 of 100 crystals does not.
        Assert.NotNull(ReviveOffers.GetConfirmationQuestion(new(10_000)));
        Assert.NotNull(ReviveOffers.GetConfirmationQuestion(new(Crystals: 100)));
        Assert.Null(ReviveOffers.GetConfirmationQuestion(new(100)));
        Assert.Null(ReviveOffers.GetConfirmationQuestion(new(Crystals: 1)));
    }

    /// <summary>Only a server setting removes the free revive, and another one can keep it for beginners.</summary>
    [Theory]
    [InlineData(20, false)]
    [InlineData(4, true)]
    public void Server_setting_can_charge_crystals_for_the_first_revive(int level, bool isFree)
    {
        Begin(level, 5000, 10);
        // At 100 percent, chance plays no part: level 20 has to pay one crystal, and only the
        // beginner switch keeps level 4 free.
        OperatorSettings.MediumCrystalRevivePercent = 100;
        OperatorSettings.BeginnerFreeReviveSwitch = 1;
        ReviveOffer offer = Assert.Single(LoseShip());
        Assert.Equal((isFree, isFree ? 0 : 1), (offer.IsFreeReward, offer.Price.Crystals));
    }

    /// <summary>The price follows the progress in the mode that is being played, not that in the campaign.</summary>
    [Theory]
    [InlineData("Campaign", 40, 3000, 0)]
    [InlineData("BossCampaign", 40, 5000, 0)]
    [InlineData("Endless", 40, 1000, 0)]
    [InlineData("TournamentBattle", 40, 2000, 0)]
    [InlineData("EventBattle", 5, 2000, 0)]
    [InlineData("Terra", 7, 3000, 0)]
    [InlineData("DailyChallengeBattle", 40, 0, 1)]
    public void First_revive_has_the_price_of_its_mode(string scene, int level, int gold, int crystals)
    {
        // Differs from the level of each battle below, so that a price based on campaign progress
        // can be told from one based on the mode.
        ProtectedData.Set(SaveKeys.CampaignLevel, 100);
        CurrentBattle.BossDifficulty = Difficulties.Crazy;
        TestBattle.Begin(level, scene);
        // Without free rewards, the first offer is the one that has a price.
        FreeRewards.IsDisabled = true;
        Assert.Equal(new Price(gold, crystals), ReviveOffers.CreateOffers()[0].Price);
    }

    [Theory]
    [InlineData("Terra")]
    [InlineData("Hell")]
    [InlineData("Guardian")]
    [InlineData("Mission")]
    public void First_revive_of_a_battle_is_free_whatever_the_last_battle_cost(string scene)
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 100);
        // Set before the battle starts, so it is a leftover of the last battle that the start has
        // to clear. Other tests set it after the start to describe a second revive.
        Revives.HasRevivedInLevel = true;
        TestBattle.Begin(5, scene);
        Assert.Contains(ReviveOffers.CreateOffers(), static offer => offer.IsFreeReward);
    }

    /// <summary>
    /// Same count as at the start of the wave: hell's bonus wave does not count, and a boss rush has no waves.
    /// </summary>
    [Theory]
    [InlineData("DailyChallengeBattle", "Wave 1/15")]
    [InlineData("Hell", "Wave 1/3")]
    [InlineData("BossRush", "")]
    public void Revive_offer_shows_the_current_wave(string scene, string words)
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 100);
        TestBattle.Begin(5, scene);
        LoseShip();
        Assert.Equal(words, ReviveOfferPanel.Instance!.WaveText.Value);
    }

    /// <summary>Near the end of a level, revives are sold together with a booster.</summary>
    [Fact]
    public void Booster_sold_with_a_revive_goes_to_the_stock_if_the_player_still_has_one()
    {
        Begin(20, 0, 0);
        // The player has both boosters, so it does not matter which of the two is offered.
        ActiveBoosters.HasShield = ActiveBoosters.HasBomb = true;
        Revives.HasRevivedInLevel = true;
        BattleManager.Instance.Revives.AreBoostersOffered = true;
        ReviveOffer offer = ReviveOffers.CreateOffers().Find(static offer => offer.Name is "Shield" or "Bomb")!;
        LoadoutBooster booster = Array.Find(LoadoutBoosters.All, booster => booster.Name == offer.Name)!;
        int owned = booster.OwnedPieces;
        // Runs only the part of the offer that hands out the booster, without payment. The
        // selected booster stays selected, and the piece from the offer is added to the stock.
        offer.BringExtras!();
        Assert.Equal((true, owned + 1), (booster.IsSelected(), booster.OwnedPieces));
    }

    /// <summary>The last offer at a boss has either plain revives or revives with boosters, chosen at random.</summary>
    [Fact]
    public void Analytics_event_tells_whether_the_last_revive_offer_at_a_boss_included_boosters()
    {
        Begin(40, 0, 100);
        Revives.HasRevivedInLevel = true;
        BattleManager.Instance.Revives.LastOfferBoss = 10;
        // Enough draws for both kinds of offer to come up almost certainly.
        for (int draw = 0; draw < 60; draw++)
        {
            Screen.ReviveDialog.OfferOrLose();
            // The icon of the first paid offer tells which kind was drawn: a heart stands for a
            // plain revive.
            bool isPlain = ReviveOfferPanel.Instance!.PaidOfferButtons[0].Icon.Sprite!.Name == "icons/heart";
            // Each round adds an event of this name, so only the last one belongs to the offer on
            // the screen.
            AnalyticsEvent told = AnalyticsManager.Instance.Events.FindLast(static one =>
                one.Name == "ShowReviveByBoss"
            )!;
            Assert.Contains(("type", isPlain ? "Normal" : "Booster"), told.Parameters);
            Screen.ReviveDialog.Hide();
        }
    }

    /// <summary>The ring around the ship is the only sign of a spare life.</summary>
    [Fact]
    public void Ring_of_a_spare_life_stays_visible_until_the_life_is_used()
    {
        Begin(20, 0, 100);
        LoseShip();
        Revives.HasRevivedInLevel = true;
        BattleManager.Instance.Revives.AreBoostersOffered = true;
        // Nothing may use up the spare life during the seconds that follow. The forced death at
        // the end works in spite of this.
        PlayerShip.Instance.CanDie = false;
        // The draws are lazy and stop at the first match. First throws if none of the 100 draws
        // contains the offer.
        Screen.ReviveDialog.Accept(
            Enumerable
                .Range(0, 100)
                .SelectMany(static _ => ReviveOffers.CreateOffers())
                .First(static offer => offer.Name == "Life")
        );
        Run(5);
        Assert.Equal((true, true), (ActiveBoosters.HasExtraLife, PlayerShip.Instance.SafeZone.Ring!.IsActive));
        // A protection of one second shares the ring with the spare life. When it has run out
        // after two seconds, it must not take the ring with it.
        PlayerShip.Instance.SafeZone.Activate(1);
        Run(2);
        Assert.True(PlayerShip.Instance.SafeZone.Ring.IsActive);
        PlayerShip.Instance.Die(true);
        Assert.Equal((false, false), (ActiveBoosters.HasExtraLife, PlayerShip.Instance.SafeZone.Ring.IsActive));
    }

    /// <summary>The player pays to return with a stronger ship.</summary>
    [Fact]
    public void Better_ship_bought_with_a_revive_keeps_the_power_and_upgrades_of_the_lost_one()
    {
        const int Power = 11;
        const int Upgrades = 20;
        Begin(60, 40_000, 0);
        PlayerController ship = PlayerController.Instance;
        ship.Power.Level = ship.Power.CollectedLevel = Power;
        // Upgrades are stored by ship number, so they have to be carried over to the number of the
        // new ship.
        ship.Damage.UpgradesByShip[ship.CurrentShip] = Upgrades;
        LoseShip();
        // This offer needs more draws than others before it can be relied on to appear.
        Screen.ReviveDialog.Accept(
            Enumerable
                .Range(0, 1000)
                .SelectMany(static _ => ReviveOffers.CreateOffers())
                .First(static offer => offer.Picture == "icons/random-ship")
        );
        Assert.Equal(
            (true, Power, Upgrades),
            (ship.CurrentShip >= 4, ship.Power.Level, ship.Damage.GetUpgrades(ship.CurrentShip))
        );
    }

    /// <summary>A player who wanted to pause at that moment has not read the offer yet.</summary>
    [Fact]
    public void Back_key_declines_a_revive_offer_only_after_it_has_been_visible_for_a_moment()
    {
        Begin(20, 0, 0);
        PlayerShip.Instance.Protection.Clear();
        PlayerShip.Instance.Die(true);
        // Stops as soon as the dialog opens, so that the first key press comes too early to count.
        // After another 0.6 seconds, the same key declines the offer.
        RunUntil(static () => Screen.ReviveDialog.IsOpen);
        SceneBackKey.Instance.HandleKey();
        Assert.True(Screen.ReviveDialog.IsOpen);
        Run(0.6f);
        SceneBackKey.Instance.HandleKey();
        Assert.False(Screen.ReviveDialog.IsOpen);
    }

    [Fact]
    public void Unaffordable_revive_takes_no_money_and_no_shop_opens_before_the_result()
    {
        Begin(20, 100, 0);
        LoseShip();
        // The price of 2000 is far above the 100 gold owned, so the dialog has to stay open and
        // the gold untouched.
        Screen.ReviveDialog.Accept(ReviveOffer.ForGold(2000));
        Run(1);
        Assert.Equal(
            (100, true, 0),
            (ProtectedData.Get(SaveKeys.Gold), Screen.ReviveDialog.IsOpen, PopupManager.Instance.OpenPopups.Count)
        );
        // The same lack of means may open the shop once the battle is over. The energy is emptied
        // first, so that there is a reason to buy some.
        BattleManager.Instance.EndLostBattle();
        PlayerEnergy.ChangeAmount(-PlayerEnergy.GetAmount());
        EnergyOfferPopup.Show();
        Run(1);
        EnergyOfferPopup.Instance.BuyButton.Clicked.Raise();
        Assert.True(PurchasePopup.HasInstance);
    }

    [Fact]
    public void Revive_with_a_helping_ship_costs_energy_and_is_refused_without_enough_of_it()
    {
        Begin(20, 5000, 0);
        LoseShip();
        ReviveOffer helped = ReviveOffer.ForGold(2000) with { Energy = 4 };
        int energy = PlayerEnergy.GetAmount();
        // One more than the player has. The gold would suffice, but a refused offer must take
        // neither of the two.
        Screen.ReviveDialog.Accept(helped with { Energy = energy + 1 });
        Assert.Equal(
            (5000, energy, true),
            (ProtectedData.Get(SaveKeys.Gold), PlayerEnergy.GetAmount(), Screen.ReviveDialog.IsOpen)
        );
        // Now both are paid together: 5000 - 2000 leaves 3000 gold, and 4 energy are gone.
        Screen.ReviveDialog.Accept(helped);
        Assert.Equal(
            (3000, energy - 4, false),
            (ProtectedData.Get(SaveKeys.Gold), PlayerEnergy.GetAmount(), Screen.ReviveDialog.IsOpen)
        );
    }

    /// <summary>
    /// The player has the money for this revive, so missing energy must not end the battle. No shop opens during it
    /// either.
    /// </summary>
    [Fact]
    public void Player_who_only_lacks_energy_for_a_revive_can_get_some_and_continue()
    {
        Begin(20, 5000, 0);
        LoseShip();
        ReviveOfferButton answer = ReviveOfferPanel.Instance!.PaidOfferButtons[0];
        // Replaces the offer on the button by one that lacks exactly 5 energy, whatever the player
        // has at the start.
        answer.Show(ReviveOffer.ForGold(500) with { Energy = PlayerEnergy.GetAmount() + 5 });
        answer.Button.Clicked.Raise();
        Run(1);
        EnergyOfferPopup.Instance.BuyButton.Clicked.Raise();
        Assert.False(PurchasePopup.HasInstance);
        PlayerEnergy.ChangeAmount(5);
        EnergyOfferPopup.Instance.Hide();
        Run(1);
        // The button has to notice the new energy when the popup closes, without being shown
        // again.
        Assert.Equal("", answer.MissingAmountText!.Value);
        answer.Button.Clicked.Raise();
        // All energy is spent, as the price was the initial amount plus the 5 added, and 5000 -
        // 500 leaves 4500 gold.
        Assert.Equal(
            (4500, 0, false),
            (ProtectedData.Get(SaveKeys.Gold), PlayerEnergy.GetAmount(), Screen.ReviveDialog.IsOpen)
        );
    }

    [Fact]
    public void Energy_recovered_during_the_battle_counts_for_a_revive()
    {
        Begin(20, 5000, 0);
        LoseShip();
        // Sets the energy to exactly 2, whatever it was before.
        PlayerEnergy.ChangeAmount(2 - PlayerEnergy.GetAmount());
        // Two and a half intervals have passed, which gives 2 whole points. With the 2 in stock,
        // this just covers the price of 4, and the half interval keeps the result away from a
        // rounding limit.
        PlayerValues.WriteTimestamp(
            EnergyRegeneration.IntervalStartKey,
            TrustedTime.Instance.Now.AddSeconds(-2.5 * OperatorSettings.SecondsPerEnergy)
        );
        ReviveOfferButton answer = ReviveOfferPanel.Instance!.PaidOfferButtons[0];
        answer.Show(ReviveOffer.ForGold(500) with { Energy = 4 });
        Assert.Equal("", answer.MissingAmountText!.Value);
    }

    /// <summary>Only until its end date, and only the first revive of a battle.</summary>
    [Fact]
    public void Battle_subscription_makes_the_first_revive_free_until_it_expires()
    {
        Begin(20, 5000, 10);
        Subscriptions.StartTerm(SubscriptionKind.BattleSubscription, new RewardList());
        Assert.Equal([ReviveOffer.Free], LoseShip());
        Screen.ReviveDialog.Accept(ReviveOffer.Free);
        // The daily quest counts it as a free reward, as for all other players.
        Assert.Equal(1, QuestManager.Instance.Daily.GetProgress((int)DailyQuest.TakeFreeReward));
        Run(0.2f);
        Assert.DoesNotContain(ReviveOffer.Free, LoseShip());
        // Makes the next revive count as the first again. Otherwise the free offer would be
        // missing for that reason, and the check would not show that the term has ended.
        BattleManager.Instance.Revives.UsedCount = 0;
        PlayerValues.WriteTimestamp(nameof(SubscriptionKind.BattleSubscription), TrustedTime.Instance.Now.AddDays(-1));
        Assert.DoesNotContain(ReviveOffer.Free, ReviveOffers.CreateOffers());
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(30, true)]
    public void Battle_subscription_lists_a_free_revive_only_if_other_players_may_have_to_pay_for_it(
        int crystalsInPercent,
        bool isNamed
    )
    {
        // At 0 percent, nobody is charged crystals for this revive, so the list must not name it
        // as a benefit.
        OperatorSettings.HardCrystalRevivePercent = crystalsInPercent;
        Assert.Equal(
            isNamed,
            Subscriptions
                .GetBenefits(SubscriptionKind.BattleSubscription)
                .Contains(Localizer.Localize("subscription_free_revive"))
        );
    }

    /// <summary>Subscribers must not get less than the free offer of other players.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Free_revive_on_a_planet_brings_the_next_ship_for_subscribers_as_well(bool isSubscribed)
    {
        int next = FleetTables.ReviveShips[0];
        ProtectedData.Set(SaveKeys.CampaignLevel, 100);
        Ships.Unlock(next);
        TestBattle.Begin(5, "Terra");
        if (isSubscribed)
            Subscriptions.StartTerm(SubscriptionKind.BattleSubscription, new RewardList());
        int energy = PlayerEnergy.GetAmount();
        // Subscribers get a free offer and others a free reward. Single also fails if both are
        // offered at once.
        Screen.ReviveDialog.Accept(LoseShip().Single(static offer => offer.IsFree || offer.IsFreeReward));
        // The ship changes to the next one, and unlike a paid revive with a helping ship, this
        // costs no energy.
        Assert.Equal((next, energy), (PlayerController.Instance.CurrentShip, PlayerEnergy.GetAmount()));
    }
}
