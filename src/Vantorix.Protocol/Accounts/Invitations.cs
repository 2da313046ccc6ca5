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

/// <summary>What has become of two players after one has entered the other's invitation code.</summary>
public enum InvitationOutcome
{
    /// <summary>Nothing. The code was not an invitation, or could not be used.</summary>
    None = 0,

    /// <summary>They are friends. This is also true of the following outcomes.</summary>
    Friends = 1,

    /// <summary>They are in the same clan.</summary>
    InClan = 2,

    /// <summary>The clan has received a request to admit the invited player.</summary>
    AskedClan = 3,
}
