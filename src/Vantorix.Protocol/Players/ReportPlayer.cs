using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Reports a player for misconduct.</summary>
public sealed class ReportPlayerRequest() : BaseRequest(GameRequestType.ReportPlayer)
{
    /// <summary>In this order: he cheats, has an offensive name, insults others, or loses on purpose.</summary>
    public const int ReasonCount = 4;

    /// <summary>Index of the third reason.</summary>
    public const int InsultReasonIndex = 2;

    /// <summary>Highest number of chat messages that a report includes.</summary>
    public const int MaxChatMessages = 20;

    [JsonPropertyName("victimId")]
    public string ReportedPlayerId { get; set; } = "";

    /// <summary>Screen on which the player was reported.</summary>
    [JsonPropertyName("source")]
    public string ScreenName { get; set; } = "";

    /// <summary>A number for each of the reasons: 1 if it applies, otherwise 0.</summary>
    [JsonPropertyName("reasons")]
    public int[] ReasonFlags { get; set; } = [];

    /// <summary>
    /// Latest private messages between the two players, if the reason is an insult. The server has no copy of them.
    /// </summary>
    [JsonPropertyName("talk")]
    public ReportedMessage[] ChatMessages { get; set; } = [];
}

public sealed class ReportedMessage
{
    [JsonPropertyName("by")]
    public string SenderId { get; set; } = "";

    /// <summary>In milliseconds since 1970.</summary>
    [JsonPropertyName("time")]
    public long Time { get; set; }

    [JsonPropertyName("text")]
    public string Text { get; set; } = "";
}

public sealed class ReportPlayerResponse : BaseResponse;
