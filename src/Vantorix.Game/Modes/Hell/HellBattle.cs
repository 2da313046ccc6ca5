namespace Vantorix.Game;

/// <summary>A level of hell, as the loadout shows it.</summary>
sealed class HellBattle(int level) : SideBattle(BattleMode.Hell)
{
    public override string Title => $"{Say("hell")} {level}/{HellLevels.Levels}";
    public override string Line => Say("hell_about");
    public override bool TakesFleet => true;
    public override int Energy => HeroFleet.EnergyOf(HeroFleet.Load()[0]);
    public override IEnumerable<Promise> Pays => HellLevels.PromisedBy(level);

    public override void Choose()
    {
        HellLevels.Choose(level);
        HeroFleet.Send();
    }
}
