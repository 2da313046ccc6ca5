using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>A message from the server's operator to all players.</summary>
public sealed class Message
{
    /// <summary>Empty if there is no message.</summary>
    public string Content { get; set; } = "";

    /// <summary>Web page with more information.</summary>
    [JsonPropertyName("Url")]
    public string LinkUrl { get; set; } = "";

    /// <summary>0 if there is no web page, otherwise any other number.</summary>
    [JsonPropertyName("type")]
    public int LinkType { get; set; }
}

public sealed class ReadOperatorMessageRequest() : BaseRequest(GameRequestType.ReadOperatorMessage);

public sealed class ReadOperatorMessageResponse : BaseResponse
{
    [JsonPropertyName("data")]
    public Message? OperatorMessage { get; set; }
}
