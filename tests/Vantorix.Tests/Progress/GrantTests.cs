namespace Vantorix.Tests;

public class GrantTests : GameTest
{
    static readonly RewardType[] KeptByServers =
    [
        RewardType.ClanGold,
        RewardType.ClanPoint,
        RewardType.BossRushPoint,
        RewardType.DailyQuestPoint,
        RewardType.WeeklyQuestPoint,
    ];

    public GrantTests() => PlayerEnergy.ChangeAmount(-100);

    [Fact]
    public void Every_reward_can_be_granted_and_has_an_icon()
    {
        List<RewardType> lost = [];
        List<RewardType> unseen = [];
        foreach (
            RewardType id in Enum.GetValues<RewardType>()
                .Except(KeptByServers)
                .Where(static id => id != RewardType.None)
        )
        {
            SaveData.DeleteAll(false);
            ProtectedData.Set(SaveKeys.Energy, 1);
            RewardType granted = Rewards.Grant(id, 1, TransactionSource.Chest, "token");
            if (Rewards.GetOwnedAmount(granted) < 1)
                lost.Add(id);
            if (Rewards.FindIcon(id) is not { } icon || icon == Sprite.WhitePixel)
                unseen.Add(id);
        }
        Assert.Empty(lost);
        Assert.Empty(unseen);
    }

    /// <summary>Otherwise, a ship for a single battle could be taken for the ship itself.</summary>
    [Fact]
    public void Items_of_different_kinds_have_different_names() =>
        Assert.Empty(
            Enum.GetValues<RewardType>()
                .Where(static id => id != RewardType.None)
                .GroupBy(static id => ItemInfo.Of(id).Name)
                .Where(static things => things.Select(static id => ItemInfo.Of(id).Type).Distinct().Count() > 1)
                .Select(static things => things.Key)
        );

    [Fact]
    public void Granting_an_amount_of_zero_changes_nothing_and_a_price_that_is_too_high_is_refused()
    {
        Rewards.Grant(RewardType.ShipPiece, 30, TransactionSource.Chest, null);
        Assert.Equal(RewardType.None, Rewards.Grant(RewardType.ShipPiece, 0, TransactionSource.Chest, null));
        Assert.False(Rewards.TryPay(RewardType.ShipPiece, 31, TransactionSource.Chest, null));
        Assert.Equal(30, ItemStock.GetShipPieces());
        Assert.True(Rewards.TryPay(RewardType.ShipPiece, 30, TransactionSource.Chest, null));
        Rewards.Grant(RewardType.ShipPiece, int.MaxValue, TransactionSource.Chest, null);
        Rewards.Grant(RewardType.ShipPiece, 5, TransactionSource.Chest, null);
        Assert.Equal(int.MaxValue, ItemStock.GetShipPieces());
    }

    /// <summary>Items that a player can own only once, and ways to receive them again.</summary>
    static readonly Dictionary<string, (RewardType Good, Func<RewardList?> Comes)> DuplicateSources = new()
    {
        ["pack"] = (
            RewardType.Ship7,
            static () => OwedGoods.GrantOrOwe(PackTable.Find(PurchaseCategory.Sale, 2).Items, "t")
        ),
        ["VIP level"] = (
            RewardType.Ship4Skin4,
            static () => VipGifts.GetGift(10).Grant(null, TransactionSource.VIPreward)
        ),
        ["chest of the seven days"] = (
            RewardType.Drone2Skin1,
            static () =>
            {
                ProtectedData.Set("NewbieEvent_EventItem", 1000);
                return MilestoneRewards.ClaimChest(5);
            }
        ),
        ["match track"] = (
            RewardType.Ship1Skin1,
            static () =>
            {
                ProtectedData.Set(SaveKeys.PvpPoints, MatchPointLevels.GetRequiredPoints(6));
                return MatchLevelRewards.ClaimOneTime(6);
            }
        ),
        ["end of a season"] = (
            RewardType.TwinPower5,
            static () => new MatchSeasonAwards(29, TwinPower.MinMatchPoints).Grant()
        ),
        ["gift code"] = (
            RewardType.Drone1Skin1,
            static () =>
                GiftCodeRequests.GrantGift(
                    new RedeemedGift
                    {
                        Code = "C",
                        Title = "T",
                        ItemsJson = """{"DRONE1_SKIN1":1}""",
                    }
                )
        ),
        ["draw when all are there"] = (
            RewardType.RandomWings,
            static () => new RewardList().Grant(RewardType.RandomWings, 1, TransactionSource.Event)
        ),
    };

    public static TheoryData<string> DuplicateSourceNames => [.. DuplicateSources.Keys];

