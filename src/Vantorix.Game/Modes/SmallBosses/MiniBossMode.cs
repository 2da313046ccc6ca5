namespace Vantorix.Game;

/// <summary>A stage of the mini-boss mode: as many bosses as its number, one after the other.</summary>
sealed class MiniBossMode() : BattleMode(BattleModeId.MiniBoss, "MiniBoss", "LoadingMiniBoss")
{
    const float BossInterval = 0.5f;
    const int NebulaCount = 8;
    const int MaxBosses = 20;
    const int PowerUpsAtStart = 4;

    /// <summary>The stage of the battle, and thus the number of its bosses.</summary>
    static int Stage => Math.Clamp(CurrentBattle.MiniBossStage, 1, MaxBosses);

    /// <summary>Numbers of the bosses in the order in which they come.</summary>
    internal static int[] BossOrder { get; private set; } = [];

    public override DropRules DropRules { get; } = new() { BossMedals = MedalDrops.OncePerBattle };
    public override BossRules BossRules { get; } = new() { FollowEachOther = true, AdaptToShip = true };
    public override int? NebulaNumber => 1 + (Stage - 1) % NebulaCount;

    public override (string, string)? Title => (Localize("small_bosses_title"), Localize("endless_stage", Stage));
    public override (string, string)? Rule => ("icons/boss", Localize("small_bosses_rule", Stage));

    public override TrapSchedule Traps => new(MinInterval: 30, MaxInterval: 50, KindCount: 2 + Stage);

    /// <summary>No wave comes before the first boss, so there are no power pickups until then.</summary>
    public override void PrepareShip(PlayerShip ship) => ship.Controller.Power.Raise(PowerUpsAtStart);

    public override void AddSceneObjects() => new GameObject("Supplies").Add<BossSupplies>();

    public override void CreateWaves(LevelManager waves)
    {
        waves.WaveCount = Stage;
        BossOrder = [.. Enumerable.Range(1, Stage)];
        GameRandom.Shuffle(BossOrder);
        foreach (int boss in BossOrder)
            waves.LoadWave(MiniBossCatalog.GetWavePath(boss), isBoss: true);
    }

    public override void ShowNextWave(LevelManager waves)
    {
        int boss = BossOrder[waves.WaveIndex];
        bool isFirstOrLast = waves.WaveIndex == 0 || waves.WaveIndex == waves.WaveCount - 1;
        BossNameView.ShowMiniBoss(boss, isOneOfMany: !isFirstOrLast);
        waves.UpdateCurrentWave();
        if (waves.CurrentWave?.Get<BossVariant>() is { } variant)
            variant.BreathElement = MiniBossStages.GetElement(boss);
        waves.Boss.SetHealth(
            MiniBossStages.CalculateHealth(Stage, defeatedBosses: waves.WaveIndex),
            MiniBossStages.GetBulletSpeedFactor(Stage)
        );
        if (MiniBossStages.FindEasierSettings(Stage) is { } adjustments)
            waves.Boss.Scale(adjustments);
    }

    /// <summary>After the first boss, the others follow almost at once.</summary>
    public override void StartAnnouncedWave(LevelManager waves)
    {
        if (waves.WaveNumber == 1)
            waves.StartWaveSoon();
        else
            waves.StartWaveSoon(BossInterval);
    }

    /// <summary>Each fatal hit costs power, even if the ship survives it.</summary>
    public override void OnFatalHit(PlayerShip ship) => ship.PowerLoss.Apply(hasMinimum: false);

    public override void HandleWin(BattleManager battle) =>
        BattleEarnings.Gold = MiniBossStages.GrantRewards(Stage, isWon: true, defeatedBosses: Stage);

    public override void HandleLoss(BattleManager battle) =>
        BattleEarnings.Gold = MiniBossStages.GrantRewards(
            Stage,
            isWon: false,
            defeatedBosses: LevelManager.PassedWaves
        );

    public override void ShowResult(BattleResult result, int passedWaves)
    {
        result.ShowPictures([MiniBossCatalog.GetPortrait(Stage)]);
        if (BattleEarnings.Gold == 0)
            result.HideGold();
    }

    /// <summary>
    /// Tells how little was missing, but only after a defeat by the last boss. At an earlier one, it would be no
    /// comfort.
    /// </summary>
    public override string? GetDefeatRemark(int passedWaves) =>
        passedWaves == Stage - 1 ? GetNarrowMissRemark(passedWaves) : null;

    public override int ReplayEnergy => PlayerEnergy.CampaignCost;

    public override void Replay()
    {
        if (MiniBossStages.TryEnterStage(Stage))
            MiniBossStages.StartBattle();
    }

    public override void ContinueAfterWin()
    {
        NextScreen.ShouldReturnToMiniBosses = true;
        LoadingOverlay.LoadScene(ExitScene);
    }
}
