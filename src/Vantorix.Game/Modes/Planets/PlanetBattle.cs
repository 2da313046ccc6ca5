namespace Vantorix.Game;

/// <summary>A planet level as shown in the loadout.</summary>
sealed class PlanetBattle(Planet planet, int level) : SideBattle(Array.Find(BattleMode.All, mode => mode.Id == planet.Mode)!)
{
    public override string Title => $"{planet.Title} {level}/{Planet.Levels}";
    public override string Line => Say("planet_" + planet.Trick);
    public override bool TakesFleet => true;
    public override int Energy => HeroFleet.EnergyOf(HeroFleet.Load()[0]);
    public override IEnumerable<Promise> Pays => PlanetRewards.PromisedBy(planet, level);

    public override void Choose()
    {
        (ItemManager.planetHero, GameManager.levelScene) = (planet.Number, level);
        HeroFleet.Send();
    }
}