    [Theory, MemberData(nameof(DuplicateSourceNames))]
    public void Permanent_item_that_the_player_already_owns_is_replaced_by_crystals(string way)
    {
        (RewardType good, Func<RewardList?> comes) = DuplicateSources[way];
        Assert.Empty(
            good == RewardType.RandomWings ? [] : new RewardList().Grant(good, 1, TransactionSource.Cheat).Replacements
        );
        for (int wing = 1; wing <= GameNumbers.WingCount; wing++)
            PlayerHangar.SetWingOwned(wing, true);
        int crystals = Rewards.GetOwnedAmount(RewardType.Crystal);
        RewardList rewards = comes()!;
        RewardEntry replacement = Assert.Single(rewards.Replacements);
        Assert.True(replacement.ReplacedItem == good || good == RewardType.RandomWings);
        Assert.Equal(RewardType.Crystal, replacement.Id);
        Assert.InRange(replacement.Amount, 10, Rewards.GetOwnedAmount(RewardType.Crystal) - crystals);
        UnclaimedRewards.Add(rewards);
        Assert.Equal([replacement], UnclaimedRewards.EndPeriodsAndTake()!.Replacements);
    }

    [Fact]
    public void Each_gift_is_granted_once_even_if_its_title_is_part_of_another()
    {
        string[] titles = ["Summer party", "Summer", "party", "Summer party 2", "S"];
        Assert.All(titles, static title => Assert.NotNull(Redeem(title)));
        Assert.All(titles, static title => Assert.Null(Redeem(title)));

        static RewardList? Redeem(string title) =>
            GiftCodeRequests.GrantGift(
                new RedeemedGift
                {
                    Code = "C",
                    Title = title,
                    ItemsJson = """{"GOLD":1}""",
                }
            );
    }

    [Fact]
    public void Unclaimed_VIP_gift_is_not_granted_when_the_game_starts()
    {
        ProtectedData.Set(SaveKeys.VipLevel, VipGifts.LastLevel);
        VipGifts.UnlockGift(VipGifts.LastLevel);
        SessionStart.PrepareProgress();
        Assert.Empty(VipGifts.GetGift(VipGifts.LastLevel).Grant(null, TransactionSource.VIPreward).Replacements);
    }

    /// <summary>A defeat pays them, too, but without the player's doing.</summary>
    [Theory]
    [InlineData(true, 6)]
    [InlineData(false, 2)]
    public void Wings_from_the_match_track_are_equipped_only_if_the_player_claims_them(bool isTaken, int worn)
    {
        EquippedLooks.SetWing(2);
        ProtectedData.Set(SaveKeys.PvpPoints, MatchPointLevels.GetRequiredPoints(13));
        if (isTaken)
            MatchLevelRewards.ClaimOneTime(13);
        else
            MatchLevelRewards.PayBeforeLoss(0);
        Assert.Equal((true, worn, worn), (PlayerHangar.IsWingOwned(6), EquippedLooks.GetWing(), BattleEquipment.Wing));
    }

    /// <summary>With several pairs, players choose the one to wear on their card.</summary>
    [Theory]
    [InlineData(1, 7)]
    [InlineData(2, 2)]
    public void New_wings_are_equipped_automatically_only_in_place_of_the_default_pair(int worn, int then)
    {
        EquippedLooks.SetWing(worn);
        new RewardList().Grant(RewardType.Wings7, 1, TransactionSource.Matrix);
        Assert.Equal((true, then, then), (PlayerHangar.IsWingOwned(7), EquippedLooks.GetWing(), BattleEquipment.Wing));
    }

    [Fact]
    public void Granted_ship_counts_towards_combat_power_as_soon_as_the_player_is_home()
    {
        SessionStart.RefreshCachedValues();
        int before = PlayerSession.CombatPower;
        Rewards.Grant(RewardType.Ship8, 1, TransactionSource.Event, null);
        Scenes.Load("Home");
        Run(0.1f);
        Assert.True(PlayerSession.CombatPower > before);
    }

    /// <summary>
    /// Rewards must not take effect, or disappear, only at the next start. Gift boxes are excluded, because the game
    /// opens them there once their holiday is over.
    /// </summary>
    [Fact]
    public void Granted_rewards_are_still_there_after_a_restart_and_have_the_same_effect()
    {
        ComeHome();
        foreach (
            RewardType id in Enum.GetValues<RewardType>()
                .Except(KeptByServers)
                .Except([RewardType.None, RewardType.GiftBox])
        )
            Rewards.Grant(id, 2, TransactionSource.Event, null);
        HomeScreen.Instance.ShowPlayer();
        string[] before = State();
        World.Quit();
        TestProfile.Restart();
        ComeHome();
        Assert.Equal(before, State());

        static void ComeHome()
        {
            SessionStart.PrepareProgress();
            Scenes.Load("Home");
            Run(0.1f);
        }

        static string[] State() =>
            [
                $"power {PlayerSession.CombatPower}",
                $"energy {GameNumbers.MaxEnergy}",
                $"gifts {Enumerable.Range(1, VipGifts.LastLevel).Count(VipGifts.CanClaim)}",
                .. Enum.GetValues<RewardType>().Select(static id => $"{id} {Rewards.GetOwnedAmount(id)}"),
            ];
    }

