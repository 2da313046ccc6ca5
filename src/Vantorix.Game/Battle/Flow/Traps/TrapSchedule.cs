namespace Vantorix.Game;

/// <summary>How often a battle sends traps, how many kinds of them, and up to which wave.</summary>
sealed record TrapSchedule(float Soonest, float Latest, int Kinds, int LastWave = int.MaxValue)
{
    const int FirstLevel = 149;
    const int KindsAtFirstLevel = 4;
    const int EventLevelsWithoutTraps = 10;
    const int KindsPerDifficulty = 4;

    /// <summary>Returns null for a battle without traps.</summary>
    public static TrapSchedule? Of(GameManager battle)
    {
        int level = GameManager.levelScene;
        if (battle.Mode is MissionMode)
            return Mission.Current is { Kind: MissionKind.Drone } mission
                ? new(20, 30 - mission.Number, 5 + mission.Number)
                : null;
        if (battle.miniBossMode)
            return new(30, 50, 2 + ItemManager.stageMiniSelect);
        if (battle.isEvent)
            return level > EventLevelsWithoutTraps
                ? new(40, 60, level - EventLevelsWithoutTraps + 3, LastWave: 7)
                : null;
        if (battle.isDailyChallenge)
            return ItemManager.ChallengeDifficulty > 0
                ? new(15, 30, KindsPerDifficulty * ItemManager.ChallengeDifficulty)
                : null;
        return battle.isCampaign && level >= FirstLevel && !LevelLibrary.IsBossLevel(level)
            ? new(15, 30, KindsAtFirstLevel + level - FirstLevel)
            : null;
    }
}
