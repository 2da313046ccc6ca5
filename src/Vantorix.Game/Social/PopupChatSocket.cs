/*
 * Shows a popup with lists of people and a private chat. Two fields, status for the tab and
 * current for the chat partner, determine the view: handlers change them and call Refresh, which
 * shows the chat if current is set and the list of the tab otherwise. The people and messages come
 * from DataStorage, apart from search results, which are held in found. Start connects the buttons
 * and subscribes Refresh to the friends event, and OnDestroy has to undo that subscription.
 */
namespace Vantorix.Game;

/// <summary>Friends, those who are here first, players who wrote, a search for new ones, and the private chat with each.</summary>
public sealed partial class PopupChatSocket : SingletonPopup<PopupChatSocket>
{
    /// <summary>
    /// The values serve as indexes into tabs, so both must keep the same order.
    /// </summary>
    enum OnlineFriendsStatus { Friends, Other, Setting }

    const int LongestMessage = 200;
    const float SearchHeight = 64;

    public List<HangarTab> tabs = [];
    public GameObject people = null!, talk = null!, ojSetting = null!, lines = null!, rows = null!;
    public ScrollRect linesView = null!;
    public UIRect peopleView = null!;
    public InputField input = null!, inputNameUser = null!;
    public Text txtNotice = null!, txtTalkName = null!;
    public Button btnSelect = null!, btnSelectRecieptPvP = null!, btnFollow = null!, btnMatch = null!, btnGifts = null!;
    public Button[] faces = [];

    readonly List<ClanRow> shown = [];
    readonly List<ChatSocket> said = [];
    /// <summary>
    /// Results of the latest search. They outlive a change of tab, and as long as there are any,
    /// Open does not request suggestions.
    /// </summary>
    List<UserDataSocket> found = [];
    OnlineFriendsStatus status;

    /// <summary>Whose chat is open, if one is.</summary>
    UserDataSocket? current;

    public static bool isShowed => hasInstance && Instance.IsShowed;

    /// <summary>With somebody's id his chat opens at once.</summary>
    public static void Show(string targetID) => Show(DataStorage.ChatWith(targetID)?.User ?? DataStorage.listUserOnline.Find(user => user.k == targetID));

    /// <summary>
    /// Null opens the lists instead of a chat. The popup is filled from stored data first, and the
    /// followed players are requested afterwards.
    /// </summary>
    public static void Show(UserDataSocket? user)
    {
        PopupChatSocket popup = Instance;
        popup.current = user;
        popup.Refresh();
        popup.Show(null, true, null);
        SocketManager.Instance.ReadListFollow();
    }

    /// <summary>Where the player finds others to follow.</summary>
    public static void FindPilots()
    {
        Show("");
        // Open must come second, because it clears the chat partner that Show has set and then
        // selects the search tab.
        Instance.Open(OnlineFriendsStatus.Setting);
    }

    /// <summary>Who has not searched yet sees some whom he might like.</summary>
    void Open(OnlineFriendsStatus target)
    {
        (status, current) = (target, null);
        Refresh();
        if (target != OnlineFriendsStatus.Setting || found.Count > 0)
            return;
        SocketManager.Instance.SearchUser("", users =>
        {
            // The player may have searched while this request was under way. Results that are
            // already there win over the suggestions.
            if (!this.IsAlive() || found.Count > 0)
                return;
            found = users ?? [];
            Refresh();
        });
    }

    protected override void Start()
    {
        for (int i = 0; i < tabs.Count; i++)
        {
            // A copy for each handler: the loop variable itself would have moved past the last tab
            // when a click arrives.
            OnlineFriendsStatus target = (OnlineFriendsStatus)i;
            tabs[i].button.OnClick.Set(() =>
            {
                Click();
                Open(target);
            });
        }
        input.MaxLength = LongestMessage;
        btnMatch.OnClick.Set(() =>
        {
            Click();
            // The partner is taken before hiding, so the invitation goes to the player whose chat
            // was open at the click, whatever happens to current later.
            if (current is { } user)
                Hide(() => UIMatchInvite.Show(user));
        });
        Faces.Offer(faces, Write);
        input.OnSubmit.Add(_ => SendMess());
        inputNameUser.OnSubmit.Add(_ => ClickSearch());
        Switch(btnSelect, "ReceiveNotiSocket");
        Switch(btnSelectRecieptPvP, "ReceiveNotiSocketPvP");
        SocketManager.Instance.eventFriends.Add(Refresh);
    }

