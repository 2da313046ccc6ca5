namespace Vantorix.Game;

/// <summary>The private chat with one player.</summary>
public sealed class PrivatePage : ChatPage, IBackStep
{
    const int MaxMessageLength = 200;
    const float NameYWithoutStatus = -40;
    const float NameYWithStatus = -28;

    public UIChatChannel channel = null!;
    public Text txtName = null!;
    public Text txtState = null!;
    public Button btnFollow = null!;

    /// <summary>The other player; null if no private chat is open.</summary>
    public UserDataSocket? User
    {
        get;
        set
        {
            field = value;
            channel.input.DraftKey = value == null ? null : "talk " + value.k;
        }
    }

    protected override void Start() => channel.Begin(TrySend, MaxMessageLength, Challenge);

    /// <summary>
    /// Runs after the chat has closed. If the player has gone back in the meantime, there is nobody to challenge.
    /// </summary>
    void Challenge()
    {
        if (User is { } user)
            UIMatchInvite.Show(user);
    }

    bool TrySend(string text)
    {
        if (User == null)
            return false;
        DataStorage.BeginChat(User);
        return SocketManager.Instance.SendChat(User.k, text);
    }

    public override void Refresh()
    {
        channel.ShowsSenders = false;
        if (User is not { } user)
            return;
        PrivateChat? chat = DataStorage.ChatWith(user.k);
        if (chat != null)
            SocketManager.Instance.MarkRead(chat);
        txtName.Value = RankingRow.NameOf(user.n);
        txtName.TakesTaps = true;
        txtName.OpenOnTap(user.k);
        txtState.Value = DataStorage.followed.Find(friend => friend.k == user.k) is { } friend
            ? PlayerStatus.TextFor(friend)
            : "";
        txtName.Rect.AnchoredPosition = txtName.Rect.AnchoredPosition with
        {
            Y = txtState.Value == "" ? NameYWithoutStatus : NameYWithStatus,
        };
        btnFollow.ShowFollow(SocketManager.Instance.Follows(user.k));
        channel.Show(chat?.Messages ?? []);
    }

    /// <summary>Returns to the popup from which this chat was opened, or else to the list of friends.</summary>
    public void ClickBack()
    {
        SoundManager.PlayClick();
        PopupChatSocket chat = PopupChatSocket.Instance;
        if (chat.OpenedFor == User && chat.ReturnsToPopup)
            chat.Hide();
        else
            chat.Open(ChatTab.Friends);
    }

    /// <summary>
    /// Returns to the list of friends. Leaves the key to others while a popup covers the chat, because that one closes
    /// first, and if the chat was opened from outside, because then the whole window closes.
    /// </summary>
    bool IBackStep.GoBack()
    {
        if (PopupManager.Instance.popupStacks is not [.., PopupChatSocket chat] || chat.OpenedFor == User)
            return false;
        ClickBack();
        return true;
    }

    public void ClickFollow()
    {
        SoundManager.PlayClick();
        if (User is { } user)
            FollowButton.ToggleFollow(user);
    }
}
