namespace Vantorix.Game;

sealed class CampaignMode() : BattleMode(GamePlayMode.Campaign, "Level", "Loading")
{
    static readonly string[] Difficulties = ["btn_medium", "btn_hard", "title_crazy_mode"];

    /// <summary>Level 0 is a trial battle, which returns to the screen that started it.</summary>
    public override string ExitScene
    {
        get
        {
            if (BattleManager.PlayedLevel != 0)
                return base.ExitScene;
            return PlayerState.IsEventTrial ? "Event" : "Upgrade";
        }
    }

    public override bool CanTakeItems => true;
    public override bool ShouldAdaptBossHealth => true;
    public override object[] ReportedDetails =>
        [BattleManager.PlayedLevel, BattleManager.CampaignDifficultyIndex, BattleManager.BossDifficulty];
    public override int Level => BattleManager.PlayedLevel;

    public override void AddSceneObjects()
    {
        if (BattleManager.PlayedLevel == BombEnemySpawner.BombLevel)
            BombEnemySpawner.Place();
        if (
            ServerLink.IsOpen
            && BattleManager.PlayedLevel > 0
            && BattleManager.PlayedLevel == ProtectedData.Get(SaveKeys.CampaignLevel, 1)
        )
            GameRequests.PlayerPercentile.RequestForLevel(BattleManager.PlayedLevel);
    }

    public override (string, string)? Title
    {
        get
        {
            if (GameContext.Instance.IsTutorial || BattleManager.PlayedLevel == 0)
                return null;
            return (
                Localize("title_level_with_value", BattleManager.PlayedLevel),
                Localize(Difficulties[Math.Clamp(BattleManager.CampaignDifficultyIndex, 0, 2)])
            );
        }
    }

    public override void Show(BattleResult result, int passed)
    {
        result.ShowStars(ProtectedData.Get(SaveKeys.LevelStars + BattleManager.PlayedLevel, 0));
        if (CampaignEnd.IsLastLevelWon(result.IsWon))
            result.ShowTitle(Localize("war_won"));
    }

    public override string? VictoryRemark()
    {
        if (BattleManager.PlayedLevel == 0)
            return null;
        // Called for the last level, too, because this also saves the time.
        string? timeRemark =
            LevelTimes.StoreAndCompareTime(
                BattleManager.PlayedLevel,
                BattleManager.CampaignDifficultyIndex,
                BattleManager.Instance.SecondsPlayed
            ) ?? GameRequests.PlayerPercentile.TextFor(BattleManager.PlayedLevel);
        if (!CampaignEnd.IsLastLevelWon(true))
            return timeRemark;
        string lastBoss = BossBook.NameOf(BattleManager.PlayedLevel / BossRecord.LevelsPerBoss);
        return Localize("war_won_after", Number(CampaignEnd.BattlesFought), lastBoss);
    }

    public override string? DefeatRemark(int passed) => NarrowMissRemark(passed);

    public override void Replay() =>
        LoadoutPopup.Instance.ShowWithDifficulty(
            BattleManager.Instance.Outcome == BattleOutcome.Won ? null : BattleManager.CampaignDifficultyIndex
        );

    public override void ContinueAfterWin()
    {
        BattleManager.CampaignDifficultyIndex = 0;
        if (BattleManager.PlayedLevel >= GameNumbers.CampaignLevelCount)
        {
            Scenes.Load("Home");
            return;
        }
        if (
            CampaignEnd.IsReached
            && CampaignEnd.NextLevelWithMissingStarsAfter(BattleManager.PlayedLevel) is > 0 and var starLevel
        )
        {
            PlayerState.ShouldReturnToLevelMap = true;
            PlayerState.LevelShownFirst = starLevel;
        }
        BattleManager.PlayedLevel++;
        LoadingOverlay.LoadScene("ChoseLevel");
    }
}
