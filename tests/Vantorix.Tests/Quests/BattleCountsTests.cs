namespace Vantorix.Tests;

/// <summary>Everything that the text of a task allows must count for it.</summary>
public sealed class BattleCountsTests : IDisposable
{
    const int WinsInARow = 18;
    const int MatchLevel = 24;
    const int LevelOfSkin = 6;

    public void Dispose() => World.Reset();

    static readonly Dictionary<string, (Action Do, Func<int> Count)> CountedActions = new()
    {
        ["an endless run that is lost"] = (
            static () => End(BattleMode.Endless, isWon: false),
            static () => AchievementManager.timesPlayEndless
        ),
        ["an endless run that wins its stage"] = (
            static () => End(BattleMode.Endless, isWon: true),
            static () => AchievementManager.timesPlayEndless
        ),
        ["slow motion, however often it is used in a battle"] = (
            static () =>
            {
                GameManager battle = GameManager.Instance;
                battle.timeFuel = ItemManager.maxTimeFuel = 5;
                for (int burst = 0; burst < 2; burst++)
                {
                    battle.ActivateSlowMotion();
                    battle.timeFuel--;
                    battle.EndSlowMotion();
                }
                ItemManager.maxTimeFuel = 0;
            },
            static () => AchievementManager.coutBoosterUse
        ),
        ["wins in a row before a defeat"] = (
            static () =>
            {
                AchievementManager.timeWinPVPConsecutive = 2;
                Lose();
            },
            static () => AchievementManager.StepsClaimed(WinsInARow)
        ),
        ["a match level before a defeat"] = (
            static () =>
            {
                DecodeData.Set(SaveKeys.PVP_POINT, 100);
                Lose();
            },
            static () => AchievementManager.StepsClaimed(MatchLevel)
        ),
        ["the skin of a match level before a defeat"] = (
            static () =>
            {
                DecodeData.Set(SaveKeys.PVP_POINT, MatchLevels.StartOf(LevelOfSkin));
                Lose();
            },
            static () => Skins.IsOwned(1, 1) ? 1 : 0
        ),
        ["a match level's award of the season before a defeat, though its day has not come"] = (
            static () =>
            {
                ItemManager.WriteTimestamp("matchSeasonEnd", TrustedTime.Instance.UtcNow.AddDays(28));
                DecodeData.Set(SaveKeys.PVP_POINT, MatchLevels.StartOf(LevelOfSkin));
                Lose();
            },
            static () => ItemManager.GetPVPSeasonClaimed(LevelOfSkin)
        ),
        ["a step of today's match points before a defeat, but none that it leaves"] = (
            static () =>
            {
                DecodeData.Set(SaveKeys.PVP_POINT, 55);
                DailyTrack.Count(55);
                Lose();
            },
            static () => Enumerable.Range(0, DailyTrack.Steps.Length).Count(DailyTrack.IsClaimed)
        ),
        ["a race, for the matches of the seven days"] = (
            FinishRace,
            static () => DecodeData.Get("NewbieEvent_LastDayProgress" + NewbieQuest.PVP)
        ),
        ["a race's gold, for the gold of the day from matches"] = (FinishRace, static () => DailyTaskManager.GoldOf(3)),
        ["a boss rush that is turned back from"] = (
            static () =>
            {
                GameManager.Instance.Mode = BattleMode.All.OfType<BossRushMode>().Single();
                GameManager.Instance.AbandonBattle();
            },
            static () => NewQuestManager.instance.Daily.GetProgress(NewQuestManager.FlySpecial)
        ),
        ["a win for the clan, for wins in a row"] = (
            static () => MatchGain.Apply(new(PVPType.PvP1vs1Clan, true, 0, 0, 0, ["rival"]), isWon: true, 9, "match"),
            static () => AchievementManager.timeWinPVPConsecutive
        ),
        ["the lucky wheel's free turn, for free rewards"] = (
            static () =>
            {
                SpinController.Show(SpinController.Type.Spin);
                TestShip.Run(1);
                SpinController.Instance.btnFree.Click();
            },
            FreeRewards
        ),
        ["the free turn after a battle, for free rewards"] = (
            static () =>
            {
                UISpinEndgame.Show(null);
                TestShip.Run(1);
                UISpinEndgame.Instance.btnSpinFree.OnClick.Raise();
            },
            FreeRewards
        ),
        ["a subscriber's bonus after a battle, for free rewards"] = (
            static () =>
            {
                InAppManager.Pay(ProductCatalog.Find("subbattle")!);
                Templates.Create("UI/DoubleGold").Get<UIDoubleGold>()!.ClickBonusGold();
            },
            FreeRewards
        ),
    };

    static int FreeRewards() => NewQuestManager.instance.Daily.GetProgress(NewQuestManager.WatchVideo);

    static void End(BattleMode mode, bool isWon)
    {
        GameManager.Instance.Mode = mode;
        BattleCounts.Add(GameManager.Instance, isWon);
    }

    static void FinishRace() =>
        new SurvivalResult(MatchOutcome.Lost, 5, 30, 9, 200, 1, 0, 0, DeadReason.NONE, "").PayOut(
            new(PvPSurvivalType.Survival30, false),
            "race"
        );

    static void Lose() => MatchGain.Apply(new(PVPType.PvP1vs1, false, 20, 0, 15, ["rival"]), isWon: false, 0, "match");

    public static TheoryData<string> Names => [.. CountedActions.Keys];

    [Theory, MemberData(nameof(Names))]
    public void Each_action_counts_exactly_once_for_its_task(string way)
    {
        _ = new TestShip();
        Prefs.Folder = Path.Combine(TestProfile.Home, Guid.NewGuid().ToString());
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        CountedActions[way].Do();
        Assert.Equal(1, CountedActions[way].Count());
    }
}
