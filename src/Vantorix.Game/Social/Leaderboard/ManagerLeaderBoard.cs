namespace Vantorix.Game;

/// <summary>Who leads in the world, in the country and among those whom the player follows, and where he stands himself.</summary>
public sealed class ManagerLeaderBoard : Component
{
    enum Board { World, Country, Friends }

    public HangarTab[] tabs = [];
    public LeaderList list = null!;
    public NewLeaerBoard ownRow = null!;
    public Text txtNotice = null!;
    public GameObject loading = null!;
    public Button btnInvite = null!;

    /// <summary>What was read since the screen came.</summary>
    readonly Dictionary<Board, QueryLeaderboardResponse> read = [];

    Board shown;

    protected override void Start()
    {
        SoundManager.Instance.PlayMenuMusicBg();
        GAMESTATE.Us = OwnCard.Read();
        for (int i = 0; i < tabs.Length; i++)
        {
            Board board = (Board)i;
            tabs[i].button.OnClick.Set(() => Click(() => Open(board)));
        }
        btnInvite.OnClick.Set(static () => Click(PopupChatSocket.FindPilots));
        SocketManager.Instance.eventFollows.Add(ReadFriendsAgain);
        Open(Board.World);
        Closed.Tell(BFlag.leaderboard);
    }

    protected override void OnDestroy()
    {
        if (SocketManager.hasInstance)
            SocketManager.Instance.eventFollows.Remove(ReadFriendsAgain);
    }

    void ReadFriendsAgain()
    {
        read.Remove(Board.Friends);
        if (shown == Board.Friends)
            Ask(Board.Friends);
    }

    static void Click(Action action)
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        action();
    }

    void Open(Board board)
    {
        shown = board;
        for (int i = 0; i < tabs.Length; i++)
            tabs[i].Show(i == (int)board);
        if (board == Board.Country && GAMESTATE.Us.idCountry == "")
            Show(null, "leaders_no_country");
        else if (read.TryGetValue(board, out QueryLeaderboardResponse? known))
            Show(known);
        else
            Ask(board);
    }

    void Ask(Board board)
    {
        Show(null);
        if (board == Board.Friends)
            QuesselRequestBehaviour.mFriendScores.ReadBoard(Take);
        else
            QuesselRequestBehaviour.mLeaderboard.Read(board == Board.World, Take);

        void Take(QueryLeaderboardResponse? reply)
        {
            if (reply?.status == ReplyStatus.Ok)
                read[board] = reply;
            if (!this.IsAlive() || shown != board)
                return;
            if (reply?.status == ReplyStatus.Ok)
                Show(reply);
            else
                Show(null, "msg_check_internet");
        }
    }

    /// <summary>Without a board and a notice it is still to come.</summary>
    void Show(QueryLeaderboardResponse? board, string? notice = null)
    {
        bool isFriends = shown == Board.Friends;
        if (isFriends && board?.records.Count == 0)
            notice = "leaders_no_friends";
        loading.SetActive(board == null && notice == null);
        btnInvite.GameObject.SetActive(isFriends);
        ownRow.GameObject.SetActive(!isFriends);
        txtNotice.GameObject.SetActive(notice != null);
        if (notice != null)
            txtNotice.Key = notice;
        List<User> rows = [.. board?.records ?? []];
        list.RenderList(isFriends ? WithPlayer(rows) : rows);
        ownRow.Show(GAMESTATE.Us, board?.rank ?? "");
    }

    /// <summary>Among friends the player has a place, too.</summary>
    internal static List<User> WithPlayer(List<User> friends) => friends.Count == 0 ? friends :
        [.. friends.Where(static friend => friend.k != GAMESTATE.user_id).Append(GAMESTATE.Us).OrderByDescending(static user => user.a)];

    public void ClickHome() => Click(static () => WaitScene.LoadScene("Home"));

    public void ClickHall() => Click(static () => WaitScene.LoadScene("HallOfTheBest"));
}

public sealed class LeaderList : MGRecyclableList<User>;
