namespace Vantorix.Protocol;

/// <summary>Where two clans meet during their battle: who is there, what is said, and who flies against whom. JSON texts with a code "c".</summary>
public static class ClanLobbyDoor
{
    public const string Path = "/clanlobby";

    // What a game says.
    public const int Enter = 1, Say = 2, Invite = 3, Accept = 4, Decline = 5;

    // What it hears.
    public const int Lobby = 1, Talk = 2, Said = 3, Invited = 4, Agreed = 5, Over = 6, Ended = 7, NotSaid = 8;

    /// <summary>So many lines of a battle's talk are kept.</summary>
    public const int LongestTalk = 60;

    public const int LongestMessage = 200;
}

/// <param name="id">Who is meant.</param>
/// <param name="canPay">The player's purse holds the stake of his next fight.</param>
public sealed record ClanLobbyWish(int c, string id = "", string t = "", string version = "", bool canPay = false);

/// <summary>Whether somebody can be asked for a fight: not in the game, here in the lobby, busy with one, out of turns, or elsewhere in the game.</summary>
public enum ClanMateState { Away, Ready, Busy, Spent, Near }

public sealed record ClanLobbyMate(string id, string name, int face, int power, ClanMateState state);

/// <summary>Everything that the lobby shows but its talk. It is told anew whenever some of it changes.</summary>
/// <param name="turns">The player's own.</param>
/// <param name="mates">Of the other clan, those first who can be asked.</param>
/// <param name="own">Of the player's own clan.</param>
/// <param name="fights">The latest first.</param>
public sealed record ClanLobbyNews(int c, ClanPvPMatch match, int turns, List<ClanLobbyMate> mates, List<ClanLobbyMate> own, List<ClanPvPHistory> fights);
