/*
 * Checks the screen that follows a battle: its remarks, prices, stars, layout and the buttons that
 * lead on from it. A test prepares the saved progress and the settings in CurrentBattle first,
 * because the battle and its result are built from them. It then begins a battle, ends it through
 * BattleManager, waits for the panel and reads the texts, sizes or states of its parts. Some tests
 * go on to click a button and check where it leads or what it costs.
 */
using Vantorix.Desktop;

namespace Vantorix.Tests;

public class BattleResultTests : GameTest
{
    static BattleScreen Screen => BattleScreen.Instance!;

    [Fact]
    public void Defeat_screen_tells_how_close_the_player_was_to_winning()
    {
        BattleManager battle = TestBattle.Begin(5);
        // Two waves short of the end is close enough for a remark, while a defeat in wave 1 gets
        // none.
        Assert.Contains(
            "2 waves",
            battle.Mode.GetDefeatRemark(LevelManager.Instance.WaveCount - 2),
            StringComparison.Ordinal
        );
        Assert.Null(battle.Mode.GetDefeatRemark(1));
        BossController boss = new TinyBoss([1]).Boss;
        // The boss still has its full health, so there is nothing to praise. At 12 percent of its
        // health, the same call returns a remark with that number.
        Assert.Null(BattleMode.Campaign.GetDefeatRemark(9));
        boss.Health = 0.12f * boss.MaxHealth;
        Assert.Contains("12%", BattleMode.Campaign.GetDefeatRemark(9), StringComparison.Ordinal);
        // For mini bosses, the stage decides as well: with stage 3, a defeat at 2 gets the remark
        // and one at 1 does not, although the health of the boss is the same.
        CurrentBattle.MiniBossStage = 3;
        Assert.Contains("12%", BattleMode.MiniBosses.GetDefeatRemark(2), StringComparison.Ordinal);
        Assert.Null(BattleMode.MiniBosses.GetDefeatRemark(1));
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
        // Both values must be set before the battle begins, since the scenes for bosses and mini
        // bosses depend on them.
        CurrentBattle.BossDifficulty = 1;
        CurrentBattle.MiniBossStage = 1;
        TestBattle.Begin(20, scene).RecordLossAndShowResult();
        Run(3);
        Text cost = Screen.ResultButtons.DefeatReplay!.Transform.Find("Energy/Cost")!.GameObject.Get<Text>()!;
        int before = PlayerEnergy.GetAmount();
        // A hidden label counts as an empty text, so a price of 0 means that no number is visible.
        // The same value is then compared with the energy that the click really takes.
        Assert.Equal(takes > 0 ? $"{takes}" : "", cost.GameObject.IsActive ? cost.Value : "");
        Screen.ResultButtons.DefeatReplay.Click();
        Run(0.5f);
        Assert.Equal(takes, before - PlayerEnergy.GetAmount());
    }

