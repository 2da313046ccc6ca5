namespace Vantorix.Protocol;

/// <summary>A message from the server's operator to all players.</summary>
public sealed class Message
{
    /// <summary>Empty if there is no message.</summary>
    public string Content { get; set; } = "";

    /// <summary>Web page with more information.</summary>
    public string Url { get; set; } = "";

    /// <summary>Not 0 if there is a web page.</summary>
    public int type { get; set; }
}

public sealed class GetMessageRequest() : BaseRequest(KorvoRequestType.GET_MESSAGE);

public sealed class GetMessageResponse : BaseResponse
{
    public Message? data { get; set; }
}
