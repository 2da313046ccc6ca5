/*
 * Presents one leaderboard as a row of ships, with tabs to change the board. A click on a tab
 * calls Open with its board, ShowTab marks the open tab, and Show passes one player to each
 * HallPlace. Show also covers the states without players: a null board without a notice means
 * loading, and a notice replaces the loading indicator.
 */
namespace Vantorix.Game;

/// <summary>The hall of fame, which shows the ships of the leading players.</summary>
public sealed class Hall : LeaderboardScreen
{
    const float ArrivalInterval = 0.09f;

    public HallTab[] tabs = [];

    /// <summary>In order, starting with the first place.</summary>
    public HallPlace[] places = [];
    public Text notice = null!;
    public Text ownPlace = null!;
    public GameObject loading = null!;

    protected override void Start()
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            // The index becomes the board, so the tabs must be in the order of the enum. The local
            // variable also gives each click handler its own value, whereas a captured i would
            // have its final value in all of them.
            Board board = (Board)i;
            tabs[i]
                .Get<EventClickButton>()!
                .OnClickButton.Add(() =>
                {
                    SoundManager.PlayClick();
                    if (board != Shown)
                        Open(board);
                });
        }
        base.Start();
    }

    protected override void ShowTab(int open)
    {
        for (int i = 0; i < tabs.Length; i++)
            tabs[i].Show(i == open);
    }

    protected override void Show(QueryLeaderboardResponse? board, string? noticeKey = null)
    {
        bool isFriends = Shown == Board.Friends;
        List<User> leaders = [.. board?.records ?? []];
        if (isFriends)
            leaders = WithPlayer(leaders);
        // While the board is null, the comparison with 0 is false, so a board that is still
        // loading is not reported as having no friends.
        if (isFriends && board?.records.Count == 0)
            noticeKey = "leaders_no_friends";
        string place = "";
        // Outside the friends board, leaders come only from the board, so it cannot be null here.
        // A rank that consists only of dashes is trimmed to nothing, which hides the text.
        if (leaders.Count > 0)
            place = isFriends ? PlaceAmongFriends(leaders) : board!.rank.Trim('-');
        ownPlace.Value = place == "" ? "" : Localize("hall_place", place);
        loading.SetActive(board == null && noticeKey == null);
        notice.Value = noticeKey == null ? "" : Localize(noticeKey);
        if (leaders.Count > 0)
            SoundManager.Instance.PlaySoundUI("hall", isOneShot: true);
        // Places beyond the end of the list get null and are emptied. The third ship starts after
        // 2 * 0.09 = 0.18 seconds.
        for (int i = 0; i < places.Length; i++)
            places[i].Show(leaders.ElementAtOrDefault(i), i * ArrivalInterval);
    }

    static string PlaceAmongFriends(List<User> leaders) =>
        Number(leaders.FindIndex(static user => user.k == GAMESTATE.user_id) + 1);

    public void ClickBack()
    {
        SoundManager.PlayClick();
        WaitScene.LoadScene("NewLeaderBoard");
    }
}

/// <summary>A tab of the hall. It is a sprite in the world instead of a UI element.</summary>
public sealed class HallTab : Component
{
    public SpriteRenderer back = null!;
    public TextMesh words = null!;
    public string key = "";

    protected override void Start() => words.Fit(Localize(key), back.Size.X - 0.3f);

    public void Show(bool isOpen) => back.Sprite = Sprite.Load(isOpen ? "ui/tab-active" : "ui/tab-idle");
}
