namespace Vantorix.Game;

/// <summary>An open invitation in the clan's talk: whoever reads it first flies against its sender.</summary>
public static class MatchCall
{
    public static string Write(string code) => SocialDoor.MatchCall + code;

    /// <summary>None for any other message.</summary>
    public static string? CodeIn(string message) => message.StartsWith(SocialDoor.MatchCall, StringComparison.Ordinal) ? RoomCodes.Read(message[SocialDoor.MatchCall.Length..]) : null;
}
