using System.Text.Json.Nodes;

namespace Vantorix.Game;

/// <summary>Hands the player's data to support, who read it with the developers' panel.</summary>
public sealed class SupportData : RequestBehaviour<HandDataRequest, HandDataResponse>
{
    const float CooldownSeconds = 29;

    double next;

    /// <summary>Returns all data except proofs of identity and private messages.</summary>
    public static string Pack()
    {
        JsonNode data = JsonNode.Parse(MGEncryptedData.GetDataString())!;
        JsonObject strings = data["strings"]!.AsObject();
        string[] privateKeys =
        [
            .. strings
                .Select(static entry => entry.Key)
                .Where(static key => CurrentPlayer.IsProof(key) || DataStorage.IsChatKey(key)),
        ];
        foreach (string key in privateKeys)
            strings.Remove(key);
        return MGUtils.CompressString(data.ToJsonString());
    }

    /// <summary>Always copies the data to the clipboard, and sends it to the server if there is one.</summary>
    public void SendToSupport()
    {
        string data = Pack();
        Input.Clipboard = data;
        if (Time.UnscaledNow < next || data.Length > HandDataRequest.Longest)
        {
            ToastManager.instance.Show(Localize("about_data_copied"));
            return;
        }
        next = Time.UnscaledNow + CooldownSeconds;
        SendRequest(
            new() { data = data },
            static reply =>
            {
                bool hasArrived = reply is { status: ReplyStatus.Ok };
                ToastManager.instance.Show(Localize(hasArrived ? "about_data_sent" : "about_data_copied"));
            }
        );
    }
}

public partial class GameRequests
{
    public static SupportData mSupportData => Sender<SupportData>();
}
