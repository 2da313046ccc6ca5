namespace Vantorix.Game;

/// <summary>The requests about the leaderboards of all players and of friends.</summary>
static class LeaderboardRequests
{
    const int MaxRows = 100;

    /// <summary>Requests the leaderboard of the world or of the player's country.</summary>
    public static void Read(bool isWorld, Action<ReadLeaderboardResponse?> done) =>
        GameRequests.Send(
            new ReadLeaderboardRequest
            {
                PlayerId = PlayerSession.PlayerId,
                IsForAllCountries = isWorld,
                CountryCode = PlayerSession.OwnProfile.CountryCode,
                RowCount = MaxRows,
            },
            done
        );

    /// <summary>Requests the profiles of all players whom the player follows.</summary>
    public static void ReadFriends(Action<ReadLeaderboardResponse?> done) =>
        GameRequests.Send(new ReadFriendLeaderboardRequest(), done);

    /// <summary>
    /// Loads these profiles into <see cref="PlayerSession.Friends"/>. Calls back only if the server has answered.
    /// </summary>
    public static void LoadFriends(Action done)
    {
        if (!ServerLink.IsOpen)
            return;
        ReadFriends(reply =>
        {
            if (reply?.Status != ReplyStatus.Ok)
                return;
            PlayerSession.Friends = [.. reply.Rows];
            done();
        });
    }

    /// <summary>Reports the player's profile, which contains all scores.</summary>
    public static void SendOwnProfile(PlayerProfile profile)
    {
        if (profile.Id == "")
            return;
        PlayerCard message = PlayerCardLoader.CreateMessage(profile);
        message.AccountSummary = GameContext.Instance.AccountAtStart;
        GameRequests.Send<UpdatePlayerCardResponse>(new UpdatePlayerCardRequest { Card = message }, static _ => { });
    }
}
