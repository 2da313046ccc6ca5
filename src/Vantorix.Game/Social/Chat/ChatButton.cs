namespace Vantorix.Game;

/// <summary>The round button that opens the chat on many screens. Its red dot marks unread messages.</summary>
public sealed class ChatButton : Component
{
    public GameObject notice = null!;

    /// <summary>Whether the button is on a clan screen and opens the clan's chat.</summary>
    public bool isClan;

    protected override void Start()
    {
        Get<Button>()!
            .OnClick.Set(() =>
            {
                SoundManager.PlayClick();
                if (isClan)
                    PopupChatSocket.Show(ChatTab.Clan);
                else
                    PopupChatSocket.ShowNews();
            });
        PublicChat.Clan.Changed.Add(Refresh);
        SocketManager.Instance.eventFriends.Add(Refresh);
        // A message in an open chat is marked as read only after this button has reacted to it, so refresh it again.
        GameObject.Add<RefreshWhenUncovered>().Look = Refresh;
        Refresh();
    }

    protected override void OnDestroy()
    {
        PublicChat.Clan.Changed.Remove(Refresh);
        if (SocketManager.hasInstance)
            SocketManager.Instance.eventFriends.Remove(Refresh);
    }

    void Refresh()
    {
        GameObject.SetActive(HomeEntries.Friends.IsAvailable);
        notice.SetActive(PublicChat.Clan.IsUnread || DataStorage.HasFriendNews);
    }
}
