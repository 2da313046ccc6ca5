using Vantorix.Desktop;

namespace Vantorix.Tests;

public class BattleEndTests : GameTest
{
    static BattleScreen Screen => BattleScreen.Instance!;

    static int Gold => ProtectedData.Get(SaveKeys.Gold, 0);

    [Fact]
    public void Defeat_screen_tells_how_close_the_player_was_to_winning()
    {
        BattleManager battle = TestBattle.Begin(5);
        Assert.Contains(
            "2 waves",
            battle.Mode.GetDefeatRemark(LevelManager.Instance.WaveCount - 2),
            StringComparison.Ordinal
        );
        Assert.Null(battle.Mode.GetDefeatRemark(1));
        BossController boss = new TinyBoss([1]).Boss;
        Assert.Null(BattleMode.Campaign.GetDefeatRemark(9));
        boss.Health = 0.12f * boss.MaxHealth;
        Assert.Contains("12%", BattleMode.Campaign.GetDefeatRemark(9), StringComparison.Ordinal);
        CurrentBattle.MiniBossStage = 3;
        Assert.Contains("12%", BattleMode.MiniBosses.GetDefeatRemark(2), StringComparison.Ordinal);
        Assert.Null(BattleMode.MiniBosses.GetDefeatRemark(1));
    }

    [Theory]
    [InlineData(20, 1, 60_000, 0, 0, 0)]
    [InlineData(20, 2, 60_000, 5, 3000, 3500)]
    [InlineData(20, 2, 2500, 4, 2000, 2500)]
    [InlineData(20, 2, 1000, 0, 0, 0)]
    [InlineData(19, 2, 60_000, 0, 0, 0)] // won before
    public void Second_defeat_recommends_the_best_affordable_starting_ship(
        int level,
        int defeats,
        int gold,
        int ship,
        int price,
        int priceWhenHard
    )
    {
        TestBattle.Begin(20);
        ProtectedData.Set(SaveKeys.CampaignLevel, 20);
        ProtectedData.Set(SaveKeys.Gold, gold);
        for (int defeat = 0; defeat < defeats; defeat++)
            LosingStreakHelp.CountLoss();
        RetryHelp? found = RetryHelp.Find(level);
        Assert.Equal((ship, price), (found?.Ship ?? 0, found?.GoldPrice ?? 0));
        CurrentBattle.CampaignDifficulty = Difficulties.Hard;
        Assert.Equal(priceWhenHard, found?.GoldPrice ?? 0);
    }

    /// <summary>Upgrade 14 of the ship costs crystals, so another starting ship is recommended instead.</summary>
    [Theory]
    [InlineData(0, 1, 0, "You can upgrade Dawnstar")]
    [InlineData(14, 1, 0, "Begin with")]
    [InlineData(14, 4, 0, "Begin with")] // another ship helps more
    [InlineData(14, 5, 0, "")] // already started with the best one
    [InlineData(14, 1, 5, "")]
    [InlineData(14, 5, 2, "Begin with")] // started with a lent ship instead
    public void First_defeat_recommends_an_upgrade_or_else_another_starting_ship(
        int power,
        int chosen,
        int lent,
        string advice
    )
    {
        LoadoutBoosters.SavedStartingShip = chosen;
        BattleEquipment.StartShip = lent == 0 ? chosen : 1;
        RetryGift.Ship = lent;
        ProtectedData.Set(SaveKeys.CampaignLevel, 20);
        ProtectedData.Set(SaveKeys.Gold, 60_000);
        ProtectedData.Set(SaveKeys.ShipPowerLevel + 1, power);
        ProtectedData.Set(SaveKeys.ShipLimitLevel + 1, GameNumbers.MaxShipLimitLevel);
        TestBattle.Begin(20);
        for (int ship = 0; ship < 5 && !Screen.DefeatPanel!.IsActiveSelf; ship++)
        {
            TestBattle.LoseShip();
            Run(OperatorSettings.ReviveChoiceSeconds + 0.5f);
        }
        string remark = Screen.DefeatPanel!.GetInChildren<BattleResult>()!.RemarkText.Value;
        Assert.True(advice == "" ? remark == "" : remark.Contains(advice, StringComparison.Ordinal), remark);
        if (!advice.StartsWith("You can upgrade", StringComparison.Ordinal))
            return;
        // The hangar opens on the ship to upgrade, even though the player could afford another one.
        Run(2);
        ResultButtons.OpenHangar();
        Run(3);
        Assert.Equal(chosen, HangarScreen.Instance!.SelectedShip);
    }

    /// <summary>Where a loadout opens first, the price is shown there instead.</summary>
    [Theory]
    [InlineData("Campaign", 0)]
    [InlineData("Endless", 0)]
    [InlineData("BossCampaign", 5)]
    [InlineData("MiniBoss", 5)]
    public void Retry_button_shows_the_energy_that_a_click_costs_at_once(string scene, int takes)
    {
        TypicalPlayers.SetUpPlayer(60);
        CurrentBattle.BossDifficulty = 1;
        CurrentBattle.MiniBossStage = 1;
        TestBattle.Begin(20, scene).RecordLossAndShowResult();
        Run(3);
        Text cost = Screen.ResultButtons.DefeatReplay!.Transform.Find("Energy/Cost")!.GameObject.Get<Text>()!;
        int before = PlayerEnergy.GetAmount();
        Assert.Equal(takes > 0 ? $"{takes}" : "", cost.GameObject.IsActive ? cost.Value : "");
        Screen.ResultButtons.DefeatReplay.Click();
        Run(0.5f);
        Assert.Equal(takes, before - PlayerEnergy.GetAmount());
    }

