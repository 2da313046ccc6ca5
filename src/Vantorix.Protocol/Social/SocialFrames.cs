using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>The place where friends meet: JSON texts with a code "c" in both directions.</summary>
public static class SocialDoor
{
    public const string Path = "/ws210727";

    // What a game says.
    public const int Ping = 1, Login = 50, MeetOther = 52, Follow = 53, Search = 54, InvitePvP = 55, AcceptPvP = 56, ReadFollows = 57, Chat = 58, AddFriends = 59, ClanChat = 60, ReadClanChat = 61, Unfollow = 65, DeclinePvP = 66, KeepsLetter = 67, WorldChat = 68, ReadWorldChat = 69, LeaveWorldChat = 70, ReadBlocked = 71, RefuseFollow = 72, Fights = 73, Unblock = 74, ReadTalk = 75;

    // What it hears.
    public const int Found = 2, Invited = 3, Accepted = 4, Follows = 5, Message = 6, Status = 7, ClanMessage = 8, ClanTalk = 9, NotDelivered = 10, InvitationOver = 11, ClanBattle = 12, WorldTalk = 13, WorldNews = 14, OwnMessage = 15, Followed = 16, Blocked = 17, TalkRead = 18, ClanChanged = 19, Result = 101;

    /// <summary>What everybody or a whole clan reads is short.</summary>
    public const int LongestInPublic = 100;

    /// <summary>Ids of made-up pilots begin so, and no others.</summary>
    public const string MadeUp = "rival-";

    /// <summary>An open invitation to a match is a line of this and a code.</summary>
    public const string MatchCall = "match:";

    /// <summary>So long an invitation waits.</summary>
    public const int SecondsToAnswer = 20;

    /// <summary>Said with a no: he was not even asked.</summary>
    public const string IsBusy = "busy";
}

/// <summary>A player as friends see him: id, name and picture, whether he is here and in a battle, and in a list of friends whether he follows back.</summary>
public sealed record UserDataSocket(string k, string n, int a, bool ol = false, bool b = false, bool f = false, bool m = false);

/// <summary>Everything that a game can say; what a code does not need is left out.</summary>
public sealed record SocialRequest(int c, string? n = null, int a = 0, string? oId = null, string? oK = null, string? r = null, string? tK = null, string? t = null, List<string>? oIds = null, MatchTerms? terms = null, MatchCaller? by = null);

/// <summary>0 is success.</summary>
public sealed record SocketResBase(int c, int s);

public sealed record SearchOtherRes(int c, List<UserDataSocket> us);

/// <summary>An invitation to a match, or its acceptance: room, and the id, name and picture of who sends it.</summary>
public sealed record InvitePvPRes(int c, string r, string oK, string oN, int oA, MatchTerms? terms = null);

/// <summary>The level and combat power of who calls for a match. They travel beside his line: in that, older games and servers expect nothing but the code.</summary>
public sealed record MatchCaller(int level, int power);

/// <summary>How an invitation came to nothing.</summary>
public enum InvitationEnd { Declined, Late, Busy, Gone, Withdrawn }

/// <param name="oK">With whom.</param>
public sealed record InvitationOver(int c, string oK, InvitationEnd why);

/// <summary>All whom the asker follows, who of his followers is online, how many players follow each other with him, the ids of all whom he follows, and who waits to be followed back.</summary>
public sealed record ReadListFollowRes(int c, List<UserDataSocket> us, List<UserDataSocket> rUs, int f, List<string> ids, List<UserDataSocket> rq);

/// <summary>
/// A private message, with its time in milliseconds since 1970. One that was not delivered comes back with the id of who should
/// have had it, or with none if it was for many. What the player himself wrote on another device comes with the name of the reader.
/// </summary>
/// <param name="tx">It names a text of the game, which everybody reads in his own language. The server alone says so, never a player.</param>
/// <param name="by">Where the line is an open invitation to a match.</param>
public sealed record ChatReceipt(int c, string t, string fK, long ti, string fN, int fA, bool tx = false, MatchCaller? by = null)
{
    /// <summary>Made-up pilots never type; what they wrote before there was a mark is kept on many devices.</summary>
    [JsonIgnore]
    public bool NamesText => tx || fK.StartsWith(SocialDoor.MadeUp, StringComparison.Ordinal);
}

/// <summary>What was said in a channel, the oldest first: its last lines, or those that are new.</summary>
public sealed record ClanTalkRes(int c, List<ChatReceipt> ms);

/// <summary>Others have let the player into a clan, or removed him from it: its name and emblem, or no name.</summary>
public sealed record ClanChanged(int c, string n, int a);

/// <summary>A friend came or went, or began or ended a battle.</summary>
public sealed record UserStatus(int c, string k, string n, int a, bool ol, bool b = false);
