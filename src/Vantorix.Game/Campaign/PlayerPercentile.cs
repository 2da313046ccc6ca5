namespace Vantorix.Game;

/// <summary>
/// The percentage of players who have not passed a level, or who have fewer match points. That of a level is requested
/// when it starts and shown after its first win.
/// </summary>
public sealed class PlayerPercentile : RequestBehaviour<ReadBeatenShareRequest, ReadBeatenShareResponse>
{
    /// <summary>The server's last answer about a level.</summary>
    (int Level, int Share) levelShare;

    public void RequestForLevel(int level) =>
        SendRequest(
            new() { CampaignLevel = level },
            reply => levelShare = (level, reply is { Status: ReplyStatus.Ok } ? reply.BeatenPercent : 0)
        );

    public void RequestForPoints(int points, Action<string> show) =>
        SendRequest(
            new() { MatchPoints = points },
            reply =>
            {
                if (reply is { Status: ReplyStatus.Ok, BeatenPercent: > 0 and var share })
                    show(FormatShare(share));
            }
        );

    /// <summary>Returns the text for a level, or null if the server has not answered.</summary>
    public string? TextFor(int level) =>
        levelShare.Level == level && levelShare.Share > 0 ? FormatShare(levelShare.Share) : null;

    static string FormatShare(int share) => Localize("battle_pilots_beaten", share);
}

public partial class GameRequests
{
    public static PlayerPercentile PlayerPercentile => GetOrAddBehaviour<PlayerPercentile>();
}
