/*
 * Tests VIP levels: the benefits they bring, the points they need and the gifts they unlock.
 * BenefitValues measures each benefit in the running game, and ReadBenefits collects these values,
 * so that two levels or two ways of reaching a level can be compared. Measuring changes the
 * player, as it claims gifts, spends gold and turns the wheel. For that reason, CreatePlayer has
 * to start a new profile before each set of measurements.
 */
namespace Vantorix.Tests;

public class VipTests : GameTest
{
    /// <summary>Reads the actual value of each VIP benefit, by the key of the text that promises it.</summary>
    static readonly Dictionary<string, Func<object>> BenefitValues = new()
    {
        ["msg_receive_gold_daily"] = static () => ClaimedOnSecondDay(RewardType.Gold),
        ["msg_get_spin"] = static () => ClaimedOnSecondDay(RewardType.FreeSpin),
        ["msg_revice_more_crystal_daily"] = static () => ClaimedOnSecondDay(RewardType.Crystal),
        ["vip_daily_chest"] = static () => ClaimedOnSecondDay(RewardType.NormalChest),
        ["vip_daily_ticket"] = static () => ClaimedOnSecondDay(RewardType.DroneTicket),
        ["vip_daily_epic"] = static () => ClaimedOnSecondDay(RewardType.EpicChest),
        ["msg_double_daily_reward"] = static () => ClaimedOnSecondDay(RewardType.PowerBooster),
        ["msg_reduce_cost_spin"] = static () => OpenWheel().GoldPriceText.Value,
        ["vip_energy"] = static () => GameNumbers.MaxEnergy,
        ["msg_bonus_gold_boss_kille"] = static () =>
            BattleGold.GetTotalLevelGold(8, Difficulties.Normal, 1, VipStatus.Level),
        ["vip_revives"] = static () => Revives.GetMaxOffers(BattleMode.Campaign),
        ["vip_free_boosters"] = static () => LoadoutBoosters.All.Count(static booster => booster.TryTakeFromStock(0)),
        ["vip_free_ships"] = static () => Enumerable.Range(ExtraShips.FirstShip, 9).Count(ExtraShips.TryTakeFromStock),
        ["vip_skins"] = static () =>
            Enumerable.Range(1, GameNumbers.ShipCount).Count(static ship => Skins.MeetsRequirements(ship, 1)),
        ["vip_races"] = static () => SurvivalPricing.GetForToday().FreeRacesLeft,
        ["msg_get_more_crystal_achievenment"] = static () => AchievementManager.GetNextStepCrystals(0),
        ["vip_emblems"] = static () =>
        {
            // Makes sure that the change can be paid, then measures its price as the gold that is
            // missing afterwards.
            Wallet.EarnGold(100_000, GoldSource.Campaign);
            int before = Wallet.Gold;
            ClanEditorPopup.PayEmblemChange(0);
            return before - Wallet.Gold;
        },
        ["vip_world_boss"] = static () => WorldBossTurns.MaxCount,
        ["vip_quests_at_once"] = static () =>
        {
            HuntProgress.RenewIfDue();
            // Completes and claims two steps. The result tells whether the hunt still goes on
            // after them, which depends on how many quests the level allows at once.
            for (int step = 1; step <= 2; step++)
            {
                HuntProgress.AddItems(WeeklyHunt.CurrentStep.TargetItems);
                WeeklyHunt.Claim();
            }
            return WeeklyHunt.IsHunting;
        },
        // The last two can bring boosters, which another row counts.
        ["vip_free_wheel"] = static () =>
        {
            // The free turn has to be used first, because only then does the waiting time until
            // the next one begin.
            OpenWheel().FreeSpinButton.Click();
            return LuckyWheelSpins.SecondsUntilFreeSpin;
        },
        ["msg_double_rewards_daily_tasks"] = static () =>
        {
            QuestManager quests = QuestManager.Instance;
            // Finishes and claims all daily quests so that the first chest can be claimed. Its
            // first amount shows whether the rewards are doubled.
            for (int quest = 0; quest < quests.Daily.Table.Quests.Count; quest++)
            {
                quests.Daily.AddProgress(quest, 35_000);
                quests.Claim(quests.Daily, quest);
            }
            return quests.ClaimChest(quests.Daily, 0)!.Amounts[0];
        },
    };

