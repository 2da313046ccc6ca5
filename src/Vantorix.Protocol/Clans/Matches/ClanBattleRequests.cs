using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Challenges another clan to a battle.</summary>
public sealed class SendClanChallengeRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.SendClanChallenge)
{
    [JsonPropertyName("opClanId")]
    public int OpponentClanId { get; set; }
}

/// <summary>Withdraws a challenge that the player's clan has sent.</summary>
public sealed class WithdrawClanChallengeRequest()
    : ClanRequest<ClanBaseResponse>(ClanRequestType.WithdrawClanChallenge)
{
    [JsonPropertyName("reqId")]
    public string ChallengeId { get; set; } = "";
}

/// <summary>Accepts or declines a challenge that the player's clan has received.</summary>
public sealed class AnswerClanChallengeRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.AnswerClanChallenge)
{
    [JsonPropertyName("reqId")]
    public string ChallengeId { get; set; } = "";

    [JsonPropertyName("accept")]
    public bool IsAccepted { get; set; }
}

/// <summary>Reads the battle of the player's clan, or the challenges that could lead to one.</summary>
public sealed class ReadClanBattleRequest() : ClanRequest<ReadClanBattleResponse>(ClanRequestType.ReadClanBattle);

public sealed class ReadClanBattleResponse : ClanBaseResponse
{
    /// <summary>Null while the clan has no battle.</summary>
    [JsonPropertyName("match")]
    public ClanBattleInfo? CurrentBattle { get; set; }

    [JsonPropertyName("last")]
    public ClanBattleInfo? PreviousBattle { get; set; }

    /// <summary>The last few battles, latest first; starts with <see cref="PreviousBattle"/>.</summary>
    [JsonPropertyName("past")]
    public List<ClanBattleInfo> PastBattles { get; set; } = [];

    /// <summary>Fights that the player has left in this battle.</summary>
    [JsonPropertyName("remain")]
    public int FightsLeft { get; set; }

    /// <summary>Whether the player may send and answer challenges.</summary>
    [JsonPropertyName("isLeading")]
    public bool CanChallenge { get; set; }

    /// <summary>Whether the player has fought in the previous battle, and so shares in its prize.</summary>
    [JsonPropertyName("hasFlown")]
    public bool HasFoughtInPreviousBattle { get; set; }

    /// <summary>Whether a clan tour is running.</summary>
    [JsonPropertyName("isTourOn")]
    public bool IsTourRunning { get; set; }

    /// <summary>When the running tour ends or the next one begins, in milliseconds since 1970.</summary>
    [JsonPropertyName("tourChange")]
    public long NextTourChangeTime { get; set; }

    [JsonPropertyName("received")]
    public List<ClanChallenge> ReceivedChallenges { get; set; } = [];

    [JsonPropertyName("sent")]
    public List<ClanChallenge> SentChallenges { get; set; } = [];

    /// <summary>Clans that could be challenged.</summary>
    [JsonPropertyName("free")]
    public List<ClanInfo> ChallengeableClans { get; set; } = [];
}

/// <summary>Reads the fights of the present battle, or of an earlier one.</summary>
public sealed class ReadClanBattleFightsRequest()
    : ClanRequest<ReadClanBattleFightsResponse>(ClanRequestType.ReadClanBattleFights)
{
    [JsonPropertyName("matchId")]
    public string BattleId { get; set; } = "";
}

public sealed class ReadClanBattleFightsResponse : ClanBaseResponse
{
    /// <summary>From the point of view of the player's clan, latest first.</summary>
    [JsonPropertyName("records")]
    public List<ClanBattleFight> Fights { get; set; } = [];
}
