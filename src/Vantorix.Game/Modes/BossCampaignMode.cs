namespace Vantorix.Game;

/// <summary>Battles against a single boss of the campaign, on three difficulties.</summary>
sealed class BossCampaignMode() : BattleMode(BattleModeId.BossCampaign, "BossCampaign", "LoadingBoss")
{
    static int Boss => CurrentBattle.Level / BossRecord.LevelsPerBoss;

    public override DropRules Drops { get; } =
        new()
        {
            Pickups = PickupDrops.NotFromKills,
            BossPickups = BossPickups.Ships,
            PaidPowerUps = false,
            BossCoins = 10,
            BossMedals = MedalDrops.None,
        };

    public override ReviveRules Revival =>
        new() { GoldPrice = RevivePrices.GetCampaignPrice(CurrentBattle.Level, CurrentBattle.BossDifficulty) };

    /// <summary>The first boss that a player defeats here, on the lowest difficulty, always drops a crystal.</summary>
    public override CrystalCounter FindCrystalCounter(BattleBoss boss)
    {
        int difficulty = CurrentBattle.BossDifficulty;
        return CrystalCounter.ForLevel(CurrentBattle.Level, difficulty) with
        {
            FirstCrystalKey = difficulty == Difficulties.Normal ? "FirstDropCrystalBoss" : null,
        };
    }

    public override ShipRules Ship { get; } = new() { ComesFromLoadout = false };
    public override int Level => Boss;
    public override string LevelText => Localize("boss_number", Boss);
    public override BossRules Bosses { get; } = new() { AdaptToShip = true };
    public override object[] ReportedDetails => [CurrentBattle.Level, CurrentBattle.BossDifficulty];

    public override void PrepareShip(PlayerShip ship) => ship.Controller.Power.Maximise();

    public override void LoadLevel(BattleManager battle)
    {
        SaveData.SetInt(SaveKeys.HasPlayedBosses, 1);
        DevPanel? debugPanel = DevPanel.Instance;
        string path =
            debugPanel?.Boss.ChooseTemplate()
            ?? $"DataBossCampaign/LevelBoss{CurrentBattle.Level}-{CurrentBattle.BossDifficulty}";
        GameObject? boss = LevelLoader.CreateFromTemplate(path);
        debugPanel?.Boss.ActivateLoadedBoss(boss);
        if (boss?.Get<BossVariant>() is { } variant)
            SpeedUpBoss(variant, CurrentBattle.BossDifficulty);
        if (PowerDisplay.HasInstance)
            PowerDisplay.Instance.UpdateBossMasteryBonus(Boss);
    }

    /// <summary>
    /// Makes the boss faster at each difficulty, so that players who fight only the boss notice more than its higher
    /// health.
    /// </summary>
    static void SpeedUpBoss(BossVariant boss, int difficulty)
    {
        const float IncreasePerDifficulty = 0.1f;
        float factor = 1 + IncreasePerDifficulty * (difficulty - Difficulties.Normal);
        boss.AnimationSpeedFactor *= factor;
        boss.BulletSpeedFactor *= factor;
        boss.CreateOrUpdateBoss();
    }

    public override bool HandleWin(BattleManager battle)
    {
        int gold = BossRecord.RecordWin(Boss, CurrentBattle.BossDifficulty) + BattleEarnings.ExpertItemBonus;
        BattleEarnings.Pay(BattleGold.IsDoubled ? 2 * gold : gold, GoldSource.Campaign);
        return true;
    }

    public override bool HandleLoss(BattleManager battle) => true;

    public override (string, string)? Title
    {
        get
        {
            string romanDifficulty = new('I', CurrentBattle.BossDifficulty);
            return ($"{BossCatalog.GetName(Boss)} - {romanDifficulty}", "");
        }
    }

    public override void ShowResult(BattleResult result, int passedWaves)
    {
        result.LevelText.Value = $"{BossCatalog.GetName(Boss)} · {Difficulties.GetName(CurrentBattle.BossDifficulty)}";
        result.HideWaves();
        // A boss has one star for each difficulty on which it was defeated.
        result.ShowStars(BossRecord.GetStars(Boss));
    }

    public override string? GetDefeatRemark(int passedWaves) => GetNarrowMissRemark(passedWaves);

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
