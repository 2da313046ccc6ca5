namespace Vantorix.Game;

/// <summary>
/// Lets the player choose the format of the match and the stake: against any opponent, or with friends who know the
/// room's code.
/// </summary>
public sealed class MatchSetupPopup : SingletonPopup<MatchSetupPopup>
{
    // Heights of the popup. It grows only downwards, so that buttons do not move away from the pointer.
    const float HeightForSearch = 742;
    const float HeightForFriends = 940;
    const float FriendRowHeight = 164;

    const int MaxFriends = 5;
    const int FriendsTab = 1;

    /// <summary>The format for two players, as an index in <see cref="MatchOffer.KindsByFormat"/>.</summary>
    const int DuelFormat = 0;

    public List<HangarTab> OpponentTabs = [];
    public List<HangarTab> FormatTabs = [];
    public MatchOfferPicker OfferPicker = null!;
    public GameObject FriendsPage = null!;
    public GameObject FriendRow = null!;
    public GameObject FriendButtonParent = null!;
    public GameObject FindFriendsButton = null!;
    public UIRect WindowRect = null!;
    public InputField CodeInput = null!;
    public Text StartButtonText = null!;
    public Text FriendsText = null!;

    readonly List<FriendButton> friendButtons = [];

    /// <summary>Index in <see cref="MatchOffer.KindsByFormat"/>.</summary>
    int selectedFormat;
    bool isWithFriends;

    protected override InputField RequestedField => CodeInput;

    /// <param name="withFriends">Whether the popup opens with the tab for friends.</param>
    public static void Open(bool withFriends)
    {
        MatchSetupPopup popup = Instance;
        popup.selectedFormat = DuelFormat;
        popup.isWithFriends = withFriends;
        popup.Refresh();
        popup.ShowOnTop();
    }

    protected override void Start()
    {
        for (int i = 0; i < OpponentTabs.Count; i++)
        {
            bool withFriends = i == FriendsTab;
            OpponentTabs[i].Button.Clicked.SetOnlyListener(() => Choose(selectedFormat, withFriends));
        }
        for (int i = 0; i < FormatTabs.Count; i++)
        {
            int format = i;
            FormatTabs[i].Button.Clicked.SetOnlyListener(() => Choose(format, isWithFriends));
        }
        CodeInput.Submitted.Add(code =>
        {
            if (code != "")
                ClickJoin();
        });
        SocialConnection.Instance.FriendActivity.Add(ShowFriends);
    }

    protected override void OnDestroy()
    {
        if (SocialConnection.HasInstance)
            SocialConnection.Instance.FriendActivity.Remove(ShowFriends);
        base.OnDestroy();
    }

    /// <summary>Returns what the player still needs for a format; empty if it is open.</summary>
    static string GetLockReason(int format) => format == DuelFormat ? "" : MatchEntries.Four.ClosedReason;

    /// <summary>Switches to another tab, or tells the player why the format is locked.</summary>
    void Choose(int format, bool withFriends)
    {
        SoundManager.PlayClick();
        string lockReason = GetLockReason(format);
        if (lockReason != "")
        {
            ToastManager.Instance.Show(lockReason);
            return;
        }
        selectedFormat = format;
        isWithFriends = withFriends;
        Refresh();
    }

    void Refresh()
    {
        for (int i = 0; i < OpponentTabs.Count; i++)
            OpponentTabs[i].SetOpen(isWithFriends == (i == FriendsTab));
        for (int i = 0; i < FormatTabs.Count; i++)
        {
            FormatTabs[i].SetOpen(i == selectedFormat);
            FormatTabs[i].Button.Dim(GetLockReason(i) != "");
        }
        FriendsPage.SetActive(isWithFriends);
        // Friends can be invited directly to a match of two. For four players, the code is shared instead.
        bool canInviteFriends = isWithFriends && selectedFormat == DuelFormat;
        FriendRow.SetActive(canInviteFriends);
        float height = isWithFriends ? HeightForFriends : HeightForSearch;
        if (canInviteFriends)
            height += FriendRowHeight;
        WindowRect.SizeDelta = WindowRect.SizeDelta with { Y = height };
        StartButtonText.Key = isWithFriends ? "match_room_open" : "match_setup_fly";
        OfferPicker.Show(MatchOffer.CreateOffers(MatchOffer.KindsByFormat[selectedFormat], isWithFriends));
        ShowFriends();
    }

    /// <summary>
    /// Shows friends who are free to play. A click invites one of them. If nobody is free, a text says why.
    /// </summary>
    void ShowFriends()
    {
        PlayerInfo[] freeFriends = [.. SocialData.FollowedPlayers.Where(PlayerStatus.IsReadyForMatch).Take(MaxFriends)];
        friendButtons.Fill(
            FriendButtonParent,
            "UI/FriendButton",
            freeFriends,
            (button, friend, _) => button.Show(friend, () => OfferPicker.Chosen.Terms)
        );
        if (freeFriends.Length > 0)
            FriendsText.Value = Localize("match_setup_friends_free");
        else if (SocialData.FollowedPlayers.Find(static friend => friend.IsOnline) is { } busyFriend)
            FriendsText.Value = $"{RankingRow.GetDisplayName(busyFriend.Name)} · {Localize("friends_in_battle")}";
        else
            FriendsText.Value = Localize("match_today_no_friends");
        FindFriendsButton.SetActive(freeFriends.Length == 0 && HomeEntries.Friends.IsUnlocked);
    }

    public void ClickFind()
    {
        SoundManager.PlayClick();
        HideUntilReturn(static () => ChatPopup.Show(ChatTab.Search), static () => Open(withFriends: true));
    }

    /// <summary>Searches for an opponent, or opens a room for friends, which shows its code and waits.</summary>
    public void ClickStart()
    {
        SoundManager.PlayClick();
        OfferPicker.StartMatch(terms =>
            Hide(() =>
            {
                if (isWithFriends)
                    MatchFlow.OpenRoom(terms with { RoomCode = RoomCodes.CreateCode(terms) });
                else
                    MatchFlow.SearchOpponents(terms);
            })
        );
    }

    public void ClickJoin()
    {
        SoundManager.PlayClick();
        RoomJoiner.Join(CodeInput.Value, CodeInput.Focus);
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
