namespace Vantorix.Game;

// Limits how fast the player can write in a chat.
public sealed partial class SocketManager
{
    readonly Dictionary<string, ChatPace> paces = [];

    /// <summary>Sends a chat message. Returns false if that is not possible, and shows the player why.</summary>
    internal bool TrySend(string chat, SocialRequest message)
    {
        if (ClosedFeatures.CheckChatMessage(message.t))
            return false;
        if (!paces.TryGetValue(chat, out ChatPace? pace))
        {
            pace = new ChatPace();
            paces[chat] = pace;
        }
        int wait = pace.Wait(Time.UnscaledNow);
        if (wait == 0 && isLoggedIn && Send(message))
        {
            pace.Speak(Time.UnscaledNow);
            return true;
        }
        ToastManager.instance.Show(wait > 0 ? Localize("chat_wait", wait) : Localize("msg_check_internet"));
        return false;
    }
}
