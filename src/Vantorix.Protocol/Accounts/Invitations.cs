using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>
/// Returns the player's invitation code, which is created on first use. Friends enter it as a gift code.
/// </summary>
public sealed class ReadInvitationRequest() : BaseRequest(GameRequestType.ReadInvitation)
{
    /// <summary>Whether to invite to the player's clan instead of only to the game.</summary>
    [JsonPropertyName("isClan")]
    public bool IsForClan { get; set; }
}

public sealed class ReadInvitationResponse : BaseResponse
{
    [JsonPropertyName("code")]
    public string Code { get; set; } = "";

    /// <summary>Number of players who have joined with this code.</summary>
    [JsonPropertyName("guests")]
    public int JoinedPlayerCount { get; set; }
}

/// <summary>Result of entering another player's invitation code.</summary>
public enum InvitationOutcome
{
    None = 0,
    Friends = 1,
    InClan = 2,
    AskedClan = 3,
}
