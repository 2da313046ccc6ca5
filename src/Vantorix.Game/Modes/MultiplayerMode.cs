namespace Vantorix.Game;

/// <summary>
/// Base of the modes in which several players fly at once: endless waves, no pause, no revives, no gold.
/// </summary>
abstract class MultiplayerMode : BattleMode
{
    /// <summary>The health from which enemies and rocks count as tough.</summary>
    const int MinToughHealth = 10;

    const float SecondsPerStoneRoll = 30;

    static readonly ShipRules MatchShip = new() { ComesFromLoadout = false, HasMatchBonus = true };
    static readonly ShipRules SuperLeagueShip = MatchShip with { Upgrades = CountedUpgrades.None };

    protected readonly MatchFormat Format;

    protected MultiplayerMode(string scene, string loading, MatchFormat format)
        : base(BattleModeId.Match, scene, loading)
    {
        Format = format;
        PlayerCount = format.PlayerCount;
        IsTeam = format.PlayersPerTeam > 1;
        IsEndless = true;
    }

    static readonly DropRules UsualDrops = new()
    {
        BossPickups = BossPickups.ShipsAndPower,
        BorrowedShips = false,
        RematchShips = false,
        WeakShipsFirst = true,
        PaidPowerUps = false,
        PaidSuperPowerUps = false,
        QuestItems = false,
    };

    public override DropRules Drops => WinnerDrops.Adapt(UsualDrops);

    public override CrystalCounter FindCrystalCounter(BattleBoss boss) =>
        CrystalCounter.ForBoss(boss.Number, boss.Difficulty);

    /// <summary>The players rush through the waves, so the rolls depend on the time.</summary>
    public override int CurrentStoneRoll => (int)(Time.SecondsSinceSceneLoaded / SecondsPerStoneRoll);

    public override float GetStoneChance(EvolveStoneDrops stones, int roll)
    {
        float chance = stones.ReduceByRolls(StoneStock.IsMiniEventRunning(MiniEvent.InfinityStone) ? 6 : 3);
        return MatchRecords.IsRandomShipMatch() ? 1.3f * chance : chance;
    }

    public override ShipRules Ship => CurrentBattle.IsSuperLeagueMatch ? SuperLeagueShip : MatchShip;
    public override bool IsLive => true;
    public override string Music => Sounds.ArenaMusic;
    public override ReviveRules Revival { get; } = new() { MaxOffers = 0 };
    public override bool HasGoldReward => false;
    public override bool CanPause => false;
    public override int StreamedWaveCount => MatchLevelGenerator.Instance.Waves.Length;

    public override AttackChances ChooseAttacks(int wave) => new(Dive: wave, AimedDive: wave, DeathShot: wave);

    public override void PlanFlyAttacks(FlyAttackPlanner planner)
    {
        planner.MaxAttackers = 1;
        planner.AttackChancePercent = 10;
        planner.FlightSeconds = 7;
        planner.SecondsBetweenFlights = GameRandom.Range(2f, 4f);
        planner.SecondsBeforeFirstFlight = GameRandom.Range(0.5f, 3f);
        planner.BulletSpeed = 6;
        planner.SecondsBetweenBullets = 1.5f;
    }

    public override RockChances GetRockChances(int wave) =>
        new(DeathShot: wave, Iron: Math.Min(wave, 15), Explosive: Math.Min(wave, 15));

    public override void LoadLevel(BattleManager battle)
    {
        CurrentBattle.ReportedMatchKind = ReportedKind;
        battle.Lives.Remaining = Format.ShipsPerPlayer;
        LevelLoader.CreateCampaignLevel(1);
    }

    /// <summary>The kind of match, for the statistics.</summary>
    ReportedMatchKind ReportedKind
    {
        get
        {
            if (MatchFlow.Current is { Terms.Kind: MatchKind.Arena })
                return ReportedMatchKind.Arena;
            if (IsTeam)
                return ReportedMatchKind.Teams;
            return PlayerCount == 4 ? ReportedMatchKind.FourPlayers : ReportedMatchKind.TwoPlayers;
        }
    }

    public override void CreateWaves(LevelManager waves)
    {
        WaveDisplay.Instance?.ShowLoading();
        waves.PreloadMatchWaves(LevelManager.SurvivalChunkSize);
    }

    /// <summary>Teams have no handicap.</summary>
    public override float? EnemyHandicapPercent => IsTeam ? null : MatchDifficulty.EnemyHealthBonusPercent;

    /// <summary>
    /// The health that the enemies of the current wave gain. Rocks have at least this much. Tough enemies and rocks
    /// have no more than twice as much.
    /// </summary>
    static int HealthBonus => WinnerHandicap.GetWaveHealthBonus(LevelManager.Instance.WaveNumber);

    public override void AdaptEnemy(EnemySpawner wave, EnemyData enemy, FlightData flight)
    {
        int health = LimitHealth(enemy.Health, enemy.Health + HealthBonus);
        enemy.Health = MatchBattleManager.EnemyHealthFloor?.ApplyTo(health) ?? health;
    }

    public override void AdaptRock(RockData rock) =>
        rock.Health = LimitHealth(rock.Health, Math.Max(rock.Health, HealthBonus));

    static int LimitHealth(int baseHealth, int health) =>
        baseHealth >= MinToughHealth ? Math.Min(health, 2 * HealthBonus) : health;

    /// <summary>The battle starts when everybody is ready.</summary>
    public override void OnWavesLoaded(LevelManager waves) => BattleLoadedNotifier.ReportBattleLoaded();

    public override void ShowNextWave(LevelManager waves) => waves.ShowMatchWave();

    /// <summary>The match itself decides when it is over.</summary>
    public override void OnShipLost(BattleManager battle) { }
}
