/*
 * Sends a leaderboard request filled from the current player session and hands the reply, which
 * can be null, to the caller's callback.
 */
namespace Vantorix.Game;

/// <summary>Requests the leaderboard of the world or of the player's country.</summary>
public sealed class LeaderboardBehaviour : RequestBehaviour<ReadLeaderboardRequest, ReadLeaderboardResponse>
{
    const int MaxRows = 100;

    /// <summary>
    /// The country code is sent for the world board too, so IsForAllCountries alone tells the two
    /// requests apart.
    /// </summary>
    public void RequestBoard(bool isWorld, Action<ReadLeaderboardResponse?> answered) =>
        SendRequest(
            new()
            {
                PlayerId = PlayerSession.PlayerId,
                IsForAllCountries = isWorld,
                CountryCode = PlayerSession.OwnProfile.CountryCode,
                RowCount = MaxRows,
            },
            answered
        );
}

public partial class GameRequests
{
    public static LeaderboardBehaviour Leaderboard => GetOrAddBehaviour<LeaderboardBehaviour>();
}
