namespace Vantorix.Game;

/// <summary>An open invitation in the clan's talk: whoever reads it first flies against its sender.</summary>
public static class MatchCall
{
    /// <summary>A message of this and a code; each reads it in his language.</summary>
    const string Beginning = "match:";

    public static string Write(string code) => Beginning + code;

    /// <summary>None for any other message.</summary>
    public static string? CodeIn(string message) => message.StartsWith(Beginning, StringComparison.Ordinal) ? RoomCodes.Read(message[Beginning.Length..]) : null;
}
