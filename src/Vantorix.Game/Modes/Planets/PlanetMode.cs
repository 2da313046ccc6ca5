namespace Vantorix.Game;

/// <summary>A planet level: ten waves with a time limit each. The last one ends with a boss.</summary>
sealed class PlanetMode(Planet planet) : BattleMode(planet.Mode, planet.Mode.ToString(), "Loading" + planet.Mode)
{
    static readonly DropRules UsualDrops = new()
    {
        Ships = false,
        BossCoins = 0,
        QuestItems = false,
    };
    static readonly DropRules EventDrops = UsualDrops with { QuestItems = true };

    public Planet Planet { get; } = planet;
    public override ShipRules Ship { get; } = new() { SendsShieldPulses = false };
    public override DropRules Drops => HuntProgress.IsDroneEvent ? EventDrops : UsualDrops;
    public override ReviveRules Revival =>
        new()
        {
            MaxOffers = 2,
            GoldPrice = RevivePrices.GetPlanetPrice(Planet, Level),
            BringsFleetShip = true,
        };
    public override bool CanTakeItems => true;
    public override string EnemyTemplate => "Enemies/" + Id;
    public override int? NebulaNumber => Planet.NebulaNumber;
    public override Sprite? SkyPlanet => Planet.Look;
    public override int Level => CurrentBattle.Level;
    public override object[] ReportedDetails => [Level];
    public override (string, string)? Title => (Planet.Title, Localize("title_level_with_value", Level));
    public override (string, string)? Rule => ("icons/clock", Localize("planet_" + Planet.TimeUpAttack));

    public override void AddSceneObjects()
    {
        Templates.Create("Battle/PlanetHud");
        Templates.Create("Planets/" + Id);
    }

    public override void LoadLevel(BattleManager battle) =>
        LevelLoader.CreateWaves(
            CurrentBattle.Level,
            PlanetWaves.Count,
            wave => PlanetWaves.BuildReinforcements(Planet, CurrentBattle.Level, wave)
        );

    public override void CreateWaves(LevelManager waves) =>
        waves.ForEachWave(wave => waves.AddWave(PlanetSpawner.Create(wave), isBoss: false));

    public override void ShowNextWave(LevelManager waves) => waves.ShowNextWave();

    /// <summary>Removes what a reused enemy may still have from another planet.</summary>
    public override void SetUpEnemy(Enemy enemy)
    {
        enemy.Transform.Rotation = 0;
        PlanetEnemyBehaviour.RemoveAll(enemy.GameObject);
    }

    public override bool WaitsForFormations => true;

    public override bool HandleWin(BattleManager battle) => GrantRewards(isWon: true);

    public override bool HandleLoss(BattleManager battle) => GrantRewards(isWon: false);

    bool GrantRewards(bool isWon)
    {
        BattleEarnings.Gold = PlanetRewards.GrantRewards(Planet, CurrentBattle.Level, isWon, LevelManager.PassedWaves);
        return true;
    }

    public override void ShowResult(BattleResult result, int passedWaves) => result.ShowPictures([Planet.Look]);

    public override void Replay() => LoadoutPopup.Instance.Show(new PlanetBattle(Planet, CurrentBattle.Level));

    public override void ContinueAfterWin()
    {
        PlanetsPopup.ShouldReopen = true;
        LoadingOverlay.LoadScene("ChoseLevel");
    }
}
