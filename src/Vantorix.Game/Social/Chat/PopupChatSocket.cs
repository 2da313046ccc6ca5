namespace Vantorix.Game;

public enum ChatTab { World, Clan, Friends, Search }

/// <summary>Where players meet: everybody, the own clan, friends, and a search for new ones. A private talk takes the place of the tab's page.</summary>
public sealed class PopupChatSocket : SingletonPopup<PopupChatSocket>
{
    public HangarTab[] tabs = [];

    /// <summary>One for each tab.</summary>
    public ChatPage[] pages = [];
    public PrivatePage privatePage = null!;
    public GameObject strip = null!, heads = null!, gifts = null!;
    public UIRect room = null!;

    /// <summary>Of all pages.</summary>
    public InputField[] lines = [];

    readonly List<UIChatHeadItem> talks = [];

    const int MostHeads = 20;
    const float StripHeight = 102, AbovePages = 144, BelowPages = 24;

    ChatTab tab;

    /// <summary>The one of the two open to many that was read last.</summary>
    static ChatTab lastPublic;

    static PopupChatSocket() => World.OnReset(static () => lastPublic = ChatTab.World);

    protected override InputField? Asks => Array.Find(lines, static line => line.IsActiveAndEnabled);

    /// <summary>Friends have brought something that can be taken.</summary>
    public static bool HasGifts => UILoginReward.HasNews || Invitation.ToGame.Due > 0;

    public static bool isShowed => hasInstance && Instance.IsShowed;

    public static void Show(ChatTab tab)
    {
        PopupChatSocket popup = Instance;
        popup.Open(tab);
        popup.Show(null, true, null);
        SocketManager.Instance.ReadListFollow();
    }

    /// <summary>With somebody's id his talk opens at once.</summary>
    public static void Show(string targetID) => Show(DataStorage.ChatWith(targetID)?.User ?? DataStorage.listUserOnline.Find(user => user.k == targetID));

    public static void Show(UserDataSocket? user)
    {
        bool wasOpen = isShowed;
        Show(ChatTab.Friends);
        if (user != null)
            Instance.Open(user);
        Instance.OpenedFor = wasOpen ? null : user;
    }

    /// <summary>Whose talk has led here, if any: who goes back from that has not come from the list of friends.</summary>
    internal UserDataSocket? OpenedFor { get; private set; }

    /// <summary>Where the player finds others to follow.</summary>
    public static void FindPilots() => Show(ChatTab.Search);

    /// <summary>Where something waits, else where everybody is.</summary>
    public static void ShowNews() => Show(DataStorage.HasFriendNews ? ChatTab.Friends : PublicTalk.Clan.IsUnread ? ChatTab.Clan : ChatTab.World);

    /// <summary>Where one has called others to a match.</summary>
    public static void ShowPublic() => Show(lastPublic);

    protected override void Start()
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            ChatTab target = (ChatTab)i;
            tabs[i].button.OnClick.Set(() =>
            {
                Click();
                Open(target);
            });
        }
        SocketManager.Instance.eventFriends.Add(Refresh);
        PublicTalk.Clan.Changed.Add(ShowTabs);
    }

    protected override void OnDestroy()
    {
        PublicTalk.Clan.Changed.Remove(ShowTabs);
        if (SocketManager.hasInstance)
            SocketManager.Instance.eventFriends.Remove(Refresh);
        base.OnDestroy();
    }

    internal static void Click() => SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);

    public void Open(ChatTab target)
    {
        tab = target;
        if (target is ChatTab.World or ChatTab.Clan)
            lastPublic = target;
        privatePage.User = OpenedFor = null;
        Refresh();
    }

    public void Open(UserDataSocket user)
    {
        (tab, privatePage.User) = (ChatTab.Friends, user);
        Refresh();
    }

    /// <summary>Who asks nobody for a match after all, or finds no clan, is back in his talk.</summary>
    public void LeaveFor(Action place)
    {
        (ChatTab page, UserDataSocket? user, UserDataSocket? first) = (tab, privatePage.User, OpenedFor);
        HideFor(place, () =>
        {
            Show(page);
            if (user != null)
                Instance.Open(user);
            Instance.OpenedFor = first;
        });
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

    /// <summary>Without an open talk the pages have its room.</summary>
    void ShowStrip()
    {
        PrivateChat[] open = [.. DataStorage.OpenChats.Where((chat, place) => place < MostHeads || chat.IsUnread || chat.User.k == privatePage.User?.k)];
        talks.Fill(heads, "UI/Chat/Head", open, (head, chat, _) => head.Show(chat, chat.User.k == privatePage.User?.k));
        strip.SetActive(open.Length > 0);
        float taken = open.Length > 0 ? StripHeight : 0;
        foreach (UIRect page in (UIRect[])[room, privatePage.Get<UIRect>()!])
            page.Stretch(top: AbovePages + taken, bottom: BelowPages);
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
        Click();
        Hide();
    }

    public void ClickGifts()
    {
        Click();
        UILoginReward.Instance.Show();
    }
}
