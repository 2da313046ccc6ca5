namespace Vantorix.Game;

/// <summary>A stage of the mini-boss mode: as many bosses as its number, one after the other.</summary>
sealed class MiniBossMode() : BattleMode(BattleModeId.MiniBoss, "MiniBossMode", "LoadingMiniBoss")
{
    const float BossInterval = 0.5f;
    const int NebulaCount = 8;
    const int MaxBosses = 20;
    const int PowerUpsAtStart = 4;

    /// <summary>The stage of the running battle.</summary>
    int stage;

    /// <summary>Numbers of the bosses in the order in which they come.</summary>
    internal static int[] BossOrder { get; private set; } = [];

    public override DropRules Drops { get; } = new() { BossMedals = MedalDrops.OncePerBattle };
    public override BossRules Bosses { get; } = new() { FollowEachOther = true, AdaptToShip = true };
    public override int? NebulaNumber => 1 + (CurrentBattle.MiniBossStage - 1) % NebulaCount;

    public override (string, string)? Title =>
        (Localize("small_bosses"), Localize("stage_number", CurrentBattle.MiniBossStage));
    public override (string, string)? Rule =>
        ("icons/boss", Localize("small_bosses_rule", CurrentBattle.MiniBossStage));

    public override TrapSchedule Traps =>
        new(MinInterval: 30, MaxInterval: 50, KindCount: 2 + CurrentBattle.MiniBossStage);

    /// <summary>No wave comes before the first boss, so there are no power pickups until then.</summary>
    public override void PrepareShip(PlayerShip ship) => ship.Controller.Power.Raise(PowerUpsAtStart);

    public override void AddSceneObjects() => new GameObject("Supplies").Add<BossSupplies>();

    public override void CreateWaves(LevelManager waves)
    {
        stage = waves.WaveCount = Math.Clamp(CurrentBattle.MiniBossStage, 1, MaxBosses);
        BossOrder = [.. Enumerable.Range(1, stage)];
        GameRandom.Shuffle(BossOrder);
        foreach (int boss in BossOrder)
            waves.LoadWave(BossCatalog.GetMiniBossWavePath(boss), isBoss: true);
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
            MiniBossStages.CalculateHealth(stage, waves.WaveIndex),
            MiniBossStages.GetBulletSpeedFactor(stage),
            isShared: false,
            ownHealthFactor: 0
        );
        if (MiniBossStages.FindEasierSettings(stage) is { } adjustments)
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

    public override bool HandleWin(BattleManager battle)
    {
        BattleEarnings.Gold = MiniBossStages.GrantRewards(
            CurrentBattle.MiniBossStage,
            isWon: true,
            defeatedBosses: CurrentBattle.MiniBossStage
        );
        return true;
    }

    public override bool HandleLoss(BattleManager battle)
    {
        BattleEarnings.Gold = MiniBossStages.GrantRewards(
            CurrentBattle.MiniBossStage,
            isWon: false,
            defeatedBosses: LevelManager.PassedWaves
        );
        return true;
    }

    public override void ShowResult(BattleResult result, int passedWaves)
    {
        result.ShowPictures([BossCatalog.GetMiniBossPortrait(CurrentBattle.MiniBossStage)]);
        if (BattleEarnings.Gold == 0)
            result.HideGold();
    }

    /// <summary>
    /// Tells how little was missing, but only after a defeat by the last boss. At an earlier one, it would be no
    /// comfort.
    /// </summary>
    public override string? GetDefeatRemark(int passedWaves) =>
        passedWaves == CurrentBattle.MiniBossStage - 1 ? GetNarrowMissRemark(passedWaves) : null;

    public override int ReplayEnergy => PlayerEnergy.CampaignCost;

    public override void Replay()
    {
        if (MiniBossStages.TryEnterStage(CurrentBattle.MiniBossStage))
            MiniBossStages.StartBattle();
    }

    public override void ContinueAfterWin()
    {
        NextScreen.ShouldReturnToMiniBosses = true;
        LoadingOverlay.LoadScene(ExitScene);
    }
}
