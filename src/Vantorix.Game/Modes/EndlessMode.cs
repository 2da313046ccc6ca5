namespace Vantorix.Game;

/// <summary>
/// Waves and bosses of the campaign, one after another, until the ship has lost its lives or completes the stage. <see
/// cref="EndlessProgress"/> explains the stages. A run can be interrupted and continued another day.
/// </summary>
sealed class EndlessMode : BattleMode
{
    /// <summary>The player's record in this stage before the last run.</summary>
    int lastRecord;

    public EndlessMode()
        : base(BattleModeId.Endless, "Endless", "LoadingEndless") => IsEndless = true;

    public override bool CountsPoints => true;
    public override bool CanTakeItems => true;
    public override bool CanResumeLater => true;
    public override bool HasShopOffers => true;
    public override (string, string)? Title => (Localize("msg_stage"), $"{EndlessProgress.StageNumber}");

    public override BossRules BossRules { get; } = new() { AdaptToShip = true };
    public override DropRules DropRules { get; } =
        new() { BossPickups = BossPickups.ShipsAndPower, WeakShipsFirst = true };
    public override ReviveRules ReviveRules =>
        new() { GoldPrice = RevivePrices.GetEndlessPrice(EndlessProgress.StageNumber) };

    public override CrystalRule FindCrystalRule(BattleBoss boss) => CrystalRule.ForEndlessRun();

    public override float GetStoneChance(EvolveStoneDrops stones, int roll) => stones.GetEndlessChance();

    // The waves, in the order in which these methods are called.

    /// <summary>Starts the run a second later, with <see cref="StartEndless"/>.</summary>
    public override void LoadLevel(BattleManager battle) => EndlessRun.Load(battle);

    public override void StartEndless(LevelManager waves, bool isResumed) => waves.BeginEndlessRun(isResumed);

    /// <summary>Shows the first wave. It may be the last one of its stage, which is not won yet.</summary>
    public override void OnWavesLoaded(LevelManager waves) => waves.ContinueEndlessRun();

    /// <summary>Ends the stage if its last wave is over, or goes on with the next one.</summary>
    public override void ShowNextWave(LevelManager waves)
    {
        if (!LevelManager.TryEndStage())
            waves.ContinueEndlessRun();
    }

    /// <summary>Loads further waves during the run. <see cref="StartEndless"/> has loaded the first ones.</summary>
    public override void LoadWaves(LevelManager waves, bool areFirst)
    {
        if (!areFirst)
            waves.StartRoutine(waves.LoadEndlessChunk(isResumed: false, onLoaded: null));
    }

    public override int ChunkedWaveCount => EndlessLevelGenerator.Instance.Waves.Count;

    // The enemies get stronger from wave to wave.

    public override void AdaptEnemy(EnemySpawner spawner, EnemyData enemy, FlightData flight) =>
        enemy.Health += EndlessHealth.GetEnemyBonus(EnemyStrength);

    public override void AdaptRock(RockData rock) => rock.Health += EndlessHealth.GetRockBonus(EnemyStrength);

    public override RockChances GetRockChances(int wave) =>
        new(
            DeathShot: Math.Min(wave * 0.1f, 20),
            Iron: Math.Min(wave * 0.1f, 10),
            Explosive: wave >= 80 ? Math.Min(wave * 0.05f, 10) : 0
        );

    // The end of a run.

    public override void HandleLoss(BattleManager battle)
    {
        SavedEndlessRun.Exists = false;
        EndlessResult.PayGold();
        EndlessResult.GrantEventCoins(battle);
        lastRecord = EndlessProgress.GetMostPassedWaves();
        EndlessProgress.SaveMostPassedWaves(LevelManager.PassedWaves);
    }

    /// <summary>Completes the stage if its last wave is over, or saves the run.</summary>
    public override void SettleUnfinishedBattle(BattleManager battle)
    {
        EndlessWheelPopup.GiveWonHelp(isLeavingRun: true);
        bool isStageWon = LevelManager.Instance.IsWaveBeaten && LevelManager.TryEndStage();
        if (!isStageWon)
            EndlessRun.Save(battle);
    }

    public override void ShowResult(BattleResult result, int passedWaves)
    {
        EndlessStage stage = GetPlayedStage(result.IsWon);
        int number = Array.IndexOf(EndlessStage.All, stage) + 1;
        result.LevelText.Value = $"{Localize("title_endless")} · {Localize("endless_stage", number)}";
        result.WaveText.Value = $"{Math.Min(passedWaves, stage.LastWave)}/{stage.LastWave}";
        result.HideStars();
        result.LevelText.GameObject.GetOrAdd<EndlessPlaceRemark>();
        // The end of a run is no defeat, so the title names the wave that was reached.
        if (!result.IsWon)
            result.ShowTitle(Localize("battle_wave_reached", passedWaves + 1));
    }

    public override string? GetVictoryRemark() => BossGoldText;

    /// <summary>Compares the run with the record, and says what the next one may bring.</summary>
    public override string? GetDefeatRemark(int passedWaves)
    {
        List<string> lines =
        [
            passedWaves > lastRecord ? Localize("battle_new_record") : Localize("battle_best_wave", lastRecord + 1),
        ];
        if (BossGoldText is { } gold)
            lines.Add(gold);
        int wavesToReward = GetPlayedStage(isWon: false).LastWave - passedWaves;
        if (wavesToReward > 0)
            lines.Add(DescribeNextRun(Math.Max(lastRecord, passedWaves), wavesToReward));
        return string.Join('\n', lines);
    }

    /// <summary>
    /// Says at which wave the next run starts. If that is the first wave, says how many are missing to the reward.
    /// </summary>
    static string DescribeNextRun(int mostPassedWaves, int wavesToReward)
    {
        int nextStart = EndlessProgress.GetStartWaveIndex(mostPassedWaves);
        return nextStart > 0
            ? Localize("endless_next_start", nextStart + 1)
            : Localize("battle_waves_to_reward", wavesToReward);
    }

    /// <summary>After a win, the current stage is already the next one.</summary>
    static EndlessStage GetPlayedStage(bool isWon) =>
        isWon ? EndlessProgress.LastCompletedStage : EndlessProgress.CurrentStage;

    /// <summary>Names the gold that the bosses have brought, or null for none.</summary>
    static string? BossGoldText =>
        BattleEarnings.BossGold > 0 ? Localize("endless_boss_gold", FormatNumber(BattleEarnings.BossGold)) : null;

    public override void Replay()
    {
        EndlessProgress.RepeatLastStage();
        LoadoutPopup.Instance.Show(isEndless: true);
    }

    public override void ContinueAfterWin()
    {
        NextScreen.ShouldOpenEndless = true;
        LoadingOverlay.LoadScene("CampaignMap");
    }
}

/// <summary>Adds the player's place among all endless players to the result.</summary>
sealed class EndlessPlaceRemark : Component
{
    /// <summary>The points of this run are already saved when Start runs.</summary>
    protected override void Start() =>
        EndlessRankingRequest.Send(
            EndlessProgress.Points,
            reply =>
            {
                if (this.Exists() && reply is { PlayerCount: > 0 } && int.TryParse(reply.OwnPlace, out int place))
                    Get<Text>()!.Value += " · " + Localize("tournament_place", place, reply.PlayerCount);
            }
        );
}