    /// <summary>The text of the extra offer must not overlap its title either.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Tallest_result_panel_overlaps_neither_the_wallet_nor_the_gold_below(bool isWon)
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 12);
        TestBattle.Begin(12);
        BattleEquipment.IsCaptainActive = true;
        // The captain and a found reward add content to the result, which makes the panel as tall
        // as possible.
        Screen.FoundRewards.Add(RewardType.Crystal);
        // Only then does the wallet appear.
        BattleManager.State = isWon ? BattleState.Survived : BattleState.ShipLost;
        if (isWon)
            BattleManager.Instance.FinishWonBattle();
        else
            BattleManager.Instance.RecordLossAndShowResult();
        Run(6);
        BattleResult result = (isWon ? Screen.VictoryPanel : Screen.DefeatPanel)!.GetInChildren<BattleResult>()!;
        UIRect extra = result.OfferButton.Get<UIRect>()!;
        UIRect[] parts = [result.Panel, extra, result.Panel.Transform.Find("Share")!.GameObject.Get<UIRect>()!];
        ResultBonusPanel gold = Screen.DoubleGoldOffer!;
        UIRect[] others =
        [
            TopBar.Instance.GoldButton!.Get<UIRect>()!,
            gold.DoubledSection!.Get<UIRect>()!,
            gold.GoldBonusPanel!.Get<UIRect>()!,
        ];
        // Compares the three parts with the three others, nine pairs in all. World bounds are used
        // because the parts have different parents, so their local positions cannot be compared.
        Assert.All(
            parts,
            part => Assert.All(others, other => Assert.False(part.WorldBounds.Overlaps(other.WorldBounds)))
        );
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
        // The star is saved under both keys, one for the campaign level and one for its boss, so
        // both scenes expect the same picture.
        ProtectedData.Set(SaveKeys.LevelStars + 12, 1);
        SaveData.SetInt("StarBoss12", 1);
        TestBattle.Begin(12, scene);
        BattleManager.Instance.RecordLossAndShowResult();
        Run(1);
        // The first child of a star is scaled to 1 if the star was won and to 0 otherwise.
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
        // Compares the key of the text and not its translation, so the test does not depend on the
        // language.
        Assert.Equal(key, Screen.DefeatPanel!.GetInChildren<BattleResult>()!.HomeButton.GetInChildren<Text>()!.Key);
    }

    [Fact]
    public void Description_of_a_new_booster_on_the_result_is_large_enough_to_read_in_Vietnamese()
    {
        Text.Fonts = new SystemFonts(static _ => default);
        ProtectedData.Set(SaveKeys.CampaignLevel, 8);
        TestBattle.Begin(8);
        // The language must change before the battle is won, so that the remark is written and
        // fitted in Vietnamese.
        LocalizationManager.Instance.ChangeLanguage(LanguageSetting.Vietnamese);
        BattleManager.Instance.FinishWonBattle();
        Run(1);
        Text remark = Screen.VictoryPanel!.GetInChildren<BattleResult>()!.RemarkText;
        Assert.Contains(ItemInfo.Of(RewardType.SuperBooster).Description, remark.Value, StringComparison.Ordinal);
        // A long text may be shrunk below its font size to fit, but not below 20.
        Assert.InRange(remark.ShownSize, 20, remark.FontSize);
    }

    /// <summary>The first line says that time is up, and the advice below it needs two lines.</summary>
    [Fact]
    public void Remark_after_a_boss_rush_that_ran_out_of_time_is_large_enough_to_read()
    {
        Text.Fonts = new SystemFonts(static _ => default);
        ProtectedData.Set(SaveKeys.CampaignLevel, 40);
        ProtectedData.Set(SaveKeys.Gold, 60_000);
        // The ship cannot die, so only the timer can end the fight.
        DeathSwitch.SetCanDie(false);
        BossRushState.ShipNumber = 1;
        BossRushFight.ChooseBoss(100, isFreeReward: false);
        TestBattle.Begin(scene: "BossRush");
        RunUntil(static () => BossRushTimer.Instance!.IsOver);
        Run(1);
        Text remark = Screen.DefeatPanel!.GetInChildren<BattleResult>()!.RemarkText;
        // Confirms that the remark has both parts, separated by one line break. A shorter remark
        // would fit easily and make the size check below worthless.
        Assert.Equal(2, remark.Value.Split('\n').Length);
        Assert.InRange(remark.ShownSize, 20, remark.FontSize);
    }

    /// <summary>The boss no longer exists by then, so the result cannot show its remaining health.</summary>
    [Fact]
    public void Defeat_screen_is_complete_even_if_the_boss_dies_during_the_last_revive_offer()
    {
        TestBattle.Begin(8, "BossCampaign");
        Run(8);
        TestBattle.LoseShip();
        // The list is copied first, because bosses can leave AllBosses while they are being
        // killed.
        BossController.AllBosses.ToList().ForEach(static boss => boss.KillWithoutAnimation());
        // Lets the last offer expire without an answer, so the defeat panel opens when the boss is
        // already gone.
        Run(OperatorSettings.ReviveChoiceSeconds + 3);
        Assert.NotEqual("", Screen.DefeatPanel!.GetInChildren<BattleResult>()!.TimeText.Value);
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
        // Other ships must be owned, or the hangar would have no cheaper upgrade to open on.
        for (int ship = 1; ship <= Ships.StarterShipCount; ship++)
            Ships.Unlock(ship);
        ProtectedData.Set(SaveKeys.CampaignLevel, 8);
        ProtectedData.Set(SaveKeys.Gold, 1_000);
        // With this power level, the next upgrade of ship 1 costs more than the saved gold and the
        // winnings together. A gift of 1 does not change that, but a gift of 3000 does.
        ProtectedData.Set(SaveKeys.ShipPowerLevel + 1, 3);
        TestBattle.Begin(5);
        BattleManager.Instance.FinishWonBattle();
        Run(5);
        RewardPopup.Instance.Show(new RewardList().Grant(RewardType.Gold, gift, TransactionSource.None));
        Run(3);
        RewardPopup.Instance.ClickClaim();
        Run(1);
        // The dot is checked on the result that was already open when the gift was claimed, so it
        // has to react to the new gold.
        Assert.Equal(
            calls,
            Screen
                .VictoryPanel!.GetInChildren<BattleResult>()!
                .HangarButton.Transform.Find("RedDot")!
                .GameObject.IsActiveSelf
        );
        // Without an offer, the hangar is opened by the result itself. Otherwise it is opened
        // through the offer, and ship 4 is shown even though the upgrade of ship 1 is affordable.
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

    [Theory]
    [InlineData("Campaign", Difficulties.Normal)]
    [InlineData("Campaign", Difficulties.Hard)]
    [InlineData("BossCampaign", Difficulties.Hard)]
    public void Replay_of_a_lost_battle_keeps_its_difficulty(string scene, int difficulty)
    {
        bool isBoss = scene == "BossCampaign";
        TypicalPlayers.SetUpPlayer(40);
        // Only the setting that belongs to the scene gets the tested difficulty, and the other one
        // stays at Normal. In the hard cases, a replay that mixed them up would be noticed.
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
