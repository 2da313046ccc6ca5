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
        int level = BattleManager.PlayedLevel;
        if (battle.Mode is MissionMode)
            return Mission.Current is { Kind: MissionKind.Drone } mission
                ? new(20, 30 - mission.Number, 5 + mission.Number)
                : null;
        if (battle.IsMiniBossMode)
            return new(30, 50, 2 + PlayerState.SelectedMiniBossStage);
        if (battle.IsEvent)
            return level > EventLevelsWithoutTraps
                ? new(40, 60, level - EventLevelsWithoutTraps + 3, LastWave: 7)
                : null;
        if (battle.IsDailyChallenge)
            return PlayerState.ChallengeDifficulty > 0
                ? new(15, 30, KindsPerDifficulty * PlayerState.ChallengeDifficulty)
                : null;
        return battle.IsCampaign && level >= FirstLevelWithTraps && !LevelLibrary.IsBossLevel(level)
            ? new(15, 30, KindsAtFirstLevel + level - FirstLevelWithTraps)
            : null;
    }
}
