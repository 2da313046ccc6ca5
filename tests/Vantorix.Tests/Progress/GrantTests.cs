/*
 * Grants rewards through the various sources and checks what the player then owns, wears and is
 * told. Most tests build or receive a RewardList, whose entries say what was granted and whose
 * replacements say which permanent item became crystals because the player had it already.
 * GetReplacement holds the shared checks for such duplicates, and DuplicateSources supplies the
 * ways to cause them. Other tests restart the game, reopen a gift or grant twice, to show that
 * rewards last and are paid only once. The last ones compare skins with their icons and merge two
 * lists.
 */
namespace Vantorix.Tests;

public class GrantTests : GameTest
{
    /// <summary>
    /// Left out wherever a test grants all rewards in a loop, so those loops say nothing about
    /// these five.
    /// </summary>
    static readonly RewardType[] KeptByServers =
    [
        RewardType.ClanGold,
        RewardType.ClanPoint,
        RewardType.BossRushPoint,
        RewardType.DailyQuestPoint,
        RewardType.WeeklyQuestPoint,
    ];

    /// <summary>
    /// xUnit creates a new instance for each test case, so this runs before each of them, after the
    /// constructor of GameTest.
    /// </summary>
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
            // Without a fresh save, something owned since an earlier round could hide a grant that
            // did nothing.
            SaveData.DeleteAll(false);
            ProtectedData.Set(SaveKeys.Energy, 1);
            // Grant returns the reward that it really gave. The check below looks up that one,
            // because it can differ from the requested id.
            RewardType granted = Rewards.Grant(id, 1, TransactionSource.Chest, "token");
            if (Rewards.GetOwnedAmount(granted) < 1)
                lost.Add(id);
            // A white pixel counts as a missing icon, just like null.
            if (Rewards.FindIcon(id) is not { } icon || icon == Sprite.WhitePixel)
                unseen.Add(id);
        }
        // The ids are collected first, so that a failure names all the rewards concerned and not
        // just the first.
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
        // None is the sign that nothing was granted. The 30 pieces must also survive the refused
        // payment of 31, which is one more than the player has.
        Assert.Equal(RewardType.None, Rewards.Grant(RewardType.ShipPiece, 0, TransactionSource.Chest, null));
        Assert.False(Rewards.TryPay(RewardType.ShipPiece, 31, TransactionSource.Chest, null));
        Assert.Equal(30, ItemStock.GetShipPieces());
        Assert.True(Rewards.TryPay(RewardType.ShipPiece, 30, TransactionSource.Chest, null));
        Rewards.Grant(RewardType.ShipPiece, int.MaxValue, TransactionSource.Chest, null);
        // The stock is already full, so five more pieces must leave it at the maximum instead of
        // wrapping around to a negative number.
        Rewards.Grant(RewardType.ShipPiece, 5, TransactionSource.Chest, null);
        Assert.Equal(int.MaxValue, ItemStock.GetShipPieces());
    }

    /// <summary>Items that a player can own only once, and ways to receive them again.</summary>
    static readonly Dictionary<string, (RewardType Item, Func<RewardList?> GrantAgain)> DuplicateSources = new()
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
                // The chest has to be affordable: a refused claim would return null, and
                // GetReplacement needs a list.
                ProtectedData.Set("NewbieEvent_EventItem", 1000);
                return MilestoneRewards.ClaimChest(5);
            }
        ),
        ["match track"] = (
            RewardType.Ship1Skin1,
            static () =>
            {
                // Exactly the points of level 6, so that its reward can be claimed.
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
    };

    /// <summary>
    /// The cases carry only the names, since xUnit cannot serialize delegates and could not list
    /// such cases separately. The test looks the rest up by name.
    /// </summary>
    public static TheoryData<string> DuplicateSourceNames => [.. DuplicateSources.Keys];

    [Theory, MemberData(nameof(DuplicateSourceNames))]
    public void Permanent_item_that_the_player_already_owns_is_replaced_by_crystals(string source)
    {
        (RewardType item, Func<RewardList?> grantAgain) = DuplicateSources[source];
        // The first grant must not be replaced, which proves that the player did not own the item
        // before. Only then does the second grant show how the source treats a duplicate.
        Assert.Empty(new RewardList().Grant(item, 1, TransactionSource.Cheat).Replacements);
        Assert.Equal(item, GetReplacement(grantAgain).ReplacedItem);
    }

    [Fact]
    public void Random_wings_are_replaced_by_crystals_if_the_player_owns_all()
    {
        // With all pairs owned, whichever pair is drawn must be a duplicate.
        for (int wing = 1; wing <= GameNumbers.WingCount; wing++)
            PlayerHangar.SetWingOwned(wing, true);
        GetReplacement(static () => new RewardList().Grant(RewardType.RandomWings, 1, TransactionSource.Event));
    }

    /// <summary>Checks that the player gets crystals instead of something, and that each list of rewards says so.</summary>
    static RewardEntry GetReplacement(Func<RewardList?> grant)
    {
        int crystals = Rewards.GetOwnedAmount(RewardType.Crystal);
        RewardList rewards = grant()!;
        RewardEntry replacement = Assert.Single(rewards.Replacements);
        Assert.Equal(RewardType.Crystal, replacement.Id);
        // The source may grant other crystals as well, so the gain is only an upper limit: with a
        // gain of 60, a replacement of 50 passes, but one of 70 would promise more than was paid.
        Assert.InRange(replacement.Amount, 10, Rewards.GetOwnedAmount(RewardType.Crystal) - crystals);
        UnclaimedRewards.Add(rewards);
        // The list goes through UnclaimedRewards and back, because the replacement must also
        // survive being stored for a later popup.
        Assert.Equal([replacement], UnclaimedRewards.EndPeriodsAndTake()!.Replacements);
        return replacement;
    }

    [Fact]
    public void Each_gift_is_granted_once_even_if_its_title_is_part_of_another()
    {
        // The titles contain one another and share one code. A search for "Summer" within the text
        // of the titles used so far would wrongly find it in "Summer party", and the first round
        // would fail.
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
        // If the start had granted the gift already, its permanent items would now be duplicates
        // and appear as replacements.
        Assert.Empty(VipGifts.GetGift(VipGifts.LastLevel).Grant(null, TransactionSource.VIPreward).Replacements);
    }

    /// <summary>A defeat pays them, too, but without the player's doing.</summary>
    [Theory]
    [InlineData(true, 6)]
    [InlineData(false, 2)]
    public void Wings_from_the_match_track_are_equipped_only_if_the_player_claims_them(bool isTaken, int worn)
    {
        // Pair 2 is not the default one, so a change to pair 6 can only come from the claim.
        EquippedLooks.SetWing(2);
        ProtectedData.Set(SaveKeys.PvpPoints, MatchPointLevels.GetRequiredPoints(13));
        if (isTaken)
            MatchLevelRewards.ClaimOneTime(13);
        else
            MatchLevelRewards.PayBeforeLoss(0);
        // The wings are owned either way. The look and the battle equipment are compared
        // separately, because both have to follow the same choice.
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
        // Pair 1 is the default and gives way to pair 7, while pair 2 stays on. Ownership of pair
        // 7 does not depend on that.
        Assert.Equal((true, then, then), (PlayerHangar.IsWingOwned(7), EquippedLooks.GetWing(), BattleEquipment.Wing));
    }

    [Fact]
    public void Granted_ship_counts_towards_combat_power_as_soon_as_the_player_is_home()
    {
        // Brings the cached power up to date first. Otherwise, an outdated value could rise on the
        // home screen without any help from the ship.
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
        // Refreshes the home screen after the grants, so that the state before the restart
        // includes their effects.
        HomeScreen.Instance.ShowPlayer();
        string[] before = State();
        World.Quit();
        TestProfile.Restart();
        ComeHome();
        Assert.Equal(before, State());

        static void ComeHome()
        {
            // Progress is prepared before the home screen loads, in the same order before and
            // after the restart, so that the two states are comparable.
            SessionStart.PrepareProgress();
            Scenes.Load("Home");
            Run(0.1f);
        }

        // Besides the owned amounts, this lists values that depend on them, such as combat power
        // and maximum energy. A reward that is stored but takes effect only after a restart
        // changes one of those.
        static string[] State() =>
            [
                $"power {PlayerSession.CombatPower}",
                $"energy {GameNumbers.MaxEnergy}",
                $"gifts {Enumerable.Range(1, VipGifts.LastLevel).Count(VipGifts.CanClaim)}",
                .. Enum.GetValues<RewardType>().Select(static id => $"{id} {Rewards.GetOwnedAmount(id)}"),
            ];
    }

    [Fact]
    public void Starter_pack_bought_without_its_drone_skin_gets_the_skin_later_exactly_once()
    {
        // Without the purchase, nothing may be owed.
        StarterPack.GrantMissingSkin();
        Assert.Equal(0, OwedGoods.Count);
        StarterPack.MarkPackBought(0);
        // The second round stands for another start of the game. If the skin were granted again,
        // it would be replaced by crystals, so a crystal count of zero proves that it came only
        // once.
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

    /// <summary>
    /// The numbers are not always amounts: the 4 of "cosHalloween" selects ship 4, and the 3 of
    /// "SkinDrone10" still gives a single skin. The expected text also fixes the order of the
    /// entries, which differs from that of the JSON in the second case.
    /// </summary>
    [Theory]
    [InlineData("""{"gold":500,"Stone3":2}""", "Gold 500, EvolveStone3 2")]
    [InlineData(
        """{"PvPWing":1,"cosHalloween":4,"SkinDrone10":3}""",
        "Wings6 0, Drone10Skin2 1, Ship4FestiveCostume 0"
    )]
    public void Award_shows_the_items_that_it_grants(string items, string shown)
    {
        RewardList rewards = GiftPackageGranter.GrantAndShow(new GiftPackage("Thanks", items, "", ""), "token");
        Assert.Equal(shown, string.Join(", ", rewards.Entries.Select(static entry => $"{entry.Id} {entry.Amount}")));
    }

    [Fact]
    public void Award_grants_its_cards_and_skins_even_if_its_items_are_unreadable()
    {
        GiftPackage package = new("Thanks", "no JSON at all", """{"Data":[14,49]}""", """{"Data":[7]}""");
        // Unreadable items leave the list empty but must not stop the other two texts from being
        // processed. What those grant is not listed, so the check below reads it from the save.
        Assert.Empty(GiftPackageGranter.GrantAndShow(package, "token").Entries);
        Assert.Equal(
            (2, 6, 1),
            (
                ProtectedData.Get(SaveKeys.CardSlowEnemy),
                TalentLevels.Get(TalentId.SlowEnemies),
                ProtectedData.Get(SaveKeys.ShipSkinOwned + 17)
            )
        );
    }

    [Fact]
    public void Frozen_gift_waits_until_it_is_claimed_and_pays_only_once()
    {
        // Starts from zero, so that the one booster counted later can only come from the gift.
        BoosterStock.PowerBoosters = 0;
        FrozenGiftPanel gift = Templates.Create("UI/FrozenGiftPanel", active: false).Get<FrozenGiftPanel>()!;
        // The first gift belongs to level 3: level 2 is too early for it, and at level 9 it is
        // still the one that waits.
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
        // Skipping must not use up the gift. At level 12 the gift of level 10 is due as well, but
        // the earlier one comes first.
        Assert.Equal(3, FrozenGiftPanel.FindUnopenedGiftLevel(12));
        gift.ShowFor(3);
        gift.ClickOpenFirstGift();
        // The second click must not pay again, or the gold below would exceed 1500.
        gift.ClickOpenFirstGift();
        Assert.Equal((1500, 1, 1), (Wallet.Gold, Wallet.Crystals, Rewards.GetOwnedAmount(RewardType.PowerBooster)));
        Assert.Equal((0, 10), (FrozenGiftPanel.FindUnopenedGiftLevel(9), FrozenGiftPanel.FindUnopenedGiftLevel(12)));
        Assert.False(OpenScreens.IsFrozenGiftOpen);
        gift.ShowFor(10);
        gift.ClickOpenLaterGift();
        Run(1);
        // The later gift adds 2000 to the 1500 gold of the first, and then no gift is left.
        Assert.Equal((3500, 0), (Wallet.Gold, FrozenGiftPanel.FindUnopenedGiftLevel(12)));
    }

    [Fact]
    public void Skin_of_a_ship_looks_like_its_icon()
    {
        GameObject shelf = new("Shelf");
        List<RewardType> wrong = [];
        foreach (RewardType id in Enum.GetValues<RewardType>())
        {
            if (Rewards.FindShipSkinKey(id) is not { } key)
                continue;
            // The last character of the key is the skin and everything before it is the ship:
            // "104" would mean skin 4 of ship 10. This works only for skin numbers of one digit.
            ShipSkin skin = ShipSkin.CreateForMenu(int.Parse(key[..^1]), key[^1] - '0', shelf.Transform);
            // A ship consists of several sprites, and one that matches the icon is enough.
            if (!skin.GetAllInChildren<SpriteRenderer>().Exists(part => part.Sprite == Rewards.FindIcon(id)))
                wrong.Add(id);
        }
        Assert.Empty(wrong);
    }

    [Fact]
    public void Skin_of_a_drone_looks_like_its_icon()
    {
        for (int kind = 1; kind <= GameNumbers.DroneCount; kind++)
        {
            DroneController drone = Templates.Create($"Drone{kind}", active: false).Get<DroneController>()!;
            for (int skin = 1; skin <= Drones.SkinCount; skin++)
            {
                // The same drone wears one skin after another, so each skin must fully replace the
                // hull of the previous one.
                drone.ApplySkin(skin);
                Assert.Same(Rewards.FindIcon(NumberedRewards.FindDroneSkin(kind, skin)), drone.Look.Hull.Sprite);
            }
        }
    }

    [Fact]
    public void Adding_one_reward_list_to_another_merges_amounts_of_the_same_item()
    {
        RewardList gift = new RewardList().AddGranted(RewardType.Gold, 1000);
        RewardList earned = new RewardList()
            .AddGranted(RewardType.Gold, 500)
            .AddGrantedPieces(RewardType.Ship8, 2)
            .AddGranted(RewardType.FreeSpin, 1);
        gift.AppendAll(earned);
        // Gold is in both lists and becomes one entry of 1000 + 500. The other items follow in
        // their own order, and the ship must still be marked as pieces.
        Assert.Equal([1500, 2, 1], gift.Amounts);
        Assert.Equal([false, true, false], gift.Entries.Select(static entry => entry.IsPiece));
    }
}
