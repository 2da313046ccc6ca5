namespace Vantorix.Protocol;

/// <summary>Feedback from a player to the operator of the server.</summary>
public sealed class SendWordRequest() : BaseRequest(KorvoRequestType.SEND_WORD)
{
    public const int Longest = 300;

    public string text = "";
    public string version = "";
}

public sealed class SendWordResponse : BaseResponse;
