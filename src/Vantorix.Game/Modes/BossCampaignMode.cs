namespace Vantorix.Game;

/// <summary>Battles against a single boss of the campaign, on three difficulties.</summary>
sealed class BossCampaignMode() : BattleMode(BattleModeId.BossCampaign, "BossCampaign", "LoadingBoss")
{
    static readonly string[] Difficulties = ["btn_medium", "btn_hard", "title_crazy_mode"];

    static int Boss => CurrentBattle.Level / BossRecord.LevelsPerBoss;

    /// <summary>The difficulty, from 1 to 3.</summary>
    static int Difficulty => Math.Clamp(CurrentBattle.BossDifficulty, 1, Difficulties.Length);

    public override int Level => Boss;
    public override bool ShouldAdaptBossHealth => true;
    public override object[] ReportedDetails => [CurrentBattle.Level, CurrentBattle.BossDifficulty];

    public override void LoadLevel(BattleManager battle) => BattleManager.LoadBossLevel();

    public override bool HandleWin(BattleManager battle)
    {
        battle.PayForBossWin();
        return true;
    }

    public override bool HandleLoss(BattleManager battle) => true;

    public override (string, string)? Title
    {
        get
        {
            string romanDifficulty = new('I', Difficulty);
            return ($"{BossBook.NameOf(Boss)} - {romanDifficulty}", "");
        }
    }

    public override void ShowResult(BattleResult result, int passed)
    {
        result.LevelText.Value = $"{BossBook.NameOf(Boss)} · {Localize(Difficulties[Difficulty - 1])}";
        result.HideWaves();
        // A boss has one star for each difficulty on which it was defeated.
        result.ShowStars(BossRecord.StarsOf(Boss));
    }

    public override string? DefeatRemark(int passed) => NarrowMissRemark(passed);

    public override void Replay() => BossRecord.Fight(Boss, CurrentBattle.BossDifficulty);

    public override int ReplayEnergy => PlayerEnergy.CampaignCost;

    /// <summary>Returns to the same boss, since the next difficulty may have been unlocked.</summary>
    public override void ContinueAfterWin()
    {
        NextScreen.ShouldReturnToBosses = true;
        NextScreen.BossInMenu = Boss;
        LoadingOverlay.LoadScene("ChoseLevel");
    }
}
