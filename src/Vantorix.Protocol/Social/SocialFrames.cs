using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>
/// Connection for friends, chat and invitations to matches. Messages in both directions are JSON texts with a code "c".
/// </summary>
public static class SocialProtocol
{
    public const string Path = "/ws210727";

    // Codes of messages sent by the game.
    public const int Ping = 1;
    public const int Login = 50;
    public const int Follow = 53;
    public const int Search = 54;
    public const int InviteToMatch = 55;
    public const int AcceptInvitation = 56;
    public const int ReadFollows = 57;

    /// <summary>Sends a private message.</summary>
    public const int SendPrivateMessage = 58;
    public const int FollowSeveral = 59;
    public const int SendClanMessage = 60;
    public const int ReadClanChat = 61;
    public const int Unfollow = 65;
    public const int DeclineInvitation = 66;

    /// <summary>This device has received a private message, so it need not be sent again.</summary>
    public const int ConfirmMessage = 67;
    public const int SendWorldMessage = 68;
    public const int ReadWorldChat = 69;
    public const int LeaveWorldChat = 70;
    public const int ReadBlockedPlayers = 71;

    /// <summary>Does not follow a player back, and removes him from the list of those who wait for it.</summary>
    public const int RefuseFollow = 72;

    /// <summary>Tells friends whether the player is in a battle.</summary>
    public const int SetInBattle = 73;
    public const int Unblock = 74;
    public const int MarkChatRead = 75;

    // Codes of messages sent by the server.
    public const int PlayersFound = 2;
    public const int MatchInvitation = 3;
    public const int InvitationAccepted = 4;
    public const int FollowLists = 5;

    /// <summary>A private message from another player.</summary>
    public const int PrivateMessage = 6;
    public const int FriendStatus = 7;
    public const int ClanMessage = 8;
    public const int ClanChatHistory = 9;

    /// <summary>A message that the player has sent, and that could not be delivered.</summary>
    public const int NotDelivered = 10;
    public const int InvitationEnded = 11;

    /// <summary>The battle of the player's clan has changed.</summary>
    public const int ClanBattleChanged = 12;
    public const int WorldChatHistory = 13;
    public const int NewWorldMessages = 14;

    /// <summary>A message that the player has sent from another device.</summary>
    public const int OwnMessage = 15;

    /// <summary>Somebody follows the player now.</summary>
    public const int Followed = 16;

    /// <summary>The players whom this one has blocked.</summary>
    public const int BlockedPlayers = 17;
    public const int ChatReadElsewhere = 18;
    public const int ClanChanged = 19;

    /// <summary>Whether the player's last request has succeeded.</summary>
    public const int Result = 101;

    /// <summary>Longest message in the world chat and in clan chats.</summary>
    public const int MaxPublicMessageLength = 100;

    /// <summary>Prefix of the ids of simulated players. No other id starts with it.</summary>
    public const string SimulatedPlayerPrefix = "rival-";

    /// <summary>Prefix of a chat message that invites everybody to a match. The room code follows.</summary>
    public const string MatchCallPrefix = "match:";

    /// <summary>Seconds until an invitation expires.</summary>
    public const int InvitationSeconds = 20;

    /// <summary>Sent with a refusal if the game answered for its player, who was busy.</summary>
    public const string BusyAnswer = "busy";
}

/// <summary>A player as his friends see him.</summary>
/// <param name="HasMetRecently">Whether the two have recently met in a match.</param>
public sealed record PlayerInfo(
    [property: JsonPropertyName("k")] string Id,
    [property: JsonPropertyName("n")] string Name,
    [property: JsonPropertyName("a")] int Avatar,
    [property: JsonPropertyName("ol")] bool IsOnline = false,
    [property: JsonPropertyName("b")] bool IsInBattle = false,
    [property: JsonPropertyName("f")] bool IsFollowingBack = false,
    [property: JsonPropertyName("m")] bool HasMetRecently = false
);

/// <summary>A message from the game. Fields that its code does not need are left out.</summary>
/// <param name="AvatarOrInBattle">
/// At login the player's avatar. With <see cref="SocialProtocol.SetInBattle"/>, 1 if he is in a battle.
/// </param>
/// <param name="OtherPlayerId">The player to follow, to unfollow, to refuse or to unblock.</param>
/// <param name="PartnerId">The other player of an invitation or a private chat.</param>
/// <param name="Detail">
/// For an invitation the version of the game, for a refusal <see cref="SocialProtocol.BusyAnswer"/>, for a chat message
/// that was received or read its time.
/// </param>
/// <param name="RecipientId">The player who gets a private message.</param>
public sealed record SocialRequest(
    [property: JsonPropertyName("c")] int Code,
    [property: JsonPropertyName("n")] string? PlayerName = null,
    [property: JsonPropertyName("a")] int AvatarOrInBattle = 0,
    [property: JsonPropertyName("oId")] string? OtherPlayerId = null,
    [property: JsonPropertyName("oK")] string? PartnerId = null,
    [property: JsonPropertyName("r")] string? Detail = null,
    [property: JsonPropertyName("tK")] string? RecipientId = null,
    [property: JsonPropertyName("t")] string? Text = null,
    [property: JsonPropertyName("oIds")] List<string>? OtherPlayerIds = null,
    [property: JsonPropertyName("terms")] MatchTerms? Terms = null,
    [property: JsonPropertyName("by")] MatchCaller? MatchCaller = null
);

