using Vantorix.Desktop;

namespace Vantorix.Tests;

public class BattleEndTests
{
    static UIGameplay Screen => UIGameplay.instance!;

    static int Gold => DecodeData.Get(SaveKeys.GOLD, 0);

    static void Lose()
    {
        Player.Instance.ClearInvulStatus();
        Player.Instance.Die(true);
        // Wait until the ship's death has been shown and the revive offer accepts clicks.
        TestShip.Run(1.9f);
    }

    [Fact]
    public void Defeat_screen_tells_how_close_the_player_was_to_winning()
    {
        GameManager battle = TestBattle.Begin(5);
        Assert.Contains(
            "2 waves",
            battle.Mode.DefeatRemark(LevelManager.Instance.waveLength - 2),
            StringComparison.Ordinal
        );
        Assert.Null(battle.Mode.DefeatRemark(1));
        MGBossController boss = new TinyBoss([1]).Boss;
        Assert.Null(BattleMode.Campaign.DefeatRemark(9));
        boss.hp = 0.12f * boss.maxHp;
        Assert.Contains("12%", BattleMode.Campaign.DefeatRemark(9), StringComparison.Ordinal);
        ItemManager.stageMiniSelect = 3;
        Assert.Contains("12%", BattleMode.MiniBosses.DefeatRemark(2), StringComparison.Ordinal);
        Assert.Null(BattleMode.MiniBosses.DefeatRemark(1));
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
        DecodeData.Set(SaveKeys.LEVEL, 20);
        DecodeData.Set(SaveKeys.GOLD, gold);
        for (int defeat = 0; defeat < defeats; defeat++)
            LevelDifficultController.Lose();
        RetryHelp? found = RetryHelp.Find(level);
        Assert.Equal((ship, price), (found?.Ship ?? 0, found?.Gold ?? 0));
        GameManager.difficultLevelCampaign = 1;
        Assert.Equal(priceWhenHard, found?.Gold ?? 0);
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
        TestBattle.Begin(
            20,
            before: () =>
            {
                LoadoutBoosters.RecordedShip = chosen;
                ItemManager.startShip = lent == 0 ? chosen - 1 : 0;
                ItemManager.retryShip = lent;
                DecodeData.Set(SaveKeys.LEVEL, 20);
                DecodeData.Set(SaveKeys.GOLD, 60_000);
                DecodeData.Set(SaveKeys.POWER_UP_SHIP2 + 1, power);
                DecodeData.Set(SaveKeys.LIMIT_POWER2 + 1, GameNumbers.LIMIT_POWER);
            }
        );
        for (int ship = 0; ship < 5 && !Screen.dialogLose!.ActiveSelf; ship++)
        {
            Lose();
            TestShip.Run(ItemManager.time_save_me_count + 0.5f);
        }
        string remark = Screen.dialogLose!.GetInChildren<BattleResult>()!.remark.Value;
        Assert.True(advice == "" ? remark == "" : remark.Contains(advice, StringComparison.Ordinal), remark);
        if (!advice.StartsWith("You can upgrade", StringComparison.Ordinal))
            return;
        // The hangar opens on the ship to upgrade, even though the player could afford another one.
        TestShip.Run(2);
        Screen.ClickUpgrade();
        TestShip.Run(3);
        Assert.Equal(chosen, HangarScreen.instance!.index);
    }

    /// <summary>Where a loadout opens first, the price is shown there instead.</summary>
    [Theory]
    [InlineData("Level", 0)]
    [InlineData("EndLess", 0)]
    [InlineData("BossCampaign", 5)]
    [InlineData("MiniBossMode", 5)]
    public void Retry_button_shows_the_energy_that_a_click_costs_at_once(string scene, int takes)
    {
        TestBattle
            .Begin(
                20,
                scene,
                static () =>
                {
                    TypicalPlayers.SetUpPlayer(60);
                    GameManager.levelScene = 20;
                    GameManager.difficultLevelBoss = 1;
                    ItemManager.stageMiniSelect = 1;
                }
            )
            .ShowLose();
        TestShip.Run(3);
        Text cost = Screen.btnReplayLose!.Transform.Find("Energy/Cost")!.GameObject.Get<Text>()!;
        int before = ItemManager.GetPVPEnergy();
        Assert.Equal(takes > 0 ? $"{takes}" : "", cost.GameObject.Active ? cost.Value : "");
        Screen.btnReplayLose.Click();
        TestShip.Run(0.5f);
        Assert.Equal(takes, before - ItemManager.GetPVPEnergy());
    }

