namespace Vantorix.Game;

sealed class EndlessMode : BattleMode
{
    public EndlessMode()
        : base(BattleModeId.Endless, "EndLess", "LoadingEndLess") => IsEndless = true;

    public override DropRules Drops { get; } = new() { BossPickups = BossPickups.ShipsAndPower, WeakShipsFirst = true };
    public override ReviveRules Revival =>
        new() { GoldPrice = RevivePrices.GetEndlessPrice(EndlessLevelGenerator.StageNumber) };

    public override CrystalCounter FindCrystalCounter(BattleBoss boss) => CrystalCounter.ForEndlessRun();

    public override float GetStoneChance(EvolveStoneDrops stones, int roll) => stones.GetEndlessChance();

    public override bool CountsPoints => true;
    public override bool HasShopOffers => true;
    public override bool CanTakeItems => true;
    public override BossRules Bosses { get; } = new() { AdaptToShip = true };

    public override RockChances GetRockChances(int wave) =>
        new(
            DeathShot: Math.Min(wave * 0.1f, 20),
            Iron: Math.Min(wave * 0.1f, 10),
            Explosive: wave >= 80 ? Math.Min(wave * 0.05f, 10) : 0
        );

    /// <summary>The player's record in this stage before the last run.</summary>
    int lastRecord;

    public override void LoadLevel(BattleManager battle) => EndlessRun.Load(battle);

    /// <summary>The first waves are loaded when the run starts.</summary>
    public override void LoadWaves(LevelManager waves, bool areFirst)
    {
        if (!areFirst)
            waves.StartRoutine(waves.PreloadEndlessLevel(isResumed: false, onLoaded: null));
    }

    public override void StartEndless(LevelManager waves, bool isResumed) => waves.BeginEndlessRun(isResumed);

    public override void OnWavesLoaded(LevelManager waves) => waves.ContinueEndlessRun(checkWin: false);

    public override void ShowNextWave(LevelManager waves) => waves.ContinueEndlessRun(checkWin: true);

    public override int StreamedWaveCount => EndlessLevelGenerator.Instance.Waves.Count;
    public override (string, string)? Title => (Localize("msg_stage"), $"{EndlessLevelGenerator.StageNumber}");

    public override void AdaptEnemy(EnemySpawner wave, EnemyData enemy, FlightData flight) =>
        enemy.Health += EndlessHealth.GetEnemyBonus(EnemyStrength);

    public override void AdaptRock(RockData rock) => rock.Health += EndlessHealth.GetRockBonus(EnemyStrength);

    public override bool HandleLoss(BattleManager battle)
    {
        SavedEndlessRun.Exists = false;
        EndlessResult.PayGold();
        EndlessResult.GrantEventCoins(battle);
        lastRecord = EndlessLevelGenerator.GetMostPassedWaves();
        EndlessLevelGenerator.SaveMostPassedWaves(LevelManager.PassedWaves);
        return true;
    }

    public override void ShowResult(BattleResult result, int passedWaves)
    {
        EndlessStage stage = GetPlayedStage(result.IsWon);
        int number = Array.IndexOf(EndlessStage.All, stage) + 1;
        result.LevelText.Value = $"{Localize("title_endless")} · {Localize("stage_number", number)}";
        result.WaveText.Value = $"{Math.Min(passedWaves, stage.LastWave)}/{stage.LastWave}";
        result.HideStars();
        result.LevelText.GameObject.GetOrAdd<EndlessPlaceRemark>();
        // The end of a run is no defeat, so the title names the wave that was reached.
        if (!result.IsWon)
            result.ShowTitle(Localize("battle_wave_reached", passedWaves + 1));
    }

    public override string? GetVictoryRemark() => BossGold;

    public override string? GetDefeatRemark(int passedWaves)
    {
        int best = lastRecord;
        List<string> lines =
        [
            passedWaves > best ? Localize("battle_new_record") : Localize("battle_best_wave", best + 1),
        ];
        if (BossGold is { } gold)
            lines.Add(gold);
        int wavesToReward = GetPlayedStage(isWon: false).LastWave - passedWaves;
        if (wavesToReward > 0)
            lines.Add(DescribeNextRun(Math.Max(best, passedWaves), wavesToReward));
        return string.Join('\n', lines);
    }

    /// <summary>
    /// Says at which wave the next run starts. If that is the first wave, says how many are missing to the reward.
    /// </summary>
    static string DescribeNextRun(int best, int wavesToReward)
    {
        int nextStart = EndlessLevelGenerator.GetStartWaveIndex(best);
        return nextStart > 0
            ? Localize("endless_camp", nextStart + 1)
            : Localize("battle_waves_to_reward", wavesToReward);
    }

    /// <summary>After a win, the current stage is already the next one.</summary>
    static EndlessStage GetPlayedStage(bool isWon) =>
        isWon ? EndlessLevelGenerator.LastCompletedStage : EndlessLevelGenerator.CurrentStage;

    static string? BossGold =>
        BattleEarnings.BossGold > 0 ? Localize("endless_boss_gold", FormatNumber(BattleEarnings.BossGold)) : null;

    public override bool CanResumeLater => true;

    public override void Abandon(BattleManager battle)
    {
        EndlessWheelPopup.GiveWonHelp(continuesRun: false);
        bool isStageWon = LevelManager.Instance.IsWaveBeaten && LevelManager.TryEndStage();
        if (!isStageWon)
            EndlessRun.Save(battle);
    }

    public override void Replay()
    {
        EndlessLevelGenerator.RepeatLastStage();
        LoadoutPopup.Instance.Show(isEndless: true);
    }

    public override void ContinueAfterWin()
    {
        QuestManager.Instance.ShouldOpenEndless = true;
        LoadingOverlay.LoadScene("ChoseLevel");
    }
}

/// <summary>Adds the player's place among all endless players to the result.</summary>
sealed class EndlessPlaceRemark : Component
{
    /// <summary>The points of this run are already saved when Start runs.</summary>
    protected override void Start() =>
        EndlessRankingRequest.Send(
            EndlessLevelGenerator.Points,
            reply =>
            {
                if (this.Exists() && reply is { PlayerCount: > 0 } && int.TryParse(reply.OwnPlace, out int place))
                    Get<Text>()!.Value += " · " + Localize("tour_place", place, reply.PlayerCount);
            }
        );
}
