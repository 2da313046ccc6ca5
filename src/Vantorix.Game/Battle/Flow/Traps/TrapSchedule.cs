namespace Vantorix.Game;

/// <summary>How often a battle sends traps, how many kinds of them, and up to which wave.</summary>
sealed record TrapSchedule(float MinInterval, float MaxInterval, int KindCount, int LastWave = int.MaxValue)
{
    const int FirstLevelWithTraps = 149;
    const int KindsAtFirstLevel = 4;
    const int EventLevelsWithoutTraps = 10;
    const int KindsPerDifficulty = 4;

    /// <summary>Returns null for a battle without traps.</summary>
    public static TrapSchedule? Of(BattleManager battle)
    {
        int level = CurrentBattle.Level;
        if (battle.Mode is MissionMode)
            return CreateForMission(Mission.Current);
        if (battle.Mode.IsMiniBossMode)
            return new(MinInterval: 30, MaxInterval: 50, KindCount: 2 + CurrentBattle.MiniBossStage);
        if (battle.Mode.IsEvent && level > EventLevelsWithoutTraps)
            return new(MinInterval: 40, MaxInterval: 60, KindCount: level - EventLevelsWithoutTraps + 3, LastWave: 7);
        int stepsAboveNormal = CurrentChallenge.Difficulty - Difficulties.Normal;
        if (battle.Mode.IsDailyChallenge && stepsAboveNormal > 0)
            return new(MinInterval: 15, MaxInterval: 30, KindCount: KindsPerDifficulty * stepsAboveNormal);
        if (battle.Mode.IsCampaign && level >= FirstLevelWithTraps && !LevelLibrary.IsBossLevel(level))
            return new(MinInterval: 15, MaxInterval: 30, KindCount: KindsAtFirstLevel + level - FirstLevelWithTraps);
        return null;
    }

    /// <summary>Only the missions of drones have traps.</summary>
    static TrapSchedule? CreateForMission(Mission mission)
    {
        if (mission.Kind != MissionKind.Drone)
            return null;
        return new(MinInterval: 20, MaxInterval: 30 - mission.Number, KindCount: 5 + mission.Number);
    }
}
