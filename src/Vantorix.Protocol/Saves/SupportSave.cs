using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Sends the local save of a player to support. Only sent when the player asks for it.</summary>
public sealed class SendSaveToSupportRequest() : BaseRequest(GameRequestType.SendSaveToSupport)
{
    public const int MaxLength = 500_000;

    [JsonPropertyName("data")]
    public string CompressedSave = "";
}

public sealed class SendSaveToSupportResponse : BaseResponse;
