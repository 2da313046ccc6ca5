namespace Vantorix.Protocol;

/// <summary>A few words from a player to whoever runs the server.</summary>
public sealed class SendWordRequest() : BaseRequest(KorvoRequestType.SEND_WORD)
{
    public const int Longest = 300;

    public string text = "", version = "";
}

public sealed class SendWordResponse : BaseResponse;
