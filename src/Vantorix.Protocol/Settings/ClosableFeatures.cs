namespace Vantorix.Protocol;

/// <summary>Features that the server's operator can close, for everybody or for a single player.</summary>
[Flags]
public enum ClosableFeatures
{
    none = 0,

    /// <summary>Creating and joining clans.</summary>
    clan = 1,
    pvp = 2,
    leaderboard = 4,

    /// <summary>Sending any chat message.</summary>
    chat = 8,

    /// <summary>Sending typed chat messages. Emoticons stay allowed.</summary>
    typedChat = 16,
    mail = 32,
}
