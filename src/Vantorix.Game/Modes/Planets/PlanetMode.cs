namespace Vantorix.Game;

/// <summary>A planet level: ten waves with a time limit each. The last one ends with a boss.</summary>
sealed class PlanetMode(GamePlayMode planet, string enemies) : BattleMode(planet, planet.ToString(), "Loading" + planet)
{
    public override int Revives => 2;
    public override bool HasItems => true;
    public override string EnemyTemplate => enemies;
    public override int? Sky => Planet.Current.Sky;
    public override Sprite? SkyPlanet => Planet.Current.Look;
    public override int Level => GameManager.levelScene;
    public override object[] ReportedDetails => [Level];
    public override (string, string)? Title => (Planet.Current.Title, Localize("title_level_with_value", Level));
    public override (string, string)? Rule => ("icons/clock", Localize("planet_" + Planet.Current.Trick));

    public override void AddSceneObjects()
    {
        Templates.Create("MG/PlanetHud");
        Templates.Create("Planets/" + Id);
    }

    public override void Load(GameManager battle) =>
        GameManager.CreateWaves(
            GameManager.levelScene,
            PlanetWaves.Count,
            static wave => PlanetWaves.Outriders(Planet.Current, GameManager.levelScene, wave)
        );

    public override void Preload(LevelManager waves) =>
        waves.ForEachWave(wave => waves.AddWave(PlanetSpawner.Make(wave), false));

    public override void Show(LevelManager waves) => waves.ShowNext();

    public override bool HandleWin(GameManager battle) => End(isWon: true);

    public override bool HandleLoss(GameManager battle) => End(isWon: false);

    static bool End(bool isWon)
    {
        GameManager.goldMake = PlanetRewards.Pay(
            Planet.Current,
            GameManager.levelScene,
            isWon,
            GameManager.PassedWaves
        );
        return true;
    }

    public override void Show(BattleResult result, int passed) => result.ShowPictures([Planet.Current.Look]);

    public override void Replay() => UILoadout.Instance.Show(new PlanetBattle(Planet.Current, GameManager.levelScene));

    public override void Next()
    {
        UIPlanets.shouldReopen = true;
        WaitScene.LoadScene("ChoseLevel");
    }
}
