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
public sealed class ChatPopup : SingletonPopup<ChatPopup>
{
    /// <summary>Most open private chats in the strip above the pages. Unread ones are always shown.</summary>
    const int MaxOpenChatTiles = 20;
    const float StripHeight = 102;
    const float HeightAbovePages = 144;
    const float HeightBelowPages = 24;

    public HangarTab[] Tabs = [];

    /// <summary>One for each tab.</summary>
    public ChatPage[] Pages = [];

    public PrivateChatPage PrivatePage = null!;
    public GameObject OpenChatsStrip = null!;
    public GameObject OpenChatTileContainer = null!;
    public GameObject RewardsButton = null!;
    public UIRect PageArea = null!;

    /// <summary>The input fields of all pages.</summary>
    public InputField[] InputFields = [];

    /// <summary>The public tab, of everybody or the clan, that was opened last.</summary>
    static ChatTab lastPublicTab;

    readonly List<OpenChatTile> openChatTiles = [];
    ChatTab tab;

    /// <summary>
    /// The player whose private chat was opened from another screen; null if there is none, or if the player has opened
    /// a tab since. In that chat, the back key closes the window instead of leading to the list of friends.
    /// </summary>
    internal PlayerInfo? OpenedFor { get; private set; }

    static ChatPopup() => World.OnReset(static () => lastPublicTab = ChatTab.World);

    protected override InputField? RequestedField => Array.Find(InputFields, static input => input.IsActiveAndEnabled);

    /// <summary>Whether the player can claim a reward for having or inviting friends.</summary>
    public static bool HasClaimableReward =>
        FriendRewardPopup.HasClaimableReward || Invitation.ToGame.ClaimableCount > 0;

    public static bool IsOpen => HasInstance && Instance.IsShown;

    public static void Show(ChatTab tab) => Show(tab, partner: null, openedFor: null);

    /// <summary>Shows the private chat with a player, or the list of friends if the id is unknown.</summary>
    public static void ShowPrivateChat(string playerId) =>
        ShowPrivateChat(
            SocialData.FindChat(playerId)?.Partner ?? SocialData.OnlineFriends.Find(player => player.Id == playerId)
        );

    /// <summary>Shows the private chat with a player, or the list of friends for null.</summary>
    public static void ShowPrivateChat(PlayerInfo? player)
    {
        bool isFromOtherScreen = !IsOpen;
        Show(ChatTab.Friends, player, openedFor: isFromOtherScreen ? player : null);
    }

    /// <param name="partner">The player whose private chat replaces the page of the tab; null for none.</param>
    /// <param name="openedFor">See <see cref="OpenedFor"/>.</param>
    static void Show(ChatTab tab, PlayerInfo? partner, PlayerInfo? openedFor)
    {
        ChatPopup popup = Instance;
        popup.OpenTab(tab);
        popup.ShowOnTop();
        SocialConnection.Instance.RequestFollowList();
        if (partner != null)
            popup.OpenPrivateChat(partner);
        popup.OpenedFor = openedFor;
    }

    /// <summary>Opens the search for players to follow.</summary>
    public static void ShowPlayerSearch() => Show(ChatTab.Search);

    /// <summary>Opens the tab with unread messages, or else that of everybody.</summary>
    public static void ShowUnread()
    {
        if (SocialData.HasFriendNews)
            Show(ChatTab.Friends);
        else
            Show(PublicChat.Clan.IsUnread ? ChatTab.Clan : ChatTab.World);
    }

    /// <summary>
    /// Opens the public tab that was opened last. A player who has found an opponent there can look for the next one.
    /// </summary>
    public static void ShowLastPublicTab() => Show(lastPublicTab);

    protected override void Start()
    {
        for (int i = 0; i < Tabs.Length; i++)
        {
            ChatTab target = (ChatTab)i;
            Tabs[i]
                .Button.Clicked.SetOnlyListener(() =>
                {
                    SoundManager.PlayClick();
                    OpenTab(target);
                });
        }
        SocialConnection.Instance.FriendActivity.Add(Refresh);
        PublicChat.Clan.Changed.Add(ShowTabs);
    }

    protected override void OnDestroy()
    {
        PublicChat.Clan.Changed.Remove(ShowTabs);
        if (SocialConnection.HasInstance)
            SocialConnection.Instance.FriendActivity.Remove(Refresh);
        base.OnDestroy();
    }

    public void OpenTab(ChatTab target)
    {
        tab = target;
        if (target is ChatTab.World or ChatTab.Clan)
            lastPublicTab = target;
        PrivatePage.Partner = null;
        OpenedFor = null;
        Refresh();
    }

    public void OpenPrivateChat(PlayerInfo player)
    {
        tab = ChatTab.Friends;
        PrivatePage.Partner = player;
        Refresh();
    }

    /// <summary>
    /// Closes the window and opens another place. If the player only closes that, the same chat returns.
    /// </summary>
    public void CloseUntilReturnFrom(Action openOther)
    {
        ChatTab openTab = tab;
        PlayerInfo? partner = PrivatePage.Partner;
        PlayerInfo? openedFor = OpenedFor;
        HideUntilReturn(openOther, () => Show(openTab, partner, openedFor));
    }

    void Refresh()
    {
        bool isPrivate = PrivatePage.Partner != null;
        for (int i = 0; i < Pages.Length; i++)
            Pages[i].GameObject.SetActive(!isPrivate && i == (int)tab);
        PrivatePage.GameObject.SetActive(isPrivate);
        ChatPage openPage = isPrivate ? PrivatePage : Pages[(int)tab];
        openPage.Refresh();
        ShowTabs();
        ShowOpenChats();
    }

    /// <summary>Shows the open private chats above the pages. If there are none, the pages use that space.</summary>
    void ShowOpenChats()
    {
        PrivateChat[] open =
        [
            .. SocialData.OpenChats.Where(
                (chat, index) => index < MaxOpenChatTiles || chat.IsUnread || chat.Partner.Id == PrivatePage.Partner?.Id
            ),
        ];
        openChatTiles.Fill(
            OpenChatTileContainer,
            "UI/Chat/OpenChatTile",
            open,
            (tile, chat, _) => tile.Show(chat, isSelected: chat.Partner.Id == PrivatePage.Partner?.Id)
        );
        OpenChatsStrip.SetActive(open.Length > 0);
        float top = HeightAbovePages + (open.Length > 0 ? StripHeight : 0);
        PageArea.Stretch(top: top, bottom: HeightBelowPages);
        PrivatePage.Get<UIRect>()!.Stretch(top: top, bottom: HeightBelowPages);
    }

    void ShowTabs()
    {
        for (int i = 0; i < Tabs.Length; i++)
        {
            Tabs[i].SetOpen(i == (int)tab);
            Tabs[i].RedDot.SetActive(Pages[i].HasNews);
        }
        RewardsButton.SetActive(HasClaimableReward);
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }

    public void ClickRewards()
    {
        SoundManager.PlayClick();
        FriendRewardPopup.Instance.Show();
    }
}
