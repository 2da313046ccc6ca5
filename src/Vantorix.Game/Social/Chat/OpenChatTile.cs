namespace Vantorix.Game;

/// <summary>
/// An open private chat in the list above the pages: the other player, whether that player is online, a mark for unread
/// messages, and a button that closes the chat.
/// </summary>
public sealed class OpenChatTile : Component
{
    static readonly Color OnlineColor = Color.FromHex("#7DF0A0");
    static readonly Color OfflineColor = Color.FromHex("#5A6890");

    public Image Portrait = null!;
    public Image OnlineDot = null!;
    public Image SelectionFrame = null!;
    public Text NameText = null!;
    public GameObject RedDot = null!;
    public Button OpenButton = null!;
    public Button CloseButton = null!;

    public void Show(PrivateChat chat, bool isSelected)
    {
        Portrait.Sprite = Avatars.GetPicture(chat.Partner.Avatar);
        NameText.Value = RankingRow.GetDisplayName(chat.Partner.Name);
        bool isHere = SocialData.IsOnline(chat.Partner.Id);
        // The server only reports whether followed players are online.
        OnlineDot.GameObject.SetActive(isHere || SocialConnection.Instance.IsFollowing(chat.Partner.Id));
        OnlineDot.Color = isHere ? OnlineColor : OfflineColor;
        SelectionFrame.GameObject.SetActive(isSelected);
        RedDot.SetActive(chat.IsUnread);
        OpenButton.Clicked.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            ChatPopup.Instance.OpenPrivateChat(chat.Partner);
        });
        CloseButton.Clicked.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            if (isSelected)
                ChatPopup.Instance.OpenTab(ChatTab.Friends);
            SocialData.CloseChat(chat);
        });
    }
}
