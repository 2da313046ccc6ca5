namespace Vantorix.Game;

public enum ChatTab
{
    World,
    Clan,
    Friends,
    Search,
}

/// <summary>
/// The chat window, with tabs for everybody, the player's clan, friends, and a search for players. An open private chat
/// replaces the page of the tab.
/// </summary>
public sealed class PopupChatSocket : SingletonPopup<PopupChatSocket>
{
    public HangarTab[] tabs = [];

    /// <summary>One for each tab.</summary>
    public ChatPage[] pages = [];
    public PrivatePage privatePage = null!;
    public GameObject strip = null!;
    public GameObject heads = null!;
    public GameObject gifts = null!;
    public UIRect room = null!;

    /// <summary>The input fields of all pages.</summary>
    public InputField[] lines = [];

    readonly List<UIChatHeadItem> chatHeads = [];

    const int MaxHeads = 20;
    const float StripHeight = 102;
    const float AbovePages = 144;
    const float BelowPages = 24;

    ChatTab tab;

    /// <summary>The public tab, of everybody or the clan, that was opened last.</summary>
    static ChatTab lastPublic;

    static PopupChatSocket() => World.OnReset(static () => lastPublic = ChatTab.World);

    protected override InputField? RequestedField => Array.Find(lines, static line => line.IsActiveAndEnabled);

    /// <summary>Whether the player can claim a reward for having or inviting friends.</summary>
    public static bool HasGifts => UILoginReward.HasNews || Invitation.ToGame.ClaimableCount > 0;

    public static bool isShowed => hasInstance && Instance.IsShowed;

    public static void Show(ChatTab tab)
    {
        PopupChatSocket popup = Instance;
        popup.Open(tab);
        popup.ShowOnTop();
        SocketManager.Instance.ReadListFollow();
    }

    /// <summary>Opens the private chat with a player, or the list of friends if the id is unknown.</summary>
    public static void Show(string targetID) =>
        Show(DataStorage.ChatWith(targetID)?.User ?? DataStorage.listUserOnline.Find(user => user.k == targetID));

    public static void Show(UserDataSocket? user)
    {
        bool wasOpen = isShowed;
        Show(ChatTab.Friends);
        if (user != null)
            Instance.Open(user);
        Instance.OpenedFor = wasOpen ? null : user;
    }

    /// <summary>
    /// The player whose private chat was opened from outside this window, if any. Going back from it does not lead to
    /// the list of friends.
    /// </summary>
    internal UserDataSocket? OpenedFor { get; private set; }

    /// <summary>Opens the search for players to follow.</summary>
    public static void FindPlayers() => Show(ChatTab.Search);

    /// <summary>Opens the tab with unread messages, or else that of everybody.</summary>
    public static void ShowNews()
    {
        if (DataStorage.HasFriendNews)
            Show(ChatTab.Friends);
        else
            Show(PublicChat.Clan.IsUnread ? ChatTab.Clan : ChatTab.World);
    }

    /// <summary>Opens the public tab that was opened last, where the player has invited others to a match.</summary>
    public static void ShowPublic() => Show(lastPublic);

    protected override void Start()
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            ChatTab target = (ChatTab)i;
            tabs[i]
                .button.OnClick.Set(() =>
                {
                    SoundManager.PlayClick();
                    Open(target);
                });
        }
        SocketManager.Instance.eventFriends.Add(Refresh);
        PublicChat.Clan.Changed.Add(ShowTabs);
    }

    protected override void OnDestroy()
    {
        PublicChat.Clan.Changed.Remove(ShowTabs);
        if (SocketManager.hasInstance)
            SocketManager.Instance.eventFriends.Remove(Refresh);
        base.OnDestroy();
    }

    public void Open(ChatTab target)
    {
        tab = target;
        if (target is ChatTab.World or ChatTab.Clan)
            lastPublic = target;
        privatePage.User = null;
        OpenedFor = null;
        Refresh();
    }

    public void Open(UserDataSocket user)
    {
        tab = ChatTab.Friends;
        privatePage.User = user;
        Refresh();
    }

    /// <summary>
    /// Closes the window and opens another place. If the player only closes that, the same chat returns.
    /// </summary>
    public void LeaveFor(Action openOther)
    {
        ChatTab openTab = tab;
        UserDataSocket? user = privatePage.User;
        UserDataSocket? openedFor = OpenedFor;
        HideUntilReturn(
            openOther,
            () =>
            {
                Show(openTab);
                if (user != null)
                    Instance.Open(user);
                Instance.OpenedFor = openedFor;
            }
        );
    }

    void Refresh()
    {
        bool isPrivate = privatePage.User != null;
        for (int i = 0; i < pages.Length; i++)
            pages[i].GameObject.SetActive(!isPrivate && i == (int)tab);
        privatePage.GameObject.SetActive(isPrivate);
        (isPrivate ? privatePage : pages[(int)tab]).Refresh();
        ShowTabs();
        ShowStrip();
    }

    /// <summary>Shows the open private chats above the pages. If there are none, the pages use that space.</summary>
    void ShowStrip()
    {
        PrivateChat[] open =
        [
            .. DataStorage.OpenChats.Where(
                (chat, index) => index < MaxHeads || chat.IsUnread || chat.User.k == privatePage.User?.k
            ),
        ];
        chatHeads.Fill(
            heads,
            "UI/Chat/Head",
            open,
            (head, chat, _) => head.Show(chat, chat.User.k == privatePage.User?.k)
        );
        strip.SetActive(open.Length > 0);
        float stripHeight = open.Length > 0 ? StripHeight : 0;
        foreach (UIRect page in (UIRect[])[room, privatePage.Get<UIRect>()!])
            page.Stretch(top: AbovePages + stripHeight, bottom: BelowPages);
    }

    void ShowTabs()
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            tabs[i].Show(i == (int)tab);
            tabs[i].notice.SetActive(pages[i].HasNews);
        }
        gifts.SetActive(HasGifts);
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }

    public void ClickGifts()
    {
        SoundManager.PlayClick();
        UILoginReward.Instance.Show();
    }
}
