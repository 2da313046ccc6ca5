namespace Vantorix.Game;

/// <summary>Battles against a single boss of the campaign, on three difficulties.</summary>
sealed class BossCampaignMode() : BattleMode(BattleModeId.BossCampaign, "BossCampaign", "LoadingBossCampaign")
{
    /// <summary>The boss, from 1. The level of the battle is the one in which it appears in the campaign.</summary>
    static int BossNumber => CurrentBattle.Level / BossRecord.LevelsPerBoss;

    public override DropRules DropRules { get; } =
        new()
        {
            Pickups = PickupDrops.NotFromKills,
            BossPickups = BossPickups.Ships,
            DropsPaidPowerUps = false,
            BossCoins = 10,
            BossMedals = MedalDrops.None,
        };

    public override ReviveRules ReviveRules =>
        new() { GoldPrice = RevivePrices.GetCampaignPrice(CurrentBattle.Level, CurrentBattle.BossDifficulty) };

    /// <summary>The first boss that a player defeats here, on the lowest difficulty, always drops a crystal.</summary>
    public override CrystalRule FindCrystalRule(BattleBoss boss)
    {
        int difficulty = CurrentBattle.BossDifficulty;
        return CrystalRule.ForLevel(CurrentBattle.Level, difficulty) with
        {
            FirstCrystalKey = difficulty == Difficulties.Normal ? "FirstDropCrystalBoss" : null,
        };
    }

    public override ShipRules ShipRules { get; } = new() { ComesFromLoadout = false };
    public override int Level => BossNumber;
    public override string LevelText => Localize("boss_number", BossNumber);
    public override BossRules BossRules { get; } = new() { AdaptToShip = true };
    public override object[] ReportedDetails => [CurrentBattle.Level, CurrentBattle.BossDifficulty];

    public override void PrepareShip(PlayerShip ship) => ship.Controller.Power.Maximise();

    public override void LoadLevel(BattleManager battle)
    {
        SaveData.SetInt(SaveKeys.KnowsBossMode, 1);
        DevPanel? debugPanel = DevPanel.Instance;
        string path =
            debugPanel?.Boss.ChooseTemplate()
            ?? $"BossWaves/LevelBoss{CurrentBattle.Level}-{CurrentBattle.BossDifficulty}";
        GameObject? boss = LevelLoader.CreateFromTemplate(path);
        debugPanel?.Boss.ActivateLoadedBoss(boss);
        if (boss?.Get<BossVariant>() is { } variant)
            SpeedUpBoss(variant, CurrentBattle.BossDifficulty);
        BossMasteryBonus.Instance?.StartIfEarned(BossNumber);
    }

    /// <summary>
    /// Makes the boss and its bullets faster than in the campaign, by 10 % on the second difficulty and by 20 % on the
    /// third. Otherwise, players would hardly notice that the difficulty is higher.
    /// </summary>
    static void SpeedUpBoss(BossVariant boss, int difficulty)
    {
        const float IncreasePerDifficulty = 0.1f;
        float factor = 1 + IncreasePerDifficulty * (difficulty - Difficulties.Normal);
        boss.AnimationSpeedFactor *= factor;
        boss.BulletSpeedFactor *= factor;
        boss.CreateOrUpdateBoss();
    }

    public override void HandleWin(BattleManager battle)
    {
        int gold = BossRecord.RecordWin(BossNumber, CurrentBattle.BossDifficulty) + BattleEarnings.ExpertItemBonus;
        BattleEarnings.Pay(BattleGold.IsDoubled ? 2 * gold : gold, GoldSource.Campaign);
    }

    /// <summary>A defeat pays nothing.</summary>
    public override void HandleLoss(BattleManager battle) { }

    public override (string, string)? Title
    {
        get
        {
            string romanDifficulty = new('I', CurrentBattle.BossDifficulty);
            return ($"{BossCatalog.GetName(BossNumber)} - {romanDifficulty}", "");
        }
    }

    public override void ShowResult(BattleResult result, int passedWaves)
    {
        string difficulty = Difficulties.GetName(CurrentBattle.BossDifficulty);
        result.LevelText.Value = $"{BossCatalog.GetName(BossNumber)} · {difficulty}";
        result.HideWaves();
        // A boss has one star for each difficulty on which it was defeated.
        result.ShowStars(BossRecord.GetHighestWonDifficulty(BossNumber));
    }

    public override string? GetDefeatRemark(int passedWaves) => GetNarrowMissRemark(passedWaves);

    public override void Replay() => BossRecord.Fight(BossNumber, CurrentBattle.BossDifficulty);

    public override int ReplayEnergy => PlayerEnergy.CampaignCost;

    /// <summary>Returns to the same boss, since the next difficulty may have been unlocked.</summary>
    public override void ContinueAfterWin()
    {
        NextScreen.ShouldReturnToBosses = true;
        NextScreen.BossInMenu = BossNumber;
        LoadingOverlay.LoadScene("CampaignMap");
    }
}
