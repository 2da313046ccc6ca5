namespace Vantorix.Protocol;

/// <summary>What the operator of the server has to tell all players.</summary>
public sealed class Message
{
    /// <summary>Empty when there is nothing.</summary>
    public string Content { get; set; } = "";

    /// <summary>A page that says more.</summary>
    public string Url { get; set; } = "";

    /// <summary>Not 0 when there is such a page.</summary>
    public int type { get; set; }
}

public sealed class GetMessageRequest() : BaseRequest(KorvoRequestType.GET_MESSAGE);

public sealed class GetMessageResponse : BaseResponse
{
    public Message? data { get; set; }
}
