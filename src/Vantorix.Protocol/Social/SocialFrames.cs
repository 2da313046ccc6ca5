using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>
/// Connection for friends, chat and invitations to matches. Messages in both directions are JSON texts with a code "c".
/// </summary>
public static class SocialDoor
{
    public const string Path = "/ws210727";

    // Codes of messages sent by the game.
    public const int Ping = 1;
    public const int Login = 50;
    public const int MeetOther = 52;
    public const int Follow = 53;
    public const int Search = 54;
    public const int InvitePvP = 55;
    public const int AcceptPvP = 56;
    public const int ReadFollows = 57;
    public const int Chat = 58;
    public const int AddFriends = 59;
    public const int ClanChat = 60;
    public const int ReadClanChat = 61;
    public const int Unfollow = 65;
    public const int DeclinePvP = 66;
    public const int KeepsLetter = 67;
    public const int WorldChat = 68;
    public const int ReadWorldChat = 69;
    public const int LeaveWorldChat = 70;
    public const int ReadBlocked = 71;
    public const int RefuseFollow = 72;
    public const int Fights = 73;
    public const int Unblock = 74;
    public const int ReadTalk = 75;

    // Codes of messages sent by the server.
    public const int Found = 2;
    public const int Invited = 3;
    public const int Accepted = 4;
    public const int Follows = 5;
    public const int Message = 6;
    public const int Status = 7;
    public const int ClanMessage = 8;
    public const int ClanTalk = 9;
    public const int NotDelivered = 10;
    public const int InvitationOver = 11;
    public const int ClanBattle = 12;
    public const int WorldTalk = 13;
    public const int WorldNews = 14;
    public const int OwnMessage = 15;
    public const int Followed = 16;
    public const int Blocked = 17;
    public const int TalkRead = 18;
    public const int ClanChanged = 19;
    public const int Result = 101;

    /// <summary>Longest message in the world chat and in clan chats.</summary>
    public const int LongestInPublic = 100;

    /// <summary>Prefix of the ids of simulated players. No other id starts with it.</summary>
    public const string MadeUp = "rival-";

    /// <summary>Prefix of a chat message that invites everybody to a match. The room code follows.</summary>
    public const string MatchCall = "match:";

    /// <summary>Seconds until an invitation expires.</summary>
    public const int SecondsToAnswer = 20;

    /// <summary>Sent with a refusal if the game answered for its player, who was busy.</summary>
    public const string IsBusy = "busy";
}

/// <summary>
/// A player as his friends see him: id, name, avatar, whether he is online and in a battle, whether he follows back,
/// and whether they have recently met in a match.
/// </summary>
public sealed record UserDataSocket(
    string k,
    string n,
    int a,
    bool ol = false,
    bool b = false,
    bool f = false,
    bool m = false
);

/// <summary>A message from the game. Fields that its code does not need are left out.</summary>
public sealed record SocialRequest(
    int c,
    string? n = null,
    int a = 0,
    string? oId = null,
    string? oK = null,
    string? r = null,
    string? tK = null,
    string? t = null,
    List<string>? oIds = null,
    MatchTerms? terms = null,
    MatchCaller? by = null
);

/// <summary>0 is success.</summary>
public sealed record SocketResBase(int c, int s);

public sealed record SearchOtherRes(int c, List<UserDataSocket> us);

/// <summary>An invitation to a match, or its acceptance: the room, and the sender's id, name and avatar.</summary>
public sealed record InvitePvPRes(int c, string r, string oK, string oN, int oA, MatchTerms? terms = null);

/// <summary>
/// Level and combat power of a player who invites everybody to a match. Sent next to his message, because older games
/// and servers expect nothing but the room code in it.
/// </summary>
public sealed record MatchCaller(int level, int power);

/// <summary>Reason why an invitation did not lead to a match.</summary>
public enum InvitationEnd
{
    Declined,
    Late,
    Busy,
    Gone,
    Withdrawn,
}

/// <param name="oK">The other player.</param>
public sealed record InvitationOver(int c, string oK, InvitationEnd why);

/// <summary>
/// All players whom the recipient follows, his followers who are online, the number of mutual friends, the ids of all
/// whom he follows, and followers who wait for him to follow back.
/// </summary>
public sealed record ReadListFollowRes(
    int c,
    List<UserDataSocket> us,
    List<UserDataSocket> rUs,
    int f,
    List<string> ids,
    List<UserDataSocket> rq
);

/// <summary>
/// A chat message, with its time in milliseconds since 1970. If it was not delivered, it comes back with the
/// recipient's id, or an empty one for a channel. If the player wrote it on another device, it comes with the
/// recipient's name.
/// </summary>
/// <param name="tx">
/// Whether the text is a key for a text of the game, which all players read in their own language. Only set by the
/// server, never by a player.
/// </param>
/// <param name="by">Set if the message invites everybody to a match.</param>
public sealed record ChatReceipt(
    int c,
    string t,
    string fK,
    long ti,
    string fN,
    int fA,
    bool tx = false,
    MatchCaller? by = null
)
{
    /// <summary>
    /// Simulated players only send text keys. Many devices still store messages of theirs from before <see cref="tx"/>
    /// existed.
    /// </summary>
    [JsonIgnore]
    public bool NamesText => tx || fK.StartsWith(SocialDoor.MadeUp, StringComparison.Ordinal);
}

/// <summary>Messages of a chat channel, oldest first: either the latest ones, or only those that are new.</summary>
public sealed record ClanTalkRes(int c, List<ChatReceipt> ms);

/// <summary>
/// Others have admitted the player to a clan, or removed him from it. Name and emblem of the clan; the name is empty
/// after a removal.
/// </summary>
public sealed record ClanChanged(int c, string n, int a);

/// <summary>A friend has come online or gone offline, or has started or finished a battle.</summary>
public sealed record UserStatus(int c, string k, string n, int a, bool ol, bool b = false);
