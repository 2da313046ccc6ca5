namespace Vantorix.Game;

sealed class BossCampaignMode() : BattleMode(GamePlayMode.BossCampaign, "BossCampaign", "LoadingBoss")
{
    static readonly string[] Difficulties = ["btn_medium", "btn_hard", "title_crazy_mode"];

    static int Boss => GameManager.levelScene / BossRecord.LevelsPerBoss;

    public override int Level => Boss;
    public override bool AdaptsBossHealth => true;
    public override object[] ReportedDetails => [GameManager.levelScene, GameManager.difficultLevelBoss];

    public override void Load(GameManager battle) => GameManager.LoadBossLevel();

    public override bool HandleWin(GameManager battle) => battle.WinBoss();

    public override bool HandleLoss(GameManager battle) => true;

    public override (string, string)? Title =>
        (BossBook.NameOf(Boss) + " - " + new string('I', Math.Clamp(GameManager.difficultLevelBoss, 1, 3)), "");

    /// <summary>A boss has one star for each difficulty at which it was defeated.</summary>
    public override void Show(BattleResult result, int passed)
    {
        result.level.Value =
            $"{BossBook.NameOf(Boss)} · {Localize(Difficulties[Math.Clamp(GameManager.difficultLevelBoss, 1, 3) - 1])}";
        result.HideWaves();
        result.ShowStars(BossRecord.StarsOf(Boss));
    }

    public override string? DefeatRemark(int passed) => NarrowMissRemark(passed);

    public override void Replay() => BossRecord.Fight(Boss, GameManager.difficultLevelBoss);

    public override int ReplayEnergy => ItemManager.costEnergyCampaign;

    /// <summary>Returns to the same boss, since the next difficulty may have been unlocked.</summary>
    public override void Next()
    {
        ItemManager.isBackBoss = true;
        ItemManager.levelBossQuest = Boss;
        WaitScene.LoadScene("ChoseLevel");
    }
}
