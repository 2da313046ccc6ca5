/*
 * Checks the loadout before a battle: taking boosters and extra ships from stock, returning them,
 * remembering the selection, buying, and the rules for starting or closing. Selection and stock
 * are static state shared by LoadoutBoosters, ActiveBoosters, BattleEquipment and the save, so
 * each test sets the amounts it needs first. Taking moves pieces out of stock, and ReturnToStock
 * has to restore exactly that number. Tests with clicks open the popup and let it run before they
 * press anything.
 */
namespace Vantorix.Tests;

public class LoadoutTests : GameTest
{
    public LoadoutTests()
    {
        // xUnit creates the class anew for each test case, so this clears whatever an earlier case
        // has left selected.
        foreach (LoadoutBooster booster in LoadoutBoosters.All)
            booster.ReturnToStock();
    }

    /// <summary>Selecting and deselecting a booster must neither cost nor gain anything.</summary>
    [Theory]
    [InlineData(0, 0, 5, 1)]
    [InlineData(0, 1, 5, 2)]
    [InlineData(9, 0, 5, 0)]
    [InlineData(9, 1, 5, 2)]
    [InlineData(9, 0, 0, 0)]
    public void Deselecting_a_bomb_returns_exactly_what_selecting_it_took_from_stock(
        int vip,
        int kind,
        int stock,
        int price
    )
    {
        LoadoutBooster bomb = LoadoutBoosters.Find(RewardType.BombBooster);
        ProtectedData.Set(SaveKeys.VipLevel, vip);
        // AddOrRemove takes a difference, so this brings the stock to the wanted number whatever
        // was owned before; a negative difference removes pieces.
        Rewards.AddOrRemove(bomb.Item, stock - bomb.OwnedPieces, TransactionSource.None, null);
        // The plain bomb costs 1 piece, or nothing at VIP level 9, where it can even be taken from
        // an empty stock. Variant 1 costs 2 pieces at both levels.
        Assert.True(bomb.TryTakeFromStock(kind));
        Assert.True(ActiveBoosters.HasBomb);
        Assert.Equal(stock - price, bomb.OwnedPieces);
        bomb.ReturnToStock();
        // The second return must do nothing. With 5 in stock and a price of 2, the count goes 5,
        // 3, 5 and stays at 5.
        bomb.ReturnToStock();
        Assert.False(ActiveBoosters.HasBomb);
        Assert.Equal(stock, bomb.OwnedPieces);
    }

    /// <summary>If there is not enough stock for the special variant, the plain one is selected.</summary>
    [Theory]
    [InlineData(3, 2)]
    [InlineData(2, 0)]
    [InlineData(0, -1)]
    public void Last_used_variant_of_the_shield_is_selected_again(int left, int kind)
    {
        LoadoutBooster shield = LoadoutBoosters.Find(RewardType.Shield);
        ProtectedData.Set(SaveKeys.CampaignLevel, 20);
        ProtectedData.Set(SaveKeys.FireShields, 1);
        Rewards.AddOrRemove(shield.Item, 3 - shield.OwnedPieces, TransactionSource.None, null);
        // Variant 2 uses up all 3 pieces. Clearing the selection later does not give them back, so
        // the number added afterwards is the whole stock when the selection is restored.
        Assert.True(shield.TryTakeFromStock(2));
        LoadoutBoosters.SaveSelection();
        LoadoutBoosters.ClearSelection();
        Rewards.AddOrRemove(shield.Item, left, TransactionSource.None, null);
        LoadoutBoosters.RestoreSelection();
        // SelectedVariant only counts while the shield is selected, so -1 stands for no selection.
        // With 2 pieces left, variant 2 is too dear and variant 0 is chosen.
        Assert.Equal(kind, shield.IsSelected() ? shield.SelectedVariant : -1);
    }

    [Fact]
    public void Starting_ship_of_the_last_battle_is_remembered_after_a_restart()
    {
        const int Ship = 3;
        BattleEquipment.StartShip = Ship;
        LoadoutBoosters.SaveSelection();
        // Quitting and restarting the profile makes sure that the ship is read from what was saved
        // and not from memory.
        World.Quit();
        TestProfile.Restart();
        Assert.Equal(Ship, LoadoutBoosters.SavedStartingShip);
    }

    /// <summary>
    /// The smallest boss battle that the loadout accepts. It offers no rewards, since the tests
    /// only need its limits on boosters.
    /// </summary>
    sealed class Fight() : SharedBossBattle(BattleMode.ClanBoss, 1)
    {
        public override IEnumerable<PossibleReward> PossibleRewards => [];
    }

