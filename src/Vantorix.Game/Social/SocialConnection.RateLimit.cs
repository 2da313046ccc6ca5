namespace Vantorix.Game;

// Limits how fast the player can write in a chat.
public sealed partial class SocialConnection
{
    readonly Dictionary<string, ChatLimiter> paceByChat = [];

    /// <summary>Sends a chat message. Returns false if that is not possible, and shows the player why.</summary>
    internal bool TrySendChatMessage(string chat, SocialRequest message)
    {
        if (ClosedFeatures.NotifyIfMessageIsBlocked(message.Text))
            return false;
        if (!paceByChat.TryGetValue(chat, out ChatLimiter? pace))
        {
            pace = new ChatLimiter();
            paceByChat[chat] = pace;
        }
        int wait = pace.SecondsToWait(Time.NowIncludingPauses);
        if (wait == 0 && IsLoggedIn && Send(message))
        {
            pace.RecordMessage(Time.NowIncludingPauses);
            return true;
        }
        ToastManager.Instance.Show(wait > 0 ? Localize("chat_wait", wait) : Localize("msg_check_internet"));
        return false;
    }
}
