namespace Vantorix.Game;

/// <summary>
/// Values that the whole game shares: fixed ones of this release, and those that screens pass to each other.
/// </summary>
public partial class GameState : PersistentSingleton<GameState>
{
    protected override void Start() => PlayerId = CurrentPlayer.Id;

    /// <summary>
    /// Sorts players with equal scores by when they reached them, the earliest first. All others keep their places.
    /// </summary>
    public static void SortEqualScoresByTime(List<PlayerProfile> leaderboard)
    {
        for (int i = 0; i < leaderboard.Count - 1; i++)
        {
            for (int j = i + 1; j < leaderboard.Count; j++)
            {
                PlayerProfile higher = leaderboard[i];
                PlayerProfile lower = leaderboard[j];
                // The number of days until 2020 is greater for an earlier score.
                bool wasLowerEarlier = lower.BestScoreDaysTo2020 > higher.BestScoreDaysTo2020;
                if (higher.WorldScore == lower.WorldScore && wasLowerEarlier)
                    (leaderboard[i], leaderboard[j]) = (lower, higher);
            }
        }
    }

    /// <summary>Returns the friends who have reached exactly this level, or null if there are none.</summary>
    public static List<PlayerProfile>? GetFriendsAtLevel(int level)
    {
        List<PlayerProfile> friendsHere = Friends.FindAll(friend => friend.CampaignLevel == level);
        return friendsHere.Count > 0 ? friendsHere : null;
    }

    public static bool CanEnterChampionRoom =>
        ChampionRoomSettings.IsEnabled
        && CombatPowerCalculator.GetSavedPower() > ChampionRoomSettings.RequiredCombatPower
        && ProtectedData.Get(SaveKeys.PvpPoints) > ChampionRoomSettings.RequiredMatchPoints;
}