    /// <summary>The booster is not available there, so the player has not deselected it.</summary>
    [Fact]
    public void Life_booster_that_a_boss_battle_does_not_allow_is_selected_again_for_the_next_level()
    {
        TypicalPlayers.SetUpPlayer(60);
        LoadoutBooster life = LoadoutBoosters.Find(RewardType.ExtraLife);
        Rewards.AddOrRemove(life.Item, 2 - life.OwnedPieces, TransactionSource.None, null);
        Assert.True(life.TryTakeFromStock(0));
        // Saved while the life booster is selected, then cleared, so that only the saved selection
        // still knows about it.
        LoadoutBoosters.SaveSelection();
        LoadoutBoosters.ClearSelection();
        LoadoutPopup.Instance.Show(new Fight());
        Run(1);
        // Starting the battle must leave the saved wish for the life booster alone, although the
        // booster is not selected for this fight. Otherwise the restore below would find nothing.
        LoadoutPopup.Instance.StartButton.Click();
        Assert.False(life.IsSelected());
        LoadoutBoosters.RestoreSelection();
        Assert.True(life.IsSelected());
    }

    /// <summary>A challenge opens at the difficulty that was shown last, even if it is locked.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Start_button_is_grey_while_a_locked_difficulty_is_shown(bool isChallenge)
    {
        TypicalPlayers.SetUpPlayer(60);
        CurrentBattle.Level = 60;
        LoadoutPopup loadout = LoadoutPopup.Instance;
        if (isChallenge)
            loadout.Show(DailyChallenge.Of(ChallengePrize.Gold), true);
        else
            loadout.Show(false);
        Run(1);
        // Looks at the button anew on each call, so its result has to be stored after each change
        // of difficulty.
        bool IsGrey() => loadout.StartButton.GameObject.Get<Image>()!.Effects.Grey > 0;
        bool easy = IsGrey();
        loadout.Campaign.Difficulty.HarderButton.Click();
        bool hard = IsGrey();
        loadout.Campaign.Difficulty.EasierButton.Click();
        // Stepping back to the easier difficulty must remove the grey again, so the lock follows
        // what is shown and does not stick.
        Assert.Equal((false, true, false), (easy, hard, IsGrey()));
    }

    /// <summary>The link from the shop to the VIP page closes all popups like this.</summary>
    [Fact]
    public void Loadout_that_is_closed_together_with_all_popups_returns_its_contents_to_stock()
    {
        const int Ship = 5;
        TypicalPlayers.SetUpPlayer(60);
        LoadoutBooster life = LoadoutBoosters.Find(RewardType.ExtraLife);
        Rewards.AddOrRemove(life.Item, 2 - life.OwnedPieces, TransactionSource.None, null);
        PlayerHangar.AddExtraShips(Ship, 1);
        LoadoutPopup.Instance.Show(false);
        Run(1);
        // Both must really have been taken before the popups close, or unchanged stock at the end
        // would prove nothing.
        Assert.True(life.TryTakeFromStock(0) && ExtraShips.TryTakeFromStock(Ship));
        PopupManager.Instance.HideAllPopups();
        Run(1);
        // The life booster is back at 2 pieces and deselected, the extra ship is in stock again,
        // and the starting ship falls back to ship 1.
        Assert.Equal(
            (2, false, 1, 1),
            (life.OwnedPieces, life.IsSelected(), ExtraShips.GetStock(Ship), BattleEquipment.StartShip)
        );
    }

    /// <summary>If the bomb has special variants, the click opens a list of them instead.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Double_click_selects_a_booster_without_deselecting_it_again(bool hasKinds)
    {
        const int Bomb = 3;
        TypicalPlayers.SetUpPlayer(60);
        // This value decides whether the bomb has special variants, and thereby whether a click
        // toggles the bomb or the list.
        ProtectedData.Set(SaveKeys.ThunderBombs, hasKinds ? 1 : 0);
        LoadoutBooster bomb = LoadoutBoosters.Find(RewardType.BombBooster);
        Rewards.AddOrRemove(bomb.Item, 2 - bomb.OwnedPieces, TransactionSource.None, null);
        ScriptedInput hand = new();
        Input.Source = hand;
        LoadoutPopup loadout = LoadoutPopup.Instance;
        loadout.Show(false);
        List<bool> seen = [];
        // The first round clicks twice in quick succession and must count as one click, which
        // selects. The single click of the second round comes after a second of waiting and
        // deselects again.
        foreach (int clicks in new[] { 2, 1 })
        {
            Run(1);
            for (int i = 0; i < clicks; i++)
                hand.Click(loadout.Boosters.BoosterButtons[Bomb].Button.GetTapPoint());
            hand.RunSteps();
            seen.Add(hasKinds ? loadout.Boosters.VariantPanel.GameObject.IsActiveSelf : bomb.IsSelected());
        }
        Assert.Equal([true, false], seen);
    }