    [Fact]
    public void Wallet_does_not_reveal_rewards_while_the_popup_that_has_brought_them_closes()
    {
        Scenes.Load("Home");
        Run(1);
        string before = TopBar.Instance.GoldText!.Value;
        GiftCodePopup.Instance.Show();
        Run(1);
        RewardList rewards = new RewardList().Grant(RewardType.Gold, 4000, TransactionSource.GiftCode);
        RewardPopup.Instance.ShowAfterClosing(GiftCodePopup.Instance, rewards);
        Run(2);
        Assert.Equal((true, before), (RewardPopup.Instance.IsOpen, TopBar.Instance.GoldText.Value));
        RewardPopup.Instance.ClickSkipReveal();
        RewardPopup.Instance.ClickClaim();
        Run(3);
        Assert.NotEqual(before, TopBar.Instance.GoldText.Value);
    }

    /// <summary>A popup may cover the home screen at that time, or only the reward list.</summary>
    [Fact]
    public void Home_screen_shows_the_new_power_and_player_level_once_the_reward_list_has_closed()
    {
        Scenes.Load("Home");
        Run(1);
        (string power, string level) = Shown();
        RewardPopup.Instance.Show(
            new RewardList()
                .Grant(RewardType.Pilot3, 1, TransactionSource.Event)
                .Grant(RewardType.Ship1Skin3, 1, TransactionSource.Event)
        );
        for (int press = 0; RewardPopup.Instance.IsOpen; press++)
        {
            Assert.True(press < 10);
            Run(0.5f);
            RewardPopup.Instance.GoBack();
        }
        Run(0.5f);
        Assert.NotEqual(power, Shown().Power);
        Assert.NotEqual(level, Shown().Level);

        static (string Power, string Level) Shown() =>
            (HomeScreen.Instance.CombatPowerText!.Value, GameObject.FindFirst<PlayerLevelBar>()!.LevelText.Value);
    }

    [Fact]
    public void Starter_pack_bought_without_its_drone_skin_gets_the_skin_later_exactly_once()
    {
        StarterPack.GrantMissingSkin();
        Assert.Equal(0, OwedGoods.Count);
        StarterPack.MarkPackBought(0);
        for (int start = 0; start < 2; start++)
        {
            StarterPack.GrantMissingSkin();
            OwedGoods.GrantAll();
            Assert.Equal(
                (true, 0, 0),
                (PlayerHangar.IsDroneSkinOwned(1, 1), OwedGoods.Count, Rewards.GetOwnedAmount(RewardType.Crystal))
            );
        }
    }

    [Theory]
    [InlineData("""{"gold":500,"Stone3":2}""", "", "", "Gold 500, EvolveStone3 2")]
    [InlineData(
        """{"PvPWing":1,"cosHalloween":4,"SkinDrone10":3}""",
        "",
        "",
        "Wings6 0, Drone10Skin2 1, Ship4FestiveCostume 0"
    )]
    [InlineData("no JSON at all", """{"Data":[14,49]}""", """{"Data":[7]}""", "")]
    public void Award_grants_all_three_sets_of_items_and_shows_the_first(
        string set1,
        string set2,
        string set3,
        string shown
    )
    {
        RewardList rewards = GiftPackageGranter.GrantAndShow(new GiftPackage("Thanks", set1, set2, set3), "token");
        Assert.Equal(shown, string.Join(", ", rewards.Entries.Select(static entry => $"{entry.Id} {entry.Amount}")));
        Assert.Equal(
            set2 == "" ? (0, 0) : (2, 6),
            (ProtectedData.Get(SaveKeys.CardSlowEnemy), TalentLevels.Get(TalentId.SlowEnemies))
        );
        Assert.Equal(set3 == "" ? 0 : 1, ProtectedData.Get(SaveKeys.ShipSkinOwned + 17));
    }

