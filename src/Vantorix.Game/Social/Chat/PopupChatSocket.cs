namespace Vantorix.Game;

public enum ChatTab { World, Clan, Friends, Search }

/// <summary>Where players meet: everybody, the own clan, friends, and a search for new ones. A private talk takes the place of the tab's page.</summary>
public sealed class PopupChatSocket : SingletonPopup<PopupChatSocket>
{
    public HangarTab[] tabs = [];

    /// <summary>One for each tab.</summary>
    public ChatPage[] pages = [];
    public PrivatePage privatePage = null!;

    ChatTab tab;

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
        Show(ChatTab.Friends);
        if (user != null)
            Instance.Open(user);
    }

    /// <summary>Where the player finds others to follow.</summary>
    public static void FindPilots() => Show(ChatTab.Search);

    /// <summary>Where something waits, else where everybody is.</summary>
    public static void ShowNews() => Show(DataStorage.HasLetters ? ChatTab.Friends : PublicTalk.Clan.IsUnread ? ChatTab.Clan : ChatTab.World);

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
        privatePage.User = null;
        Refresh();
    }

    public void Open(UserDataSocket user)
    {
        privatePage.User = user;
        Refresh();
    }

    void Refresh()
    {
        bool isPrivate = privatePage.User != null;
        for (int i = 0; i < pages.Length; i++)
            pages[i].GameObject.SetActive(!isPrivate && i == (int)tab);
        privatePage.GameObject.SetActive(isPrivate);
        (isPrivate ? privatePage : pages[(int)tab]).Refresh();
        ShowTabs();
    }

    void ShowTabs()
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            tabs[i].Show(i == (int)tab);
            tabs[i].notice.SetActive(pages[i].HasNews);
        }
    }

    public void ClickClose()
    {
        Click();
        Hide();
    }

    public void ClickGifts()
    {
        Click();
        UILoginFBReward.Instance.Show();
    }
}
