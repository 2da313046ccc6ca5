namespace Vantorix.Protocol;

/// <summary>Asks for the player's invitation, which is made when he first asks. His friends enter its code as a gift code.</summary>
public sealed class ReadInvitationRequest() : BaseRequest(KorvoRequestType.READ_INVITATION)
{
    /// <summary>To his clan instead of the game.</summary>
    public bool isClan { get; set; }
}

public sealed class ReadInvitationResponse : BaseResponse
{
    public string code { get; set; } = "";

    /// <summary>How many have come by it so far.</summary>
    public int guests { get; set; }
}

/// <summary>What has come of entering somebody's invitation.</summary>
public enum InvitationOutcome { None = 0, Friends = 1, InClan = 2, AskedClan = 3 }