    [Fact]
    public void Popup_for_points_or_quest_rewards_in_a_row_closes_by_itself_and_others_stay_open()
    {
        RewardPopup popup = RewardPopup.Instance;
        AchievementManager.BossesDefeated = 60;
        MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.LogIn, 1);
        foreach (
            RewardList? brief in new[]
            {
                new RewardList().AddGranted(RewardType.DailyQuestPoint, 5),
                AchievementManager.ClaimNextStep(10),
                MilestoneRewards.ClaimQuest(day: 1, 0),
            }
        )
        {
            popup.Show(brief!);
            Run(0.5f);
            Assert.True(popup.IsOpen);
            Run(1);
            Assert.False(popup.IsOpen);
        }
        popup.Show(new RewardList().AddGranted(RewardType.DailyQuestPoint, 5).AddGranted(RewardType.Gold, 5));
        Run(4);
        Assert.True(popup.IsOpen);
        popup.ClickClaim();
    }

    [Fact]
    public void Event_button_of_the_reward_popup_works_above_other_popups_on_the_home_screen()
    {
        ProgressStore.SetPlayerName("Anna");
        Scenes.Load("Home");
        Run(1);
        MissionsPopup.Instance.Show();
        RewardPopup popup = RewardPopup.Instance;
        popup.ShouldShowEventButton = true;
        popup.ShowGold(5);
        Run(2);
        popup.ClickOpenEvent();
        Run(4);
        Assert.Equal(("Event", false), (Scenes.ActiveName, popup.ShouldOpenEventAtHome));
    }

    [Fact]
    public void Long_reward_list_is_shown_page_by_page()
    {
        RewardPopup popup = RewardPopup.Instance;
        RewardList rewards = new();
        for (int i = 0; i < 14; i++)
            rewards.AddGrantedGift(RewardType.Gold, 1500);
        popup.Show(rewards);
        popup.ClickSkipReveal();
        Assert.Equal(12, popup.ListCards.Count(static row => row.GameObject.IsActive));
        popup.ClickClaim();
        popup.ClickSkipReveal();
        Assert.Equal(2, popup.ListCards.Count(static row => row.GameObject.IsActive));
        popup.ClickClaim();
        Assert.False(popup.IsOpen);
    }

    [Fact]
    public void Skipping_the_reward_animation_still_shows_which_mode_was_unlocked()
    {
        RewardPopup popup = RewardPopup.Instance;
        SessionNotices.ModeToAnnounce = "Planets";
        popup.ShowGold(5);
        popup.ClickSkipReveal();
        Assert.Equal((true, "Planets"), (popup.NewModePanel.IsActiveSelf, popup.NewModeNameText.Value));
        popup.ClickClaim();
    }

    [Fact]
    public void Frozen_gift_waits_until_it_is_claimed_and_pays_only_once()
    {
        BoosterStock.PowerBoosters = 0;
        FrozenGiftPanel gift = Templates.Create("UI/FrozenGiftPanel", active: false).Get<FrozenGiftPanel>()!;
        Assert.Equal(
            (0, 3, 3),
            (
                FrozenGiftPanel.FindUnopenedGiftLevel(2),
                FrozenGiftPanel.FindUnopenedGiftLevel(3),
                FrozenGiftPanel.FindUnopenedGiftLevel(9)
            )
        );
        gift.ShowFor(3);
        gift.ClickSkip();
        Assert.Equal(3, FrozenGiftPanel.FindUnopenedGiftLevel(12));
        gift.ShowFor(3);
        gift.ClickOpenFirstGift();
        gift.ClickOpenFirstGift();
        Assert.Equal((1500, 1, 1), (Wallet.Gold, Wallet.Crystals, Rewards.GetOwnedAmount(RewardType.PowerBooster)));
        Assert.Equal((0, 10), (FrozenGiftPanel.FindUnopenedGiftLevel(9), FrozenGiftPanel.FindUnopenedGiftLevel(12)));
        Assert.False(OpenScreens.IsFrozenGiftOpen);
        gift.ShowFor(10);
        gift.ClickOpenLaterGift();
        Run(1);
        Assert.Equal((3500, 0), (Wallet.Gold, FrozenGiftPanel.FindUnopenedGiftLevel(12)));
    }

    [Fact]
    public void Skin_icon_has_the_same_colours_as_the_skin_when_it_is_worn()
    {
        foreach (RewardType id in Enum.GetValues<RewardType>())
        {
            if (Rewards.FindShipSkinKey(id) is { } skin)
                Assert.Same(
                    Sprite.Load(ShipLooks.GetSpriteName(int.Parse(skin[..^1])), ShipLooks.GetPalette(skin[^1] - '0')),
                    Rewards.FindIcon(id)
                );
        }
        for (int drone = 1; drone <= GameNumbers.DroneCount; drone++)
        {
            for (int skin = 1; skin <= Drones.SkinCount; skin++)
                Assert.Same(
                    Sprite.Load($"drones/drone-{drone:00}", ShipLooks.GetPalette(skin)),
                    Rewards.FindIcon(NumberedRewards.FindDroneSkin(drone, skin))
                );
        }
    }
}
