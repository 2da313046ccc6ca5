/*
 * Checks which advice a player gets after defeats: a better starting ship for the next try, an
 * upgrade, or another ship from the hangar. The tests write progress, gold and ship levels into
 * the save before TestBattle.Begin, then count losses through the helper classes or really lose
 * the ship. They read the advice from the returned recommendation or from the text on the defeat
 * panel.
 */
namespace Vantorix.Tests;

public class DefeatAdviceTests : GameTest
{
    static BattleScreen Screen => BattleScreen.Instance!;

    [Theory]
    [InlineData(20, 1, 60_000, 0)]
    [InlineData(20, 2, 60_000, 5)]
    [InlineData(20, 2, 2500, 4)]
    [InlineData(20, 2, 1000, 0)]
    [InlineData(19, 2, 60_000, 0)] // won before
    public void Second_defeat_recommends_the_best_affordable_starting_ship(int level, int defeats, int gold, int ship)
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 20);
        ProtectedData.Set(SaveKeys.Gold, gold);
        TestBattle.Begin(20);
        for (int defeat = 0; defeat < defeats; defeat++)
            LosingStreakHelp.CountLoss();
        // Two losses with 60,000 gold give ship 5, and with 2500 gold only ship 4. If nothing is
        // affordable, Find returns null, which the test cases write as 0.
        RetryHelp? found = RetryHelp.Find(level);
        Assert.Equal(ship, found?.Ship ?? 0);
        Assert.True(found == null || found.GoldPrice <= gold);
    }

    [Fact]
    public void Recommended_starting_ship_costs_more_on_a_harder_difficulty()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 20);
        ProtectedData.Set(SaveKeys.Gold, 60_000);
        TestBattle.Begin(20);
        LosingStreakHelp.CountLoss();
        LosingStreakHelp.CountLoss();
        RetryHelp help = RetryHelp.Find(20)!;
        int normal = help.GoldPrice;
        // The difficulty changes after the recommendation was made, so its price has to follow the
        // current difficulty rather than keep the old amount.
        CurrentBattle.CampaignDifficulty = Difficulties.Hard;
        Assert.True(help.GoldPrice > normal);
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
        // With a lent ship, the flight starts with ship 1 in the equipment while the saved choice
        // stays as it was. Advice must therefore not take the saved choice for the ship that was
        // flown.
        BattleEquipment.StartShip = lent == 0 ? chosen : 1;
        RetryGift.Ship = lent;
        ProtectedData.Set(SaveKeys.CampaignLevel, 20);
        ProtectedData.Set(SaveKeys.Gold, 60_000);
        ProtectedData.Set(SaveKeys.ShipPowerLevel + 1, power);
        // The limit of ship 1 is at its maximum, so only the power level decides between the two
        // kinds of advice.
        ProtectedData.Set(SaveKeys.ShipLimitLevel + 1, GameNumbers.MaxShipLimitLevel);
        TestBattle.Begin(20);
        // A loss may lead to a revive offer first. Waiting until its time has run out declines it,
        // and the loop ends as soon as the defeat panel is shown.
        for (int ship = 0; ship < 5 && !Screen.DefeatPanel!.IsActiveSelf; ship++)
        {
            TestBattle.LoseShip();
            Run(OperatorSettings.ReviveChoiceSeconds + 0.5f);
        }
        string remark = Screen.DefeatPanel!.GetInChildren<BattleResult>()!.RemarkText.Value;
        // Each text contains the empty string, so a case without advice has to compare the whole
        // remark.
        Assert.True(advice == "" ? remark == "" : remark.Contains(advice, StringComparison.Ordinal), remark);
        if (!advice.StartsWith("You can upgrade", StringComparison.Ordinal))
            return;
        // The hangar opens on the ship to upgrade, even though the player could afford another one.
        Run(2);
        ResultButtons.OpenHangar();
        Run(3);
        Assert.Equal(chosen, HangarScreen.Instance!.SelectedShip);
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
        // Five starts meet the condition for advice, and the six losses below must still give
        // none. The loss recorded by BattleManager is then the seventh.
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
}