    /// <summary>Further clicks are intended, so each of them buys another one.</summary>
    /// <param name="isTaken">Whether one is already selected, so that all bought ones go into stock.</param>
    [Theory]
    [InlineData(1, 1, false)]
    [InlineData(2, 1, false)]
    [InlineData(3, 2, false)]
    [InlineData(4, 3, false)]
    [InlineData(2, 1, true)]
    [InlineData(4, 3, true)]
    public void Double_click_on_a_price_buys_only_one_booster(int clicks, int bought, bool isTaken)
    {
        TypicalPlayers.SetUpPlayer(60);
        ScriptedInput hand = new();
        Input.Source = hand;
        LoadoutBooster power = LoadoutBoosters.Find(RewardType.PowerBooster);
        LoadoutPopup.Instance.Show(false);
        // With a piece already selected, everything bought later goes into stock. Gold and pieces
        // are read only after this step, so it does not disturb the comparison.
        if (isTaken)
            power.SelectWithPieces(0, 1);
        BoosterPopup.Instance.Show();
        Run(1);
        int gold = ProtectedData.Get(SaveKeys.Gold);
        int before = power.OwnedPieces;
        Button buy = BoosterPopup.Instance.Rows[0].BuyButton;
        // The taps follow each other after 0.2 seconds. The second is swallowed as part of a
        // double click, and from the third on each one buys again, so 4 taps buy 3.
        hand.Tap(buy.GetTapPoint(), clicks, pause: 0.2f);
        // If nothing was selected, the first piece bought is selected at once and is missing from
        // stock: 3 bought add only 2. The gold is charged for all 3 in either case.
        Assert.Equal(
            (before + bought - (isTaken ? 0 : 1), gold - bought * BoosterPopup.GetPrice(power).Gold),
            (power.OwnedPieces, ProtectedData.Get(SaveKeys.Gold))
        );
    }

    [Fact]
    public void Booster_cannot_be_selected_without_enough_stock()
    {
        LoadoutBooster shield = LoadoutBoosters.Find(RewardType.Shield);
        Rewards.AddOrRemove(shield.Item, 2 - shield.OwnedPieces, TransactionSource.None, null);
        // Variant 2 needs 3 pieces. The refused attempt must neither select a cheaper variant nor
        // use up the 2 that are there.
        Assert.False(shield.TryTakeFromStock(2));
        Assert.False(ActiveBoosters.HasShield);
        Assert.Equal(2, shield.OwnedPieces);
    }

    [Fact]
    public void Sixth_start_of_a_level_recommends_a_skin_that_the_player_can_buy()
    {
        ProtectedData.Set(Ships.GetOwnedKey(2), 1);
        ProtectedData.Set($"{SaveKeys.ShipSkinOwned}21", 0);
        // The seventh start is included to show that the recommendation comes on the sixth start
        // only and not on each one from then on.
        for (int start = 1; start <= 7; start++)
        {
            // The start has to be counted before the skin is asked for, since the answer depends
            // on the number of starts so far.
            ShipRecommender.CountStartAndRecommendShip(5, Difficulties.Normal);
            Assert.Equal(start == 6 ? (2, 1) : (0, 0), ShipRecommender.RecommendSkinOnStart(5));
        }
        // Now the skin is owned, so even the sixth start of another level recommends nothing.
        ProtectedData.Set($"{SaveKeys.ShipSkinOwned}21", 1);
        for (int start = 1; start <= 6; start++)
            ShipRecommender.CountStartAndRecommendShip(6, Difficulties.Normal);
        Assert.Equal((0, 0), ShipRecommender.RecommendSkinOnStart(6));
    }

