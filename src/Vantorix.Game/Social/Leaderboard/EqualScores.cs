namespace Vantorix.Game;

/// <summary>The order of players who have the same score.</summary>
public static class EqualScores
{
    /// <summary>
    /// Sorts players with equal scores by when they reached them, the earliest first. All others keep their places.
    /// </summary>
    public static void SortByTime(List<PlayerProfile> leaderboard)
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
}
