namespace Vantorix.Game;

/// <summary>Sends the player's scores to the leaderboards.</summary>
public sealed class UpdateLeaderboardBehaviour : RequestBehaviour<UpdateLeaderboardRequest, UpdateLeaderboardResponse>
{
    public void SendScore(PlayerScore userScore)
    {
        if (userScore.Id != "")
            SendRequest(new() { Score = userScore }, static _ => { });
    }
}

public partial class GameRequests
{
    public static UpdateLeaderboardBehaviour LeaderboardUpdate => GetOrAddBehaviour<UpdateLeaderboardBehaviour>();

    /// <summary>
    /// Makes a shallow copy: arrays are shared. The score on the last requested leaderboard is not sent.
    /// </summary>
    public static PlayerScore ToUserScore(PlayerProfile user)
    {
        PlayerScore score = Copy(user, new PlayerScore());
        score.LeaderboardScore = 0;
        return score;
    }

    public static PlayerProfile ToUser(PlayerScore score) => Copy(score, new PlayerProfile());

    static T Copy<T>(PlayerProfile from, T to)
        where T : PlayerProfile
    {
        foreach (System.Reflection.FieldInfo member in typeof(PlayerProfile).GetFields())
            member.SetValue(to, member.GetValue(from));
        return to;
    }
}
