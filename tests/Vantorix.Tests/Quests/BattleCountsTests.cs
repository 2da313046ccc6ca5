/*
 * Checks that actions in and around battles count exactly once for the achievement, quest or
 * reward they belong to. Each entry of CountedActions pairs an action with a reading of its
 * counter, and the single theory runs the action and expects 1. The helpers End, Lose and
 * FinishRace apply only the result of a battle, match or race, without playing it. Several entries
 * store points or wins first and then lose, to see that what was reached is credited before the
 * defeat takes it away.
 */
namespace Vantorix.Tests;

/// <summary>Everything that the text of a task allows must count for it.</summary>
public sealed class BattleCountsTests : GameTest
{
    /// <summary>
    /// The first two are arguments for GetClaimedSteps and choose the achievement whose steps are
    /// read; the third is a match level that GetRequiredPoints turns into points.
    /// </summary>
    const int WinsInARow = 18;
    const int MatchLevel = 24;
    const int LevelOfSkin = 6;

    static readonly Dictionary<string, (Action Do, Func<int> Count)> CountedActions = new()
    {
        ["an endless run that is lost"] = (
            static () => End(BattleMode.Endless, isWon: false),
            static () => AchievementManager.EndlessRunsPlayed
        ),
        ["an endless run that wins its stage"] = (
            static () => End(BattleMode.Endless, isWon: true),
            static () => AchievementManager.EndlessRunsPlayed
        ),
        ["slow motion, however often it is used in a battle"] = (
            static () =>
            {
                BattleManager battle = BattleManager.Instance;
                // Fuel and booster both start at 5 seconds, and each of the two bursts uses one.
                // Two starts with fuel left over must still count as one booster used.
                battle.SlowMotion.FuelSeconds = ActiveBoosters.SlowMotionSeconds = 5;
                for (int burst = 0; burst < 2; burst++)
                {
                    battle.SlowMotion.Start();
                    battle.SlowMotion.FuelSeconds--;
                    battle.SlowMotion.End();
                }
                // The booster's seconds are static state, so they are cleared before the count is
                // read.
                ActiveBoosters.SlowMotionSeconds = 0;
            },
            static () => AchievementManager.BoostersUsed
        ),
        ["wins in a row before a defeat"] = (
            static () =>
            {
                // The defeat ends the row, so the step for two wins has to be claimed before the
                // row is reset.
                AchievementManager.MatchesWonInARow = 2;
                Lose();
            },
            static () => AchievementManager.GetClaimedSteps(WinsInARow)
        ),
        ["a match level before a defeat"] = (
            static () =>
            {
                // The level comes from the stored points, which the defeat can lower, so its step
                // must be claimed before they change.
                ProtectedData.Set(SaveKeys.PvpPoints, 100);
                Lose();
            },
            static () => AchievementManager.GetClaimedSteps(MatchLevel)
        ),
        ["the skin of a match level before a defeat"] = (
            static () =>
            {
                ProtectedData.Set(SaveKeys.PvpPoints, MatchPointLevels.GetRequiredPoints(LevelOfSkin));
                Lose();
            },
            static () => Skins.IsOwned(1, 1) ? 1 : 0
        ),
        ["a match level's award of the season before a defeat, though its day has not come"] = (
            static () =>
            {
                // The season ends 28 days from now, so it is still running when the match is lost.
                PlayerValues.WriteTimestamp("matchSeasonEnd", TrustedTime.Instance.UtcNow.AddDays(28));
                ProtectedData.Set(SaveKeys.PvpPoints, MatchPointLevels.GetRequiredPoints(LevelOfSkin));
                Lose();
            },
            static () => MatchRecords.IsSeasonRewardClaimed(LevelOfSkin) ? 1 : 0
        ),
        ["a step of today's match points before a defeat, but none that it leaves"] = (
            static () =>
            {
                // The 55 points are stored as the total and also added as today's. Exactly one
                // step may be claimed afterwards: the one the defeat takes away, not those still
                // reached without its points.
                ProtectedData.Set(SaveKeys.PvpPoints, 55);
                DailyMatchRewards.AddPoints(55);
                Lose();
            },
            static () => Enumerable.Range(0, DailyMatchRewards.Steps.Length).Count(DailyMatchRewards.IsClaimed)
        ),
        ["a race, for the matches of the seven days"] = (
            FinishRace,
            static () => ProtectedData.Get("NewbieEvent_LastDayProgress" + StoredNames.Get(SevenDaysQuestKind.FlyMatch))
        ),
        ["a race's gold, for the gold of the day from matches"] = (
            FinishRace,
            static () => DailyGoldTasks.GetGold(GoldTask.Matches)
        ),
        ["a boss rush that is turned back from"] = (
            static () =>
            {
                // Single throws unless exactly one boss rush is among the modes, so a second one
                // would make this entry fail at once.
                BattleManager.Instance.Mode = BattleMode.All.OfType<BossRushMode>().Single();
                BattleManager.Instance.EndUnfinishedBattle();
            },
            static () => QuestManager.Instance.Daily.GetProgress((int)DailyQuest.FlyModeOfTheDay)
        ),
        ["a win for the clan, for wins in a row"] = (
            static () => MatchGain.Apply(new(MatchKind.PvP1vs1Clan, true, 0, 0, 0, ["rival"]), isWon: true, 9, "match"),
            static () => AchievementManager.MatchesWonInARow
        ),
        ["the lucky wheel's free turn, for free rewards"] = (
            static () =>
            {
                // The popup gets a second to open before its button is used.
                GachaPopup.Show(GachaPopup.Page.Wheel);
                Run(1);
                GachaPopup.Instance.FreeSpinButton.Click();
            },
            FreeRewards
        ),
        ["the free turn after a battle, for free rewards"] = (
            static () =>
            {
                ResultWheelPopup.Show(null);
                Run(1);
                ResultWheelPopup.Instance.EarnedSpinButton.Clicked.Raise();
            },
            FreeRewards
        ),
        ["a subscriber's bonus after a battle, for free rewards"] = (
            static () =>
            {
                // The subscription is bought first, and the panel is then created straight from
                // its template, so no battle has to be won.
                TestStore.Buy("subbattle");
                Templates.Create("UI/ResultBonusPanel").Get<ResultBonusPanel>()!.ClickBonusGold();
            },
            FreeRewards
        ),
    };