    [Fact]
    public void Revives_are_offered_until_none_is_left_and_the_defeat_pays_gold_only_once()
    {
        GameManager battle = TestBattle.Begin();
        int gold = Gold;
        for (int offer = 1; offer <= 2; offer++)
        {
            Lose();
            Assert.Equal(
                (offer, true, GameManager.State.GameOver),
                (GameManager.countSave, Screen.dialogSaveMe!.ActiveSelf, GameManager.state)
            );
            Screen.ClickReviveFree();
            TestShip.Run(0.1f);
            Assert.Equal((GameManager.State.Playing, false), (GameManager.state, Player.Instance.isDead));
        }
        LevelManager.Instance.countWave = 4;
        Lose();
        Assert.Equal((false, true), (Screen.dialogSaveMe!.ActiveSelf, Screen.dialogLose!.ActiveSelf));
        int paid = Gold - gold;
        Assert.True(paid > 0 && paid == GameManager.goldMake, $"paid {paid}, shown {GameManager.goldMake}");
        battle.ShowLose();
        TestShip.Run(1);
        Assert.Equal(paid, Gold - gold);
    }

    [Fact]
    public void Sound_effects_are_muted_behind_the_revive_offer_and_after_every_kind_of_battle_end()
    {
        static int Heard()
        {
            int before = Audio.VoicesPlaying;
            SoundManager.Instance.PlaySoundFx("boss-leap");
            return Audio.VoicesPlaying - before;
        }
        TestBattle.Begin();
        Assert.Equal(1, Heard());
        Lose();
        Assert.Equal(0, Heard());
        Screen.ClickReviveFree();
        Assert.Equal(1, Heard());
        Lose();
        TestShip.Run(ItemManager.time_save_me_count + 0.5f);
        Assert.Equal(0, Heard());
        TestBattle.Begin(scene: "BossWorldPlay").OutOfTime();
        Assert.Equal(1, Heard());
        TestShip.Run(6);
        Assert.Equal(0, Heard());
        TestBattle.Begin().ShowWin();
        Assert.Equal(0, Heard());
    }

    /// <summary>In a level, the boss already exists but waits for its wave, so it does not react to the ship.</summary>
    [Theory]
    [InlineData("BossCampaign", true)]
    [InlineData("Level", false)]
    public void Boss_laughs_at_a_destroyed_ship_only_while_it_is_being_fought(string scene, bool isFought)
    {
        TestBattle.Begin(8, scene);
        Assert.NotEmpty(MGBossController.instances);
        Lose();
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
        ItemInGamePlay.Instance.InviClick();
        if (isWon)
            GameManager.Instance.Win();
        HashSet<string> heard = [];
        Audio.Listener = (clip, _, _) => heard.Add(clip);
        while (ItemManager.isInvi)
        {
            World.Tick();
            Audio.Mix(new float[2]);
        }
        Audio.Listener = null;
        Assert.Equal(!isWon, heard.Contains("shield-off"));
    }

    [Fact]
    public void Revive_offer_is_declined_when_its_countdown_runs_out()
    {
        TestBattle.Begin();
        Lose();
        TestShip.Run(ItemManager.time_save_me_count + 0.5f);
        Assert.True(Screen.dialogLose!.ActiveSelf);
    }

    /// <summary>
    /// Only players who have started the level five times get a recommendation. It takes precedence over the free
    /// booster, which is due from the fifth loss on.
    /// </summary>
    [Fact]
    public void Seventh_loss_in_a_row_recommends_a_better_ship()
    {
        TestBattle.Begin(15, before: static () => DecodeData.Set(SaveKeys.LEVEL, 15));
        ItemManager.countLoseCampaign = 6;
        for (int start = 1; start <= 5; start++)
            ShipRecommender.GetRecommendShipOnStart(15, 0);
        for (int loss = 1; loss <= 6; loss++)
            Assert.Equal(ShipRecommender.None, ShipRecommender.GetRecommendShip(15, 0, false));
        GameManager.Instance.ShowLose();
        TestShip.Run(4);
        Screen.dialogLose!.GetInChildren<BattleResult>()!.btnExtra.Click();
        World.Tick();
        Assert.Equal(UIUpgradeShip.NameOf(4, 0), UIShipRecommend.Instance.txtName.Value);
    }

    [Fact]
    public void First_win_unlocks_the_next_level_and_each_difficulty_adds_a_star()
    {
        int Stars() => DecodeData.Get(SaveKeys.PASS_CAMPAIGN + 12, 0);
        void Win(int difficulty)
        {
            GameManager.levelScene = 12;
            GameManager.difficultLevelCampaign = difficulty;
            Scenes.Load("Level");
            TestShip.Run(1.8f);
            GameManager.Instance.Win();
        }
        TestBattle.Begin(
            12,
            before: static () =>
            {
                DecodeData.Set(SaveKeys.LEVEL, 12);
                MGEncryptedData.SetInt("TotalTurn0", 5);
            }
        );
        Win(0);
        Assert.Equal(
            (13, 1, 1, 0),
            (
                DecodeData.Get(SaveKeys.LEVEL),
                Stars(),
                MGEncryptedData.GetInt("WinBoss120"),
                MGEncryptedData.GetInt("TotalTurn0")
            )
        );
        int first = GameManager.goldMake;
        Win(0);
        Assert.Equal(1, Stars());
        Assert.True(GameManager.goldMake < first, "a replay must pay less gold");
        Assert.Single(UpdateProfileBehaviour.instance.Recent, static line => line.m == "PlayCampaign");
        Win(1);
        Win(2);
        Assert.Equal((3, 13), (Stars(), DecodeData.Get(SaveKeys.LEVEL)));
    }

