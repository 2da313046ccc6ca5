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
        ["vip_world_boss"] = static () => WorldBossTurns.MaxCount,
    };

    /// <summary>
    /// Claims the gift of day 2 and returns how many of this item it contained. The regular gift of that day is
    /// boosters.
    /// </summary>
    static int ClaimedOnSecondDay(RewardType id)
    {
        int before = Rewards.GetOwnedAmount(id);
        DailyGifts.BeginDay(2);
        return Rewards.GetOwnedAmount(id) - before;
    }

    static Dictionary<string, object> BenefitValuesAt(int vip)
    {
        TestProfile.CreatePlayer();
        ProtectedData.Set(SaveKeys.CampaignLevel, 20);
        VipStatus.SetLevel(vip);
        return BenefitValues.ToDictionary(static row => row.Key, static row => row.Value());
    }

    [Fact]
    public void Each_VIP_page_promises_exactly_the_benefits_that_change_at_its_level()
    {
        Dictionary<string, object> below = BenefitValuesAt(0);
        for (int vip = 1; vip <= VipGifts.LastLevel; vip++)
        {
            Dictionary<string, object> now = BenefitValuesAt(vip);
            string[] promised = [.. VipBenefits.GetNewBenefits(vip).Select(static benefit => benefit.TextKey)];
            Assert.NotEmpty(promised);
            Assert.Equal(
                (
                    vip,
                    string.Join(
                        ' ',
                        now.Where(row => !row.Value.Equals(below[row.Key])).Select(static row => row.Key).Order()
                    )
                ),
                (vip, string.Join(' ', promised.Where(BenefitValues.ContainsKey).Order()))
            );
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
        Assert.True(VipGifts.IsClaimed(1));
    }

    /// <summary>
    /// A VIP level can also come from an award or a repaired save file. Its gifts can be claimed, and its benefits
    /// start at once.
    /// </summary>
    [Fact]
    public void Granted_VIP_level_has_the_same_benefits_and_gifts_as_a_bought_one()
    {
        const int Level = 6;
        BenefitValuesAt(0);
        GiftPackageGranter.GrantAndShow(
            new GiftPackage(
                "Thanks",
                $$"""{"Vip":{{Level}},"VipPoint":{{VipStatus.GetPointsForLevel(Level)}}}""",
                "",
                ""
            ),
            "token"
        );
        Assert.Equal(
            (Level, VipStatus.GetMaxEnergy(Level)),
            (Enumerable.Range(1, VipGifts.LastLevel).Count(VipGifts.CanClaim), GameNumbers.MaxEnergy)
        );
        // The card that comes with the level works, too. Neither it nor the free card for visiting that screen raises
        // the price of talents.
        ProtectedData.Set(SaveKeys.CampaignLevel, 20);
        Assert.Equal((false, true), (TalentCards.TryGiveFirstCard(), TalentCards.TryGiveFirstCard()));
        Assert.Equal(
            (TalentLevels.GetCardTalent(SaveKeys.CardShieldTime, 1).Level, 0),
            (TalentLevels.Get(TalentId.ShieldTime), TalentLevels.CountTrainedLevels())
        );
        ProtectedData.Set(SaveKeys.VipLevel, Level + 1);
        Assert.True(VipGifts.CanClaim(Level + 1));
        VipGifts.Claim(Level + 1);
        Assert.False(VipGifts.CanClaim(Level + 1));
        // A purchase does not take a level away that was granted without its points.
        VipStatus.AddPoints(1);
        Assert.Equal(Level + 1, VipStatus.Level);
    }

    /// <summary>The crystal shop can open above any popup, and a purchase there can raise the VIP level.</summary>
    [Fact]
    public void Open_screens_refresh_after_a_purchase_above_them_has_raised_the_VIP_level()
    {
        const int WithCard = 7;
        const int Free = 10;
        BenefitValuesAt(0);
        Scenes.Load("Home");
        Run(1);
        TalentCardsPopup.Show();
        Run(0.5f);
        TalentCardCell card = GameObject
            .FindAll<TalentCardCell>()
            .Single(static cell => cell.Key == SaveKeys.CardSlowBullet);
        Assert.True(card.Picture.Effects.Grey > 0);
        BuyOver(WithCard);
        Assert.Equal(0, card.Picture.Effects.Grey);
        LoadoutPopup loadout = LoadoutPopup.Instance;
        loadout.Show(false);
        Run(0.5f);
        BuyOver(Free);
        Assert.Equal(
            LoadoutBoosters.All.Count(static booster => booster.IsFree),
            loadout.Boosters.BoosterButtons.Count(static booster =>
                booster.GameObject.IsActive && booster.StockText.Value == "∞"
            )
        );

        static void BuyOver(int level)
        {
            ConfirmPopup.Instance.Show("");
            Run(0.5f);
            VipStatus.AddPoints(VipStatus.GetPointsForLevel(level));
            PopupManager.Instance.HideTopPopup();
            Run(1);
        }
    }
}
