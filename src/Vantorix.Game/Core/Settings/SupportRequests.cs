using System.Text.Json.Nodes;

namespace Vantorix.Game;

/// <summary>Sends the developers a message from the player, or the player's data.</summary>
public static class SupportRequests
{
    const float CooldownSeconds = 29;

    static double nextSendTime;

    static SupportRequests() => World.OnReset(static () => nextSendTime = 0);

    public static void SendFeedback(string text, Action<bool> onDone) =>
        GameRequests.Send<SendFeedbackResponse>(
            new SendFeedbackRequest { Text = text, GameVersion = AppVersion.Text },
            reply => onDone(reply is { Status: ReplyStatus.Ok })
        );

    /// <summary>Returns all data except proofs of identity and private messages.</summary>
    public static string PackPlayerData()
    {
        JsonNode data = JsonNode.Parse(SaveData.ToText())!;
        JsonObject strings = data["strings"]!.AsObject();
        string[] privateKeys =
        [
            .. strings
                .Select(static entry => entry.Key)
                .Where(static key => CurrentPlayer.IsDevicePassword(key) || SocialData.IsChatKey(key)),
        ];
        foreach (string key in privateKeys)
            strings.Remove(key);
        return TextEncoding.Compress(data.ToJsonString());
    }

    /// <summary>
    /// Hands the player's data to support, who read it with the developers' panel. It is always copied to the
    /// clipboard, and sent to the server if there is one.
    /// </summary>
    public static void SendPlayerData()
    {
        string data = PackPlayerData();
        Input.Clipboard = data;
        bool canSend = Time.UnscaledNow >= nextSendTime && data.Length <= SendSaveToSupportRequest.MaxLength;
        if (!canSend)
        {
            ToastManager.Instance.Show(Localize("support_data_copied"));
            return;
        }
        nextSendTime = Time.UnscaledNow + CooldownSeconds;
        GameRequests.Send<SendSaveToSupportResponse>(
            new SendSaveToSupportRequest { CompressedSave = data },
            static reply =>
            {
                bool hasArrived = reply is { Status: ReplyStatus.Ok };
                ToastManager.Instance.Show(Localize(hasArrived ? "support_data_sent" : "support_data_copied"));
            }
        );
    }
}
