namespace Vantorix.Game;

/// <summary>
/// Lets the player choose the kind of match and the bet: against any opponent, or with friends who know the room's
/// code.
/// </summary>
public sealed class UIMatchTable : SingletonPopup<UIMatchTable>
{
    /// <summary>
    /// Combat power required for matches of four players. A match against one opponent must have been played, too.
    /// </summary>
    const int MinPowerForFour = 70_000;

    /// <summary>
    /// Heights of the popup. It grows only downwards, so that buttons do not move away from the pointer.
    /// </summary>
    const float HeightForSearch = 742;
    const float HeightForFriends = 940;
    const float FriendsHeight = 164;

    const int MaxFriends = 5;
    const int FriendsTab = 1;

    public List<HangarTab> who = [];
    public List<HangarTab> tabs = [];
    public OfferPicker picker = null!;
    public GameObject forFriends = null!;
    public GameObject friends = null!;
    public GameObject faces = null!;
    public GameObject btnFind = null!;
    public UIRect frame = null!;
    public InputField code = null!;
    public Text txtGo = null!;
    public Text txtFriends = null!;

    readonly List<FriendFace> shown = [];

    int form;
    bool isFriend;

    /// <param name="isFriend">Whether the popup opens with the page for friends.</param>
    public static void Open(bool isFriend)
    {
        UIMatchTable popup = Instance;
        popup.form = 0;
        popup.isFriend = isFriend;
        popup.Refresh();
        popup.ShowOnTop();
    }

    protected override void Start()
    {
        for (int i = 0; i < who.Count; i++)
        {
            bool forFriend = i == FriendsTab;
            who[i].button.OnClick.Set(() => Choose(form, forFriend));
        }
        for (int i = 0; i < tabs.Count; i++)
        {
            int chosen = i;
            tabs[i].button.OnClick.Set(() => Choose(chosen, isFriend));
        }
        code.OnSubmit.Add(_ => ClickJoin());
        SocketManager.Instance.eventFriends.Add(ShowFriends);
    }

    protected override void OnDestroy()
    {
        if (SocketManager.hasInstance)
            SocketManager.Instance.eventFriends.Remove(ShowFriends);
        base.OnDestroy();
    }

    static bool IsClosed(int form) => form > 0 && (!MatchGate.HasPlayed || ItemManager.combatPower < MinPowerForFour);

    void Choose(int form, bool isFriend)
    {
        SoundManager.PlayClick();
        if (IsClosed(form))
        {
            ToastManager.instance.Show(
                MatchGate.HasPlayed
                    ? Localize("match_needs_power", Number(MinPowerForFour))
                    : Localize("text_noti_play_pvp1_first")
            );
            return;
        }
        this.form = form;
        this.isFriend = isFriend;
        Refresh();
    }

    void Refresh()
    {
        for (int i = 0; i < who.Count; i++)
            who[i].Show(isFriend == (i == FriendsTab));
        for (int i = 0; i < tabs.Count; i++)
        {
            tabs[i].Show(i == form);
            tabs[i].button.Dim(IsClosed(i));
        }
        forFriends.SetActive(isFriend);
        // Friends can be invited directly to a match of two. For four players, the code is shared instead.
        bool hasFriends = isFriend && form == 0;
        friends.SetActive(hasFriends);
        float height = isFriend ? HeightForFriends : HeightForSearch;
        if (hasFriends)
            height += FriendsHeight;
        frame.SizeDelta = frame.SizeDelta with { Y = height };
        txtGo.Key = isFriend ? "table_open" : "table_fly";
        picker.Show(MatchOffer.Of(MatchOffer.Forms[form], isFriend));
        ShowFriends();
    }

    /// <summary>Shows friends who are free to play. A click invites one of them.</summary>
    void ShowFriends()
    {
        UserDataSocket[] free = [.. DataStorage.followed.Where(PlayerStatus.IsFree).Take(MaxFriends)];
        shown.Fill(faces, "UI/FriendFace", free, (face, friend, _) => face.Show(friend, () => picker.Chosen.Terms));
        if (free.Length > 0)
            txtFriends.Value = Localize("match_friends_free");
        else if (DataStorage.followed.Find(static friend => friend.ol) is { } busy)
            txtFriends.Value = $"{RankingRow.NameOf(busy.n)} · {Localize("friends_fights")}";
        else
            txtFriends.Value = Localize("today_no_friends");
        btnFind.SetActive(free.Length == 0 && HomeEntries.Friends.IsOpen);
    }

    public void ClickFind()
    {
        SoundManager.PlayClick();
        HideUntilReturn(static () => PopupChatSocket.Show(ChatTab.Search), static () => Open(isFriend: true));
    }

    /// <summary>Searches for an opponent, or opens a room for friends, which shows its code and waits.</summary>
    public void ClickGo()
    {
        SoundManager.PlayClick();
        picker.Enter(terms =>
            Hide(() =>
            {
                if (isFriend)
                    MatchFlow.Open(terms with { code = RoomCodes.Draw(terms) });
                else
                    MatchFlow.Search(terms);
            })
        );
    }

    public void ClickJoin()
    {
        SoundManager.PlayClick();
        RoomJoiner.Join(code.Value, code.FocusAndSelect);
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
