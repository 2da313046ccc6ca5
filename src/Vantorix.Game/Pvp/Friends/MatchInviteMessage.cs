namespace Vantorix.Game;

/// <summary>An open invitation in the clan chat: the first player to accept it becomes the opponent.</summary>
public static class MatchInviteMessage
{
    public static string Write(string code) => SocialDoor.MatchCall + code;

    /// <summary>Returns the room code in the message; null for any other message.</summary>
    public static string? CodeIn(string message) =>
        message.StartsWith(SocialDoor.MatchCall, StringComparison.Ordinal)
            ? RoomCodes.Read(message[SocialDoor.MatchCall.Length..])
            : null;
}
