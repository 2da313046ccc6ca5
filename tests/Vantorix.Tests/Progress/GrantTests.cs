namespace Vantorix.Tests;

public class GrantTests
{
    static readonly TypeRewardAll[] KeptByServers =
    [
        TypeRewardAll.CLAN_GOLD,
        TypeRewardAll.CLAN_POINT,
        TypeRewardAll.BOSS_RUSH_POINT,
        TypeRewardAll.DAILY_QUEST_POINT,
        TypeRewardAll.WEEKLY_QUEST_POINT,
    ];

    public GrantTests()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        ItemManager.AddPVPEnergy(-100);
    }

    [Fact]
    public void Every_reward_can_be_granted_and_has_an_icon()
    {
        List<TypeRewardAll> lost = [];
        List<TypeRewardAll> unseen = [];
        foreach (
            TypeRewardAll id in Enum.GetValues<TypeRewardAll>()
                .Except(KeptByServers)
                .Where(static id => id != TypeRewardAll.NONE)
        )
        {
            MGEncryptedData.DeleteAll(false);
            DecodeData.Set(SaveKeys.Energy_Time, 1);
            TypeRewardAll granted = Rewards.Grant(id, 1, TransactionSource.Chest, "token");
            if (Rewards.Owned(granted) < 1)
                lost.Add(id);
            if (Rewards.Icon(id) is not { } icon || icon == Sprite.White)
                unseen.Add(id);
        }
        Assert.Empty(lost);
        Assert.Empty(unseen);
    }

    /// <summary>Otherwise, a ship for a single battle could be taken for the ship itself.</summary>
    [Fact]
    public void Items_of_different_kinds_have_different_names() =>
        Assert.Empty(
            Enum.GetValues<TypeRewardAll>()
                .Where(static id => id != TypeRewardAll.NONE)
                .GroupBy(static id => ItemInfo.Of(id).Name)
                .Where(static things => things.Select(static id => ItemInfo.Of(id).Kind).Distinct().Count() > 1)
                .Select(static things => things.Key)
        );

    [Fact]
    public void Granting_an_amount_of_zero_changes_nothing_and_a_price_that_is_too_high_is_refused()
    {
        Rewards.Grant(TypeRewardAll.PIECE, 30, TransactionSource.Chest, null);
        Assert.Equal(TypeRewardAll.NONE, Rewards.Grant(TypeRewardAll.PIECE, 0, TransactionSource.Chest, null));
        Assert.False(Rewards.TryPay(TypeRewardAll.PIECE, 31, TransactionSource.Chest, null));
        Assert.Equal(30, ItemManager.GetPiece());
        Assert.True(Rewards.TryPay(TypeRewardAll.PIECE, 30, TransactionSource.Chest, null));
        Rewards.Grant(TypeRewardAll.PIECE, int.MaxValue, TransactionSource.Chest, null);
        Rewards.Grant(TypeRewardAll.PIECE, 5, TransactionSource.Chest, null);
        Assert.Equal(int.MaxValue, ItemManager.GetPiece());
    }

    /// <summary>Items that a player can own only once, and ways to receive them again.</summary>
    static readonly Dictionary<string, (TypeRewardAll Good, Func<RewardList?> Comes)> DuplicateSources = new()
    {
        ["pack"] = (
            TypeRewardAll.UNLOCK_SPACE7,
            static () => OwedGoods.GrantOrOwe(Packs.Find(IapStatus.Sale, 2).Goods, "t")
        ),
        ["VIP level"] = (
            TypeRewardAll.SKIN_SHIP_44,
            static () => VipLevels.GiftOf(10).Grant(null, TransactionSource.VIPreward)
        ),
        ["chest of the seven days"] = (
            TypeRewardAll.DRONE2_SKIN1,
            static () =>
            {
                DecodeData.Set("NewbieEvent_EventItem", 1000);
                return NewbieEventManager.ClaimNewbieChest(5);
            }
        ),
        ["match track"] = (
            TypeRewardAll.SKIN_SHIP_11,
            static () =>
            {
                DecodeData.Set(SaveKeys.PVP_POINT, MatchLevels.StartOf(6));
                return SeasonTrack.ClaimOneTime(6);
            }
        ),
        ["end of a season"] = (TypeRewardAll.TWIN_POWER_5, static () => new SeasonAwards(29, TwinPower.Points).Grant()),
        ["gift code"] = (
            TypeRewardAll.DRONE1_SKIN1,
            static () =>
                GetGiftCodeRequest.GrantGift(
                    new Giftcode
                    {
                        code = "C",
                        Tit = "T",
                        Set1 = """{"DRONE1_SKIN1":1}""",
                    }
                )
        ),
        ["draw when all are there"] = (
            TypeRewardAll.RANDOM_SUPER_WIND,
            static () => new RewardList().Grant(TypeRewardAll.RANDOM_SUPER_WIND, 1, TransactionSource.Event)
        ),
    };

    public static TheoryData<string> DuplicateSourceNames => [.. DuplicateSources.Keys];

    [Theory, MemberData(nameof(DuplicateSourceNames))]
    public void Permanent_item_that_the_player_already_owns_is_replaced_by_crystals(string way)
    {
        (TypeRewardAll good, Func<RewardList?> comes) = DuplicateSources[way];
        Assert.Empty(
            good == TypeRewardAll.RANDOM_SUPER_WIND
                ? []
                : new RewardList().Grant(good, 1, TransactionSource.Cheat).ReplacedItems
        );
        for (int wing = 1; wing <= GameNumbers.MAX_WING; wing++)
            ItemManager.SetSuperWing(wing, 1);
        int crystals = Rewards.Owned(TypeRewardAll.CRYSTAL);
        RewardList rewards = comes()!;
        KeyValuePair<int, TypeRewardAll> instead = Assert.Single(rewards.ReplacedItems);
        int place = instead.Key;
        TypeRewardAll had = instead.Value;
        Assert.True(had == good || good == TypeRewardAll.RANDOM_SUPER_WIND);
        Assert.Equal((int)TypeRewardAll.CRYSTAL, rewards.Ids[place]);
        Assert.InRange(rewards.Amounts[place], 10, Rewards.Owned(TypeRewardAll.CRYSTAL) - crystals);
        UnclaimedRewards.Add(rewards);
        Assert.Equal([had], UnclaimedRewards.Take()!.ReplacedItems.Values.ToArray());
    }

    [Fact]
    public void Unclaimed_VIP_gift_is_not_granted_when_the_game_starts()
    {
        DecodeData.Set(SaveKeys.VIP, VipLevels.Last);
        VipLevels.MarkReached(VipLevels.Last);
        ItemManager.StartSession();
        Assert.Empty(VipLevels.GiftOf(VipLevels.Last).Grant(null, TransactionSource.VIPreward).ReplacedItems);
    }

    /// <summary>A defeat pays them, too, but without the player's doing.</summary>
    [Theory]
    [InlineData(true, 6)]
    [InlineData(false, 2)]
    public void Wings_from_the_match_track_are_equipped_only_if_the_player_claims_them(bool isTaken, int worn)
    {
        ItemManager.SetSuperWingUsing(2);
        DecodeData.Set(SaveKeys.PVP_POINT, MatchLevels.StartOf(13));
        if (isTaken)
            SeasonTrack.ClaimOneTime(13);
        else
            SeasonTrack.PayBeforeLoss(0);
        Assert.Equal(
            (1, worn, worn),
            (ItemManager.GetSuperWing(6), ItemManager.GetSuperWingUsing(), ItemManager.indexSuperWing)
        );
    }

    /// <summary>With several pairs, players choose the one to wear on their card.</summary>
    [Theory]
    [InlineData(1, 7)]
    [InlineData(2, 2)]
    public void New_wings_are_equipped_automatically_only_in_place_of_the_default_pair(int worn, int then)
    {
        ItemManager.SetSuperWingUsing(worn);
        new RewardList().Grant(TypeRewardAll.SUPER_WING_7, 1, TransactionSource.Matrix);
        Assert.Equal(
            (1, then, then),
            (ItemManager.GetSuperWing(7), ItemManager.GetSuperWingUsing(), ItemManager.indexSuperWing)
        );
    }

    [Fact]
    public void Granted_ship_counts_towards_combat_power_as_soon_as_the_player_is_home()
    {
        ItemManager.UpdateData();
        int before = ItemManager.combatPower;
        Rewards.Grant(TypeRewardAll.UNLOCK_SPACE8, 1, TransactionSource.Event, null);
        Scenes.Load("Home");
        TestShip.Run(0.1f);
        Assert.True(ItemManager.combatPower > before);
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
            TypeRewardAll id in Enum.GetValues<TypeRewardAll>()
                .Except(KeptByServers)
                .Except([TypeRewardAll.NONE, TypeRewardAll.EASTER_EGG])
        )
            Rewards.Grant(id, 2, TransactionSource.Event, null);
        HomeController.Instance.ShowPlayer();
        string[] before = State();
        World.Quit();
        TestProfile.Restart();
        ComeHome();
        Assert.Equal(before, State());

        static void ComeHome()
        {
            ItemManager.StartSession();
            Scenes.Load("Home");
            TestShip.Run(0.1f);
        }

        static string[] State() =>
            [
                $"power {ItemManager.combatPower}",
                $"energy {GameNumbers.MAX_ENERGY_TIME}",
                $"gifts {Enumerable.Range(1, VipLevels.Last).Count(VipLevels.CanClaim)}",
                .. Enum.GetValues<TypeRewardAll>().Select(static id => $"{id} {Rewards.Owned(id)}"),
            ];
    }

    /// <summary>A popup may cover the home screen at that time, or only the reward list.</summary>
    [Fact]
    public void Home_screen_shows_the_new_power_and_player_level_once_the_reward_list_has_closed()
    {
        Scenes.Load("Home");
        TestShip.Run(1);
        (string power, string level) = Shown();
        UIRewardAll.instance.Show(
            new RewardList()
                .Grant(TypeRewardAll.PILOT3, 1, TransactionSource.Event)
                .Grant(TypeRewardAll.SKIN_SHIP_13, 1, TransactionSource.Event)
        );
        for (int press = 0; UIRewardAll.instance.IsOpen; press++)
        {
            Assert.True(press < 10);
            TestShip.Run(0.5f);
            UIRewardAll.instance.GoBack();
        }
        TestShip.Run(0.5f);
        Assert.NotEqual(power, Shown().Power);
        Assert.NotEqual(level, Shown().Level);

        static (string Power, string Level) Shown() =>
            (HomeController.Instance.txtPower!.Value, GameObject.FindFirst<UIProgressUserEXP>()!.txtUserLv.Value);
    }

    [Fact]
    public void Starter_pack_bought_without_its_drone_skin_gets_the_skin_later_exactly_once()
    {
        StarterPack.GrantMissingSkin();
        Assert.Equal(0, OwedGoods.Count);
        StarterPack.Count(0);
        for (int start = 0; start < 2; start++)
        {
            StarterPack.GrantMissingSkin();
            OwedGoods.GrantAll();
            Assert.Equal(
                (1, 0, 0),
                (ItemManager.GetDroneSkin(1, 1), OwedGoods.Count, Rewards.Owned(TypeRewardAll.CRYSTAL))
            );
        }
    }

    [Theory]
    [InlineData("""{"gold":500,"Stone3":2}""", "", "", "GOLD 500, EVOLVE_STONE_3 2")]
    [InlineData(
        """{"PvPWing":1,"cosHalloween":4,"SkinDrone10":3}""",
        "",
        "",
        "SUPER_WING_6 0, DRONE10_SKIN2 1, SHIP_COSTUME_4 0"
    )]
    [InlineData("no JSON at all", """{"Data":[14,49]}""", """{"Data":[7]}""", "")]
    public void Award_grants_all_three_sets_of_items_and_shows_the_first(
        string set1,
        string set2,
        string set3,
        string shown
    )
    {
        HandleAward.Instance.Handle(new Award("Thanks", set1, set2, set3), "token");
        Assert.Equal(
            shown,
            string.Join(
                ", ",
                HandleAward.Instance.listItem1.Zip(
                    HandleAward.Instance.listItemValue1,
                    static (id, amount) => $"{(TypeRewardAll)id} {amount}"
                )
            )
        );
        Assert.Equal(
            set2 == "" ? (0, 0) : (2, 6),
            (DecodeData.Get(SaveKeys.CARD_SLOW_ENEMY), ItemManager.GetTalentLevel(TalentID.SLOW_ENEMY))
        );
        Assert.Equal(set3 == "" ? 0 : 1, DecodeData.Get(SaveKeys.SKIN + 17));
    }

    [Fact]
    public void Popup_for_points_or_quest_rewards_in_a_row_closes_by_itself_and_others_stay_open()
    {
        UIRewardAll popup = UIRewardAll.instance;
        AchievementManager.timesKillboss = 60;
        NewbieEventManager.CompleteQuest(NewbieQuest.Login, 1);
        foreach (
            RewardList? brief in new[]
            {
                new RewardList().Show(TypeRewardAll.DAILY_QUEST_POINT, 5),
                AchievementManager.Claim(10),
                NewbieEventManager.ClaimNewbieQuest(0, 0),
            }
        )
        {
            popup.Show(brief!);
            TestShip.Run(0.5f);
            Assert.True(popup.IsOpen);
            TestShip.Run(1);
            Assert.False(popup.IsOpen);
        }
        popup.Show(new RewardList().Show(TypeRewardAll.DAILY_QUEST_POINT, 5).Show(TypeRewardAll.GOLD, 5));
        TestShip.Run(4);
        Assert.True(popup.IsOpen);
        popup.ClickClaim();
    }

    [Fact]
    public void Event_button_of_the_reward_popup_works_above_other_popups_on_the_home_screen()
    {
        SyncDataUtil.SetNameUser("Anna");
        Scenes.Load("Home");
        TestShip.Run(1);
        UIMissions.Instance.Show();
        UIRewardAll popup = UIRewardAll.instance;
        popup.isShowEvent = true;
        popup.ShowGold(5);
        TestShip.Run(2);
        popup.ClickGoEvent();
        TestShip.Run(4);
        Assert.Equal(("Event", false), (Scenes.Active, popup.isGoEvent));
    }

    [Fact]
    public void Long_reward_list_is_shown_page_by_page()
    {
        UIRewardAll popup = UIRewardAll.instance;
        popup.ShowItem([.. Enumerable.Repeat(1, 14)], [.. Enumerable.Repeat(1500, 14)]);
        popup.ClickSkipAnim();
        Assert.Equal(12, popup.itemReward.Count(static row => row.GameObject.Active));
        popup.ClickClaim();
        popup.ClickSkipAnim();
        Assert.Equal(2, popup.itemReward.Count(static row => row.GameObject.Active));
        popup.ClickClaim();
        Assert.False(popup.IsOpen);
    }

    [Fact]
    public void Skipping_the_reward_animation_still_shows_which_mode_was_unlocked()
    {
        UIRewardAll popup = UIRewardAll.instance;
        ItemManager.unlockedMode = "Planets";
        popup.ShowGold(5);
        popup.ClickSkipAnim();
        Assert.Equal((true, "Planets"), (popup.unlockMode.ActiveSelf, popup.txtMode.Value));
        popup.ClickClaim();
    }

    [Fact]
    public void Frozen_gift_waits_until_it_is_claimed_and_pays_only_once()
    {
        ItemManager.numPower = 0;
        UIFrozenGift gift = Templates.Create("UI/FrozenGift", active: false).Get<UIFrozenGift>()!;
        Assert.Equal(
            (0, 3, 3),
            (UIFrozenGift.UnopenedGiftLevel(2), UIFrozenGift.UnopenedGiftLevel(3), UIFrozenGift.UnopenedGiftLevel(9))
        );
        gift.ShowFor(3);
        gift.ClickSkip();
        Assert.Equal(3, UIFrozenGift.UnopenedGiftLevel(12));
        gift.ShowFor(3);
        gift.ClickFree();
        gift.ClickFree();
        Assert.Equal((1500, 1, 1), (Wallet.gold, Wallet.crystal, Rewards.Owned(TypeRewardAll.ITEM_POWER)));
        Assert.Equal((0, 10), (UIFrozenGift.UnopenedGiftLevel(9), UIFrozenGift.UnopenedGiftLevel(12)));
        Assert.False(ItemManager.isFrozenChest);
    }

    [Fact]
    public void Skin_icon_has_the_same_colours_as_the_skin_when_it_is_worn()
    {
        foreach (TypeRewardAll id in Enum.GetValues<TypeRewardAll>())
        {
            if (Rewards.SkinOf(id) is { } skin)
                Assert.Same(
                    Sprite.Load(ShipLooks.SpriteOf(int.Parse(skin[..^1])), ShipLooks.PaletteOf(skin[^1] - '0')),
                    Rewards.Icon(id)
                );
        }
        for (int drone = 1; drone <= GameNumbers.MAX_DRONE; drone++)
        {
            for (int skin = 1; skin <= Drones.SkinCount; skin++)
                Assert.Same(
                    Sprite.Load($"drones/drone-{drone:00}", ShipLooks.PaletteOf(skin)),
                    Rewards.Icon(UIRewardAll.GetTypeDroneSkin(drone, skin))
                );
        }
    }
}
