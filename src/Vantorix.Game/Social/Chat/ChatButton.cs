namespace Vantorix.Game;

/// <summary>The round button that opens the chat on many screens. Its red dot marks unread messages.</summary>
public sealed class ChatButton : Component
{
    public GameObject RedDot = null!;

    /// <summary>Whether the button is on a clan screen and opens the clan's chat.</summary>
    public bool IsClanChat;

    protected override void Start()
    {
        Get<Button>()!
            .Clicked.SetOnlyListener(() =>
            {
                SoundManager.PlayClick();
                if (IsClanChat)
                    ChatPopup.Show(ChatTab.Clan);
                else
                    ChatPopup.ShowUnread();
            });
        PublicChat.Clan.Changed.Add(Refresh);
        SocialConnection.Instance.FriendActivity.Add(Refresh);
        // A message in an open chat is marked as read only after this button has reacted to it, so refresh it again.
        GameObject.Add<RefreshWhenUncovered>().Refresh = Refresh;
        Refresh();
    }

    protected override void OnDestroy()
    {
        PublicChat.Clan.Changed.Remove(Refresh);
        if (SocialConnection.HasInstance)
            SocialConnection.Instance.FriendActivity.Remove(Refresh);
    }

    void Refresh()
    {
        GameObject.SetActive(HomeEntries.Friends.IsAvailable);
        RedDot.SetActive(PublicChat.Clan.IsUnread || SocialData.HasFriendNews);
    }
}
