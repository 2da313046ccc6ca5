namespace Vantorix.Game;

/// <summary>
/// The battle of a survival race: one life, the first ship, a choice of three gifts each wave, and the last one flying
/// wins.
/// </summary>
sealed class SurvivalMode : BattleMode
{
    const int PowerUpsAtStart = 2;

    static readonly ShipRules UsualShip = new()
    {
        ComesFromLoadout = false,
        HasCrew = false,
        Upgrades = CountedUpgrades.None,
    };
    static readonly ShipRules MasterLeagueShip = UsualShip with { Upgrades = CountedUpgrades.OnlyLimits };

    public SurvivalMode(string scene, string loading)
        : base(BattleModeId.Survival, scene, loading) => IsEndless = true;

    public static BattleMode GetMode(SurvivalRaceKind kind) =>
        kind == SurvivalRaceKind.SurvivalSquad ? Squads : Survival;

    /// <summary>Whether it is a race of the master league, in which players only use what they own.</summary>
    internal static bool IsMasterLeague => SurvivalRace.Current is { IsInMasterLeague: true };

    /// <summary>Everything that helps the ship is a gift.</summary>
    public override DropRules DropRules { get; } =
        new()
        {
            Pickups = PickupDrops.None,
            DropsRematchShips = false,
            DropsPaidPowerUps = false,
            DropsPaidSuperPowerUps = false,
            DronePercent = 0,
            DropsQuestItems = false,
            BossCoins = 0,
        };

    public override ShipRules ShipRules => IsMasterLeague ? MasterLeagueShip : UsualShip;
    public override ReviveRules ReviveRules { get; } = new() { MaxOffers = 0 };
    public override bool IsLive => true;
    public override bool CanPause => false;
    public override bool HasGoldReward => false;
    public override string Music => Sounds.ArenaMusic;

    /// <summary>The race decides which nebula is in the background, so that all players see the same one.</summary>
    public override int? NebulaNumber => MenuSky.GetRegion(SurvivalRace.Current?.State.Id);
    public override string ExitScene => SurvivalRace.HubScene;

    /// <summary>The waves are loaded bit by bit, because hardly anybody sees the last ones.</summary>
    public override int ChunkedWaveCount => MatchLevelGenerator.Instance.Waves.Length;

    public override void CreateWaves(LevelManager waves) => waves.CreateMatchChunk(LevelManager.MatchChunkSize);

    /// <summary>
    /// Does not show the first wave yet. <see cref="SurvivalRace"/> does that, because the race starts for all players
    /// at the same time.
    /// </summary>
    public override void OnWavesLoaded(LevelManager waves) { }

    public override void ShowNextWave(LevelManager waves) => waves.ShowMatchWave();

    /// <summary>
    /// Makes the enemies easier at first. Their health also grows by 1 every third wave, as the ship gets stronger.
    /// </summary>
    public override void AdaptEnemy(EnemySpawner spawner, EnemyData enemy, FlightData flight)
    {
        int waveNumber = LevelManager.Instance.WaveNumber;
        WaveAdjustments.Apply(SurvivalWaveSettings.GetSettings(waveNumber), enemy, flight);
        enemy.Health += waveNumber / 3;
    }

    public override void AdaptRock(RockData rock) => rock.Health += EndlessHealth.GetRockBonus(EnemyStrength);

    /// <summary>
    /// Power is only one of several gifts. Players who take others first must still be able to advance, so the ship
    /// starts with some.
    /// </summary>
    public override void PrepareShip(PlayerShip ship)
    {
        SurvivalGifts.MakeShipsPlain();
        ship.Controller.Power.Raise(PowerUpsAtStart);
    }

    public override void LoadLevel(BattleManager battle)
    {
        LevelLoader.CreateCampaignLevel(1);
        TrapManager.Enable();
        AnalyticsManager.Instance.ReportModeChoice(ReportedMode.Survival);
    }

    public override void StartAnnouncedWave(LevelManager waves)
    {
        base.StartAnnouncedWave(waves);
        SurvivalGifts.Current?.OfferGifts(waves.WaveNumber);
        SurvivalRace.Current?.ReportNewWave();
    }

    public override void OnShipLost(BattleManager battle) => SurvivalRace.Current?.LoseShip();

    public override void AddSceneObjects()
    {
        new GameObject("Gifts").Add<SurvivalGifts>();
        Templates.Create("Battle/SurvivalHud");
        Templates.Create("Battle/SurvivalResultScreen");
    }
}
