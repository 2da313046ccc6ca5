namespace Vantorix.Game;

/// <summary>An open invitation in the clan chat: the first player to accept it becomes the opponent.</summary>
public static class MatchInviteMessage
{
    public static string CreateMessage(string code) => SocialProtocol.MatchCallPrefix + code;

    /// <summary>Returns the room code in the message; null for any other message.</summary>
    public static string? FindCode(string message) =>
        message.StartsWith(SocialProtocol.MatchCallPrefix, StringComparison.Ordinal)
            ? RoomCodes.Normalise(message[SocialProtocol.MatchCallPrefix.Length..])
            : null;
}
