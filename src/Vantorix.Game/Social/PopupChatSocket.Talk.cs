/*
 * Runs the private chat and the actions on a player: writing, following and searching. The field
 * current decides what is seen: the methods here set or clear it and call Refresh, which calls
 * ShowTalk while a chat is open. Typed text goes through SendMess to Write, and the face buttons
 * call Write directly.
 */
namespace Vantorix.Game;

// The private chat, and what can be done about a player.
public sealed partial class PopupChatSocket
{
    void ClickChatUser(UserDataSocket user)
    {
        current = user;
        Refresh();
    }

    void ShowTalk(UserDataSocket user)
    {
        PrivateChat? chat = DataStorage.ChatWith(user.k);
        txtTalkName.Value = Text.Escape(user.n);
        txtTalkName.TakesTaps = true;
        txtTalkName.LeadsTo(user.k);
        btnFollow.ShowFollow(SocketManager.Instance.Follows(user.k));
        List<ChatReceipt> messages = chat?.Messages ?? [];
        said.Fill(lines, "UI/ChatLine", messages, static (line, message, _) => line.Show(message));
        // Scrolling waits 0.02 seconds of unscaled time, after the lines have been filled, instead
        // of happening within this call.
        if (messages.Count > 0)
            Invoke(nameof(ShowLast), 0.02f, unscaled: true);
    }

    void ShowLast()
    {
        // The chat may have been closed or changed during the delay, so it is looked up again. The
        // index is limited by the lines that exist: 5 messages but 4 lines give index 3.
        if (current != null && DataStorage.ChatWith(current.k) is { Messages.Count: > 0 and var count })
            linesView.Show(said[Math.Min(count, said.Count) - 1].Get<UIRect>()!);
    }

    public void SendMess()
    {
        if (input.Value.Trim() is { Length: > 0 } text && MGProfanityFilter.Check(text, true))
            Write(text);
    }

    void Write(string text)
    {
        if (current == null)
            return;
        if (SyncDataUtil.GetNameUser("") == "")
        {
            // Once a name is entered, Write runs again with the same text. It reads current anew,
            // so nothing is sent if the chat was closed meanwhile.
            UIInputName.Instance.Show(() => Write(text));
            return;
        }
        DataStorage.BeginChat(current);
        // The input is emptied only after a successful send of the very text it holds. A failed
        // message stays for another try, and sending a face leaves a half-written draft alone.
        if (SocketManager.Instance.SendChat(current.k, text) && input.Value.Trim() == text)
            input.Value = "";
    }

    public void ClickBack()
    {
        Click();
        current = null;
        Refresh();
    }

    public void ClickFollow()
    {
        Click();
        // The local user keeps the confirmation tied to this player, even if current changes while
        // the dialog is open.
        if (current is not { } user)
            return;
        if (SocketManager.Instance.Follows(user.k))
            DialogConfirm.Instance.Show(Say("unfollow_confirm"), () => SocketManager.Instance.UnFollowUser(user.k, static success => Tell(success, "unfollowed")));
        else
            Follow(user);
    }

    static void Follow(UserDataSocket user) => SocketManager.Instance.FollowUser(user.k, static success => Tell(success, "followed"));

    static void Tell(bool success, string key) => ToastManager.instance.Show(Say(success ? key : "res_stt01"));

    public void ClickSearch()
    {
        Click();
        UIWating.Instance.Show();
        SocketManager.Instance.SearchUser(inputNameUser.Value.Trim(), users =>
        {
            // Null means the request failed and an empty list means nobody matched. Both clear the
            // earlier results, but with different messages.
            found = users ?? [];
            if (users == null)
                UIWating.Instance.Hide(Say("msg_check_internet"));
            else if (users.Count == 0)
                UIWating.Instance.Hide(Say("friends_not_found"));
            else
                UIWating.Instance.Hide((Action?)null);
            if (this.IsAlive())
                Refresh();
        });
    }
}
