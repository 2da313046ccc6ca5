namespace Vantorix.Game;

/// <summary>A planet level: ten waves with a time limit each. The last one ends with a boss.</summary>
sealed class PlanetMode(GamePlayMode planet, string enemies) : BattleMode(planet, planet.ToString(), "Loading" + planet)
{
    public override int Revives => 2;
    public override bool HasItems => true;
    public override string Enemies => enemies;
    public override int? Sky => Planet.Current.Sky;
    public override Sprite? SkyPlanet => Planet.Current.Look;
    public override int Level => GameManager.levelScene;
    public override object[] Reported => [Level];
    public override (string, string)? Title => (Planet.Current.Title, Say("title_level_with_value", Level));
    public override (string, string)? Rule => ("icons/clock", Say("planet_" + Planet.Current.Trick));

    public override void Furnish()
    {
        Templates.Create("MG/PlanetHud");
        Templates.Create("Planets/" + Id);
    }

    public override void Load(GameManager battle) =>
        GameManager.BringWaves(GameManager.levelScene, PlanetWaves.Count, static wave => PlanetWaves.Outriders(Planet.Current, GameManager.levelScene, wave));

    public override void Preload(LevelManager waves) => waves.ForEachWave(wave => waves.TakeWave(PlanetSpawner.Make(wave), false));
    public override void Show(LevelManager waves) => waves.ShowNext();
    public override bool Won(GameManager battle) => End(isWon: true);
    public override bool Lost(GameManager battle) => End(isWon: false);

    static bool End(bool isWon)
    {
        GameManager.goldMake = PlanetRewards.Pay(Planet.Current, GameManager.levelScene, isWon, GameManager.PassedWaves);
        return true;
    }

    public override void Show(BattleResult result, int passed) => result.ShowCrew([Planet.Current.Look]);

    public override void Replay() => UILoadout.Instance.Show(new PlanetBattle(Planet.Current, GameManager.levelScene));

    public override void Next()
    {
        UIPlanets.isBack = true;
        WaitScene.LoadScene("ChoseLevel");
    }
}
