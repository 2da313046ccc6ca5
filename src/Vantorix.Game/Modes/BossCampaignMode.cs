namespace Vantorix.Game;

sealed class BossCampaignMode() : BattleMode(GamePlayMode.BossCampaign, "BossCampaign", "LoadingBoss")
{
    static readonly string[] Difficulties = ["btn_medium", "btn_hard", "title_crazy_mode"];

    static int Boss => BattleManager.PlayedLevel / BossRecord.LevelsPerBoss;

    public override int Level => Boss;
    public override bool ShouldAdaptBossHealth => true;
    public override object[] ReportedDetails => [BattleManager.PlayedLevel, BattleManager.BossDifficulty];

    public override void LoadLevel(BattleManager battle) => BattleManager.LoadBossLevel();

    public override bool HandleWin(BattleManager battle) => battle.PayForBossWin();

    public override bool HandleLoss(BattleManager battle) => true;

    public override (string, string)? Title =>
        (BossBook.NameOf(Boss) + " - " + new string('I', Math.Clamp(BattleManager.BossDifficulty, 1, 3)), "");

    /// <summary>A boss has one star for each difficulty at which it was defeated.</summary>
    public override void Show(BattleResult result, int passed)
    {
        result.LevelText.Value =
            $"{BossBook.NameOf(Boss)} · {Localize(Difficulties[Math.Clamp(BattleManager.BossDifficulty, 1, 3) - 1])}";
        result.HideWaves();
        result.ShowStars(BossRecord.StarsOf(Boss));
    }

    public override string? DefeatRemark(int passed) => NarrowMissRemark(passed);

    public override void Replay() => BossRecord.Fight(Boss, BattleManager.BossDifficulty);

    public override int ReplayEnergy => PlayerState.CampaignEnergyCost;

    /// <summary>Returns to the same boss, since the next difficulty may have been unlocked.</summary>
    public override void ContinueAfterWin()
    {
        PlayerState.ShouldReturnToBosses = true;
        PlayerState.QuestBoss = Boss;
        LoadingOverlay.LoadScene("ChoseLevel");
    }
}
