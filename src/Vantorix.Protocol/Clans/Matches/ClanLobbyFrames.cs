namespace Vantorix.Protocol;

/// <summary>
/// Connection for the lobby where two clans meet during their battle: presence, chat, and invitations to fights.
/// Messages are JSON texts with a code "c".
/// </summary>
public static class ClanLobbyDoor
{
    public const string Path = "/clanlobby";

    // Codes of messages sent by the game.
    public const int Enter = 1;
    public const int Say = 2;
    public const int Invite = 3;
    public const int Accept = 4;
    public const int Decline = 5;

    // Codes of messages sent by the server.
    public const int Lobby = 1;
    public const int Talk = 2;
    public const int Said = 3;
    public const int Invited = 4;
    public const int Agreed = 5;
    public const int Over = 6;
    public const int Ended = 7;
    public const int NotSaid = 8;

    /// <summary>Number of chat messages that are kept for a battle.</summary>
    public const int LongestTalk = 60;

    public const int LongestMessage = 200;
}

/// <param name="id">The player that the message is about.</param>
/// <param name="canPay">Whether the player can afford the stake of his next fight.</param>
public sealed record ClanLobbyWish(int c, string id = "", string t = "", string version = "", bool canPay = false);

/// <summary>
/// Whether a clan member can be invited to a fight: offline, ready in the lobby, busy with a fight, out of turns or
/// money, or elsewhere in the game.
/// </summary>
public enum ClanMateState
{
    Away,
    Ready,
    Busy,
    Spent,
    Near,
}

public sealed record ClanLobbyMate(string id, string name, int face, int power, ClanMateState state);

/// <summary>Everything that the lobby shows except its chat. Sent again whenever any of it changes.</summary>
/// <param name="turns">Fights that the player has left.</param>
/// <param name="mates">Members of the other clan; those who can be invited come first.</param>
/// <param name="own">Members of the player's own clan.</param>
/// <param name="fights">Latest first.</param>
public sealed record ClanLobbyNews(
    int c,
    ClanPvPMatch match,
    int turns,
    List<ClanLobbyMate> mates,
    List<ClanLobbyMate> own,
    List<ClanPvPHistory> fights
);
