namespace Vantorix.Game;

// Limits how fast the player can write in a chat.
public sealed partial class SocketManager
{
    readonly Dictionary<string, ChatPace> paces = [];

    /// <summary>Sends a chat message. Returns false if that is not possible, and shows the player why.</summary>
    internal bool Speak(string talk, SocialRequest said)
    {
        if (Closed.TellSpeaker(said.t))
            return false;
        if (!paces.TryGetValue(talk, out ChatPace? pace))
            paces[talk] = pace = new();
        int wait = pace.Wait(Time.UnscaledNow);
        if (wait == 0 && isLoggedIn && Send(said))
        {
            pace.Speak(Time.UnscaledNow);
            return true;
        }
        ToastManager.instance.Show(wait > 0 ? Say("chat_wait", wait) : Say("msg_check_internet"));
        return false;
    }
}
