using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>
/// Connection for the lobby where two clans meet during their battle. Members see there who has come, chat, and invite
/// each other to fights. Messages are JSON texts with a code "c", whose meaning depends on the direction.
/// </summary>
public static class ClanLobbyProtocol
{
    public const string Path = "/clanlobby";

    // Codes of messages sent by the game.
    public const int Enter = 1;
    public const int SendChat = 2;
    public const int Invite = 3;
    public const int Accept = 4;
    public const int Decline = 5;

    // Codes of messages sent by the server.
    public const int LobbyChanged = 1;
    public const int ChatHistory = 2;
    public const int NewChatMessage = 3;
    public const int Invited = 4;
    public const int FightAgreed = 5;
    public const int InvitationEnded = 6;
    public const int BattleEnded = 7;
    public const int ChatRefused = 8;

    /// <summary>Number of chat messages that are kept for a battle.</summary>
    public const int MaxChatHistory = 60;

    public const int MaxMessageLength = 200;
}

/// <summary>
/// Any message from the game, or one of the server that contains no more than a code and a text. Fields that the code
/// does not need keep their defaults.
/// </summary>
/// <param name="PlayerId">The other player of an invitation.</param>
/// <param name="CanPayStake">Whether the player can afford the stake of his next fight.</param>
[StoredAs("ClanLobbyWish")]
public sealed record ClanLobbyMessage(
    [property: JsonPropertyName("c")] int Code,
    [property: JsonPropertyName("id")] string PlayerId = "",
    [property: JsonPropertyName("t")] string Text = "",
    [property: JsonPropertyName("version")] string Version = "",
    [property: JsonPropertyName("canPay")] bool CanPayStake = false
);

/// <summary>
/// What a member of one of the clans is doing. Only those who are ready or online can be invited to a fight.
/// </summary>
public enum ClanMemberState
{
    Offline,

    /// <summary>In the lobby.</summary>
    Ready,

    /// <summary>In a fight, or in an invitation that is still open.</summary>
    Busy,

    /// <summary>Has no fights left, or cannot pay the stake of the next one.</summary>
    CannotFight,

    /// <summary>Online, but not in the lobby.</summary>
    Online,
}

/// <summary>A member of one of the two clans, as the lobby lists him.</summary>
public sealed record ClanLobbyMember(
    [property: JsonPropertyName("id")] string PlayerId,
    [property: JsonPropertyName("name")] string Name,
    [property: JsonPropertyName("face")] int Avatar,
    [property: JsonPropertyName("power")] int CombatPower,
    [property: JsonPropertyName("state")] ClanMemberState State
);

/// <summary>Everything that the lobby shows except its chat. Sent again whenever any of it changes.</summary>
/// <param name="FightsLeft">Fights that the player has left.</param>
/// <param name="OpponentMembers">
/// Members of the other clan, although JSON calls them "mates". Those who can be invited come first.
/// </param>
/// <param name="Fights">Latest first.</param>
public sealed record ClanLobbyState(
    [property: JsonPropertyName("c")] int Code,
    [property: JsonPropertyName("match")] ClanBattleInfo Battle,
    [property: JsonPropertyName("turns")] int FightsLeft,
    [property: JsonPropertyName("mates")] List<ClanLobbyMember> OpponentMembers,
    [property: JsonPropertyName("own")] List<ClanLobbyMember> OwnClanMembers,
    [property: JsonPropertyName("fights")] List<ClanBattleFight> Fights
);
