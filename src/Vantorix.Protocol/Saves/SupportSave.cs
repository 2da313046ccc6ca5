using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Sends the player's local save to the server's operator, who can look for a mistake in it.</summary>
public sealed class SendSaveToSupportRequest() : BaseRequest(GameRequestType.SendSaveToSupport)
{
    public const int MaxLength = 500_000;

    [JsonPropertyName("data")]
    public string CompressedSave = "";
}

public sealed class SendSaveToSupportResponse : BaseResponse;
