namespace Vantorix.Tests;

public class LoadoutTests
{
    public LoadoutTests()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        foreach (LoadoutBooster booster in LoadoutBoosters.All)
            booster.Refund();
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
        LoadoutBooster bomb = LoadoutBoosters.All[3];
        DecodeData.Set(SaveKeys.VIP, vip);
        Rewards.Adjust(bomb.Stock, stock - bomb.Owned, TransactionSource.None, null);
        Assert.True(bomb.TryTake(kind));
        Assert.True(ItemManager.activeBoom);
        Assert.Equal(stock - price, bomb.Owned);
        bomb.Refund();
        bomb.Refund();
        Assert.False(ItemManager.activeBoom);
        Assert.Equal(stock, bomb.Owned);
    }

    /// <summary>If there is not enough stock for the special variant, the plain one is selected.</summary>
    [Theory]
    [InlineData(3, 2)]
    [InlineData(2, 0)]
    [InlineData(0, -1)]
    public void Last_used_variant_of_the_shield_is_selected_again(int left, int kind)
    {
        LoadoutBooster shield = LoadoutBoosters.All[4];
        DecodeData.Set(SaveKeys.LEVEL, 20);
        DecodeData.Set(SaveKeys.ITEM_SHIELD_FIRE, 1);
        Rewards.Adjust(shield.Stock, 3 - shield.Owned, TransactionSource.None, null);
        Assert.True(shield.TryTake(2));
        LoadoutBoosters.Record();
        LoadoutBoosters.ClearSelection();
        Rewards.Adjust(shield.Stock, left, TransactionSource.None, null);
        LoadoutBoosters.RestoreSelection();
        Assert.Equal(kind, shield.IsChosen() ? shield.Kind : -1);
    }

    sealed class Fight() : SharedBossBattle(BattleMode.ClanBoss, 1)
    {
        public override IEnumerable<PossibleReward> PossibleRewards => [];
    }

    /// <summary>The booster is not available there, so the player has not deselected it.</summary>
    [Fact]
    public void Life_booster_that_a_boss_battle_does_not_allow_is_selected_again_for_the_next_level()
    {
        GameStart.Register();
        TypicalPlayers.SetUpPlayer(60);
        LoadoutBooster life = LoadoutBoosters.All[2];
        Rewards.Adjust(life.Stock, 2 - life.Owned, TransactionSource.None, null);
        Assert.True(life.TryTake(0));
        LoadoutBoosters.Record();
        LoadoutBoosters.ClearSelection();
        UILoadout.Instance.Show(new Fight());
        TestShip.Run(1);
        UILoadout.Instance.btnStart.Click();
        Assert.False(life.IsChosen());
        LoadoutBoosters.RestoreSelection();
        Assert.True(life.IsChosen());
    }

    /// <summary>A challenge opens at the difficulty that was shown last, even if it is locked.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Start_button_is_grey_while_a_locked_difficulty_is_shown(bool isChallenge)
    {
        GameStart.Register();
        TypicalPlayers.SetUpPlayer(60);
        GameManager.levelScene = 60;
        UILoadout loadout = UILoadout.Instance;
        if (isChallenge)
            loadout.Show(DailyChallenge.Of(TypeChallenge.Gold), true);
        else
            loadout.Show(false);
        TestShip.Run(1);
        bool IsGrey() => loadout.btnStart.GameObject.Get<Image>()!.Effects.Grey > 0;
        bool easy = IsGrey();
        loadout.btnNext.Click();
        bool hard = IsGrey();
        loadout.btnBack.Click();
        Assert.Equal((false, true, false), (easy, hard, IsGrey()));
    }

    /// <summary>The link from the shop to the VIP page closes all popups like this.</summary>
    [Fact]
    public void Loadout_that_is_closed_together_with_all_popups_returns_its_contents_to_stock()
    {
        const int Ship = 5;
        GameStart.Register();
        TypicalPlayers.SetUpPlayer(60);
        LoadoutBooster life = LoadoutBoosters.All[2];
        Rewards.Adjust(life.Stock, 2 - life.Owned, TransactionSource.None, null);
        ItemManager.AddNumSpaceShip(Ship, 1);
        UILoadout.Instance.Show(false);
        TestShip.Run(1);
        Assert.True(life.TryTake(0) && ExtraShips.TryTake(Ship));
        PopupManager.Instance.HideAllPopup();
        TestShip.Run(1);
        Assert.Equal((2, false, 1, 0), (life.Owned, life.IsChosen(), ExtraShips.Stock(Ship), ItemManager.startShip));
    }

    /// <summary>If the bomb has special variants, the click opens a list of them instead.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Double_click_selects_a_booster_without_deselecting_it_again(bool hasKinds)
    {
        const int Bomb = 3;
        GameStart.Register();
        TypicalPlayers.SetUpPlayer(60);
        DecodeData.Set(SaveKeys.ITEM_BOMB_THUNDER, hasKinds ? 1 : 0);
        LoadoutBooster bomb = LoadoutBoosters.All[Bomb];
        Rewards.Adjust(bomb.Stock, 2 - bomb.Owned, TransactionSource.None, null);
        ScriptedInput hand = new();
        Input.Backend = hand;
        try
        {
            UILoadout loadout = UILoadout.Instance;
            loadout.Show(false);
            List<bool> seen = [];
            foreach (int clicks in new[] { 2, 1 })
            {
                TestShip.Run(1);
                for (int i = 0; i < clicks; i++)
                    hand.Tap(loadout.boosters[Bomb].button.TapPoint());
                hand.Play();
                seen.Add(hasKinds ? loadout.panelKinds.ActiveSelf : bomb.IsChosen());
            }
            Assert.Equal([true, false], seen);
        }
        finally
        {
            Input.Backend = null;
        }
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
        GameStart.Register();
        TypicalPlayers.SetUpPlayer(60);
        ScriptedInput hand = new();
        Input.Backend = hand;
        try
        {
            LoadoutBooster power = LoadoutBoosters.All[0];
            UILoadout.Instance.Show(false);
            if (isTaken)
                power.Take(0, 1);
            BoosterPicker.Instance.Show();
            TestShip.Run(1);
            int gold = DecodeData.Get(SaveKeys.GOLD);
            int before = power.Owned;
            Button buy = BoosterPicker.Instance.rows[0].btnBuy;
            for (int i = 0; i < clicks; i++)
            {
                hand.Tap(buy.TapPoint());
                hand.Play();
                TestShip.Run(0.15f);
            }
            Assert.Equal(
                (before + bought - (isTaken ? 0 : 1), gold - bought * BoosterPicker.PriceOf(power).Gold),
                (power.Owned, DecodeData.Get(SaveKeys.GOLD))
            );
        }
        finally
        {
            Input.Backend = null;
        }
    }

    [Fact]
    public void Booster_cannot_be_selected_without_enough_stock()
    {
        LoadoutBooster shield = LoadoutBoosters.All[4];
        Rewards.Adjust(shield.Stock, 2 - shield.Owned, TransactionSource.None, null);
        Assert.False(shield.TryTake(2));
        Assert.False(ItemManager.activeInvi);
        Assert.Equal(2, shield.Owned);
    }

    [Fact]
    public void Sixth_start_of_a_level_recommends_a_skin_that_the_player_can_buy()
    {
        DecodeData.Set(UpgradeWP.GetSpaceShipPrefsNew(2), 1);
        DecodeData.Set($"{SaveKeys.SKIN}21", 0);
        for (int start = 1; start <= 7; start++)
        {
            ShipRecommender.GetRecommendShipOnStart(5, 0);
            Assert.Equal(start == 6 ? (2, 1) : (0, 0), ShipRecommender.GetRecommendSkin(5));
        }
        DecodeData.Set($"{SaveKeys.SKIN}21", 1);
        for (int start = 1; start <= 6; start++)
            ShipRecommender.GetRecommendShipOnStart(6, 0);
        Assert.Equal((0, 0), ShipRecommender.GetRecommendSkin(6));
    }

    /// <summary>A life booster bought there would not be used.</summary>
    [Fact]
    public void Booster_shop_for_a_boss_battle_sells_only_boosters_that_are_allowed_in_it()
    {
        GameStart.Register();
        TypicalPlayers.SetUpPlayer(60);
        UILoadout.Instance.Show(new Fight());
        World.Tick();
        BoosterPicker.Instance.Show();
        World.Tick();
        foreach (BoosterRow row in BoosterPicker.Instance.rows.Where(static row => row.GameObject.Active))
            row.btnBuy.Click();
        Assert.Equal(
            [true, true, false, false, false, false],
            LoadoutBoosters.All.Select(static booster => booster.IsChosen() || booster.Owned > 0)
        );
    }

    [Theory]
    [InlineData(1000, 0, 1)]
    [InlineData(999, 999, 0)]
    public void Booster_is_sold_only_for_enough_gold_and_charged_once(int gold, int left, int boosters)
    {
        GameStart.Register();
        DecodeData.Set(SaveKeys.LEVEL, 3);
        DecodeData.Set(SaveKeys.GOLD, gold);
        BoosterPicker.Instance.Show();
        World.Tick();
        Button buy = BoosterPicker.Instance.rows[0].btnBuy;
        buy.Click();
        buy.Click();
        Assert.Equal((left, boosters), (DecodeData.Get(SaveKeys.GOLD), LoadoutBoosters.All[0].Owned));
    }

    [Fact]
    public void Buying_a_ship_or_a_booster_without_enough_gold_offers_the_missing_gold()
    {
        GameStart.Register();
        DecodeData.Set(SaveKeys.LEVEL, 20);
        DecodeData.Set(SaveKeys.GOLD, 400);
        UIChooseSpaceship.Instance.Show(0);
        BoosterPicker.Instance.Show();
        World.Tick();
        foreach (
            Button tooDear in new[]
            {
                UIChooseSpaceship.Instance.choices[^1].button,
                BoosterPicker.Instance.rows[0].btnBuy,
            }
        )
        {
            tooDear.Click();
            Assert.True(UIDialogBuyItem.hasInstance);
            UIDialogBuyItem.Instance.GameObject.DestroyNow();
        }
    }

    /// <summary>The difficulty last selected in the campaign does not matter.</summary>
    [Fact]
    public void Starting_an_endless_run_with_another_ship_costs_the_price_of_the_lowest_difficulty()
    {
        GameManager.difficultLevelCampaign = 2;
        UILoadout.Instance.Show(true);
        World.Tick();
        Assert.Equal(10000, ExtraShips.PriceOf(10));
    }

    [Fact]
    public void Extra_ship_that_is_free_from_a_VIP_level_on_does_not_change_the_stock()
    {
        DecodeData.Set(SaveKeys.VIP, 3);
        Assert.True(ExtraShips.TryTake(2));
        Assert.Equal(1, ItemManager.startShip);
        ExtraShips.Refund();
        Assert.Equal(0, ItemManager.GetNumSpaceShip(2));
        Assert.Equal(0, ItemManager.GetNumSpaceShip(1));
    }

    [Theory]
    [InlineData(48, 2, 140)]
    [InlineData(48, 1, 90)]
    [InlineData(120, 1, 240)]
    [InlineData(60, 2, 230)]
    public void Higher_difficulties_require_a_number_of_stars(int level, int difficulty, int stars) =>
        Assert.Equal(stars, StarRequirement.Required(level, difficulty));
}
