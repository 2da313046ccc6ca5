namespace Vantorix.Game;

/// <summary>
/// Asks the server which percentage of all players this player has beaten: those who have not passed a certain level,
/// or who have fewer match points. For a level, the request is sent when a battle starts, and the result shown after
/// its first win.
/// </summary>
static class PlayerPercentile
{
    /// <summary>The server's last answer about a level.</summary>
    static (int Level, int BeatenPercent) levelAnswer;

    static PlayerPercentile() => World.OnReset(static () => levelAnswer = default);

    public static void RequestForLevel(int level) =>
        GameRequests.Send<ReadBeatenPercentResponse>(
            new ReadBeatenPercentRequest { CampaignLevel = level },
            reply => levelAnswer = (level, reply is { Status: ReplyStatus.Ok } ? reply.BeatenPercent : 0)
        );

    /// <param name="show">Called with the text, unless the server does not answer or the percentage is 0.</param>
    public static void RequestForPoints(int points, Action<string> show) =>
        GameRequests.Send<ReadBeatenPercentResponse>(
            new ReadBeatenPercentRequest { MatchPoints = points },
            reply =>
            {
                if (reply is { Status: ReplyStatus.Ok, BeatenPercent: > 0 and var percent })
                    show(FormatPercent(percent));
            }
        );

    /// <summary>Returns the text for a level, or null if the server has not answered.</summary>
    public static string? GetText(int level) =>
        levelAnswer.Level == level && levelAnswer.BeatenPercent > 0 ? FormatPercent(levelAnswer.BeatenPercent) : null;

    static string FormatPercent(int percent) => Localize("battle_pilots_beaten", percent);
}
