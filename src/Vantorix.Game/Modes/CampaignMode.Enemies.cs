namespace Vantorix.Game;

// What enemies, rocks and traps do in the levels of the campaign.
sealed partial class CampaignMode
{
    /// <summary>In this level, bombs fall during the whole battle.</summary>
    const int BombLevel = 144;
    const int FirstLevelWithIronRocks = 40;
    const int FirstLevelWithExplosiveRocks = 80;
    const int FirstLevelWithTraps = 149;

    /// <summary>Special attacks come late in the campaign, and more often on the higher difficulties.</summary>
    public override AttackChances ChooseAttacks(int wave)
    {
        float chance = Level switch
        {
            < 121 => 0,
            <= 128 => 3,
            <= 132 => 11,
            _ => 12,
        };
        bool isHarder = CurrentBattle.CampaignDifficulty != Difficulties.Normal;
        AttackChances chances = new(Teleport: chance, DeathShot: isHarder ? chance + 5 : chance);
        // On the highest difficulty, half of the enemies may dive.
        bool canDive = CurrentBattle.CampaignDifficulty == Difficulties.Crazy && GameRandom.Range(0, 2) == 0;
        return canDive ? chances with { Dive = 14, AimedDive = 20 } : chances;
    }

    /// <summary>A table defines the fly attacks of each wave. The first levels are not in it.</summary>
    public override void PlanFlyAttacks(FlyAttackPlanner planner)
    {
        planner.PlannedWaves = [];
        if (FlyAttackTable.Find(Level) is not { } attacks)
            return;
        float factor = 1 + 0.1f * CurrentBattle.StepsAboveNormal;
        planner.PlannedWaves = attacks.Waves;
        planner.FlightSeconds = attacks.FlightSeconds / factor;
        planner.BulletSpeed = attacks.BulletSpeed * factor;
        planner.SecondsBetweenBullets = attacks.SecondsBetweenBullets / factor;
        planner.SecondsBetweenFlights = GameRandom.Range(2f, 4f);
    }

    public override RockChances GetRockChances(int wave)
    {
        float specialChance = Level * 0.05f + 5;
        return new(
            DeathShot: 5 * CurrentBattle.StepsAboveNormal,
            Iron: Level >= FirstLevelWithIronRocks ? specialChance : 0,
            Explosive: Level >= FirstLevelWithExplosiveRocks ? specialChance : 0
        );
    }

    /// <summary>The last levels have traps, each with one more kind.</summary>
    public override TrapSchedule? Traps =>
        Level >= FirstLevelWithTraps && !LevelLibrary.IsBossLevel(Level)
            ? new(MinInterval: 15, MaxInterval: 30, KindCount: 4 + Level - FirstLevelWithTraps)
            : null;
}
