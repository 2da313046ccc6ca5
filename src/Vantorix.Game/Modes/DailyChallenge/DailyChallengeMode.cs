namespace Vantorix.Game;

/// <summary>
/// Fifteen waves with two bosses. Prizes are granted as soon as they drop. The result lists them and pays the gold.
/// </summary>
sealed class DailyChallengeMode()
    : BattleMode(BattleModeId.DailyChallenge, "DailyChallengeBattle", "LoadingDailyChallenge")
{
    /// <summary>The ship's power at the start, on the lowest difficulty.</summary>
    const int PowerOnLowestDifficulty = 5;
    const int PowerPerDifficulty = 3;

    /// <summary>Additional power for the card with the first ships, which are weaker.</summary>
    const int ExtraPowerForFirstShips = 2;

    /// <summary>What drops, by prize. The better the prize, the better the ships.</summary>
    static readonly Dictionary<ChallengePrize, DropRules> DropsByPrize = DailyChallenge.All.ToDictionary(
        static card => card.Prize,
        static card => new DropRules
        {
            ShipTypes = (Pickup.GetTypeForShip(card.Ships.First()), Pickup.GetTypeForShip(card.Ships.Last())),
            ShipPercent = 30,
            OnlyPowerUpsFromRocks = true,
            BossCoins = 0,
            Times = new() { PowerUpGap = 0.8f, RockPowerUpGap = 0.8f },
        }
    );

    /// <summary>
    /// The waves in which the prize can drop. A random number from 1 to 99 selects the first row whose end is higher.
    /// </summary>
    static readonly (int End, int Wave)[] WavesWithPrize =
    [
        (2, 1),
        (4, 2),
        (7, 3),
        (11, 4),
        (16, 5),
        (21, 6),
        (34, 7),
        (42, 9),
        (51, 10),
        (61, 11),
        (71, 12),
        (81, 13),
        (100, 14),
    ];

    /// <summary>Power level added by a power booster.</summary>
    static int boosterPower;

    static DailyChallenge Card => DailyChallenge.Of(CurrentChallenge.Prize);

    public override ShipRules ShipRules { get; } = new() { SendsShieldPulses = false };
    public override DropRules DropRules => DropsByPrize[CurrentChallenge.Prize];

    /// <summary>The higher difficulties have traps, and the highest one the most kinds.</summary>
    public override TrapSchedule? Traps =>
        CurrentChallenge.Difficulty switch
        {
            Difficulties.Normal => null,
            Difficulties.Hard => new(MinInterval: 15, MaxInterval: 30, KindCount: 4),
            _ => new(MinInterval: 15, MaxInterval: 30, KindCount: 8),
        };

    public override int ExperienceFactor => 2;
    public override bool CanTakeItems => true;
    public override int? NebulaNumber => Card.NebulaNumber;
    public override ReviveRules ReviveRules { get; } = new() { MaxOffers = 2, CostsOneCrystal = true };
    public override string ExitScene => "DailyChallenge";
    public override object[] ReportedDetails => [CurrentBattle.Level];
    public override (string, string)? Title => (Localize(Card.TitleKey), Subtitle);

    public override (string, string)? Rule => ("icons/gift", Localize("daily_challenge_rule"));

    static string Subtitle => Card.HasDifficulties ? Difficulties.GetName(CurrentChallenge.Difficulty) : "";

    public override void LoadLevel(BattleManager battle)
    {
        if (CurrentChallenge.Prize != ChallengePrize.Gold)
        {
            // The first prize of its kind comes early.
            CurrentChallenge.PrizeWave = Card.HasEverDroppedPrize ? PickPrizeWave() : GameRandom.Range(1, 3);
            Log.Info($"The prize of the daily challenge drops in wave {CurrentChallenge.PrizeWave}.");
        }
        LevelLoader.CreateFromTemplate("DailyChallengeLevel");
    }

    static int PickPrizeWave()
    {
        int roll = GameRandom.Range(1, 100);
        return Array.Find(WavesWithPrize, row => roll < row.End).Wave;
    }

    public override void CreateWaves(LevelManager waves) => ChallengeLevels.CreateWaves(waves);

    public override void ShowNextWave(LevelManager waves) => waves.ShowNextWave();

    public override void AdaptEnemy(EnemySpawner spawner, EnemyData enemy, FlightData flight) =>
        spawner.GameObject.GetOrAdd<ChallengeWave>().Adapt(enemy, flight, spawner.EnemyCount);

    public override void StartAnnouncedWave(LevelManager waves)
    {
        if (waves.WaveNumber == 1)
            ApplyStartingPower();
        DecidePrizeDrops(waves.WaveNumber);
        base.StartAnnouncedWave(waves);
    }

    /// <summary>The power at the start. On higher difficulties it exceeds the maximum of most ships.</summary>
    static int StartingPower
    {
        get
        {
            int stepsAboveNormal = CurrentChallenge.Difficulty - Difficulties.Normal;
            int power = PowerOnLowestDifficulty + PowerPerDifficulty * stepsAboveNormal + boosterPower;
            return CurrentChallenge.Prize == ChallengePrize.Gold ? power + ExtraPowerForFirstShips : power;
        }
    }

    /// <summary>
    /// Gives the ship its starting power, because the enemies are tough from the first wave on. A power booster is
    /// included, since pickups have no effect above the ship's maximum.
    /// </summary>
    static void ApplyStartingPower()
    {
        boosterPower = ActiveBoosters.HasPowerBooster ? 1 : 0;
        ActiveBoosters.HasPowerBooster = false;
        AchievementManager.BoostersUsed += boosterPower;
        PlayerController.Instance.Power.Grant(StartingPower);
        PowerDisplay.Refresh();
    }

    /// <summary>
    /// Decides whether the prize can drop in a wave. Gold can drop in any wave. Other prizes drop in one wave, and from
    /// then on from the bosses.
    /// </summary>
    static void DecidePrizeDrops(int wave)
    {
        if (CurrentChallenge.Prize == ChallengePrize.Gold)
            CurrentChallenge.CanDropPrize = true;
        else if (CurrentChallenge.PrizeWave == 0)
            CurrentChallenge.CanDropPrize = ChallengeLevels.IsBossWave(wave);
        else
            CurrentChallenge.CanDropPrize = wave == CurrentChallenge.PrizeWave;
        if (wave == CurrentChallenge.PrizeWave)
            CurrentChallenge.PrizeWave = 0;
    }

    public override void DropExtras(Enemy enemy) => ChallengeDrops.DropFrom(enemy);

    public override void DropExtras(Rock rock) => ChallengeDrops.DropFrom(rock);

    public override void HandleWin(BattleManager battle) => DailyChallengeRewards.GrantRewards(isWon: true);

    public override void HandleLoss(BattleManager battle) => DailyChallengeRewards.GrantRewards(isWon: false);

    /// <summary>A player who leaves keeps what was collected.</summary>
    public override void SettleUnfinishedBattle(BattleManager battle) => HandleLoss(battle);

    /// <summary>Shows a star for each difficulty that was won, or the ship if there is only one difficulty.</summary>
    public override void ShowResult(BattleResult result, int passedWaves)
    {
        if (Card.HasDifficulties)
            result.ShowStars(Card.PassedDifficulties);
        else
            result.ShowPictures([Sprite.Load(ShipLooks.GetSpriteName(Math.Max(1, TheShip.Number)))]);
    }

    public override string? GetDefeatRemark(int passedWaves) => GetNarrowMissRemark(passedWaves);

    /// <summary>Returns to the cards, because every battle uses up a turn.</summary>
    public override void Replay() => LoadingOverlay.LoadScene(ExitScene);
}
