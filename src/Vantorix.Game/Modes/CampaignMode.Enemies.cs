namespace Vantorix.Game;

// What enemies, rocks and traps do in the levels of the campaign.
sealed partial class CampaignMode
{
    const int FirstLevelWithIronRocks = 40;
    const int FirstLevelWithExplosiveRocks = 80;
    const int FirstLevelWithTraps = 149;

    /// <summary>
    /// Late in the campaign, some enemies teleport into the half of the field where the ship flies, and some fire when
    /// they die. On higher difficulties, more of them fire, also in early levels. On the highest one, some also dive
    /// past the ship or at it.
    /// </summary>
    public override AttackChances ChooseAttacks(int wave)
    {
        const float ExtraDeathShotPercent = 5;
        float percent = Level switch
        {
            < 121 => 0,
            <= 128 => 3,
            <= 132 => 11,
            _ => 12,
        };
        AttackChances chances = new(Teleport: percent, DeathShot: percent);
        if (CurrentBattle.CampaignDifficulty == Difficulties.Normal)
            return chances;
        chances = chances with { DeathShot = percent + ExtraDeathShotPercent };
        // Only half of the enemies can dive at all.
        bool canDive = CurrentBattle.CampaignDifficulty == Difficulties.Crazy && GameRandom.Range(0, 2) == 0;
        return canDive ? chances with { Dive = 14, AimedDive = 20 } : chances;
    }

    /// <summary>
    /// In a fly attack, an enemy leaves its formation, and fires while it flies around the field. A table says in which
    /// waves this happens. The first levels are not in it.
    /// </summary>
    public override void PlanFlyAttacks(FlyAttackPlanner planner)
    {
        planner.PlannedWaves = [];
        if (FlyAttackTable.Find(Level) is not { } attacks)
            return;
        // Everything is 10 % faster on each higher difficulty.
        float factor = 1 + 0.1f * CurrentBattle.StepsAboveNormal;
        planner.PlannedWaves = attacks.Waves;
        planner.FlightSeconds = attacks.FlightSeconds / factor;
        planner.BulletSpeed = attacks.BulletSpeed * factor;
        planner.SecondsBetweenBullets = attacks.SecondsBetweenBullets / factor;
        planner.SecondsBetweenFlights = GameRandom.Range(2f, 4f);
    }

    public override RockChances GetRockChances(int wave)
    {
        float specialPercent = 5 + 0.05f * Level;
        return new(
            DeathShot: 5 * CurrentBattle.StepsAboveNormal,
            Iron: Level >= FirstLevelWithIronRocks ? specialPercent : 0,
            Explosive: Level >= FirstLevelWithExplosiveRocks ? specialPercent : 0
        );
    }

    /// <summary>The last levels have traps, each with one more kind.</summary>
    public override TrapSchedule? Traps =>
        Level >= FirstLevelWithTraps && !LevelLibrary.IsBossLevel(Level)
            ? new(MinInterval: 15, MaxInterval: 30, KindCount: 4 + Level - FirstLevelWithTraps)
            : null;
}
