namespace Vantorix.Game;

[Unbuilt("hell levels")]
sealed class HellMode() : BattleMode(GamePlayMode.HellMode, "LevelHell", "LoadingHell")
{
    public override bool HasItems => true;
    public override int Revives => 2;
    public override void Load(GameManager battle) => GameManager.Load("DataLevelHell/LevelHell" + GameManager.levelScene, ModePlay.HeroMode);
    public override void Show(LevelManager waves) => waves.Assign();
    public override bool Won(GameManager battle) => true;
    public override bool Lost(GameManager battle) => true;
}

[Unbuilt("the planets")]
sealed class PlanetMode(GamePlayMode planet, string enemies) : BattleMode(planet, planet.ToString(), "Loading" + planet)
{
    public override bool HasItems => true;
    public override int Revives => 2;
    public override string Enemies => enemies;
    public override object[] Reported => [GameManager.levelScene];
    public override void Load(GameManager battle) => GameManager.Load($"DataLevel{Id}/{Id}{GameManager.levelScene}", ModePlay.HeroMode);
    public override void Preload(LevelManager waves) => waves.ForEachWave(wave => waves.HandleLoadHero($"DataLevel{Id}/{Id}{waves.level}-{wave}"));
    public override void Show(LevelManager waves) => waves.Assign();
}
