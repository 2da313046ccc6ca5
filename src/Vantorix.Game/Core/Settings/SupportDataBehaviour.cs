using System.Text.Json.Nodes;

namespace Vantorix.Game;

/// <summary>Hands the player's data to support, who read it with the developers' panel.</summary>
public sealed class SupportDataBehaviour : RequestBehaviour<SendSaveToSupportRequest, SendSaveToSupportResponse>
{
    const float CooldownSeconds = 29;

    double nextSendTime;

    /// <summary>Returns all data except proofs of identity and private messages.</summary>
    public static string PackPlayerData()
    {
        JsonNode data = JsonNode.Parse(SaveData.ToText())!;
        JsonObject strings = data["strings"]!.AsObject();
        string[] privateKeys =
        [
            .. strings
                .Select(static entry => entry.Key)
                .Where(static key => CurrentPlayer.IsProof(key) || SocialData.IsChatKey(key)),
        ];
        foreach (string key in privateKeys)
            strings.Remove(key);
        return GameUtilities.CompressString(data.ToJsonString());
    }

    /// <summary>Always copies the data to the clipboard, and sends it to the server if there is one.</summary>
    public void SendToSupport()
    {
        string data = PackPlayerData();
        Input.Clipboard = data;
        if (Time.NowIncludingPauses < nextSendTime || data.Length > SendSaveToSupportRequest.MaxLength)
        {
            ToastManager.Instance.Show(Localize("about_data_copied"));
            return;
        }
        nextSendTime = Time.NowIncludingPauses + CooldownSeconds;
        SendRequest(
            new() { CompressedSave = data },
            static reply =>
            {
                bool hasArrived = reply is { Status: ReplyStatus.Ok };
                ToastManager.Instance.Show(Localize(hasArrived ? "about_data_sent" : "about_data_copied"));
            }
        );
    }
}

public partial class GameRequests
{
    public static SupportDataBehaviour SupportData => GetOrAddBehaviour<SupportDataBehaviour>();
}
