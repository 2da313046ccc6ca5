namespace Vantorix.Protocol;

/// <summary>
/// Returns the player's invitation code, which is created on first use. Friends enter it as a gift code.
/// </summary>
public sealed class ReadInvitationRequest() : BaseRequest(KorvoRequestType.READ_INVITATION)
{
    /// <summary>Whether to invite to the player's clan instead of only to the game.</summary>
    public bool isClan { get; set; }
}

public sealed class ReadInvitationResponse : BaseResponse
{
    public string code { get; set; } = "";

    /// <summary>Number of players who have joined with this code.</summary>
    public int guests { get; set; }
}

/// <summary>Result of entering another player's invitation code.</summary>
public enum InvitationOutcome
{
    None = 0,
    Friends = 1,
    InClan = 2,
    AskedClan = 3,
}
