using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>
/// The save that a player has last sent to support. The operator reads it at <see cref="ServerEndpoints.SupportData"/>.
/// </summary>
[StoredAs("HandedData")]
public sealed class SupportData
{
    [JsonPropertyName("data")]
    public string CompressedSave = "";
}

public sealed class SupportDataRequests(Store store, Limits limits) : RequestGroup
{
    public SendSaveToSupportResponse ReceiveSave(Sender sender, SendSaveToSupportRequest request)
    {
        // Refuse control characters, because the operator reads the data in a terminal, which could take them for
        // commands.
        if (
            request.CompressedSave.Length is 0 or > SendSaveToSupportRequest.MaxLength
            || request.CompressedSave.Any(char.IsControl)
        )
            throw new Refusal(ReplyStatus.Refused);
        int oldLength = store.Find<SupportData>(sender.PlayerId)?.CompressedSave.Length ?? 0;
        if (!limits.AllowGrowth(sender.Origin, sender.PlayerId, request.CompressedSave.Length - oldLength))
            throw new Refusal(ReplyStatus.Refused);
        store.Put(sender.PlayerId, new SupportData { CompressedSave = request.CompressedSave });
        return new();
    }
}
