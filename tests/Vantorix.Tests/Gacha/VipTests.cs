namespace Vantorix.Tests;

public class VipTests
{
    /// <summary>Reads the actual value of each VIP benefit, by the key of the text that promises it.</summary>
    static readonly Dictionary<string, Func<object>> BenefitValues = new()
    {
        ["msg_receive_gold_daily"] = static () => ClaimedOnSecondDay(TypeRewardAll.GOLD),
        ["msg_get_spin"] = static () => ClaimedOnSecondDay(TypeRewardAll.SPIN),
        ["msg_revice_more_crystal_daily"] = static () => ClaimedOnSecondDay(TypeRewardAll.CRYSTAL),
        ["vip_daily_chest"] = static () => ClaimedOnSecondDay(TypeRewardAll.NORMAL_CHEST),
        ["vip_daily_ticket"] = static () => ClaimedOnSecondDay(TypeRewardAll.TICKET_MINISHIP),
        ["vip_daily_epic"] = static () => ClaimedOnSecondDay(TypeRewardAll.EPIC_CHEST),
        ["msg_double_daily_reward"] = static () => ClaimedOnSecondDay(TypeRewardAll.ITEM_POWER),
        ["vip_energy"] = static () => GameNumbers.MAX_ENERGY_TIME,
        ["msg_bonus_gold_boss_kille"] = static () =>
            EndGameGoldManager.TotalCampaignGoldReward(8, 0, 1, ItemManager.vip),
        ["vip_revives"] = static () => GameManager.RevivesOfPlayer,
        ["vip_free_boosters"] = static () => LoadoutBoosters.All.Count(static booster => booster.TryTake(0)),
        ["vip_free_ships"] = static () => Enumerable.Range(ExtraShips.First, 9).Count(ExtraShips.TryTake),
        ["vip_skins"] = static () =>
            Enumerable.Range(1, GameNumbers.MAX_SHIP).Count(static ship => Skins.MeetsRequirements(ship, 1)),
        ["vip_races"] = static () => new SurvivalJoinCost().FreeTurnsLeft,
        ["msg_get_more_crystal_achievenment"] = static () => AchievementManager.CrystalsOf(0),
        ["vip_world_boss"] = static () => WorldBossTurns.MaxTurns,
    };

    /// <summary>
    /// Claims the gift of day 2 and returns how many of this item it contained. The regular gift of that day is
    /// boosters.
    /// </summary>
    static int ClaimedOnSecondDay(TypeRewardAll id)
    {
        int before = Rewards.Owned(id);
        DailyGifts.Claim(2);
        return Rewards.Owned(id) - before;
    }

    static Dictionary<string, object> BenefitValuesAt(int vip)
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(SaveKeys.LEVEL, 20);
        ItemManager.SetVip(vip, VipLevels.Last);
        return BenefitValues.ToDictionary(static row => row.Key, static row => row.Value());
    }

    [Fact]
    public void Each_VIP_page_promises_exactly_the_benefits_that_change_at_its_level()
    {
        Dictionary<string, object> below = BenefitValuesAt(0);
        for (int vip = 1; vip <= VipLevels.Last; vip++)
        {
            Dictionary<string, object> now = BenefitValuesAt(vip);
            string[] promised = [.. VipBenefits.NewAt(vip).Select(static benefit => benefit.Text)];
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
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        DecodeData.Set(SaveKeys.VIP, 5);
        UIWelcomePaid.Instance.ShowOnTop();
        World.Tick();
        Assert.Equal(Sprite.Load("icons/vip-5"), UIWelcomePaid.Instance.imgVip.Sprite);
        PopupManager.Instance.SequenceHidePopup();
        for (int frame = 0; frame < 120; frame++)
            World.Tick();
        Assert.True(VipLevels.IsClaimed(1));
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
        HandleAward.Instance.Handle(
            new Award("Thanks", $$"""{"Vip":{{Level}},"VipPoint":{{ItemManager.PointsForVipLevel(Level)}}}""", "", ""),
            "token"
        );
        Assert.Equal(
            (Level, ItemManager.MaxEnergyOfVip(Level)),
            (Enumerable.Range(1, VipLevels.Last).Count(VipLevels.CanClaim), GameNumbers.MAX_ENERGY_TIME)
        );
        // The card that comes with the level works, too. Neither it nor the free card for visiting that screen raises
        // the price of talents.
        DecodeData.Set(SaveKeys.LEVEL, 20);
        Assert.Equal((false, true), (FeatureCards.TryGiveFirstCard(), FeatureCards.TryGiveFirstCard()));
        Assert.Equal(
            (ItemManager.TalentOfCard(SaveKeys.CARD_SHIELD_TIME, 1).Level, 0),
            (ItemManager.GetTalentLevel(TalentID.SHIELD_TIME), ItemManager.GetTalentUpgraded())
        );
        DecodeData.Set(SaveKeys.VIP, Level + 1);
        Assert.True(VipLevels.CanClaim(Level + 1));
        VipLevels.Claim(Level + 1);
        Assert.False(VipLevels.CanClaim(Level + 1));
    }

    /// <summary>The crystal shop can open above any popup, and a purchase there can raise the VIP level.</summary>
    [Fact]
    public void Open_screens_refresh_after_a_purchase_above_them_has_raised_the_VIP_level()
    {
        const int WithCard = 7;
        const int Free = 10;
        BenefitValuesAt(0);
        GameStart.Register();
        Scenes.Load("Home");
        TestShip.Run(1);
        UICards.Show();
        TestShip.Run(0.5f);
        CardCell card = GameObject.FindAll<CardCell>().Single(static cell => cell.Key == SaveKeys.CARD_SLOW_BULLET);
        Assert.True(card.picture.Effects.Grey > 0);
        BuyOver(WithCard);
        Assert.Equal(0, card.picture.Effects.Grey);
        UILoadout loadout = UILoadout.Instance;
        loadout.Show(false);
        TestShip.Run(0.5f);
        BuyOver(Free);
        Assert.Equal(
            LoadoutBoosters.All.Count(static booster => booster.IsFree),
            loadout.boosters.Count(static booster => booster.GameObject.Active && booster.count.Value == "∞")
        );

        static void BuyOver(int level)
        {
            DialogConfirm.Instance.Show("");
            TestShip.Run(0.5f);
            ItemManager.AddVipPoints(ItemManager.PointsForVipLevel(level));
            PopupManager.Instance.SequenceHidePopup();
            TestShip.Run(1);
        }
    }
}