    /// <summary>
    /// Shared by the free turns and the subscriber's bonus: they all feed one quest of the day.
    /// </summary>
    static int FreeRewards() => QuestManager.Instance.Daily.GetProgress((int)DailyQuest.TakeFreeReward);

    static void End(BattleMode mode, bool isWon)
    {
        BattleManager.Instance.Mode = mode;
        BattleCounts.CountBattle(BattleManager.Instance, isWon);
    }

    /// <summary>
    /// Pays out a lost race. Two entries use it and read different counters, one for matches flown
    /// and one for gold.
    /// </summary>
    static void FinishRace() =>
        new SurvivalResult(MatchOutcome.Lost, 5, 30, 9, 200, 1, 0, 0, DefeatReason.None, "").PayOut(
            new(SurvivalRaceKind.Survival30, false),
            "race"
        );

    /// <summary>
    /// The defeat shared by the entries that check what is credited beforehand. They store their
    /// wins or points first, because it works on the state it finds.
    /// </summary>
    static void Lose() =>
        MatchGain.Apply(new(MatchKind.PvP1vs1, false, 20, 0, 15, ["rival"]), isWon: false, 0, "match");

    public static TheoryData<string> Names => [.. CountedActions.Keys];

    /// <summary>
    /// The counters are expected to start at zero, so a result of 1 shows both that the action
    /// counted and that it did not count twice.
    /// </summary>
    [Theory, MemberData(nameof(Names))]
    public void Each_action_counts_exactly_once_for_its_task(string way)
    {
        // The ship is created for its side effects and must come before the actions, some of which
        // use the running battle.
        _ = new TestShip();
        CountedActions[way].Do();
        Assert.Equal(1, CountedActions[way].Count());
    }
}
