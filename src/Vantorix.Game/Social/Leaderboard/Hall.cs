namespace Vantorix.Game;

/// <summary>The hall of the best: whoever leads in the world, in the country or among friends hovers there in his ship.</summary>
public sealed class Hall : Component
{
    const float ArrivalGap = 0.09f;

    enum Board { World, Country, Friends }

    public HallTab[] tabs = [];

    /// <summary>The first place first.</summary>
    public HallPlace[] places = [];
    public Text notice = null!, ownPlace = null!;
    public GameObject loading = null!;

    /// <summary>Who leads, and the player's own place, empty for none.</summary>
    readonly Dictionary<Board, (List<User> Best, string Place)> read = [];
    Board shown;

    protected override void Start()
    {
        SoundManager.Instance.PlayMenuMusicBg();
        GAMESTATE.Us = OwnCard.Read();
        for (int i = 0; i < tabs.Length; i++)
        {
            Board board = (Board)i;
            tabs[i].Get<EventClickButton>()!.OnClickButton.Add(() =>
            {
                SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
                if (board != shown)
                    Open(board);
            });
        }
        SocketManager.Instance.eventFollows.Add(ReadFriendsAgain);
        Open(Board.World);
    }

    protected override void OnDestroy()
    {
        if (SocketManager.hasInstance)
            SocketManager.Instance.eventFollows.Remove(ReadFriendsAgain);
    }

    /// <summary>A card that was opened here may have changed whom the player follows.</summary>
    void ReadFriendsAgain()
    {
        read.Remove(Board.Friends);
        if (shown == Board.Friends)
            Open(Board.Friends);
    }

    void Open(Board board)
    {
        shown = board;
        for (int i = 0; i < tabs.Length; i++)
            tabs[i].Show(i == (int)board);
        if (board == Board.Country && GAMESTATE.Us.idCountry == "")
            Show([], "leaders_no_country");
        else if (read.TryGetValue(board, out (List<User> Best, string Place) known))
            Show(known.Best, place: known.Place);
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
                read[board] = board == Board.Friends ? AmongFriends([.. reply.records]) : ([.. reply.records], reply.rank.Trim('-'));
            if (!this.IsAlive() || shown != board)
                return;
            if (reply?.status == ReplyStatus.Ok)
                Open(board);
            else
                Show([], "msg_check_internet");
        }

        static (List<User>, string) AmongFriends(List<User> friends)
        {
            List<User> all = ManagerLeaderBoard.WithPlayer(friends);
            return (all, all.Count == 0 ? "" : Number(all.FindIndex(static user => user.k == GAMESTATE.user_id) + 1));
        }
    }

    /// <param name="best">None while they are still to come.</param>
    void Show(List<User>? best, string noticeKey = "", string place = "")
    {
        ownPlace.Value = place == "" ? "" : Say("hall_place", place);
        loading.SetActive(best == null);
        if (best?.Count == 0 && noticeKey == "" && shown == Board.Friends)
            noticeKey = "leaders_no_friends";
        notice.Value = noticeKey == "" ? "" : Say(noticeKey);
        if (best?.Count > 0)
            SoundManager.Instance.PlaySoundUI("hall", isOneShot: true);
        for (int i = 0; i < places.Length; i++)
            places[i].Show(best?.ElementAtOrDefault(i), i * ArrivalGap);
    }

    public void ClickBack() => WaitScene.LoadScene("NewLeaderBoard");
}

/// <summary>A board of the hall, as a picture in the world.</summary>
public sealed class HallTab : Component
{
    public SpriteRenderer back = null!;
    public TextMesh words = null!;
    public string key = "";

    protected override void Start() => words.Fit(Say(key), back.Size.X - 0.3f);

    public void Show(bool isOpen) => back.Sprite = Sprite.Load(isOpen ? "ui/tab-active" : "ui/tab-idle");
}