    [Fact]
    public void Revives_are_offered_until_none_is_left_and_the_defeat_pays_gold_only_once()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 1);
        BattleManager battle = TestBattle.Begin();
        int gold = Gold;
        for (int offer = 1; offer <= 2; offer++)
        {
            TestBattle.LoseShip();
            Assert.Equal(
                (offer, true, BattleState.ShipLost),
                (BattleManager.Instance.Revives.OffersMade, Screen.RevivePanel!.IsActiveSelf, BattleManager.State)
            );
            Screen.ReviveDialog.AcceptFree();
            Run(0.1f);
            Assert.Equal((BattleState.Playing, false), (BattleManager.State, PlayerShip.Instance.IsDead));
        }
        LevelManager.Instance.WaveNumber = 4;
        TestBattle.LoseShip();
        Assert.Equal((false, true), (Screen.RevivePanel!.IsActiveSelf, Screen.DefeatPanel!.IsActiveSelf));
        int paid = Gold - gold;
        Assert.True(paid > 0 && paid == BattleEarnings.Gold, $"paid {paid}, shown {BattleEarnings.Gold}");
        Assert.Equal((1, 1), (CampaignResult.LostTries, LosingStreakHelp.ConsecutiveLosses));
        battle.RecordLossAndShowResult();
        Run(1);
        Assert.Equal(paid, Gold - gold);
    }

    [Fact]
    public void Sound_effects_are_muted_behind_the_revive_offer_and_after_every_kind_of_battle_end()
    {
        static int Heard()
        {
            int before = Audio.PlayingVoiceCount;
            SoundManager.Instance.PlayEffect("boss-leap");
            return Audio.PlayingVoiceCount - before;
        }
        TestBattle.Begin();
        Assert.Equal(1, Heard());
        TestBattle.LoseShip();
        Assert.Equal(0, Heard());
        Screen.ReviveDialog.AcceptFree();
        Assert.Equal(1, Heard());
        TestBattle.LoseShip();
        Run(OperatorSettings.ReviveChoiceSeconds + 0.5f);
        Assert.Equal(0, Heard());
        TestProfile.CreatePlayer();
        TestBattle.Begin(scene: "WorldBossBattle").FlyOffAfterTimeout();
        Assert.Equal(1, Heard());
        Run(6);
        Assert.Equal(0, Heard());
        TestProfile.CreatePlayer();
        TestBattle.Begin().RecordWinAndShowResult();
        Assert.Equal(0, Heard());
    }

    /// <summary>In a level, the boss already exists but waits for its wave, so it does not react to the ship.</summary>
    [Theory]
    [InlineData("BossCampaign", true)]
    [InlineData("Campaign", false)]
    public void Boss_laughs_at_a_destroyed_ship_only_while_it_is_being_fought(string scene, bool isFought)
    {
        TestBattle.Begin(8, scene);
        Assert.NotEmpty(BossController.AllBosses);
        TestBattle.LoseShip();
        HashSet<string> heard = [];
        Audio.Listener = (clip, _, _) => heard.Add(clip);
        Audio.Mix(new float[2]);
        Audio.Listener = null;
        Assert.Equal(isFought, heard.Contains("boss-laugh"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Sound_of_an_ending_shield_plays_in_battle_but_not_behind_the_result(bool isWon)
    {
        TestBattle.Begin();
        BombAndShield.Instance.ActivateShield();
        if (isWon)
            BattleManager.Instance.FinishWonBattle();
        HashSet<string> heard = [];
        Audio.Listener = (clip, _, _) => heard.Add(clip);
        while (CurrentBattle.IsShieldOrBombActive)
        {
            World.RunFrame();
            Audio.Mix(new float[2]);
        }
        Audio.Listener = null;
        Assert.Equal(!isWon, heard.Contains("shield-off"));
    }

    [Fact]
    public void Revive_offer_is_declined_when_its_countdown_runs_out()
    {
        TestBattle.Begin();
        TestBattle.LoseShip();
        Run(OperatorSettings.ReviveChoiceSeconds + 0.5f);
        Assert.True(Screen.DefeatPanel!.IsActiveSelf);
    }

    /// <summary>
    /// Only players who have started the level five times get a recommendation. It takes precedence over the free
    /// booster, which is due from the fifth loss on.
    /// </summary>
    [Fact]
    public void Seventh_loss_in_a_row_recommends_a_better_ship()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 15);
        TestBattle.Begin(15);
        RetryGift.LossesSinceOffer = 6;
        for (int start = 1; start <= 5; start++)
            ShipRecommender.CountStartAndRecommendShip(15, Difficulties.Normal);
        for (int loss = 1; loss <= 6; loss++)
            Assert.Equal(
                ShipRecommender.NoShip,
                ShipRecommender.CountResultAndRecommendShip(15, Difficulties.Normal, false)
            );
        BattleManager.Instance.RecordLossAndShowResult();
        Run(4);
        Screen.DefeatPanel!.GetInChildren<BattleResult>()!.OfferButton.Click();
        World.RunFrame();
        Assert.Equal(HangarDetailsPanel.GetShipName(4, 0), ShipRecommendationPopup.Instance.NameText.Value);
    }

    [Fact]
    public void First_win_unlocks_the_next_level_and_each_difficulty_adds_a_star()
    {
        int Stars() => ProtectedData.Get(SaveKeys.LevelStars + 12, 0);
        void Win(int difficulty)
        {
            CurrentBattle.Level = 12;
            CurrentBattle.CampaignDifficulty = difficulty;
            Scenes.Load("Campaign");
            Run(1.8f);
            BattleManager.Instance.FinishWonBattle();
        }
        ProtectedData.Set(SaveKeys.CampaignLevel, 12);
        SaveData.SetInt("TotalTurn0", 5);
        LosingStreakHelp.CountLoss();
        TestBattle.Begin(12);
        Win(Difficulties.Normal);
        Assert.Equal(
            (13, 1, 1, 0, 0),
            (
                ProtectedData.Get(SaveKeys.CampaignLevel),
                Stars(),
                SaveData.GetInt("WinBoss120"),
                SaveData.GetInt("TotalTurn0"),
                LosingStreakHelp.ConsecutiveLosses
            )
        );
        int first = BattleEarnings.Gold;
        Win(Difficulties.Normal);
        Assert.Equal(1, Stars());
        Assert.True(BattleEarnings.Gold < first, "a replay must pay less gold");
        Assert.Single(ProfileChangeLog.Instance.RecentChanges, static line => line.Kind == "PlayCampaign");
        Win(Difficulties.Hard);
        Win(Difficulties.Crazy);
        Assert.Equal((3, 13), (Stars(), ProtectedData.Get(SaveKeys.CampaignLevel)));
    }

    /// <summary>The text of the extra offer must not overlap its title either.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Tallest_result_panel_overlaps_neither_the_wallet_nor_the_gold_below(bool isWon)
    {
        const float WalletEnd = 563;
        const float GoldBegins = -426;
        ProtectedData.Set(SaveKeys.CampaignLevel, 12);
        TestBattle.Begin(12);
        BattleEquipment.IsCaptainActive = true;
        Screen.FoundRewards.Add(RewardType.Crystal);
        if (isWon)
            BattleManager.Instance.FinishWonBattle();
        else
            BattleManager.Instance.RecordLossAndShowResult();
        Run(6);
        BattleResult result = (isWon ? Screen.VictoryPanel : Screen.DefeatPanel)!.GetInChildren<BattleResult>()!;
        UIRect panel = result.Panel;
        UIRect extra = result.OfferButton.Get<UIRect>()!;
        UIRect share = panel.Transform.Find("Share")!.GameObject.Get<UIRect>()!;
        float scale = panel.Transform.LocalScale.Y;
        float middle = panel.AnchoredPosition.Y;
        Assert.All(
            [extra, share],
            sign =>
                Assert.InRange(
                    middle + scale * (panel.SizeDelta.Y / 2 + sign.AnchoredPosition.Y + sign.SizeDelta.Y / 2),
                    0,
                    WalletEnd
                )
        );
        Assert.InRange(middle - scale * panel.SizeDelta.Y / 2, GoldBegins, 0);
        Assert.False(
            extra
                .Transform.Find("Text")!
                .GameObject.Get<UIRect>()!
                .WorldBounds.Overlaps(result.TitleText.Rect.WorldBounds)
        );
    }

    [Theory]
    [InlineData("Campaign")]
    [InlineData("BossCampaign")]
    public void Defeat_screen_shows_the_star_that_was_won_earlier(string scene)
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 20);
        ProtectedData.Set(SaveKeys.LevelStars + 12, 1);
        SaveData.SetInt("StarBoss12", 1);
        TestBattle.Begin(12, scene);
        BattleManager.Instance.RecordLossAndShowResult();
        Run(1);
        Assert.Equal(
            [1, 0, 0],
            Screen
                .DefeatPanel!.GetInChildren<BattleResult>()!
                .Stars.Select(static star => star.Transform.GetChild(0).LocalScale.X)
        );
    }

    [Theory]
    [InlineData("Campaign", "battle_home")]
    [InlineData("EventBattle", "button_back")]
    public void Exit_button_of_a_result_is_called_Home_only_where_it_leads_home(string scene, string key)
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 12);
        TestBattle.Begin(12, scene: scene);
        BattleManager.Instance.RecordLossAndShowResult();
        Run(1);
        Assert.Equal(key, Screen.DefeatPanel!.GetInChildren<BattleResult>()!.HomeButton.GetInChildren<Text>()!.Key);
    }

    [Fact]
    public void Description_of_a_new_booster_on_the_result_is_large_enough_to_read_in_Vietnamese()
    {
        Text.Fonts = new SystemFonts(static _ => default);
        ProtectedData.Set(SaveKeys.CampaignLevel, 8);
        TestBattle.Begin(8);
        LocalizationManager.Instance.ChangeLanguage(LanguageSetting.Vietnamese);
        BattleManager.Instance.FinishWonBattle();
        Run(1);
        Text remark = Screen.VictoryPanel!.GetInChildren<BattleResult>()!.RemarkText;
        Assert.Contains(ItemInfo.Of(RewardType.SuperBooster).Description, remark.Value, StringComparison.Ordinal);
        Assert.InRange(remark.ShownSize, 20, remark.FontSize);
    }

    [Fact]
    public void Gold_of_a_victory_is_doubled_at_once_and_not_paid_again_with_the_result()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 12);
        TestBattle.Begin(12);
        int gold = Gold;
        BattleManager.Instance.FinishWonBattle();
        int paid = Gold - gold;
        Run(4);
        Assert.True(BattleEarnings.Gold > 0);
        Assert.Equal((2 * BattleEarnings.Gold, paid), (paid, Gold - gold));
    }

    /// <summary>
    /// Large rewards are not doubled. Without bonuses, both of these are small enough, also when an old level is
    /// replayed for another star.
    /// </summary>
    [Theory]
    [InlineData(36, 36, Difficulties.Normal)]
    [InlineData(24, 150, Difficulties.Hard)]
    public void Every_gold_bonus_increases_the_total_payout(int level, int reached, int difficulty)
    {
        int Paid(Action own)
        {
            TestProfile.CreatePlayer();
            ProtectedData.Set(SaveKeys.CampaignLevel, reached);
            CurrentBattle.CampaignDifficulty = difficulty;
            own();
            ProtectedData.Set(SaveKeys.LevelStars + level, CurrentBattle.StepsAboveNormal);
            TestBattle.Begin(level);
            int gold = Gold;
            BattleManager.Instance.FinishWonBattle();
            return Gold - gold;
        }
        int plain = Paid(static () => { });
        Assert.Equal(2 * plain, Paid(static () => BattleGold.IsDoubled = true));
        Action[] others =
        [
            static () => Subscriptions.StartTerm(SubscriptionKind.GoldenSubscription, new()),
            static () => VipStatus.AddPoints(VipStatus.GetPointsForLevel(4)),
            static () => PilotManager.Instance.SkillBonuses[(int)PilotSkill.BattleGold] = 10,
            static () => CurrentBattle.CampaignDifficulty = Difficulties.Crazy,
        ];
        Assert.All(others, own => Assert.True(Paid(own) > plain));
    }

    [Theory]
    [InlineData(0, PlayerSkill.Expert2)]
    [InlineData(2, PlayerSkill.Normal)]
    [InlineData(8, PlayerSkill.Novice2)]
    public void Losses_before_the_first_win_of_a_level_determine_the_estimated_player_skill(
        int losses,
        PlayerSkill skill
    )
    {
        const int First = 13;
        const int Last = 17;
        ProtectedData.Set(SaveKeys.CampaignLevel, First);
        BattleManager battle = TestBattle.Begin(First);
        SessionNotices.HomeVisitCount = 0;
        OperatorSettings.ReadRemoteSettings();
        for (CurrentBattle.Level = First; CurrentBattle.Level <= Last; CurrentBattle.Level++)
        {
            for (int lost = 0; lost < losses; lost++)
                CampaignResult.RecordLoss(battle);
            CampaignResult.RecordWin(battle);
            CampaignResult.RecordLoss(battle);
        }
        Assert.Equal(losses, CampaignRecords.GetTriesBeforeFirstWin(Last));
        Assert.Equal(skill, PlayerSegments.GetSkill(Last + 1));
    }

    [Fact]
    public void Last_campaign_level_pays_the_first_win_only_once()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, GameNumbers.CampaignLevelCount);
        BattleManager battle = TestBattle.Begin(GameNumbers.CampaignLevelCount);
        CampaignResult.RecordWin(battle);
        int first = BattleEarnings.Gold;
        CampaignResult.RecordWin(battle);
        Assert.Equal(
            (1, GameNumbers.CampaignLevelCount),
            (
                ProtectedData.Get(SaveKeys.LevelStars + GameNumbers.CampaignLevelCount, 0),
                ProtectedData.Get(SaveKeys.CampaignLevel)
            )
        );
        Assert.True(BattleEarnings.Gold < first, "a replay must pay less gold");
    }

    [Fact]
    public void Beating_an_old_boss_again_keeps_the_later_bosses_unlocked()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 41);
        ProtectedData.Set(SaveKeys.LevelStars + 8, 1);
        ProtectedData.Set(SaveKeys.HighestBossLevelSeen, 40);
        SaveData.SetInt("LevelBossCheck_v2", 1);
        TestBattle.Begin(8);
        BattleManager.Instance.FinishWonBattle();
        Assert.True(BossRecord.IsDiscovered(10));
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void Boss_counts_as_seen_after_a_defeat_only_if_its_wave_was_reached(int wavesBefore, bool isSeen)
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 8);
        BattleManager battle = TestBattle.Begin(8);
        LevelManager.Instance.WaveNumber = LevelManager.Instance.WaveCount - wavesBefore;
        CampaignResult.RecordLoss(battle);
        Assert.Equal(isSeen, BossRecord.IsDiscovered(2));
    }

    [Fact]
    public void Boss_that_dies_while_the_ship_is_lost_counts_as_beaten_after_the_revive()
    {
        TestBattle.Begin(8, "BossCampaign");
        Run(8);
        TestBattle.LoseShip();
        Assert.NotEmpty(BattleEndingBoss.ActiveBosses);
        foreach (BattleEndingBoss boss in BattleEndingBoss.ActiveBosses.ToArray())
            boss.GameObject.SetActive(false);
        Screen.ReviveDialog.AcceptFree();
        Run(6);
        Assert.True(Screen.VictoryPanel!.IsActiveSelf);
    }

    /// <summary>The boss no longer exists by then, so the result cannot show its remaining health.</summary>
    [Fact]
    public void Defeat_screen_is_complete_even_if_the_boss_dies_during_the_last_revive_offer()
    {
        TestBattle.Begin(8, "BossCampaign");
        Run(8);
        TestBattle.LoseShip();
        BossController.AllBosses.ToList().ForEach(static boss => boss.KillWithoutAnimation());
        Run(OperatorSettings.ReviveChoiceSeconds + 3);
        Assert.NotEqual("", Screen.DefeatPanel!.GetInChildren<BattleResult>()!.TimeText.Value);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Ship_takes_no_damage_after_the_end_of_the_battle(bool byClock)
    {
        BattleManager battle = TestBattle.Begin();
        if (byClock)
            battle.FlyOffAfterTimeout();
        else
            battle.OnFieldCleared();
        for (int tick = 0; tick < 600; tick++)
        {
            World.RunFrame();
            PlayerShip.Instance.Protection.Clear();
            PlayerShip.Instance.TakeHit(null, 1);
            battle.OnShipLost();
        }
        Assert.Equal((false, BattleState.Survived), (PlayerShip.Instance.IsDead, BattleManager.State));
        Assert.NotEqual(BattleOutcome.None, battle.Outcome);
    }

    [Theory]
    [InlineData(0.2f)] // before the result shows its buttons
    [InlineData(2f)]
    public void Back_key_leads_home_from_the_defeat_screen(float after)
    {
        TestBattle.Begin();
        TestBattle.LoseShip();
        ((IBackStep)Screen.Pause!).GoBack();
        Run(after);
        Assert.Equal((true, "Campaign"), (Screen.DefeatPanel!.IsActiveSelf, Scenes.ActiveName));
        ((IBackStep)Screen.Pause!).GoBack();
        Run(2);
        Assert.Equal("Home", Scenes.ActiveName);
    }

    /// <summary>
    /// Otherwise, the following battles would be tutorials as well, and the back key would stop working on all screens.
    /// </summary>
    [Fact]
    public void Back_key_ends_the_tutorial_battle_in_the_same_way_as_its_button()
    {
        GameContext.Instance.IsTutorial = true;
        BattleManager battle = TestBattle.Begin();
        battle.RecordWinAndShowResult();
        Run(2);
        SceneBackKey.Instance.HandleKey();
        Run(1);
        Assert.Equal(
            (false, "CampaignMap", 2),
            (GameContext.Instance.IsTutorial, Scenes.ActiveName, ProtectedData.Get(SaveKeys.CampaignLevel))
        );
    }

    [Fact]
    public void Pause_and_back_key_do_not_reduce_the_gold_of_a_won_endless_stage()
    {
        Assert.Equal(Earned(after: 3), Earned(after: 0.2f));

        static int Earned(float after)
        {
            TestProfile.CreatePlayer();
            BattleManager battle = TestBattle.Begin(scene: "Endless");
            Run(7);
            LevelManager.Instance.WaveNumber = 30;
            int before = Gold;
            battle.EndlessResult.EndStage();
            Run(after);
            Screen.Pause!.ClickPause();
            ((IBackStep)Screen.Pause!).GoBack();
            RunUntil(static () => Scenes.ActiveName == "Home");
            return Gold - before;
        }
    }

    [Fact]
    public void Top_bar_includes_the_prize_of_an_endless_stage_only_after_it_is_claimed()
    {
        BattleManager battle = TestBattle.Begin(scene: "Endless");
        Run(3);
        string before = TopBar.Instance.GoldText!.Value;
        battle.EndlessResult.EndStage();
        Run(4);
        Assert.Equal(before, TopBar.Instance.GoldText.Value);
        RewardPopup.Instance.ClickClaim();
        Run(3);
        Assert.Equal(Localizer.FormatNumber(Gold), TopBar.Instance.GoldText.Value);
    }

    /// <summary>
    /// Without the gift, the hangar opens on another ship with a cheaper upgrade. A ship that was offered meanwhile
    /// takes precedence.
    /// </summary>
    [Theory]
    [InlineData(1, 0, false, 2)]
    [InlineData(3000, 0, true, 1)]
    [InlineData(3000, 4, true, 4)]
    public void Hangar_opens_on_the_current_ship_once_a_gift_on_the_result_pays_for_its_upgrade(
        int gift,
        int offered,
        bool calls,
        int shown
    )
    {
        for (int ship = 1; ship <= Ships.StarterShipCount; ship++)
            Ships.Unlock(ship);
        ProtectedData.Set(SaveKeys.CampaignLevel, 8);
        ProtectedData.Set(SaveKeys.Gold, 1_000);
        ProtectedData.Set(SaveKeys.ShipPowerLevel + 1, 3);
        TestBattle.Begin(5);
        BattleManager.Instance.FinishWonBattle();
        Run(5);
        RewardPopup.Instance.Show(new RewardList().Grant(RewardType.Gold, gift, TransactionSource.None));
        Run(3);
        RewardPopup.Instance.ClickClaim();
        Run(1);
        Assert.Equal(
            calls,
            Screen
                .VictoryPanel!.GetInChildren<BattleResult>()!
                .HangarButton.Transform.Find("RedDot")!
                .GameObject.IsActiveSelf
        );
        if (offered == 0)
        {
            ResultButtons.OpenHangar();
        }
        else
        {
            ShipRecommendationPopup.Instance.OfferNewShip(offered);
            Run(1);
            ShipRecommendationPopup.Instance.ClickGoToHangar();
        }
        Run(3);
        Assert.Equal(shown, HangarScreen.Instance!.SelectedShip);
    }

    [Fact]
    public void Back_key_closes_a_gift_popup_before_it_leads_home()
    {
        TestBattle.Begin();
        BattleManager.Instance.FinishWonBattle();
        Run(3);
        Screen.FrozenGift!.ShowFor(10);
        Run(0.5f);
        ((IBackStep)Screen.Pause!).GoBack();
        Run(1);
        Assert.Equal((false, "Campaign"), (Screen.FrozenGift.IsActiveAndEnabled, Scenes.ActiveName));
        ((IBackStep)Screen.Pause!).GoBack();
        Run(1);
        Assert.Equal("Home", Scenes.ActiveName);
    }

    [Fact]
    public void Back_key_closes_the_rating_dialog_without_leaving_the_result()
    {
        TestBattle.Begin();
        BattleManager.Instance.FinishWonBattle();
        Run(2);
        int answers = 0;
        RateGamePopup.Instance.Show(() => answers++);
        Run(0.5f);
        ((IBackStep)Screen.Pause!).GoBack();
        Run(0.1f);
        ((IBackStep)Screen.Pause!).GoBack();
        Run(1);
        Assert.Equal((1, "Campaign"), (answers, Scenes.ActiveName));
    }

    /// <summary>
    /// The next scene is already loading by then. A loadout or gift popup opened by another click would stay on top of
    /// it.
    /// </summary>
    [Fact]
    public void Result_buttons_cannot_be_clicked_while_the_rating_dialog_closes()
    {
        TestBattle.Begin(4);
        BattleManager.Instance.FinishWonBattle();
        Run(4);
        LastBattle.IsFirstLevelWin = true;
        Screen.ResultButtons.NextLevel!.Click();
        Run(0.5f);
        Assert.True(RateGamePopup.HasInstance);
        RateGamePopup.Instance.ClickClose();
        Run(0.05f);
        Assert.DoesNotContain(
            GameObject.FindAll<Button>(),
            static button => button.Transform.IsPartOf(Screen.Transform) && button.CanBeClicked(0)
        );
        Run(1);
        Assert.Equal(("CampaignMap", true), (Scenes.ActiveName, PopupManager.IsScreenFree));
        Assert.False(RateGamePopup.ShouldAsk(4));

        // On another day, the dialog appears again, but not after a rating.
        SaveData.SetInt("RateGameDay", 0);
        Assert.True(RateGamePopup.ShouldAsk(4));
        RateGamePopup.Instance.Show(null);
        RateGamePopup.Instance.ClickStar(5);
        SaveData.SetInt("RateGameDay", 0);
        Assert.False(RateGamePopup.ShouldAsk(4));
    }

    [Theory]
    [InlineData("Campaign", true)]
    [InlineData("EventBattle", false)]
    public void Only_the_first_win_of_a_campaign_level_leads_to_the_rating_dialog(string scene, bool asks)
    {
        BattleManager battle = TestBattle.Begin(4, scene);
        ProtectedData.Set(SaveKeys.CampaignLevel, 4);
        battle.FinishWonBattle();
        Assert.Equal(asks, RateGamePopup.ShouldAsk(4));
    }

    [Theory]
    [InlineData("lost")]
    [InlineData("won")]
    [InlineData("left")]
    public void Booster_chosen_for_a_battle_is_used_up_however_the_battle_ends(string way)
    {
        LoadoutBooster slow = LoadoutBoosters.Find(RewardType.SlowMotion);
        Rewards.Grant(slow.Item, 2, TransactionSource.None, null);
        Assert.True(slow.TryTakeFromStock(0));
        TestBattle.Begin(12);
        Assert.True(BattleManager.Instance.SlowMotion.FuelSeconds > 0);
        if (way == "lost")
            BattleManager.Instance.RecordLossAndShowResult();
        else if (way == "won")
            BattleManager.Instance.FinishWonBattle();
        LoadingOverlay.LoadScene("Home");
        Run(0.5f);
        Assert.Equal((false, 1), (slow.IsSelected(), slow.OwnedPieces));
        slow.ReturnToStock();
        Assert.Equal(1, slow.OwnedPieces);
    }

    [Fact]
    public void Lost_battle_leaves_no_state_behind_for_the_next_one()
    {
        TestBattle.Begin();
        TestBattle.LoseShip();
        Assert.True(PatternClock.IsPaused);
        Scenes.Load("Home");
        Run(0.1f);
        Assert.Equal((false, BattleState.Starting, 0), (PatternClock.IsPaused, BattleManager.State, WaveTracker.Count));
    }

    [Fact]
    public void Enemy_bullets_move_normally_in_the_battle_after_a_defeat()
    {
        TestBattle.Begin();
        TestBattle.LoseShip();
        Run(OperatorSettings.ReviveChoiceSeconds + 2f);
        Scenes.Load("Campaign");
        Run(1.8f);
        GameObject gun = new("Gun", active: false);
        LinearShot shot = gun.Add<LinearShot>();
        shot.BulletTemplate = "orb@red";
        shot.BulletCount = 1;
        shot.BulletSpeed = 3;
        shot.Angle = 90;
        gun.SetActive(true);
        shot.FireShot();
        Run(1);
        Assert.InRange(PatternField.Bullets[0].Position.Length(), 2, 4);
    }

    [Fact]
    public void Defeat_in_the_first_wave_never_costs_gold()
    {
        TestBattle.Begin();
        int gold = Gold;
        LevelManager.Instance.WaveNumber = 0;
        BattleManager.Instance.RecordLossAndShowResult();
        Assert.Equal((gold, 0), (Gold, BattleEarnings.Gold));
    }

    [Fact]
    public void Flight_time_is_converted_into_experience_only_once()
    {
        BattleManager battle = TestBattle.Begin();
        battle.Experience.SecondsWithCurrentShip = 95;
        battle.Experience.SecondsByShip[3] = 40;
        battle.Experience.GrantExperience();
        int earned = EventCounters.GetWaitingPiggyBankExperience();
        battle.Experience.GrantExperience();
        Assert.True(earned > 0);
        Assert.Equal(earned, EventCounters.GetWaitingPiggyBankExperience());
    }

    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    public void Battle_subscription_adds_its_full_share_of_experience_however_much_was_earned(int ships)
    {
        int Earned(bool isSubscribed)
        {
            TestProfile.CreatePlayer();
            ProtectedData.Set(SaveKeys.CampaignLevel, 6);
            BattleManager battle = TestBattle.Begin(6);
            if (isSubscribed)
                Subscriptions.StartTerm(SubscriptionKind.BattleSubscription, new RewardList());
            LevelManager.Instance.WaveNumber = 10;
            for (int ship = 1; ship <= ships; ship++)
                battle.Experience.SecondsByShip[ship] = 300;
            int before = EventCounters.GetWaitingPiggyBankExperience();
            battle.Experience.GrantExperience();
            return EventCounters.GetWaitingPiggyBankExperience() - before;
        }
        int usual = Earned(false);
        Assert.Equal(usual + usual * Subscriptions.ExperienceBonusPercent / 100, Earned(true));
    }

    /// <summary>
    /// The boss stays alive behind the loadout, and its helpers are destroyed when the next battle loads.
    /// </summary>
    [Fact]
    public void Leftover_boss_and_its_helpers_do_not_use_up_a_booster_of_the_next_battle()
    {
        const int LongestWait = 10;
        BattleManager battle = TestBattle.Begin(12);
        GameObject boss = Templates.Create("Bosses/Spider");
        battle.RecordLossAndShowResult();
        ActiveBoosters.HasPowerBooster = true;
        Run(LongestWait);
        boss.Add<WormSpawner>().Spawn();
        Scenes.Load("Campaign");
        Run(0.5f);
        Assert.True(ActiveBoosters.HasPowerBooster);
    }

    [Fact]
    public void Pilots_gain_experience_from_a_lost_battle_too()
    {
        const int Pilot = 4;
        ProtectedData.Set(SaveKeys.CampaignLevel, 12);
        BattleManager battle = TestBattle.Begin(12);
        PilotManager.SetCaptain(Pilot);
        BattleEquipment.IsCaptainActive = true;
        battle.Experience.SecondsWithCurrentShip = 200;
        LevelManager.Instance.WaveNumber = 5;
        battle.RecordLossAndShowResult();
        Assert.Equal("6/30", PilotManager.DescribeLevelProgress(Pilot));
    }

    [Theory]
    [InlineData(MatchOutcome.Lost, true)]
    [InlineData(MatchOutcome.Won, true)]
    [InlineData(MatchOutcome.CalledOff, false)]
    public void Finished_match_earns_ship_experience_and_a_wheel_spin_but_a_cancelled_one_does_not(
        MatchOutcome outcome,
        bool counts
    )
    {
        TestStore.Buy("subbattle");
        BattleManager battle = TestBattle.Begin();
        battle.Experience.SecondsWithCurrentShip = 95;
        MatchBattleEnd.EndBattle(outcome);
        int earned = EventCounters.GetWaitingPiggyBankExperience();
        Assert.Equal((counts, counts ? 1 : 0), (earned > 0, ResultWheelPopup.EarnedSpins));
        battle.Experience.SecondsWithCurrentShip = 95;
        MatchBattleEnd.EndBattle(outcome);
        MatchBattleEnd.GrantExperienceAfterLeaving();
        Assert.Equal(earned, EventCounters.GetWaitingPiggyBankExperience());
    }

    [Fact]
    public void Pause_overrides_slow_motion_and_restores_it_afterwards()
    {
        ActiveBoosters.SlowMotionSeconds = 5;
        BattleManager battle = TestBattle.Begin();
        battle.SlowMotion.Start();
        Assert.Equal(SlowMotion.TimeScale, GameSpeed.Current);
        PausePopup.PauseBattle();
        float fuel = battle.SlowMotion.FuelSeconds;
        Run(2);
        Assert.Equal((0, fuel, true), (GameSpeed.Current, battle.SlowMotion.FuelSeconds, CurrentBattle.IsPaused));
        PausePopup.Instance.ClickResume();
        Assert.Equal(SlowMotion.TimeScale, GameSpeed.Current);
        Run(SlowMotion.BurstSeconds + 0.1f);
        Assert.Equal((1, false), (GameSpeed.Current, battle.SlowMotion.IsActive));
        battle.SlowMotion.Start();
        PausePopup.PauseBattle();
        battle.Hud!.SpeedUpAndHideBoosters();
        Assert.Equal(0, GameSpeed.Current);
    }

    /// <summary>Otherwise, the next battle would stand still.</summary>
    [Fact]
    public void Battle_that_is_left_while_time_is_slow_or_stopped_does_not_slow_down_what_follows()
    {
        (string Cause, string Scene, Action Begin)[] cases =
        [
            ("slow motion", "Campaign", static () => BattleManager.Instance.SlowMotion.Start()),
            ("a lost ship", "Campaign", static () => PlayerShip.Instance.Die(true)),
            ("the last kill", "Campaign", static () => LastKillEffect.Play(isBoss: false)),
            ("a wheel", "Endless", static () => EndlessWheelPopup.Show(null)),
            ("skill cards", "UniverseX", static () => UniverseXRunState.IsPausedForCards = true),
            ("a boss rush that waits for the player", "BossRush", static () => Run(3)),
        ];
        Assert.All(
            cases,
            static slowed =>
            {
                TestProfile.CreatePlayer();
                ActiveBoosters.SlowMotionSeconds = 5;
                BossRushState.ShouldWaitForClick = true;
                TestBattle.Begin(scene: slowed.Scene);
                slowed.Begin();
                Assert.True(GameSpeed.Current < 1);
                PopupManager.Instance.HideAllPopups();
                Scenes.Load("Home");
                Run(1);
                Assert.Equal(1, GameSpeed.Current);
            }
        );
    }

    [Fact]
    public void Leaving_a_trial_flight_returns_to_the_tried_ship_in_the_hangar()
    {
        CurrentTrial.Ship = 5;
        TestBattle.Begin(0);
        PausePopup.PauseBattle();
        PausePopup.Instance.ClickLeave();
        Run(1);
        Assert.Equal(("Hangar", "5"), (Scenes.ActiveName, $"{HangarScreen.Instance!.SelectedShip}"));
    }

    [Fact]
    public void Further_clicks_after_leaving_a_battle_open_no_second_confirmation()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 5);
        TestBattle.Begin(5);
        PausePopup.PauseBattle();
        PausePopup.Instance.ClickLeave();
        ConfirmPopup.Instance.ClickYes();
        for (int frame = 0; frame < 60; frame++)
        {
            if (PausePopup.HasInstance)
            {
                PausePopup.Instance.LeaveButton.Click();
                PausePopup.Instance.QuitGameButton.Click();
            }
            World.RunFrame();
        }
        Assert.Equal((false, false), (BattleManager.HasInstance, ConfirmPopup.HasInstance));
    }

    [Fact]
    public void Won_trial_flight_shows_no_result_whatever_difficulty_was_selected_last()
    {
        CurrentBattle.CampaignDifficulty = Difficulties.Hard;
        BattleManager battle = TestBattle.Begin(0);
        battle.RecordWinAndShowResult();
        Assert.Equal((false, 0), (Screen.VictoryPanel!.IsActiveSelf, ProtectedData.Get(SaveKeys.LevelStars + 0, 0)));
    }

    [Fact]
    public void Endless_run_after_a_trial_flight_still_offers_revives()
    {
        TestBattle.Begin(0, "Endless").Lives.Remaining = 0;
        TestBattle.LoseShip();
        Assert.Equal((true, false), (Screen.RevivePanel!.IsActiveSelf, Screen.Shows(s => s.EndlessResultPanel)));
    }

    [Fact]
    public void Back_key_saves_an_endless_run_unless_its_stage_is_already_won()
    {
        BattleManager battle = TestBattle.Begin(scene: "Endless");
        Run(3);
        ((IBackStep)Screen.Pause!).GoBack();
        Assert.Equal((true, true), (CurrentBattle.IsPaused, SavedEndlessRun.Exists));
        ((IBackStep)Screen.Pause!).GoBack();
        SavedEndlessRun.Exists = false;
        battle.EndlessResult.EndStage();
        ((IBackStep)Screen.Pause!).GoBack();
        Assert.False(SavedEndlessRun.Exists);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void Resumed_endless_run_keeps_the_ship_with_its_power_and_the_score(int ship)
    {
        BattleManager battle = TestBattle.Begin(scene: "Endless");
        Run(3);
        PlayerShip.Instance.ChangeShipAndSetPower(ship, 5);
        Screen.Score!.AddPoints(700);
        int score = Screen.Score.Points;
        EndlessRun.Save(battle);
        Scenes.Load("Endless");
        Run(1.5f);
        Assert.Equal(
            (ship, 5, score),
            (PlayerShip.Instance.GetCurrentShipNumber(), PlayerShip.Instance.GetWeaponPower(), Screen.Score!.Points)
        );
    }

    /// <summary>Plays a tournament while the endless run is suspended, and a new run after it.</summary>
    [Theory]
    [InlineData(false, 10)]
    [InlineData(true, 10)]
    [InlineData(true, 3)]
    public void Ship_10_gets_its_second_life_back_only_in_a_new_run(bool isSpent, int left)
    {
        const int Ship = 10;
        static bool Spent() => PlayerShip.Instance.Ship10Guard!.IsSecondLife;
        static void Fly(string scene, bool spend)
        {
            Scenes.Load(scene);
            Run(4);
            PlayerShip.Instance.ChangeShipAndSetPower(Ship, 5);
            Assert.False(Spent());
            if (spend)
                PlayerShip.Instance.Die(true);
            Assert.Equal(spend, Spent());
        }
        TestBattle.Begin(scene: "Endless");
        Fly("Endless", isSpent);
        PlayerShip.Instance.ChangeShipAndSetPower(left, 5);
        EndlessRun.Save(BattleManager.Instance);
        Fly("TournamentBattle", !isSpent);
        Scenes.Load("Endless");
        Run(4);
        Assert.Equal((left, isSpent), (PlayerShip.Instance.GetCurrentShipNumber(), Spent()));
        Fly("Endless", false);
    }

    [Theory]
    [InlineData("Endless", "SaveGameNew")]
    [InlineData("BossRush", "BRWAIT")]
    public void Closing_the_window_during_a_battle_saves_the_run(string scene, string key)
    {
        BossRushState.Level = 1;
        TestBattle.Begin(scene: scene);
        Run(3);
        Assert.Equal("", SaveData.GetString(key));
        World.Quit();
        Assert.True(SaveData.GetInt(key) == 1 || SaveData.GetString(key) != "");
    }

    [Fact]
    public void Evolve_stones_drop_only_once_the_player_has_reached_level_6()
    {
        static int WavesUntilOne(int level)
        {
            TestProfile.CreatePlayer();
            ProtectedData.Set(SaveKeys.CampaignLevel, level);
            BattleManager battle = TestBattle.Begin(level);
            GameRandom.Seed(1);
            int waves = 0;
            for (; waves < 500 && battle.Stones.State == StoneDropState.None; waves++)
            {
                LevelManager.Instance.WaveNumber = waves % 10 + 1;
                World.RunFrame();
            }
            return waves;
        }
        Assert.Equal(500, WavesUntilOne(5));
        Assert.InRange(WavesUntilOne(6), 1, 499);
    }

    /// <summary>
    /// The drop chance falls far below the last level that the player's stars unlock at a difficulty. This must not
    /// cancel the promised bonus.
    /// </summary>
    [Theory]
    [InlineData(60, 59, 180)]
    [InlineData(60, 30, 150)]
    [InlineData(100, 70, 300)]
    public void Harder_difficulty_raises_the_evolve_stone_chance_by_the_promised_percentage(
        int reached,
        int level,
        int stars
    )
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, reached);
        BattleManager battle = TestBattle.Begin(level);
        battle.Stones.LevelStars = stars;
        float[] chances =
        [
            .. Enumerable
                .Range(Difficulties.Normal, Difficulties.Count)
                .Where(difficulty => stars >= StarRequirement.GetRequiredStars(level, difficulty))
                .Select(difficulty =>
                {
                    CurrentBattle.CampaignDifficulty = difficulty;
                    return Enumerable.Range(1, 10).Sum(wave => battle.Stones.CountRollAndGetChance(battle.Mode, wave));
                }),
        ];
        Assert.True(chances.Length > 1);
        for (int harder = Difficulties.Hard; harder <= chances.Length; harder++)
            Assert.True(
                chances[harder - 1] / chances[harder - 2]
                    > (100f + EvolveStoneDrops.GetBonusPercent(harder))
                        / (100 + EvolveStoneDrops.GetBonusPercent(harder - 1))
                        - 0.001f,
                string.Join(' ', chances)
            );
    }

    [Fact]
    public void Tournament_lives_do_not_overwrite_those_of_a_suspended_endless_run()
    {
        BattleManager battle = TestBattle.Begin(5);
        SavedEndlessRun.Lives = 3;
        battle.Mode = Array.Find(BattleMode.All, static mode => mode.Id == BattleModeId.Tournament)!;
        battle.Lives.ShowAndSave();
        Assert.Equal(3, SavedEndlessRun.Lives);
    }

    [Theory]
    [InlineData("Campaign", Difficulties.Normal)]
    [InlineData("Campaign", Difficulties.Hard)]
    [InlineData("BossCampaign", Difficulties.Hard)]
    public void Replay_of_a_lost_battle_keeps_its_difficulty(string scene, int difficulty)
    {
        bool isBoss = scene == "BossCampaign";
        TypicalPlayers.SetUpPlayer(40);
        CurrentBattle.CampaignDifficulty = isBoss ? Difficulties.Normal : difficulty;
        CurrentBattle.BossDifficulty = isBoss ? difficulty : Difficulties.Normal;
        BattleManager battle = TestBattle.Begin(BossRecord.LevelsPerBoss, scene);
        battle.EndLostBattle();
        Run(3);
        ResultButtons.Replay();
        Run(1);
        Assert.Equal(difficulty, isBoss ? CurrentBattle.BossDifficulty : CurrentBattle.CampaignDifficulty);
    }
}
