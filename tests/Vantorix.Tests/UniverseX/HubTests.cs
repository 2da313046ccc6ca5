namespace Vantorix.Tests;

public class HubTests
{
    static UniverseXManager Mode => UniverseXManager.Instance;

    static void Begin(int coins = 0, int sapphires = 0)
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        Mode.OpenHub();
        Rewards.Grant(TypeRewardAll.X_COIN, coins, TransactionSource.UniX_Test, null);
        Rewards.Grant(TypeRewardAll.X_SAPPHIRE, sapphires, TransactionSource.UniX_Test, null);
    }

    static UIWatchAds OpenShop()
    {
        UniverseXManager.RenewDailyOffers();
        Scenes.Load("UniverseXHome");
        TestShip.Run(1);
        UIWatchAds shop = GameObject.FindFirst<UIUniverseX>()!.shop;
        shop.Show();
        World.Tick();
        return shop;
    }

    static UniverseXTalentSO MiddleTalent(int row) => UniverseXTalent.Find(row, TALENT_SIDE.Middle)!;

    [Fact]
    public void Talents_are_unlocked_row_by_row_and_the_tree_branches_every_fourth_row()
    {
        Begin(coins: 10_000, sapphires: 19);
        UniverseXTalentSO side = UniverseXTalent.Find(4, TALENT_SIDE.Right)!;
        Assert.False(UniverseXTalent.TryBuy(MiddleTalent(2)));
        for (int row = 1; row <= 3; row++)
            Assert.True(UniverseXTalent.TryBuy(MiddleTalent(row)));
        Assert.False(UniverseXTalent.IsOpen(side));
        Assert.True(UniverseXTalent.TryBuy(MiddleTalent(4)));
        Assert.True(UniverseXTalent.TryBuy(side));
        Assert.False(UniverseXTalent.TryBuy(UniverseXTalent.Find(5, TALENT_SIDE.Right)!));
        Assert.False(UniverseXTalent.TryBuy(side));
        Assert.Equal((10_000 - 22 - 28 - 38 - 52, 9), (UniverseXManager.XCoin, UniverseXManager.XSapphire));
    }

    [Theory]
    [InlineData(1, TALENT_SIDE.Right)]
    [InlineData(2, TALENT_SIDE.Middle)]
    public void Talent_tree_recommends_only_upgrades_for_the_equipped_weapon(int weapon, TALENT_SIDE proposed)
    {
        Begin(coins: 50, sapphires: 10);
        Assert.True(UniverseXTalent.TryBuy(MiddleTalent(1)) && UniverseXTalent.TryBuy(MiddleTalent(2)));
        Mode.SetEquipWeapon(weapon);
        Assert.Equal((proposed, weapon == 1), (UniverseXTalent.Next.Side, UniverseXTalent.CanLearn));
    }

    [Fact]
    public void Repeated_taps_learn_talents_for_coins_but_not_for_sapphires_until_the_player_pauses()
    {
        Begin(coins: 50, sapphires: 10);
        Mode.OpenTab = UIUniverseX.Talent;
        Scenes.Load("UniverseXHome");
        TestShip.Run(1);
        ScriptedInput hand = new();
        Input.Backend = hand;
        Button learn = GameObject.FindFirst<UIUniverseXTalent>()!.detail.unlock;
        List<(int Coins, int Sapphires)> left = [];
        foreach (int taps in new[] { 12, 1 })
        {
            for (int tap = 0; tap < taps; tap++)
            {
                hand.Tap(learn.TapPoint());
                TestShip.Run(0.4f);
            }
            left.Add((UniverseXManager.XCoin, UniverseXManager.XSapphire));
            TestShip.Run(1);
        }
        Input.Backend = null;
        Assert.Equal([(0, 10), (0, 0)], left);
    }

    [Fact]
    public void Each_weapon_is_unlocked_by_exactly_one_talent() =>
        Assert.Equal(
            Enumerable.Range(1, UniverseXManager.WeaponCount - 1),
            UniverseXTalent
                .All.Where(static talent => talent.Action == TALENT_ACTION.UNLOCK_WEAPON)
                .Select(static talent => (int)talent.StatNum)
        );

    [Fact]
    public void Opening_the_hub_again_does_not_increase_the_bonuses_of_talents()
    {
        Begin();
        UniverseXTalent.UnlockAllTalent();
        ShipStatsManager ship = ShipStatsManager.Instance;
        (float, int, int) first = (ship.TalentATKBonus, ship.MaxHp, ship.TalentActiveSkill.Count);
        Mode.OpenHub();
        Assert.Equal(first, (ship.TalentATKBonus, ship.MaxHp, ship.TalentActiveSkill.Count));
        Assert.All(Mode.WeaponLevels[1..], static level => Assert.Equal(UniverseXSkill.MAX_LEVEL, level));
        Assert.Equal(ShipStatsManager.SHIP_CLASS.SSR, ship.ShipClass);
    }

    [Fact]
    public void Run_needs_energy_and_an_unlocked_chapter()
    {
        Begin();
        Assert.False(Mode.TryPlay(1));
        Assert.True(Mode.TryPlay(0));
        Assert.False(Mode.TryPlay(0));
        Assert.Equal(4, UniverseXManager.XEnergy);
        Mode.SetHighestWave(LevelPathSO.WaveCount, 0);
        UniverseXManager.AddXEnergy(-4, TransactionSource.UniX_Test, null);
        Mode.OpenHub();
        Assert.False(Mode.TryPlay(1));
    }

    [Fact]
    public void Two_taps_on_a_free_reward_grant_it_once()
    {
        Begin();
        UIWatchAds shop = OpenShop();
        shop.watch[2].Click();
        shop.watch[2].Click();
        TestShip.Run(1);
        Assert.Equal(5, UniverseXManager.XSapphire);
    }

    [Fact]
    public void Double_tap_on_Claim_does_not_buy_the_offer_below_it()
    {
        Begin(sapphires: 10);
        OpenShop().watch[1].Click();
        TestShip.Run(3);
        ScriptedInput hand = new();
        Input.Backend = hand;
        Vector2 claim = UIRewardAll.instance.btnClaim.TapPoint();
        hand.Tap(claim);
        hand.Tap(claim);
        TestShip.Run(1);
        Assert.Equal(
            (false, 60, 10),
            (UIRewardAll.instance.IsOpen, UniverseXManager.XCoin, UniverseXManager.XSapphire)
        );
        hand.Tap(claim);
        TestShip.Run(1);
        Input.Backend = null;
        Assert.Equal((260, 0), (UniverseXManager.XCoin, UniverseXManager.XSapphire));
    }

    [Fact]
    public void Shop_offers_for_play_money_are_charged_and_granted()
    {
        Begin();
        DecodeData.Set(PlayMoney.BalanceKey, PlayMoney.Balance + 98);
        UIWatchAds shop = OpenShop();
        foreach (Button offer in new[] { shop.buyXSapphireBtn, shop.buttonBuyBattlePass })
        {
            offer.Click();
            TestShip.Run(1);
            UIStoreCard.Instance.btnBuy.Click();
            TestShip.Run(3);
            UIRewardAll.instance.btnClaim.Click();
            TestShip.Run(1);
        }
        Assert.Equal((0, 50, true), (PlayMoney.Balance, UniverseXManager.XSapphire, UniverseXManager.XMapRewardIAP));
        Assert.Equal(("1/2", false), (shop.buyRemain.Value, shop.buttonBuyBattlePass.GameObject.Active));
    }

    [Fact]
    public void Back_key_closes_the_store_card_before_the_shop()
    {
        Begin();
        UIWatchAds shop = OpenShop();
        shop.buyXSapphireBtn.Click();
        TestShip.Run(1);
        List<(int Popups, bool IsShopOpen)> seen = [];
        for (int presses = 0; presses < 2; presses++)
        {
            seen.Add((PopupManager.Instance.popupStacks.Count, shop.GameObject.Active));
            EventBackButton.Instance.HandlerClick();
            TestShip.Run(1);
        }
        Assert.Equal([(1, true), (0, true)], seen);
        Assert.False(shop.GameObject.Active);
    }

    [Fact]
    public void Chapter_rewards_unlock_with_their_wave_and_the_golden_ones_also_need_the_pass()
    {
        Begin();
        Mode.SetHighestWave(8, 0);
        int Open() =>
            Mode.chapterData[0].rewards.Count(static reward => reward.State == CONSTANTS.REWARD_STATES.CAN_CLAIM);
        Assert.Equal(2, Open());
        Mode.ApplyPurchase(1);
        Assert.Equal(3, Open());
        Assert.Equal(10, Mode.chapterData[0].rewards.Count);
    }

    [Fact]
    public void Season_end_pays_out_all_rewards_and_a_wrong_clock_does_not_end_a_season_twice()
    {
        Begin(coins: 500, sapphires: 57);
        UniverseXTalent.TryBuy(MiddleTalent(1));
        Mode.SetHighestWave(LevelPathSO.WaveCount, 0);
        int season = DecodeData.Get(SaveKeys.X_CURRENT_SEASON);
        int crystals = Rewards.Owned(TypeRewardAll.CRYSTAL);
        int Paid(int chapter) =>
            Mode.chapterData[chapter]
                .rewards.Where(static reward => reward.Prize.Id == TypeRewardAll.CRYSTAL && !reward.NeedToPay)
                .Sum(static reward => reward.Prize.Amount);
        DecodeData.Set(SaveKeys.X_CURRENT_SEASON, season - 1);
        Mode.OpenHub();
        Assert.Equal(
            (0, 0, 0, 5),
            (UniverseXManager.XCoin, UniverseXManager.XSapphire, Mode.HighestChapter, UniverseXManager.XEnergy)
        );
        Assert.False(UniverseXTalent.IsBought(MiddleTalent(1)));
        Assert.True(Rewards.Owned(TypeRewardAll.CRYSTAL) - crystals >= 5 + Paid(0));
        // Sapphires were converted to crystals at once.
        Assert.DoesNotContain((int)TypeRewardAll.X_SAPPHIRE, UnclaimedRewards.Take()!.Ids);

        Rewards.Grant(TypeRewardAll.X_COIN, 30, TransactionSource.UniX_Test, null);
        foreach (int ahead in new[] { 1, 120 })
        {
            DecodeData.Set(SaveKeys.X_CURRENT_SEASON, season + ahead);
            Mode.OpenHub();
            Assert.Equal(30, UniverseXManager.XCoin);
        }
    }

    [Fact]
    public void Chapter_progress_is_kept_if_the_mode_is_accessed_before_the_save_is_loaded()
    {
        Begin();
        Mode.SetHighestWave(LevelPathSO.WaveCount, 0);
        MGEncryptedData.Save(false);
        World.Tick();
        string folder = Prefs.Folder;
        World.Reset();
        Prefs.Folder = folder;
        Assert.Equal(0, Mode.HighestChapter);
        MGEncryptedData.OpenWithoutBoot();
        Mode.OpenHub();
        Assert.Equal(1, Mode.HighestChapter);
    }
}
