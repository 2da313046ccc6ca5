namespace Vantorix.Game;

/// <summary>Sends the player's scores to the leaderboards.</summary>
public sealed class UpdateLeaderboardBehaviour : RequestBehaviour<UpdatePlayerCardRequest, UpdatePlayerCardResponse>
{
    public void SendScore(PlayerCard score)
    {
        if (score.Id != "")
            SendRequest(new() { Card = score }, static _ => { });
    }
}

public partial class GameRequests
{
    public static UpdateLeaderboardBehaviour LeaderboardUpdate => GetOrAddBehaviour<UpdateLeaderboardBehaviour>();

    /// <summary>Converts a profile to the type that is sent to the server.</summary>
    public static PlayerCard ToPlayerScore(PlayerProfile profile)
    {
        PlayerCard score = CopyFields(profile, new PlayerCard());
        // Only the server sets this score.
        score.LeaderboardScore = 0;
        return score;
    }

    /// <summary>Converts what the server has sent to a normal profile.</summary>
    public static PlayerProfile ToPlayerProfile(PlayerCard score) => CopyFields(score, new PlayerProfile());

    /// <summary>Makes a shallow copy: both profiles share their arrays.</summary>
    static T CopyFields<T>(PlayerProfile from, T to)
        where T : PlayerProfile
    {
        foreach (System.Reflection.FieldInfo field in typeof(PlayerProfile).GetFields())
            field.SetValue(to, field.GetValue(from));
        return to;
    }
}
