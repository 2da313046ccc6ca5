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

    static readonly DropRules UsualDrops = new()
    {
        BossPickups = BossPickups.ShipsAndPower,
        DropsBorrowedShips = false,
        DropsRematchShips = false,
        WeakShipsFirst = true,
        DropsPaidPowerUps = false,
        DropsPaidSuperPowerUps = false,
        DropsQuestItems = false,
    };

    protected readonly MatchFormat Format;

    protected MultiplayerMode(string scene, string loading, MatchFormat format)
        : base(BattleModeId.Match, scene, loading)
    {
        Format = format;
        PlayerCount = format.PlayerCount;
        IsEndless = true;
    }

    bool HasTeams => Format.PlayersPerTeam > 1;

    public override bool IsLive => true;
    public override bool CanPause => false;
    public override bool HasGoldReward => false;
    public override string Music => Sounds.ArenaMusic;

    public override ShipRules ShipRules => CurrentBattle.IsSuperLeagueMatch ? SuperLeagueShip : MatchShip;
    public override DropRules DropRules => WinnerDrops.Adapt(UsualDrops);
    public override ReviveRules ReviveRules { get; } = new() { MaxOffers = 0 };

    /// <summary>The match itself decides when it is over.</summary>
    public override void OnShipLost(BattleManager battle) { }

    public override CrystalRule FindCrystalRule(BattleBoss boss) => CrystalRule.ForBoss(boss.Number, boss.Difficulty);

    /// <summary>
    /// An evolve stone is due by chance, which is decided every 30 seconds. In other modes that happens once in each
    /// wave, but here the players rush through the waves.
    /// </summary>
    public override int StoneRollNumber => (int)(Time.SecondsSinceSceneLoaded / SecondsPerStoneRoll);

    public override float GetStoneChance(EvolveStoneDrops stones, int roll)
    {
        float chance = stones.ReduceByRolls(MiniEvents.IsRunning(MiniEvent.Stones) ? 6 : 3);
        return MatchRecords.IsRandomShipMatch() ? 1.3f * chance : chance;
    }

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
            if (HasTeams)
                return ReportedMatchKind.Teams;
            return PlayerCount == 4 ? ReportedMatchKind.FourPlayers : ReportedMatchKind.TwoPlayers;
        }
    }

    public override int ChunkedWaveCount => MatchLevelGenerator.Instance.Waves.Length;

    public override void CreateWaves(LevelManager waves)
    {
        WaveDisplay.Instance?.ShowLoading();
        waves.CreateMatchChunk(LevelManager.MatchChunkSize);
    }

    /// <summary>The battle starts when everybody is ready.</summary>
    public override void OnWavesLoaded(LevelManager waves) => BattleLoadedNotifier.ReportBattleLoaded();

    public override void ShowNextWave(LevelManager waves) => waves.ShowMatchWave();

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

    /// <summary>Teams have no handicap.</summary>
    public override float? EnemyHandicapPercent => HasTeams ? null : MatchDifficulty.EnemyHealthBonusPercent;

    /// <summary>The health that enemies gain in the current wave. It is the same for all players.</summary>
    static int HealthBonus =>
        Math.Max(1, (MatchLevelGenerator.Instance.StrengthLevel + 1) * (LevelManager.Instance.WaveNumber + 1));

    public override void AdaptEnemy(EnemySpawner spawner, EnemyData enemy, FlightData flight)
    {
        int health = LimitIfTough(enemy.Health, enemy.Health + HealthBonus);
        enemy.Health = MatchBattleManager.EnemyHealthFloor?.ApplyTo(health) ?? health;
    }

    /// <summary>Rocks gain nothing, but have at least as much health as the enemies gain.</summary>
    public override void AdaptRock(RockData rock) =>
        rock.Health = LimitIfTough(rock.Health, Math.Max(rock.Health, HealthBonus));

    /// <summary>
    /// Limits the health of enemies and rocks that were tough before: to twice of what the enemies of the wave gain.
    /// </summary>
    static int LimitIfTough(int healthBefore, int health) =>
        healthBefore >= MinToughHealth ? Math.Min(health, 2 * HealthBonus) : health;
}
