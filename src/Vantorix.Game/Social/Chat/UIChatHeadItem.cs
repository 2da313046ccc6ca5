namespace Vantorix.Game;

/// <summary>
/// An open private chat in the list above the pages: the other player, whether that player is online, a mark for unread
/// messages, and a button that closes the chat.
/// </summary>
public sealed class UIChatHeadItem : Component
{
    static readonly Color OnlineColor = Color.Hex("#7DF0A0");
    static readonly Color Away = Color.Hex("#5A6890");

    public Image portrait = null!;
    public Image state = null!;
    public Image frame = null!;
    public Text nickNameText = null!;
    public GameObject notification = null!;
    public Button btnOpen = null!;
    public Button btnClose = null!;

    public void Show(PrivateChat chat, bool isOpen)
    {
        portrait.Sprite = Avatars.Picture(chat.User.a);
        nickNameText.Value = RankingRow.NameOf(chat.User.n);
        bool isHere = DataStorage.IsOnline(chat.User.k);
        // The server only reports whether followed players are online.
        state.GameObject.SetActive(isHere || SocketManager.Instance.Follows(chat.User.k));
        state.Color = isHere ? OnlineColor : Away;
        frame.GameObject.SetActive(isOpen);
        notification.SetActive(chat.IsUnread);
        btnOpen.OnClick.Set(() =>
        {
            SoundManager.PlayClick();
            PopupChatSocket.Instance.Open(chat.User);
        });
        btnClose.OnClick.Set(() =>
        {
            SoundManager.PlayClick();
            if (isOpen)
                PopupChatSocket.Instance.Open(ChatTab.Friends);
            DataStorage.Close(chat);
        });
    }
}
