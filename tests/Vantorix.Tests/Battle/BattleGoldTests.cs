/*
 * Checks the gold that a battle pays by comparing the wallet before and after it. Most amounts are
 * compared with another run or with BattleEarnings.Gold instead of fixed numbers, so prices can
 * change without breaking the tests. Helpers that play several battles in one test create a new
 * player for each, because gold, stars and bonuses would otherwise carry over.
 */
namespace Vantorix.Tests;

public class BattleGoldTests : GameTest
{
    static int Gold => ProtectedData.Get(SaveKeys.Gold, 0);

    [Fact]
    public void Gold_of_a_victory_is_doubled_at_once_and_not_paid_again_with_the_result()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 12);
        TestBattle.Begin(12);
        int gold = Gold;
        BattleManager.Instance.FinishWonBattle();
        // Measured before any frame runs, so the doubled amount must already be in the wallet. If
        // the result shows 100, 200 have been paid, and four seconds later it is still 200.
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
        // Plays one battle with the given bonus and returns its payout. The bonus is applied
        // before the stars are written, because it may change the difficulty and StepsAboveNormal
        // is read from there. Both must be done before the battle begins.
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
        // Doubling is the only bonus with an exact expectation. The others just have to pay more
        // than the plain battle.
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
    public void Pause_and_back_key_do_not_reduce_the_gold_of_a_won_endless_stage()
    {
        // One run waits three seconds after the end of the stage before pausing, the other
        // interrupts it almost at once. Both must earn the same.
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
            BattleScreen.Instance!.Pause!.ClickPause();
            // The condition also does the work: it presses the back key whenever it is checked,
            // closing whatever is open until the home screen is reached.
            RunUntil(static () =>
            {
                SceneBackKey.Instance.HandleKey();
                return Scenes.ActiveName == "Home";
            });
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
        // Four seconds after the end, the bar still shows the old amount. It catches up with the
        // wallet only after the claim.
        Assert.Equal(before, TopBar.Instance.GoldText.Value);
        RewardPopup.Instance.ClickClaim();
        Run(3);
        Assert.Equal(Localizer.FormatNumber(Gold), TopBar.Instance.GoldText.Value);
    }
}
