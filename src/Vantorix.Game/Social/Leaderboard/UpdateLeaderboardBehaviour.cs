namespace Vantorix.Game;

/// <summary>Sends the player's scores to the leaderboards.</summary>
public sealed class UpdateLeaderboardBehaviour : RequestBehaviour<UpdateLeaderboardRequest, UpdateLeaderboardResponse>
{
    public void RequestLeaderBoardGlobal(UserScore userScore)
    {
        if (userScore.k != "")
            SendRequest(new() { score = userScore }, static _ => { });
    }
}

public partial class GameRequests
{
    public static UpdateLeaderboardBehaviour mUpdateLeaderboard => Sender<UpdateLeaderboardBehaviour>();

    /// <summary>
    /// Makes a shallow copy: arrays are shared. The score on the last requested leaderboard is not sent.
    /// </summary>
    public static UserScore ConvertToUserScore(User user)
    {
        UserScore score = Copy(user, new UserScore());
        score.weight = 0;
        return score;
    }

    public static User ConvertToUser(UserScore score) => Copy(score, new User());

    static T Copy<T>(User from, T to)
        where T : User
    {
        foreach (System.Reflection.FieldInfo member in typeof(User).GetFields())
            member.SetValue(to, member.GetValue(from));
        return to;
    }
}
