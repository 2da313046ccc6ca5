namespace Vantorix.Game;

/// <summary>The round button that opens the chat, wherever one may want to talk. Its dot calls to what was not read.</summary>
public sealed class ChatButton : Component
{
    public GameObject notice = null!;

    /// <summary>It belongs to the clan's screens.</summary>
    public bool isClan;

    protected override void Start()
    {
        Get<Button>()!.OnClick.Set(() =>
        {
            PopupChatSocket.Click();
            if (isClan)
                PopupChatSocket.Show(ChatTab.Clan);
            else
                PopupChatSocket.ShowNews();
        });
        PublicTalk.Clan.Changed.Add(Refresh);
        SocketManager.Instance.eventFriends.Add(Refresh);
        // What comes into an open talk is read there after this has heard of it.
        GameObject.Add<LooksAgain>().Look = Refresh;
        Refresh();
    }

    protected override void OnDestroy()
    {
        PublicTalk.Clan.Changed.Remove(Refresh);
        if (SocketManager.hasInstance)
            SocketManager.Instance.eventFriends.Remove(Refresh);
    }

    void Refresh()
    {
        GameObject.SetActive(HomeWays.Friends.IsThere);
        notice.SetActive(PublicTalk.Clan.IsUnread || DataStorage.HasFriendNews);
    }
}
