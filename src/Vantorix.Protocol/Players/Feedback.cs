using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Feedback from a player to the operator of the server.</summary>
public sealed class SendFeedbackRequest() : BaseRequest(GameRequestType.SendFeedback)
{
    public const int MaxLength = 300;

    [JsonPropertyName("text")]
    public string Text = "";

    [JsonPropertyName("version")]
    public string GameVersion = "";
}

public sealed class SendFeedbackResponse : BaseResponse;
