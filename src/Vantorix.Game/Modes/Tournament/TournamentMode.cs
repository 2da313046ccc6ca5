/*
 * Supplies the waves, difficulty, prices and result handling for an endless tournament battle. The
 * player's own league is the enemy strength, which raises the health of enemies and rocks, and it
 * also sets the revive price and the title. The result lives in the battle's TournamentResult:
 * losing and leaving both report it there, and ShowResult reads the stored wave.
 */
namespace Vantorix.Game;

/// <summary>A tournament battle. It goes on until the ship is lost or the tournament is over.</summary>
sealed class TournamentMode : BattleMode
{
    public TournamentMode()
        : base(BattleModeId.Tournament, "TournamentBattle", "LoadingTournament") => IsEndless = true;

    public override string ExitScene => "Tournament";
    public override (string, string)? Title =>
        (Localize("tournament_title"), Localize("tournament_league_" + CurrentTournament.OwnLeague));

    public override void AddSceneObjects() => new GameObject("End watcher").Add<TournamentEndWatcher>();

    public override void LoadLevel(BattleManager battle)
    {
        SaveData.SetInt(SaveKeys.HasPlayedTournament, 1);
        // Counted on loading, so a battle that is left early counts too.
        AchievementManager.TournamentsJoined++;
        AchievementManager.Save();
        EndlessRun.Load(battle);
    }

    public override void CreateWaves(LevelManager waves) =>
        waves.CreateTournamentChunk(LevelManager.TournamentChunkSize);

    /// <summary>
    /// The smaller number wins, so that the count never exceeds the generated waves.
    /// </summary>
    public override int ChunkedWaveCount =>
        Math.Min(LevelManager.TournamentWaveCount, TournamentLevelGenerator.Instance.Waves.Count);

    public override void ShowNextWave(LevelManager waves) => waves.ShowTournamentWave();

    public override void AdaptEnemy(EnemySpawner spawner, EnemyData enemy, FlightData flight) =>
        enemy.Health += EndlessHealth.GetEnemyBonus(EnemyStrength);

    public override void AdaptRock(RockData rock) => rock.Health += EndlessHealth.GetRockBonus(EnemyStrength);

    public override DropRules DropRules { get; } = new() { BossPickups = BossPickups.ShipsAndPower };
    public override ReviveRules ReviveRules =>
        new() { GoldPrice = RevivePrices.GetTournamentPrice(CurrentTournament.OwnLeague) };

    public override float GetStoneChance(EvolveStoneDrops stones, int roll) => stones.GetEndlessChance();

    public override bool CountsPoints => true;
    public override bool HasGoldReward => false;
    public override int EnemyStrength => CurrentTournament.OwnLeague;
    public override BossRules BossRules { get; } = new() { AdaptToShip = true };

    /// <summary>
    /// The value equals the wave number up to wave 30: wave 12 gives 12, wave 45 gives 30.
    /// </summary>
    public override AttackChances ChooseAttacks(int wave) => new(DeathShot: Math.Min(wave, 30));

    /// <summary>
    /// Grows at half the wave number and stops at 20, which wave 40 reaches; wave 12 gives 6.
    /// </summary>
    public override RockChances GetRockChances(int wave) => new(DeathShot: Math.Min(wave * 0.5f, 20));

    /// <summary>Shows the wave that counts, which is the one after the last passed wave.</summary>
    public override void ShowResult(BattleResult result, int passedWaves)
    {
        // Takes the wave fixed by ReportResult, not passedWaves, so the report must come first, or
        // this is 0. After 7 passed waves it is 8.
        int wave = BattleManager.Instance.TournamentResult.Wave;
        result.HideStars();
        result.GoldText.Transform.Parent!.GameObject.SetActive(false);
        BattleResult.CountUp(result.WaveText, wave);
        result.ShowTitle(Localize("battle_wave_reached", wave));
        result.RemarkText.GameObject.GetOrAdd<TournamentPlaceRemark>();
    }

    public override string? GetDefeatRemark(int passedWaves)
    {
        int best = CurrentTournament.BestWaveEver;
        return best > 0 ? Localize("battle_best_wave", best) : null;
    }

    /// <summary>
    /// ReportResult ignores calls once a wave is stored, so a loss followed by
    /// SettleUnfinishedBattle sends one report.
    /// </summary>
    public override void HandleLoss(BattleManager battle) => battle.TournamentResult.ReportResult();

    /// <summary>The wave that was reached counts even if the player leaves the battle.</summary>
    public override void SettleUnfinishedBattle(BattleManager battle) => battle.TournamentResult.ReportResult();

    /// <summary>Another battle has to be paid for on the tournament screen.</summary>
    public override void Replay() => LeaveBattle();

    public override void ContinueAfterWin() => LeaveBattle();
}
