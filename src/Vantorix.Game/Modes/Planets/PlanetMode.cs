/*
 * Supplies a battle with the rules, scene objects, waves and rewards of a planet level. The level
 * number is not kept here but read from CurrentBattle, so PlanetBattle.SetUpBattle has to store it
 * first. LoadLevel creates the level with its reinforcements, CreateWaves adds one spawner per
 * wave, and both a win and a loss end in GrantRewards.
 */
namespace Vantorix.Game;

/// <summary>A planet level: ten waves with a time limit each. The last one ends with a boss.</summary>
sealed class PlanetMode(Planet planet) : BattleMode(planet.Mode, planet.Mode.ToString(), "Loading" + planet.Mode)
{
    static readonly DropRules UsualDrops = new()
    {
        DropsShips = false,
        BossCoins = 0,
        DropsQuestItems = false,
    };
    static readonly DropRules EventDrops = UsualDrops with { DropsQuestItems = true };

    public Planet Planet { get; } = planet;
    public override ShipRules ShipRules { get; } = new() { SendsShieldPulses = false };
    /// <summary>
    /// Checked at each read, so the rules follow the state of the drone event.
    /// </summary>
    public override DropRules DropRules => HuntProgress.IsDroneEvent ? EventDrops : UsualDrops;
    public override ReviveRules ReviveRules =>
        new()
        {
            MaxOffers = 2,
            GoldPrice = RevivePrices.GetPlanetPrice(Planet, Level),
            BringsFleetShip = true,
        };
    public override bool CanTakeItems => true;
    public override string EnemyTemplate => "Enemies/" + Id;
    public override int? NebulaNumber => Planet.NebulaNumber;
    public override Sprite? SkyPlanet => Planet.Picture;
    public override int Level => CurrentBattle.Level;
    public override object[] ReportedDetails => [Level];
    public override (string, string)? Title => (Planet.Title, Localize("title_level_with_value", Level));
    public override (string, string)? Rule => ("icons/clock", Localize("planet_time_up_rule_" + Planet.TimeUpAttack));

    public override void AddSceneObjects()
    {
        Templates.Create("Battle/PlanetHud");
        Templates.Create("Planets/" + Id);
    }

    /// <summary>Creates the empty level. <see cref="CreateWaves"/> then fills it.</summary>
    public override void LoadLevel(BattleManager battle) =>
        LevelLoader.CreateGeneratedLevel(
            CurrentBattle.Level,
            PlanetWaves.Count,
            wave => PlanetWaves.BuildReinforcements(Planet, CurrentBattle.Level, wave)
        );

    /// <summary>
    /// No wave is flagged as a boss wave, not even the last one: PlanetWaveTimer has its bosses
    /// spawned after the remaining enemies have formed a ring.
    /// </summary>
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

    public override void HandleWin(BattleManager battle) => GrantRewards(isWon: true);

    public override void HandleLoss(BattleManager battle) => GrantRewards(isWon: false);

    /// <summary>
    /// PlanetRewards pays the gold into the wallet itself; the returned sum is only recorded here.
    /// Passed waves count only after a loss: 4 of them give 50 * 4 = 200 gold before the pilot
    /// bonus.
    /// </summary>
    void GrantRewards(bool isWon) =>
        BattleEarnings.Gold = PlanetRewards.GrantRewards(Planet, Level, isWon, LevelManager.PassedWaves);

    public override void ShowResult(BattleResult result, int passedWaves) => result.ShowPictures([Planet.Picture]);

    /// <summary>
    /// Goes back through the loadout, with the level that was just played.
    /// </summary>
    public override void Replay() => LoadoutPopup.Instance.Show(new PlanetBattle(Planet, CurrentBattle.Level));

    public override void ContinueAfterWin()
    {
        // Set before the scene is loaded, so that the flag is already there when the map opens.
        PlanetsPopup.ShouldReopen = true;
        LoadingOverlay.LoadScene("CampaignMap");
    }
}