    /// <summary>
    /// Claims the gift of day 2 and returns how many of this item it contained. The regular gift of that day is
    /// boosters.
    /// </summary>
    static int ClaimedOnSecondDay(RewardType id)
    {
        // Compares the stock before and after, so items that the player already had do not count.
        // Each row begins the day again and therefore gets its own gift.
        int before = Rewards.GetOwnedAmount(id);
        DailyGifts.BeginDay(2);
        return Rewards.GetOwnedAmount(id) - before;
    }

    static GachaPopup OpenWheel()
    {
        GachaPopup.Show(GachaPopup.Page.Wheel);
        Run(1);
        return GachaPopup.Instance;
    }

    /// <summary>
    /// Runs the readers one after another in the order of the table. Moving a row can change what
    /// later rows find.
    /// </summary>
    static Dictionary<string, object> ReadBenefits() =>
        BenefitValues.ToDictionary(static row => row.Key, static row => row.Value());

    /// <summary>
    /// Starts from a new player each time, since reading the benefits of one level uses up gifts
    /// and turns.
    /// </summary>
    static Dictionary<string, object> ReadBenefitsAt(int vip)
    {
        CreatePlayer();
        VipStatus.SetLevel(vip);
        return ReadBenefits();
    }

    /// <summary>
    /// The campaign level is fixed, so that differences between two measurements come from the VIP
    /// level alone.
    /// </summary>
    static void CreatePlayer()
    {
        TestProfile.CreatePlayer();
        ProtectedData.Set(SaveKeys.CampaignLevel, 20);
        VipStatus.SetLevel(0);
    }

    [Fact]
    public void Each_VIP_page_promises_exactly_the_benefits_that_change_at_its_level()
    {
        // Level 0 has no page and only serves as the base with which level 1 is compared.
        Dictionary<string, object> below = ReadBenefitsAt(0);
        for (int vip = 1; vip <= VipGifts.LastLevel; vip++)
        {
            Dictionary<string, object> now = ReadBenefitsAt(vip);
            // The server stores the points of clans.
            string[] promised =
            [
                .. VipBenefits
                    .GetNewBenefits(vip)
                    .Select(static benefit => benefit.TextKey)
                    .Except(["vip_clan_points"]),
            ];
            Assert.NotEmpty(promised);
            // Compares sorted lists of keys, so a failure names the benefit that is promised but
            // unchanged, or changed but not promised. The level is on both sides just to appear in
            // that message.
            Assert.Equal(
                (
                    vip,
                    string.Join(
                        ' ',
                        now.Where(row => !row.Value.Equals(below[row.Key])).Select(static row => row.Key).Order()
                    )
                ),
                (vip, string.Join(' ', promised.Order()))
            );
            // Each page lists only what is new at its level, so the next round compares with this
            // level and not with level 0.
            below = now;
        }
    }

    [Fact]
    public void VIP_welcome_popup_shows_the_VIP_level_and_the_back_key_claims_its_gift()
    {
        ProtectedData.Set(SaveKeys.VipLevel, 5);
        VipWelcomePopup.Instance.ShowOnTop();
        World.RunFrame();
        Assert.Equal(Sprite.Load("icons/vip-5"), VipWelcomePopup.Instance.VipIcon.Sprite);
        PopupManager.Instance.HideTopPopup();
        RunFrames(120);
        // The popup claims the gift of level 1, even though it shows level 5.
        Assert.True(VipGifts.IsClaimed(1));
    }

    /// <summary>A VIP level can also come from an award or a repaired save file.</summary>
    static void GrantLevel(int level) =>
        GiftPackageGranter.GrantAndShow(
            new GiftPackage(
                "Thanks",
                $$"""{"Vip":{{level}},"VipPoint":{{VipStatus.GetPointsForLevel(level)}}}""",
                "",
                ""
            ),
            "token"
        );

    [Fact]
    public void Granted_VIP_level_has_the_same_benefits_and_gifts_as_a_bought_one()
    {
        const int Level = 6;
        static int[] FindGifts() => [.. Enumerable.Range(1, VipGifts.LastLevel).Where(VipGifts.CanClaim)];
        CreatePlayer();
        // The bought level serves as the model. Its gifts are listed before the benefits are read,
        // as for the granted level below.
        VipStatus.AddPoints(VipStatus.GetPointsForLevel(Level));
        int[] gifts = FindGifts();
        Dictionary<string, object> benefits = ReadBenefits();
        CreatePlayer();
        GrantLevel(Level);
        // One gift for each level up to 6. This also keeps the next comparison from passing with
        // two empty lists.
        Assert.Equal(Level, gifts.Length);
        Assert.Equal(gifts, FindGifts());
        Assert.Equal(benefits, ReadBenefits());
    }

