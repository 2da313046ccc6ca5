namespace Vantorix.Game;

// Limits how fast the player can write in a chat.
public sealed partial class SocialConnection
{
    readonly Dictionary<string, ChatLimiter> limitersByChat = [];

    /// <summary>Sends a chat message. Returns false if that is not possible, and shows the player why.</summary>
    internal bool TrySendChatMessage(string chat, SocialRequest message)
    {
        if (ClosedFeatures.NotifyIfMessageIsBlocked(message.Text))
            return false;
        if (!limitersByChat.TryGetValue(chat, out ChatLimiter? limiter))
        {
            limiter = new ChatLimiter();
            limitersByChat[chat] = limiter;
        }
        int secondsToWait = limiter.GetSecondsToWait(Time.UnscaledNow);
        if (secondsToWait > 0)
        {
            ToastManager.Instance.Show(Localize("chat_wait", secondsToWait));
            return false;
        }
        if (!IsLoggedIn || !Send(message))
        {
            ToastManager.Instance.Show(Localize("msg_check_internet"));
            return false;
        }
        limiter.RecordMessage(Time.UnscaledNow);
        return true;
    }
}
