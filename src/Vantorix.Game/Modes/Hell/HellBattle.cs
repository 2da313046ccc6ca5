/*
 * Describes one hell level to the loadout popup, opened by HellLevels.OpenNextLevel or
 * HellMode.Replay.
 */
namespace Vantorix.Game;

/// <summary>A level of hell, as the loadout shows it.</summary>
sealed class HellBattle(int level) : SideBattle(BattleMode.Hell)
{
    public override string Title => $"{Localize("hell_title")} {level}/{HellLevels.LevelCount}";
    public override string Description => Localize("hell_about");
    public override bool NeedsFleet => true;
    public override int Energy => PlanetFleet.GetEnergy(PlanetFleet.LoadOrChooseBest()[0]);
    public override IEnumerable<PossibleReward> PossibleRewards => HellLevels.GetNextRewards(level);

    public override void SetUpBattle()
    {
        // HellMode reads its level, look and maps from CurrentLevel, so this must be set before it
        // creates the waves.
        HellLevels.CurrentLevel = level;
        PlanetFleet.TakeIntoBattle();
    }
}