    /// <summary>A life booster bought there would not be used.</summary>
    [Fact]
    public void Booster_shop_for_a_boss_battle_sells_only_boosters_that_are_allowed_in_it()
    {
        TypicalPlayers.SetUpPlayer(60);
        LoadoutPopup.Instance.Show(new Fight());
        World.RunFrame();
        BoosterPopup.Instance.Show();
        World.RunFrame();
        // Rows hidden for this battle are skipped, so their boosters can be neither bought nor
        // selected by the loop.
        foreach (BoosterRow row in BoosterPopup.Instance.Rows.Where(static row => row.GameObject.IsActive))
            row.BuyButton.Click();
        // In the order of LoadoutBoosters.All, only the first two can be bought. A purchase may be
        // selected at once instead of going into stock, so either counts.
        Assert.Equal(
            [true, true, false, false, false, false],
            LoadoutBoosters.All.Select(static booster => booster.IsSelected() || booster.OwnedPieces > 0)
        );
    }

    [Fact]
    public void Buying_a_ship_or_a_booster_without_enough_gold_offers_the_missing_gold()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 20);
        // Too little for the ship in the last row and for the booster in the first one.
        ProtectedData.Set(SaveKeys.Gold, 400);
        StartingShipPopup.Instance.ShowOnTop();
        BoosterPopup.Instance.Show();
        World.RunFrame();
        foreach (
            Button tooDear in new[]
            {
                StartingShipPopup.Instance.ShipRows[^1].Button,
                BoosterPopup.Instance.Rows[0].BuyButton,
            }
        )
        {
            tooDear.Click();
            Assert.True(PurchasePopup.HasInstance);
            // Removed at once, so that the check for the second button cannot be met by the popup
            // that the first one opened.
            PurchasePopup.Instance.GameObject.DestroyNow();
        }
    }

    /// <summary>The difficulty last selected in the campaign does not matter.</summary>
    [Fact]
    public void Starting_an_endless_run_with_another_ship_costs_the_price_of_the_lowest_difficulty()
    {
        CurrentBattle.CampaignDifficulty = Difficulties.Normal;
        // The price depends on the current difficulty, so the one for Normal is kept for
        // comparison before Crazy is set.
        int price = ExtraShips.GetPrice(10);
        CurrentBattle.CampaignDifficulty = Difficulties.Crazy;
        // True opens the loadout for an endless run, which has to bring the price back to that of
        // Normal.
        LoadoutPopup.Instance.Show(true);
        World.RunFrame();
        Assert.Equal(price, ExtraShips.GetPrice(10));
    }

    [Fact]
    public void Extra_ship_that_is_free_from_a_VIP_level_on_does_not_change_the_stock()
    {
        ProtectedData.Set(SaveKeys.VipLevel, 3);
        Assert.True(ExtraShips.TryTakeFromStock(2));
        Assert.Equal(2, BattleEquipment.StartShip);
        // Nothing was paid for the free ship, so returning it must not credit a piece, neither to
        // ship 2 nor to ship 1.
        ExtraShips.ReturnToStock();
        Assert.Equal(0, PlayerHangar.GetExtraShipCount(2));
        Assert.Equal(0, PlayerHangar.GetExtraShipCount(1));
    }

    [Fact]
    public void Later_levels_and_the_hardest_difficulty_require_more_stars()
    {
        // Starts at 2 because each level is compared with the one before. Between levels equal
        // numbers are allowed, but Crazy must need strictly more stars than Hard.
        for (int level = 2; level <= GameNumbers.CampaignLevelCount; level++)
        {
            foreach (int difficulty in new[] { Difficulties.Hard, Difficulties.Crazy })
                Assert.True(
                    StarRequirement.GetRequiredStars(level, difficulty)
                        >= StarRequirement.GetRequiredStars(level - 1, difficulty)
                );
            Assert.True(
                StarRequirement.GetRequiredStars(level, Difficulties.Crazy)
                    > StarRequirement.GetRequiredStars(level, Difficulties.Hard)
            );
        }
    }

    /// <summary>Beginners are led straight into the next battle, but without energy they would be stuck.</summary>
    [Theory]
    [InlineData(50, false)]
    [InlineData(0, true)]
    public void Beginners_can_close_the_loadout_only_if_they_lack_the_energy_for_the_next_battle(
        int energy,
        bool hasWayBack
    )
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 2);
        ProtectedData.Set(SaveKeys.Energy, energy);
        // The battle screen is present but disabled, so the loadout opens as it would within a
        // battle without one being played.
        new GameObject("Battle").Add<BattleScreen>().Enabled = false;
        CurrentBattle.Level = 2;
        LoadoutPopup.Instance.Show(false);
        World.RunFrame();
        Assert.Equal(hasWayBack, LoadoutPopup.Instance.CloseButton.GameObject.IsActiveSelf);
    }
}
