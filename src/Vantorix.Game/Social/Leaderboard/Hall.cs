namespace Vantorix.Game;

/// <summary>The hall of the best: whoever leads in the world, in the country or among friends hovers there in his ship.</summary>
public sealed class Hall : Component
{
    const float ArrivalGap = 0.09f;

    enum Board { World, Country, Friends }

    public HallTab[] tabs = [];

    /// <summary>The first place first.</summary>
    public HallPlace[] places = [];
    public Text notice = null!;
    public GameObject loading = null!;

    readonly Dictionary<Board, List<User>> read = [];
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
        Open(Board.World);
    }

    void Open(Board board)
    {
        shown = board;
        for (int i = 0; i < tabs.Length; i++)
            tabs[i].Show(i == (int)board);
        if (board == Board.Country && GAMESTATE.Us.idCountry == "")
            Show([], "leaders_no_country");
        else if (read.TryGetValue(board, out List<User>? known))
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
                read[board] = board == Board.Friends ? ManagerLeaderBoard.WithPlayer([.. reply.records]) : [.. reply.records];
            if (this.IsAlive() && shown == board)
                Show(read.GetValueOrDefault(board) ?? [], reply?.status == ReplyStatus.Ok ? "" : "msg_check_internet");
        }
    }

    /// <param name="best">None while they are still to come.</param>
    void Show(List<User>? best, string noticeKey = "")
    {
        loading.SetActive(best == null);
        if (best?.Count == 0 && noticeKey == "" && shown == Board.Friends)
            noticeKey = "leaders_no_friends";
        notice.Value = noticeKey == "" ? "" : Say(noticeKey);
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

/// <summary>A place in the hall: the ship that its pilot shows to others, who he is, and how far he has come.</summary>
public sealed class HallPlace : Component
{
    const float ArrivalSeconds = 0.9f, Below = 9, Rise = 0.07f;

    public Transform berth = null!;
    public TextMesh name = null!, level = null!;
    public SpriteRenderer flag = null!;

    /// <summary>In world units.</summary>
    public float nameWidth = 2;

    string userId = "";
    Tween? arrival;
    float time;
    bool hovers;

    protected override void Start() => Get<EventClickButton>()!.OnClickButton.Add(() => ProfileBehaviour.Visit(userId));

    /// <summary>None leaves the place empty.</summary>
    public void Show(User? user, float delay)
    {
        for (int i = berth.ChildCount - 1; i >= 0; i--)
            berth.Child(i).GameObject.Destroy();
        GameObject.SetActive(user != null);
        if (user == null)
            return;
        userId = user.k;
        bool isOwn = userId == GAMESTATE.user_id;
        (int ship, int skin) = isOwn ? FavouriteShip.Shown : PlayerLooks.Shown(user);
        MGShipSkin.ForMenu(ship, skin, berth, isOwn ? null : user.co.ElementAtOrDefault(ship - 1));
        name.Fit(RankingRow.NameOf(isOwn ? SyncDataUtil.GetNameUser("") : user.n), nameWidth);
        level.Value = Number(user.c);
        string picture = "flags/" + user.idCountry.ToLowerInvariant();
        flag.Sprite = user.idCountry.Length == 2 && Sprite.Exists(picture) ? Sprite.Load(picture) : null;
        Arrive(delay);
    }

    void Arrive(float delay)
    {
        arrival?.Kill();
        hovers = false;
        berth.LocalPosition = new Vector2(0, -Below / Transform.LocalScale.Y);
        arrival = berth.TweenLocalPosition(Vector2.Zero, ArrivalSeconds).Delay(delay).Ease(Ease.OutBack).OnComplete(() => (hovers, time) = (true, 0));
    }

    protected override void Update()
    {
        if (!hovers)
            return;
        time += Time.Delta;
        berth.LocalPosition = new Vector2(0, Rise * MathF.Sin(time * 1.4f));
        berth.LocalRotation = 2 * MathF.Sin(time * 0.8f);
    }
}

static class FittedWords
{
    /// <summary>Smaller where it would be wider.</summary>
    public static void Fit(this TextMesh text, string words, float width)
    {
        text.Value = words;
        text.Transform.LocalScale = Vector2.One;
        // The bounds leave room for a text at either side of its place.
        float own = text.Bounds.Size.X / 2 / Math.Abs(text.Transform.WorldScale.X);
        text.Transform.LocalScale = new Vector2(Math.Min(1, width / Math.Max(0.01f, own)));
    }
}
