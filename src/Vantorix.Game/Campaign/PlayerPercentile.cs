namespace Vantorix.Game;

/// <summary>
/// Asks the server which percentage of all players this player has beaten: those who have not passed a certain level,
/// or who have fewer match points. For a level, the request is sent when a battle starts, and the result shown after
/// its first win.
/// </summary>
public sealed class PlayerPercentile : RequestBehaviour<ReadBeatenPercentRequest, ReadBeatenPercentResponse>
{
    /// <summary>The server's last answer about a level.</summary>
    (int Level, int BeatenPercent) levelAnswer;

    public void RequestForLevel(int level) =>
        SendRequest(
            new() { CampaignLevel = level },
            reply => levelAnswer = (level, reply is { Status: ReplyStatus.Ok } ? reply.BeatenPercent : 0)
        );

    /// <param name="show">Called with the text, unless the server does not answer or the percentage is 0.</param>
    public void RequestForPoints(int points, Action<string> show) =>
        SendRequest(
            new() { MatchPoints = points },
            reply =>
            {
                if (reply is { Status: ReplyStatus.Ok, BeatenPercent: > 0 and var percent })
                    show(FormatPercent(percent));
            }
        );

    /// <summary>Returns the text for a level, or null if the server has not answered.</summary>
    public string? TextFor(int level) =>
        levelAnswer.Level == level && levelAnswer.BeatenPercent > 0 ? FormatPercent(levelAnswer.BeatenPercent) : null;

    static string FormatPercent(int percent) => Localize("battle_pilots_beaten", percent);
}

public partial class GameRequests
{
    public static PlayerPercentile PlayerPercentile => GetOrAddBehaviour<PlayerPercentile>();
}
