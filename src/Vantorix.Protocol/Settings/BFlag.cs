namespace Vantorix.Protocol;

/// <summary>What the server's operator can close, to everybody or to one player.</summary>
[Flags]
public enum BFlag
{
    none = 0,

    /// <summary>Founding a clan, and joining one.</summary>
    clan = 1,
    pvp = 2,
    leaderboard = 4,

    /// <summary>Saying anything at all.</summary>
    chat = 8,

    /// <summary>Saying it in one's own words: pictures are left.</summary>
    typedChat = 16,
    mail = 32,
}
