namespace Vantorix.Game;

/// <summary>
/// State shared by the whole game: storage keys, sound names, fixed values of this release, and values that screens
/// pass to each other during a run.
/// </summary>
public partial class GameState : PersistentSingleton<GameState>
{
    protected override void Start() => PlayerId = CurrentPlayer.Id;

    /// <summary>Sorts players with equal scores by time, the latest first. All others keep their places.</summary>
    public static void SortEqualScoresByTime(List<PlayerProfile> leaderboard)
    {
        for (int i = 0; i < leaderboard.Count - 1; i++)
        {
            for (int j = i + 1; j < leaderboard.Count; j++)
            {
                if (
                    leaderboard[i].WorldScore == leaderboard[j].WorldScore
                    && leaderboard[i].BestScoreDaysTo2020 < leaderboard[j].BestScoreDaysTo2020
                )
                    (leaderboard[i], leaderboard[j]) = (leaderboard[j], leaderboard[i]);
            }
        }
    }

    /// <summary>Returns the friends who have reached exactly this level, or null if there are none.</summary>
    public static List<PlayerProfile>? GetFriendsAtLevel(int level)
    {
        List<PlayerProfile> friendsHere = Friends.FindAll(user => user.CampaignLevel == level);
        return friendsHere.Count > 0 ? friendsHere : null;
    }

    public static bool CanEnterChampionRoom =>
        ChampionRoomSettings.IsEnabled
        && PlayerState.GetSavedCombatPower() > ChampionRoomSettings.RequiredCombatPower
        && ProtectedData.Get(SaveKeys.PvpPoints) > ChampionRoomSettings.RequiredMatchPoints;
}
