using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>A message from the server's operator to all players.</summary>
public sealed class OperatorNotice
{
    /// <summary>Empty if there is no message.</summary>
    [JsonPropertyName("Content")]
    public string Text { get; set; } = "";

    /// <summary>Web page with more information.</summary>
    [JsonPropertyName("Url")]
    public string Url { get; set; } = "";

    /// <summary>0 if there is no web page, otherwise any other number.</summary>
    [JsonPropertyName("type")]
    public int LinkType { get; set; }
}

public sealed class ReadOperatorNoticeRequest() : BaseRequest(GameRequestType.ReadOperatorNotice);

public sealed class ReadOperatorNoticeResponse : BaseResponse
{
    [JsonPropertyName("data")]
    public OperatorNotice? Notice { get; set; }
}
