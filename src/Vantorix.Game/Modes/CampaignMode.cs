namespace Vantorix.Game;

sealed class CampaignMode() : BattleMode(GamePlayMode.Campaign, "Level", "Loading")
{
    static readonly string[] Difficulties = ["btn_medium", "btn_hard", "title_crazy_mode"];

    /// <summary>Level 0 is a trial battle, which returns to the screen that started it.</summary>
    public override string ExitScene
    {
        get
        {
            if (GameManager.levelScene != 0)
                return base.ExitScene;
            return ItemManager.isTryNowEvent ? "Event" : "Upgrade";
        }
    }

    public override bool HasItems => true;
    public override bool AdaptsBossHealth => true;
    public override object[] ReportedDetails =>
        [GameManager.levelScene, GameManager.difficultLevelCampaign, GameManager.difficultLevelBoss];
    public override int Level => GameManager.levelScene;

    public override void AddSceneObjects()
    {
        if (GameManager.levelScene == SpawnEnemyBomb.BombLevel)
            SpawnEnemyBomb.Place();
        if (
            ServerLink.IsOpen
            && GameManager.levelScene > 0
            && GameManager.levelScene == DecodeData.Get(SaveKeys.LEVEL, 1)
        )
            GameRequests.mPlayerPercentile.RequestForLevel(GameManager.levelScene);
    }

    public override (string, string)? Title
    {
        get
        {
            if (GameContext.Instance.isTutorial || GameManager.levelScene == 0)
                return null;
            return (
                Localize("title_level_with_value", GameManager.levelScene),
                Localize(Difficulties[Math.Clamp(GameManager.difficultLevelCampaign, 0, 2)])
            );
        }
    }

    public override void Show(BattleResult result, int passed)
    {
        result.ShowStars(DecodeData.Get(SaveKeys.PASS_CAMPAIGN + GameManager.levelScene, 0));
        if (CampaignEnd.IsLastLevelWon(result.isWon))
            result.ShowTitle(Localize("war_won"));
    }

    public override string? VictoryRemark()
    {
        if (GameManager.levelScene == 0)
            return null;
        // Called for the last level, too, because this also saves the time.
        string? timeRemark =
            LevelTimes.RecordTime(
                GameManager.levelScene,
                GameManager.difficultLevelCampaign,
                GameManager.Instance.timebonus
            ) ?? GameRequests.mPlayerPercentile.TextFor(GameManager.levelScene);
        if (!CampaignEnd.IsLastLevelWon(true))
            return timeRemark;
        string lastBoss = BossBook.NameOf(GameManager.levelScene / BossRecord.LevelsPerBoss);
        return Localize("war_won_after", Number(CampaignEnd.BattlesFought), lastBoss);
    }

    public override string? DefeatRemark(int passed) => NarrowMissRemark(passed);

    public override void Replay() =>
        UILoadout.Instance.ShowAgain(
            GameManager.Instance.Outcome == BattleOutcome.Won ? null : GameManager.difficultLevelCampaign
        );

    public override void Next()
    {
        GameManager.difficultLevelCampaign = 0;
        if (GameManager.levelScene >= GameNumbers.MAX_LEVEL)
        {
            Scenes.Load("Home");
            return;
        }
        if (
            CampaignEnd.IsReached
            && CampaignEnd.NextLevelWithMissingStarsAfter(GameManager.levelScene) is > 0 and var starLevel
        )
        {
            ItemManager.isBackSelectLV = true;
            ItemManager.levelShowRecommend = starLevel;
        }
        GameManager.levelScene++;
        WaitScene.LoadScene("ChoseLevel");
    }
}