    /// <summary>Neither that card nor the free one for visiting the cards counts as trained.</summary>
    [Fact]
    public void Card_of_a_VIP_level_raises_its_talent_but_not_the_price_of_talents()
    {
        CreatePlayer();
        GrantLevel(6);
        // The calls in a tuple run from left to right, so the first has to return false and the
        // second true.
        Assert.Equal((false, true), (TalentCards.TryGiveFirstCard(), TalentCards.TryGiveFirstCard()));
        // The talent has exactly the level that one card gives, while the number of trained
        // levels, on which the price depends, stays 0.
        Assert.Equal(
            (TalentLevels.GetCardTalent(SaveKeys.CardShieldTime, 1).Level, 0),
            (TalentLevels.Get(TalentId.ShieldTime), TalentLevels.CountTrainedLevels())
        );
    }

    [Fact]
    public void Gift_of_a_VIP_level_can_be_claimed_once()
    {
        VipStatus.SetLevel(7);
        Assert.True(VipGifts.CanClaim(7));
        // The level itself stays at 7, so only the record of the claim can make the next check
        // false.
        VipGifts.Claim(7);
        Assert.False(VipGifts.CanClaim(7));
    }

    [Fact]
    public void Purchase_does_not_lower_a_VIP_level_that_was_granted_without_its_points()
    {
        VipStatus.SetLevel(7);
        // One point alone is worth far less than level 7, so the level must not simply be worked
        // out anew from the points.
        VipStatus.AddPoints(1);
        Assert.Equal(7, VipStatus.Level);
    }

    [Fact]
    public void VIP_level_rises_with_the_last_of_its_points()
    {
        for (int level = 1; level <= VipGifts.LastLevel; level++)
        {
            int points = VipStatus.GetPointsForLevel(level);
            // Checks both sides of each limit: one point less still gives the level below, and the
            // exact number gives the new one.
            Assert.Equal((level - 1, level), (VipStatus.GetLevel(points - 1), VipStatus.GetLevel(points)));
        }
    }

    /// <summary>The crystal shop can open above any popup, and a purchase there can raise the VIP level.</summary>
    [Fact]
    public void Open_screens_refresh_after_a_purchase_above_them_has_raised_the_VIP_level()
    {
        // The level that brings the card checked below, while the next constant is one at which
        // boosters are free.
        const int WithCard = 7;
        const int Free = 10;
        CreatePlayer();
        Scenes.Load("Home");
        Run(1);
        TalentCardsPopup.Show();
        Run(0.5f);
        TalentCardCell card = GameObject
            .FindAll<TalentCardCell>()
            .Single(static cell => cell.Key == SaveKeys.CardSlowBullet);
        // Confirms that the card starts out grey. Otherwise, the check after the purchase would
        // prove nothing.
        Assert.True(card.Picture.Effects.Grey > 0);
        BuyOver(WithCard);
        Assert.Equal(0, card.Picture.Effects.Grey);
        LoadoutPopup loadout = LoadoutPopup.Instance;
        loadout.Show(false);
        Run(0.5f);
        BuyOver(Free);
        // Counts the visible buttons that show an endless stock and expects one for each free
        // booster. The popup was opened before the purchase, so it must have updated them.
        Assert.Equal(
            LoadoutBoosters.All.Count(static booster => booster.IsFree),
            loadout.Boosters.BoosterButtons.Count(static booster =>
                booster.GameObject.IsActive && booster.StockText.Value == "∞"
            )
        );

        // Puts another popup on top, raises the level under its cover and closes it, so that the
        // screen below has to notice the change when it is uncovered.
        static void BuyOver(int level)
        {
            ConfirmPopup.Instance.Show("");
            Run(0.5f);
            // The points are added to those already owned. After level 7, the full amount for
            // level 10 comes on top, which is certain to reach it.
            VipStatus.AddPoints(VipStatus.GetPointsForLevel(level));
            PopupManager.Instance.HideTopPopup();
            Run(1);
        }
    }
}