/// <summary>A message without contents: a signal, or the result of a request.</summary>
/// <param name="Status">0 is success.</param>
public sealed record SocialResult(
    [property: JsonPropertyName("c")] int Code,
    [property: JsonPropertyName("s")] int Status
);

/// <summary>The results of a search for players by name.</summary>
public sealed record PlayersFoundMessage(
    [property: JsonPropertyName("c")] int Code,
    [property: JsonPropertyName("us")] List<PlayerInfo> Players
);

/// <summary>An invitation to a match, or its acceptance.</summary>
public sealed record MatchInvitationMessage(
    [property: JsonPropertyName("c")] int Code,
    [property: JsonPropertyName("r")] string RoomName,
    [property: JsonPropertyName("oK")] string SenderId,
    [property: JsonPropertyName("oN")] string SenderName,
    [property: JsonPropertyName("oA")] int SenderAvatar,
    [property: JsonPropertyName("terms")] MatchTerms? Terms = null
);

/// <summary>
/// Level and combat power of a player who invites everybody to a match. Sent next to his message, because older games
/// and servers expect nothing but the room code in it.
/// </summary>
public sealed record MatchCaller(
    [property: JsonPropertyName("level")] int CampaignLevel,
    [property: JsonPropertyName("power")] int CombatPower
);

/// <summary>Reason why an invitation did not lead to a match.</summary>
public enum InvitationEnd
{
    Declined,

    /// <summary>It was not answered in time.</summary>
    TimedOut,

    /// <summary>The invited player was busy.</summary>
    Busy,

    /// <summary>One of the players has disconnected.</summary>
    Gone,
    Withdrawn,
}

/// <summary>An invitation has ended without a match. Both players are told.</summary>
public sealed record InvitationEndedMessage(
    [property: JsonPropertyName("c")] int Code,
    [property: JsonPropertyName("oK")] string OtherPlayerId,
    [property: JsonPropertyName("why")] InvitationEnd Reason
);

/// <summary>The friends of the recipient, and his followers.</summary>
/// <param name="FollowedPlayers">Players whom he follows and who are known to the server.</param>
/// <param name="FollowedIds">Ids of all players whom he follows.</param>
/// <param name="FollowRequests">Followers who wait for him to follow back.</param>
public sealed record FollowListsMessage(
    [property: JsonPropertyName("c")] int Code,
    [property: JsonPropertyName("us")] List<PlayerInfo> FollowedPlayers,
    [property: JsonPropertyName("rUs")] List<PlayerInfo> OnlineFollowers,
    [property: JsonPropertyName("f")] int MutualFriendCount,
    [property: JsonPropertyName("ids")] List<string> FollowedIds,
    [property: JsonPropertyName("rq")] List<PlayerInfo> FollowRequests
);

/// <summary>
/// A chat message. Players also get their own messages: back if they were not delivered, and from their other devices.
/// In both cases it names the recipient instead of the sender.
/// </summary>
/// <param name="SenderId">Empty for a message to a channel that was not delivered.</param>
/// <param name="Time">In milliseconds since 1970.</param>
/// <param name="IsMarkedAsTextKey">
/// Whether the text is a key for a text of the game, which all players read in their own language. Only set by the
/// server, never by a player.
/// </param>
/// <param name="MatchCaller">Set if the message invites everybody to a match.</param>
public sealed record ChatMessage(
    [property: JsonPropertyName("c")] int Code,
    [property: JsonPropertyName("t")] string Text,
    [property: JsonPropertyName("fK")] string SenderId,
    [property: JsonPropertyName("ti")] long Time,
    [property: JsonPropertyName("fN")] string SenderName,
    [property: JsonPropertyName("fA")] int SenderAvatar,
    [property: JsonPropertyName("tx")] bool IsMarkedAsTextKey = false,
    [property: JsonPropertyName("by")] MatchCaller? MatchCaller = null
)
{
    /// <summary>
    /// Whether the text is a key. Simulated players only send such texts, but many devices still store messages of
    /// theirs from before <see cref="IsMarkedAsTextKey"/> existed.
    /// </summary>
    [JsonIgnore]
    public bool HasTextKey =>
        IsMarkedAsTextKey || SenderId.StartsWith(SocialProtocol.SimulatedPlayerPrefix, StringComparison.Ordinal);
}

/// <summary>Messages of a chat channel, oldest first: either the latest ones, or only those that are new.</summary>
public sealed record ChatHistoryMessage(
    [property: JsonPropertyName("c")] int Code,
    [property: JsonPropertyName("ms")] List<ChatMessage> Messages
);

/// <summary>Others have admitted the player to a clan, or removed him from it.</summary>
/// <param name="ClanName">Empty after a removal.</param>
public sealed record ClanChangedMessage(
    [property: JsonPropertyName("c")] int Code,
    [property: JsonPropertyName("n")] string ClanName,
    [property: JsonPropertyName("a")] int ClanEmblem
);

/// <summary>A friend has come online or gone offline, or has started or finished a battle.</summary>
public sealed record FriendStatusMessage(
    [property: JsonPropertyName("c")] int Code,
    [property: JsonPropertyName("k")] string Id,
    [property: JsonPropertyName("n")] string Name,
    [property: JsonPropertyName("a")] int Avatar,
    [property: JsonPropertyName("ol")] bool IsOnline,
    [property: JsonPropertyName("b")] bool IsInBattle = false
);
