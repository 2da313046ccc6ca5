namespace Vantorix.Game;

/// <summary>
/// An open private chat in the list above the pages: the other player, whether that player is online, a mark for unread
/// messages, and a button that closes the chat.
/// </summary>
public sealed class ChatHead : Component
{
    static readonly Color OnlineColor = Color.FromHex("#7DF0A0");
    static readonly Color OfflineColor = Color.FromHex("#5A6890");

    public Image Portrait = null!;
    public Image OnlineDot = null!;
    public Image OpenChatFrame = null!;
    public Text NameText = null!;
    public GameObject RedDot = null!;
    public Button OpenButton = null!;
    public Button CloseButton = null!;

    public void Show(PrivateChat chat, bool isSelected)
    {
        Portrait.Sprite = Avatars.PictureOf(chat.User.Avatar);
        NameText.Value = RankingRow.DisplayNameOf(chat.User.Name);
        bool isHere = SocialData.IsOnline(chat.User.Id);
        // The server only reports whether followed players are online.
        OnlineDot.GameObject.SetActive(isHere || SocialConnection.Instance.IsFollowing(chat.User.Id));
        OnlineDot.Color = isHere ? OnlineColor : OfflineColor;
        OpenChatFrame.GameObject.SetActive(isSelected);
        RedDot.SetActive(chat.IsUnread);
        OpenButton.OnClick.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            ChatPopup.Instance.Open(chat.User);
        });
        CloseButton.OnClick.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            if (isSelected)
                ChatPopup.Instance.Open(ChatTab.Friends);
            SocialData.CloseChat(chat);
        });
    }
}
