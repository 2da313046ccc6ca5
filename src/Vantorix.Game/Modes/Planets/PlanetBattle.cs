/*
 * Offers one planet level in the loadout, using the battle mode whose Id equals the planet's Mode.
 * SetUpBattle stores the level in CurrentBattle, where PlanetMode reads it, and takes the fleet
 * into the battle.
 */
namespace Vantorix.Game;

/// <summary>A planet level as shown in the loadout.</summary>
sealed class PlanetBattle(Planet planet, int level)
    : SideBattle(Array.Find(BattleMode.All, mode => mode.Id == planet.Mode)!)
{
    public override string Title => $"{planet.Title} {level}/{Planet.LevelCount}";
    public override string Description => Localize("planet_time_up_rule_" + planet.TimeUpAttack);
    public override bool NeedsFleet => true;
    public override int Energy => PlanetFleet.GetEnergy(PlanetFleet.LoadOrChooseBest()[0]);
    public override IEnumerable<PossibleReward> PossibleRewards => PlanetRewards.GetNextRewards(planet, level);

    public override void SetUpBattle()
    {
        CurrentBattle.Level = level;
        PlanetFleet.TakeIntoBattle();
    }
}
