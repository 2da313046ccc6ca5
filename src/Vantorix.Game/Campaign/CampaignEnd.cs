namespace Vantorix.Game;

/// <summary>What follows the last campaign level: replaying levels to collect the missing stars.</summary>
public static class CampaignEnd
{
    const string BattlesKey = "CampaignBattles";
    const int MaxStars = 3;

    /// <summary>
    /// Whether the last level is won. Its stars show that. For all other levels, it is enough to check whether the next
    /// one is open.
    /// </summary>
    public static bool IsReached => ProtectedData.Get(SaveKeys.LevelStars + GameNumbers.CampaignLevelCount, 0) > 0;

    /// <summary>The first of the levels with the fewest stars; 0 if all levels have every star.</summary>
    public static int NextLevelWithMissingStars => FindNextLevelWithMissingStars(0);

    /// <summary>
    /// Returns the same, but the search begins after <paramref name="playedLevel"/>. When it reaches the last level, it
    /// goes on with level 1.
    /// </summary>
    public static int FindNextLevelWithMissingStars(int playedLevel)
    {
        int level = Enumerable
            .Range(playedLevel, GameNumbers.CampaignLevelCount)
            .Select(static index => index % GameNumbers.CampaignLevelCount + 1)
            .MinBy(CampaignMap.GetStars);
        return CampaignMap.GetStars(level) < MaxStars ? level : 0;
    }

    /// <summary>Older save files have no count, but every level was won at least once.</summary>
    public static int BattlesFought => Math.Max(GameNumbers.CampaignLevelCount, SaveData.GetInt(BattlesKey));

    public static void CountBattle() => SaveData.AddInt(BattlesKey, 1);

    public static bool IsLastLevelWon(bool isWon) => isWon && CurrentBattle.Level == GameNumbers.CampaignLevelCount;
}