    protected override void OnDestroy()
    {
        // The event would otherwise keep calling Refresh on a destroyed popup. The check avoids
        // asking for a SocketManager that is no longer there.
        if (SocketManager.hasInstance)
            SocketManager.Instance.eventFriends.Remove(Refresh);
        base.OnDestroy();
    }

    static void Click() => SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);

    /// <summary>1 keeps those notices away.</summary>
    static void Switch(Button button, string key)
    {
        // The stored value is inverted for display: 0 looks switched on and 1 switched off. A
        // click on a switch at 0 stores 1, saves it and shows it as off.
        SwitchLook.Show(button, MGEncryptedData.GetInt(key) == 0);
        button.OnClick.Set(() =>
        {
            Click();
            MGEncryptedData.SetInt(key, MGEncryptedData.GetInt(key) == 0 ? 1 : 0);
            MGEncryptedData.Save(false);
            SwitchLook.Show(button, MGEncryptedData.GetInt(key) == 0);
        });
    }

    void Refresh()
    {
        // Refresh also runs from the friends event, perhaps while the popup is hidden, so a chat
        // counts as read only if it is open and the popup is shown.
        if (current != null && IsShowed && DataStorage.ChatWith(current.k) is { IsUnread: true } read)
        {
            read.IsUnread = false;
            DataStorage.Keep();
        }
        for (int i = 0; i < tabs.Count; i++)
            tabs[i].Show(i == (int)status);
        // This follows the step above so that the chat just marked as read no longer lights the
        // notice.
        tabs[(int)OnlineFriendsStatus.Other].notice.SetActive(DataStorage.chats.Exists(static chat => chat.IsUnread));
        talk.SetActive(current != null);
        people.SetActive(current == null);
        ojSetting.SetActive(current == null && status == OnlineFriendsStatus.Setting);
        if (current != null)
            ShowTalk(current);
        else
            ShowPeople();
    }

    /// <summary>
    /// Online friends are listed before the other followed players, and DistinctBy keeps the first
    /// entry of a player who is in both. Chats are reversed, so the last one in the list comes
    /// first. The search tab has no text for an empty list.
    /// </summary>
    void ShowPeople()
    {
        (IEnumerable<UserDataSocket> users, string nobody) = status switch
        {
            OnlineFriendsStatus.Friends => (DataStorage.listUserOnline.Concat(DataStorage.followed).DistinctBy(static user => user.k), "friends_none"),
            OnlineFriendsStatus.Other => (DataStorage.chats.Select(static chat => chat.User).Reverse(), "friends_no_others"),
            _ => (found, ""),
        };
        bool isSearch = status == OnlineFriendsStatus.Setting;
        // The search field takes 64 units from the list. Moving it by half of that, from 20 to
        // -12, while the height offset goes from -370 to -434, keeps the lower edge in place if
        // the pivot is in the middle.
        peopleView.AnchoredPosition = new(0, isSearch ? 20 - SearchHeight / 2 : 20);
        peopleView.SizeDelta = new(-20, isSearch ? -370 - SearchHeight : -370);
        ClanEntry[] entries = [.. users.Select(EntryOf)];
        shown.Fill(rows, entries);
        txtNotice.Value = entries.Length == 0 && nobody != "" ? Say(nobody) : "";
    }

    ClanEntry EntryOf(UserDataSocket user)
    {
        bool isUnread = DataStorage.ChatWith(user.k) is { IsUnread: true };
        // An unread chat takes precedence over whether the player is here. For search results,
        // presence is read from the result itself, and on the other tabs from DataStorage.
        string about = Say(isUnread ? "friends_unread" : (status == OnlineFriendsStatus.Setting ? user.ol : DataStorage.IsOnline(user.k)) ? "friends_here" : "friends_away");
        ClanChoice write = new("friends_write", () => ClickChatUser(user));
        return new(Avatars.Picture(user.a), Text.Escape(user.n), about, write, SecondOf(user)) { Player = user.k };
    }

    /// <summary>Who is here can be asked for a match, who was found can be followed.</summary>
    ClanChoice? SecondOf(UserDataSocket user) => status switch
    {
        OnlineFriendsStatus.Friends when DataStorage.IsOnline(user.k) => new("duel_button", () => Hide(() => UIMatchInvite.Show(user))),
        OnlineFriendsStatus.Setting when !SocketManager.Instance.Follows(user.k) => new("friends_follow", () => Follow(user)),
        _ => null,
    };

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