    /// <summary>The text of the extra offer must not overlap its title either.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Tallest_result_panel_overlaps_neither_the_wallet_nor_the_gold_below(bool isWon)
    {
        const float WalletEnd = 563;
        const float GoldBegins = -426;
        TestBattle.Begin(12, before: static () => DecodeData.Set(SaveKeys.LEVEL, 12));
        ItemManager.isActivePilot = true;
        Screen.foundInBattle.Add(TypeRewardAll.CRYSTAL);
        if (isWon)
            GameManager.Instance.Win();
        else
            GameManager.Instance.ShowLose();
        TestShip.Run(6);
        BattleResult result = (isWon ? Screen.dialogWin : Screen.dialogLose)!.GetInChildren<BattleResult>()!;
        UIRect panel = result.panel;
        UIRect extra = result.btnExtra.Get<UIRect>()!;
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
            extra.Transform.Find("Words")!.GameObject.Get<UIRect>()!.WorldBounds.Overlaps(result.title.Rect.WorldBounds)
        );
    }

    [Theory]
    [InlineData("Level")]
    [InlineData("BossCampaign")]
    public void Defeat_screen_shows_the_star_that_was_won_earlier(string scene)
    {
        TestBattle.Begin(
            12,
            scene,
            before: static () =>
            {
                DecodeData.Set(SaveKeys.LEVEL, 20);
                DecodeData.Set(SaveKeys.PASS_CAMPAIGN + 12, 1);
                MGEncryptedData.SetInt("StarBoss12", 1);
            }
        );
        GameManager.Instance.ShowLose();
        TestShip.Run(1);
        Assert.Equal(
            [1, 0, 0],
            Screen
                .dialogLose!.GetInChildren<BattleResult>()!
                .stars.Select(static star => star.Transform.Child(0).LocalScale.X)
        );
    }

    [Theory]
    [InlineData("Level", "battle_home")]
    [InlineData("LevelEvent", "match_back")]
    public void Exit_button_of_a_result_is_called_Home_only_where_it_leads_home(string scene, string key)
    {
        TestBattle.Begin(12, scene: scene, before: static () => DecodeData.Set(SaveKeys.LEVEL, 12));
        GameManager.Instance.ShowLose();
        TestShip.Run(1);
        Assert.Equal(key, Screen.dialogLose!.GetInChildren<BattleResult>()!.btnHome.GetInChildren<Text>()!.Key);
    }

    [Fact]
    public void Description_of_a_new_booster_on_the_result_is_large_enough_to_read_in_Vietnamese()
    {
        ITextBackend before = Text.Backend;
        Text.Backend = new Fonts(static _ => default);
        try
        {
            TestBattle.Begin(8, before: static () => DecodeData.Set(SaveKeys.LEVEL, 8));
            LocalizationManager.Instance.ChangeLanguage(LanguageSetting.Vietnamese);
            GameManager.Instance.Win();
            TestShip.Run(1);
            Text remark = Screen.dialogWin!.GetInChildren<BattleResult>()!.remark;
            Assert.Contains(ItemInfo.Of(TypeRewardAll.ITEM_SUPER).About, remark.Value, StringComparison.Ordinal);
            Assert.InRange(remark.ShownSize, 20, remark.FontSize);
        }
        finally
        {
            Text.Backend = before;
            LocalizationManager.Instance.ChangeLanguage(LanguageSetting.English);
        }
    }

    [Fact]
    public void Gold_of_a_victory_is_doubled_at_once_and_not_paid_again_with_the_result()
    {
        TestBattle.Begin(12, before: static () => DecodeData.Set(SaveKeys.LEVEL, 12));
        int gold = Gold;
        GameManager.Instance.Win();
        int paid = Gold - gold;
        TestShip.Run(4);
        Assert.True(GameManager.goldMake > 0);
        Assert.Equal((2 * GameManager.goldMake, paid), (paid, Gold - gold));
    }

    /// <summary>
    /// Large rewards are not doubled. Without bonuses, both of these are small enough, also when an old level is
    /// replayed for another star.
    /// </summary>
    [Theory]
    [InlineData(36, 36, 0)]
    [InlineData(24, 150, 1)]
    public void Every_gold_bonus_increases_the_total_payout(int level, int reached, int difficulty)
    {
        int Paid(Action own)
        {
            TestBattle.Begin(
                level,
                before: () =>
                {
                    DecodeData.Set(SaveKeys.LEVEL, reached);
                    GameManager.difficultLevelCampaign = difficulty;
                    own();
                    DecodeData.Set(SaveKeys.PASS_CAMPAIGN + level, GameManager.difficultLevelCampaign);
                }
            );
            int gold = Gold;
            GameManager.Instance.Win();
            return Gold - gold;
        }
        int plain = Paid(static () => { });
        Assert.Equal(2 * plain, Paid(static () => GameManager.IsGoldDoubled = true));
        Action[] others =
        [
            static () => ClientSubscriptionManager.Start(SubscriptionState.GoldenSubscription, new()),
            static () => ItemManager.AddVipPoints(ItemManager.PointsForVipLevel(4)),
            static () => PilotManager.Instance.pilotIndex[(int)PilotSkill.INCREASE_GOLD_RECEIVE] = 10,
            static () => GameManager.difficultLevelCampaign = 2,
        ];
        Assert.All(others, own => Assert.True(Paid(own) > plain));
    }

    [Theory]
    [InlineData(0, UserSkill.EXPERT_2)]
    [InlineData(2, UserSkill.NORMAL)]
    [InlineData(8, UserSkill.NOVICE_2)]
    public void Losses_before_the_first_win_of_a_level_determine_the_estimated_player_skill(int losses, UserSkill skill)
    {
        const int First = 13;
        const int Last = 17;
        GameManager battle = TestBattle.Begin(First, before: static () => DecodeData.Set(SaveKeys.LEVEL, First));
        ItemManager.countGoHome = 0;
        ItemManager.ApplyRemoteConfig();
        for (GameManager.levelScene = First; GameManager.levelScene <= Last; GameManager.levelScene++)
        {
            for (int lost = 0; lost < losses; lost++)
                battle.LoseLevel();
            battle.WinLevel();
            battle.LoseLevel();
        }
        Assert.Equal(losses, ItemManager.GetFirstWinLevel(Last));
        Assert.Equal(skill, ItemManager.GetUserSkillLevel(Last + 1));
    }

    [Fact]
    public void Last_campaign_level_pays_the_first_win_only_once()
    {
        GameManager battle = TestBattle.Begin(
            GameNumbers.MAX_LEVEL,
            before: static () => DecodeData.Set(SaveKeys.LEVEL, GameNumbers.MAX_LEVEL)
        );
        battle.WinLevel();
        int first = GameManager.goldMake;
        battle.WinLevel();
        Assert.Equal(
            (1, GameNumbers.MAX_LEVEL),
            (DecodeData.Get(SaveKeys.PASS_CAMPAIGN + GameNumbers.MAX_LEVEL, 0), DecodeData.Get(SaveKeys.LEVEL))
        );
        Assert.True(GameManager.goldMake < first, "a replay must pay less gold");
    }

    [Fact]
    public void Beating_an_old_boss_again_keeps_the_later_bosses_unlocked()
    {
        TestBattle.Begin(
            8,
            before: static () =>
            {
                DecodeData.Set(SaveKeys.LEVEL, 41);
                DecodeData.Set(SaveKeys.PASS_CAMPAIGN + 8, 1);
                DecodeData.Set(SaveKeys.LEVEL_BOSS, 40);
                MGEncryptedData.SetInt("LevelBossCheck_v2", 1);
            }
        );
        GameManager.Instance.Win();
        Assert.True(BossRecord.IsDiscovered(10));
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void Boss_counts_as_seen_after_a_defeat_only_if_its_wave_was_reached(int wavesBefore, bool isSeen)
    {
        GameManager battle = TestBattle.Begin(8, before: static () => DecodeData.Set(SaveKeys.LEVEL, 8));
        LevelManager.Instance.countWave = LevelManager.Instance.waveLength - wavesBefore;
        battle.LoseLevel();
        Assert.Equal(isSeen, BossRecord.IsDiscovered(2));
    }

    [Fact]
    public void Boss_that_dies_while_the_ship_is_lost_counts_as_beaten_after_the_revive()
    {
        TestBattle.Begin(8, "BossCampaign");
        TestShip.Run(8);
        Lose();
        Assert.NotEmpty(CampaignBoss.linkedBosses);
        foreach (CampaignBoss boss in CampaignBoss.linkedBosses.ToArray())
            boss.GameObject.SetActive(false);
        Screen.ClickReviveFree();
        TestShip.Run(6);
        Assert.True(Screen.dialogWin!.ActiveSelf);
    }

    /// <summary>The boss no longer exists by then, so the result cannot show its remaining health.</summary>
    [Fact]
    public void Defeat_screen_is_complete_even_if_the_boss_dies_during_the_last_revive_offer()
    {
        TestBattle.Begin(8, "BossCampaign");
        TestShip.Run(8);
        Lose();
        MGBossController.instances.ToList().ForEach(static boss => boss.ForceKill());
        TestShip.Run(ItemManager.time_save_me_count + 3);
        Assert.NotEqual("", Screen.dialogLose!.GetInChildren<BattleResult>()!.time.Value);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Ship_takes_no_damage_after_the_end_of_the_battle(bool byClock)
    {
        GameManager battle = TestBattle.Begin();
        if (byClock)
            battle.OutOfTime();
        else
            battle.OnFieldCleared();
        for (int tick = 0; tick < 600; tick++)
        {
            World.Tick();
            Player.Instance.ClearInvulStatus();
            Player.Instance.TakeHit(null, 1);
            battle.OnShipLost();
        }
        Assert.Equal((false, GameManager.State.Win), (Player.Instance.isDead, GameManager.state));
        Assert.NotEqual(BattleOutcome.None, battle.Outcome);
    }

    [Theory]
    [InlineData(0.2f)] // before the result shows its buttons
    [InlineData(2f)]
    public void Back_key_leads_home_from_the_defeat_screen(float after)
    {
        TestBattle.Begin();
        Lose();
        ((IBackStep)Screen).GoBack();
        TestShip.Run(after);
        Assert.Equal((true, "Level"), (Screen.dialogLose!.ActiveSelf, Scenes.Active));
        ((IBackStep)Screen).GoBack();
        TestShip.Run(2);
        Assert.Equal("Home", Scenes.Active);
    }

    /// <summary>
    /// Otherwise, the following battles would be tutorials as well, and the back key would stop working on all screens.
    /// </summary>
    [Fact]
    public void Back_key_ends_the_tutorial_battle_in_the_same_way_as_its_button()
    {
        GameManager battle = TestBattle.Begin(before: static () => GameContext.Instance.isTutorial = true);
        battle.ShowWin();
        TestShip.Run(2);
        EventBackButton.Instance.HandlerClick();
        TestShip.Run(1);
        Assert.Equal(
            (false, "ChoseLevel", 2),
            (GameContext.Instance.isTutorial, Scenes.Active, DecodeData.Get(SaveKeys.LEVEL))
        );
    }

    [Fact]
    public void Pause_and_back_key_do_not_reduce_the_gold_of_a_won_endless_stage()
    {
        Assert.Equal(Earned(after: 3), Earned(after: 0.2f));

        static int Earned(float after)
        {
            GameManager battle = TestBattle.Begin(scene: "EndLess");
            TestShip.Run(7);
            LevelManager.Instance.countWave = 30;
            int before = Gold;
            battle.ShowEndLessStageWin();
            TestShip.Run(after);
            Screen.ClickPause();
            ((IBackStep)Screen).GoBack();
            for (int moment = 0; moment < 50 && Scenes.Active != "Home"; moment++)
                TestShip.Run(0.1f);
            Assert.Equal("Home", Scenes.Active);
            return Gold - before;
        }
    }

    [Fact]
    public void Top_bar_includes_the_prize_of_an_endless_stage_only_after_it_is_claimed()
    {
        GameManager battle = TestBattle.Begin(scene: "EndLess");
        TestShip.Run(3);
        string before = Wallet.Instance.txtGold!.Value;
        battle.ShowEndLessStageWin();
        TestShip.Run(4);
        Assert.Equal(before, Wallet.Instance.txtGold.Value);
        UIRewardAll.instance.ClickClaim();
        TestShip.Run(3);
        Assert.Equal(Localizer.Number(Gold), Wallet.Instance.txtGold.Value);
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
        TestBattle.Begin(
            5,
            before: static () =>
            {
                for (int ship = 1; ship <= Ships.AlwaysOwned; ship++)
                    Ships.Own(ship);
                DecodeData.Set(SaveKeys.LEVEL, 8);
                DecodeData.Set(SaveKeys.GOLD, 1_000);
                DecodeData.Set(SaveKeys.POWER_UP_SHIP2 + 1, 3);
            }
        );
        GameManager.Instance.Win();
        TestShip.Run(5);
        UIRewardAll.instance.Show(new RewardList().Grant(TypeRewardAll.GOLD, gift, TransactionSource.None));
        TestShip.Run(3);
        UIRewardAll.instance.ClickClaim();
        TestShip.Run(1);
        Assert.Equal(
            calls,
            Screen.dialogWin!.GetInChildren<BattleResult>()!.btnHangar.Transform.Find("Notice")!.GameObject.ActiveSelf
        );
        if (offered == 0)
        {
            Screen.ClickUpgrade();
        }
        else
        {
            UIShipRecommend.Instance.ShowNew(offered);
            TestShip.Run(1);
            UIShipRecommend.Instance.ClickGetNow();
        }
        TestShip.Run(3);
        Assert.Equal(shown, HangarScreen.instance!.index);
    }

    [Fact]
    public void Back_key_closes_a_gift_popup_before_it_leads_home()
    {
        TestBattle.Begin();
        GameManager.Instance.Win();
        TestShip.Run(3);
        Screen.frozenGift!.ShowFor(10);
        TestShip.Run(0.5f);
        ((IBackStep)Screen).GoBack();
        TestShip.Run(1);
        Assert.Equal((false, "Level"), (Screen.frozenGift.IsActiveAndEnabled, Scenes.Active));
        ((IBackStep)Screen).GoBack();
        TestShip.Run(1);
        Assert.Equal("Home", Scenes.Active);
    }

    [Fact]
    public void Back_key_closes_the_rating_dialog_without_leaving_the_result()
    {
        TestBattle.Begin();
        GameManager.Instance.Win();
        TestShip.Run(2);
        int answers = 0;
        DialogRateGame.Instance.Show(() => answers++);
        TestShip.Run(0.5f);
        ((IBackStep)Screen).GoBack();
        TestShip.Run(0.1f);
        ((IBackStep)Screen).GoBack();
        TestShip.Run(1);
        Assert.Equal((1, "Level"), (answers, Scenes.Active));
    }

    /// <summary>
    /// The next scene is already loading by then. A loadout or gift popup opened by another click would stay on top of
    /// it.
    /// </summary>
    [Fact]
    public void Result_buttons_cannot_be_clicked_while_the_rating_dialog_closes()
    {
        TestBattle.Begin(4);
        GameManager.Instance.Win();
        TestShip.Run(4);
        ItemManager.statusFirstGame = true;
        Screen.btnNext!.Click();
        TestShip.Run(0.5f);
        Assert.True(DialogRateGame.hasInstance);
        DialogRateGame.Instance.ClickClose();
        TestShip.Run(0.05f);
        Assert.DoesNotContain(
            GameObject.FindAll<Button>(),
            static button => button.Transform.IsBelow(Screen.Transform) && button.CanBeClicked(0)
        );
        TestShip.Run(1);
        Assert.Equal(("ChoseLevel", true), (Scenes.Active, PopupManager.IsScreenFree));
    }

    [Theory]
    [InlineData("lost")]
    [InlineData("won")]
    [InlineData("left")]
    public void Booster_chosen_for_a_battle_is_used_up_however_the_battle_ends(string way)
    {
        LoadoutBooster slow = LoadoutBoosters.All[^1];
        TestBattle.Begin(
            12,
            before: () =>
            {
                Rewards.Grant(slow.Stock, 2, TransactionSource.None, null);
                Assert.True(slow.TryTake(0));
            }
        );
        Assert.True(GameManager.Instance.timeFuel > 0);
        if (way == "lost")
            GameManager.Instance.ShowLose();
        else if (way == "won")
            GameManager.Instance.Win();
        WaitScene.LoadScene("Home");
        TestShip.Run(0.5f);
        Assert.Equal((false, 1), (slow.IsChosen(), slow.Owned));
        slow.Refund();
        Assert.Equal(1, slow.Owned);
    }

    [Fact]
    public void Lost_battle_leaves_no_state_behind_for_the_next_one()
    {
        TestBattle.Begin();
        Lose();
        Assert.True(SkarvelTimer.IsPaused);
        Scenes.Load("Home");
        TestShip.Run(0.1f);
        Assert.Equal(
            (false, GameManager.State.StartGame, 0),
            (SkarvelTimer.IsPaused, GameManager.state, WaveTracker.Count)
        );
    }

    [Fact]
    public void Enemy_bullets_move_normally_in_the_battle_after_a_defeat()
    {
        TestBattle.Begin();
        Lose();
        TestShip.Run(ItemManager.time_save_me_count + 2f);
        Scenes.Load("Level");
        TestShip.Run(1.8f);
        GameObject gun = new("Gun", active: false);
        SkarvelLinearShot shot = gun.Add<SkarvelLinearShot>();
        shot._BulletTemplate = "orb@red";
        shot._BulletNum = 1;
        shot._BulletSpeed = 3;
        shot._Angle = 90;
        gun.SetActive(true);
        shot.Shot();
        TestShip.Run(1);
        Assert.InRange(PatternField.Bullets[0].Position.Length(), 2, 4);
    }

    [Fact]
    public void Defeat_in_the_first_wave_never_costs_gold()
    {
        TestBattle.Begin();
        int gold = Gold;
        LevelManager.Instance.countWave = 0;
        GameManager.Instance.ShowLose();
        Assert.Equal((gold, 0), (Gold, GameManager.goldMake));
    }

    [Fact]
    public void Flight_time_is_converted_into_experience_only_once()
    {
        GameManager battle = TestBattle.Begin();
        battle.playTime = 95;
        battle.timeShipPlay[ShipIndex.Ship3] = 40;
        battle.SetExpByTimePlay();
        int earned = ItemManager.GetPiggyEXPEarned();
        battle.SetExpByTimePlay();
        Assert.True(earned > 0);
        Assert.Equal(earned, ItemManager.GetPiggyEXPEarned());
    }

    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    public void Battle_subscription_adds_its_full_share_of_experience_however_much_was_earned(int ships)
    {
        int Earned(bool isSubscribed)
        {
            GameManager battle = TestBattle.Begin(6, before: static () => DecodeData.Set(SaveKeys.LEVEL, 6));
            if (isSubscribed)
                ClientSubscriptionManager.Start(SubscriptionState.BattleSubscription, new RewardList());
            LevelManager.Instance.countWave = 10;
            Array.Fill(battle.timeShipPlay, 300, 0, ships);
            int before = ItemManager.GetPiggyEXPEarned();
            battle.SetExpByTimePlay();
            return ItemManager.GetPiggyEXPEarned() - before;
        }
        int usual = Earned(false);
        Assert.Equal(usual + usual * ClientSubscriptionManager.ExperienceBonusPercent / 100, Earned(true));
    }

    /// <summary>
    /// The boss stays alive behind the loadout, and its helpers are destroyed when the next battle loads.
    /// </summary>
    [Fact]
    public void Leftover_boss_and_its_helpers_do_not_use_up_a_booster_of_the_next_battle()
    {
        const int LongestWait = 10;
        GameManager battle = TestBattle.Begin(12);
        GameObject boss = Templates.Create("Bosses/B05");
        battle.ShowLose();
        ItemManager.powerUp = true;
        TestShip.Run(LongestWait);
        boss.Add<MGSpawnWorms>().Spawn();
        Scenes.Load("Level");
        TestShip.Run(0.5f);
        Assert.True(ItemManager.powerUp);
    }

    [Fact]
    public void Pilots_gain_experience_from_a_lost_battle_too()
    {
        const int Pilot = 4;
        GameManager battle = TestBattle.Begin(12, before: static () => DecodeData.Set(SaveKeys.LEVEL, 12));
        PilotManager.SetPilotUsing(Pilot);
        ItemManager.isActivePilot = true;
        battle.playTime = 200;
        LevelManager.Instance.countWave = 5;
        battle.ShowLose();
        Assert.Equal("6/30", PilotManager.GetProgressText(Pilot));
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
        GameManager battle = TestBattle.Begin(before: static () =>
        {
            DecodeData.Set(PlayMoney.BalanceKey, PlayMoney.Balance + 10000);
            InAppManager.Pay(ProductCatalog.Find("subbattle")!);
        });
        battle.playTime = 95;
        battle.EndMatch(outcome);
        int earned = ItemManager.GetPiggyEXPEarned();
        Assert.Equal((counts, counts ? 1 : 0), (earned > 0, UISpinEndgame.Waiting));
        battle.playTime = 95;
        battle.EndMatch(outcome);
        GameManager.LeaveMatch();
        Assert.Equal(earned, ItemManager.GetPiggyEXPEarned());
    }

    [Fact]
    public void Pause_overrides_slow_motion_and_restores_it_afterwards()
    {
        GameManager battle = TestBattle.Begin(before: static () => ItemManager.maxTimeFuel = 5);
        battle.ActivateSlowMotion();
        Assert.Equal(ItemManager.rate_Slow_Motion, TimeScale.Current);
        UIPause.PauseActive();
        float fuel = battle.timeFuel;
        TestShip.Run(2);
        Assert.Equal((0, fuel, true), (TimeScale.Current, battle.timeFuel, ItemManager.isPause));
        UIPause.Instance.ClickResume();
        Assert.Equal(ItemManager.rate_Slow_Motion, TimeScale.Current);
        TestShip.Run(GameManager.maxSlowMotionDur + 0.1f);
        Assert.Equal((1, false), (TimeScale.Current, battle.isSlowMotion));
        battle.ActivateSlowMotion();
        UIPause.PauseActive();
        battle.hud!.ShowBoosters(false);
        Assert.Equal(0, TimeScale.Current);
    }

    [Fact]
    public void Leaving_a_trial_flight_returns_to_the_tried_ship_in_the_hangar()
    {
        TestBattle.Begin(0, before: static () => ItemManager.shipTryNow = 5);
        UIPause.PauseActive();
        UIPause.Instance.ClickMenu();
        TestShip.Run(1);
        Assert.Equal(("Upgrade", "5"), (Scenes.Active, $"{HangarScreen.instance!.index}"));
    }

    [Fact]
    public void Further_clicks_after_leaving_a_battle_open_no_second_confirmation()
    {
        TestBattle.Begin(1);
        UIPause.PauseActive();
        UIPause.Instance.ClickMenu();
        DialogConfirm.Instance.OnClickYes();
        for (int frame = 0; frame < 60; frame++)
        {
            if (UIPause.hasInstance)
            {
                UIPause.Instance.btnMenu.Click();
                UIPause.Instance.btnQuit.Click();
            }
            World.Tick();
        }
        Assert.Equal((false, false), (GameManager.hasInstance, DialogConfirm.hasInstance));
    }

    [Fact]
    public void Won_trial_flight_shows_no_result_whatever_difficulty_was_selected_last()
    {
        GameManager battle = TestBattle.Begin(0, before: static () => GameManager.difficultLevelCampaign = 1);
        battle.ShowWin();
        Assert.Equal((false, 0), (Screen.dialogWin!.ActiveSelf, DecodeData.Get(SaveKeys.PASS_CAMPAIGN + 0, 0)));
    }

    [Fact]
    public void Endless_run_after_a_trial_flight_still_offers_revives()
    {
        TestBattle.Begin(0, "EndLess").endlessLife = 0;
        Lose();
        Assert.Equal((true, false), (Screen.dialogSaveMe!.ActiveSelf, Screen.Shows(s => s.dialogEndless)));
    }

    [Fact]
    public void Back_key_saves_an_endless_run_unless_its_stage_is_already_won()
    {
        GameManager battle = TestBattle.Begin(scene: "EndLess");
        TestShip.Run(3);
        ((IBackStep)Screen).GoBack();
        Assert.Equal((true, true), (ItemManager.isPause, SavedEndlessRun.Exists));
        ((IBackStep)Screen).GoBack();
        SavedEndlessRun.Exists = false;
        battle.ShowEndLessStageWin();
        ((IBackStep)Screen).GoBack();
        Assert.False(SavedEndlessRun.Exists);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void Resumed_endless_run_keeps_the_ship_with_its_power_and_the_score(int ship)
    {
        GameManager battle = TestBattle.Begin(scene: "EndLess");
        TestShip.Run(3);
        Player.Instance.SetShip(ship, 5);
        Screen.scoreController!.AddPoint(700);
        int score = Screen.scoreController.score;
        battle.SaveEndless();
        Scenes.Load("EndLess");
        TestShip.Run(1.5f);
        Assert.Equal(
            (ship, 5, score),
            (Player.Instance.GetTypeShip(), Player.Instance.GetPower(), Screen.scoreController!.score)
        );
    }

    /// <summary>Plays a tournament while the endless run is suspended, and a new run after it.</summary>
    [Theory]
    [InlineData(false, 9)]
    [InlineData(true, 9)]
    [InlineData(true, 2)]
    public void Ship_10_gets_its_second_life_back_only_in_a_new_run(bool isSpent, int left)
    {
        const int Ship = 9;
        static bool Spent() => Player.Instance.ship10Controller!.isSecondLife;
        static void Fly(string scene, bool spend)
        {
            Scenes.Load(scene);
            TestShip.Run(4);
            Player.Instance.SetShip(Ship, 5);
            Assert.False(Spent());
            if (spend)
                Player.Instance.Die(true);
            Assert.Equal(spend, Spent());
        }
        TestBattle.Begin(scene: "EndLess");
        Fly("EndLess", isSpent);
        Player.Instance.SetShip(left, 5);
        GameManager.Instance.SaveEndless();
        Fly("GameTournament", !isSpent);
        Scenes.Load("EndLess");
        TestShip.Run(4);
        Assert.Equal((left, isSpent), (Player.Instance.GetTypeShip(), Spent()));
        Fly("EndLess", false);
    }

    [Theory]
    [InlineData("EndLess", "SaveGameNew")]
    [InlineData("BossRush", "BRWAIT")]
    public void Closing_the_window_during_a_battle_saves_the_run(string scene, string key)
    {
        TestBattle.Begin(scene: scene, before: static () => (RushState.bossRushLevel, RushState.bossRushNum) = (1, 1));
        TestShip.Run(3);
        Assert.Equal("", MGEncryptedData.GetString(key));
        World.Quit();
        Assert.True(MGEncryptedData.GetInt(key) == 1 || MGEncryptedData.GetString(key) != "");
    }

    [Fact]
    public void Evolve_stones_drop_only_once_the_player_has_reached_level_6()
    {
        static int WavesUntilOne(int level)
        {
            GameManager battle = TestBattle.Begin(level, before: () => DecodeData.Set(SaveKeys.LEVEL, level));
            Rng.Seed(1);
            int waves = 0;
            for (; waves < 500 && battle.stateDropStone == GameManager.StoneDrop.None; waves++)
            {
                LevelManager.Instance.countWave = waves % 10 + 1;
                World.Tick();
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
        GameManager battle = TestBattle.Begin(level, before: () => DecodeData.Set(SaveKeys.LEVEL, reached));
        battle.allLevelStars = stars;
        float[] chances =
        [
            .. Enumerable
                .Range(0, 3)
                .Where(difficulty => stars >= StarRequirement.Required(level, difficulty))
                .Select(difficulty =>
                {
                    GameManager.difficultLevelCampaign = difficulty;
                    return Enumerable.Range(1, 10).Sum(battle.StoneChance);
                }),
        ];
        Assert.True(chances.Length > 1);
        for (int harder = 1; harder < chances.Length; harder++)
            Assert.True(
                chances[harder] / chances[harder - 1]
                    > (100f + GameManager.StoneBonusPercent * harder)
                        / (100 + GameManager.StoneBonusPercent * (harder - 1))
                        - 0.001f,
                string.Join(' ', chances)
            );
    }

    [Fact]
    public void Tournament_lives_do_not_overwrite_those_of_a_suspended_endless_run()
    {
        GameManager battle = TestBattle.Begin(5);
        SavedEndlessRun.Lives = 3;
        battle.Mode = Array.Find(BattleMode.All, static mode => mode.Id == GamePlayMode.Tournament)!;
        battle.SaveLife();
        Assert.Equal(3, SavedEndlessRun.Lives);
    }
}
