namespace Vantorix.Game;

/// <summary>The hall of fame, which shows the ships of the leading players.</summary>
public sealed class HallOfFameScreen : LeaderboardScreen
{
    const float ArrivalInterval = 0.09f;

    public HallOfFameTab[] Tabs = [];

    /// <summary>In order, starting with the first place.</summary>
    public HallOfFamePlace[] Places = [];
    public Text NoticeText = null!;
    public Text OwnPlaceText = null!;
    public GameObject LoadingIndicator = null!;

    protected override void Start()
    {
        for (int i = 0; i < Tabs.Length; i++)
        {
            Board board = (Board)i;
            Tabs[i]
                .Get<WorldButton>()!
                .Clicked.Add(() =>
                {
                    SoundManager.PlayClick();
                    if (board != ShownBoard)
                        Open(board);
                });
        }
        base.Start();
    }

    protected override void ShowTab(int open)
    {
        for (int i = 0; i < Tabs.Length; i++)
            Tabs[i].Show(i == open);
    }

    protected override void Show(QueryLeaderboardResponse? board, string? noticeKey = null)
    {
        bool isFriends = ShownBoard == Board.Friends;
        List<PlayerProfile> leaders = [.. board?.Records ?? []];
        if (isFriends)
            leaders = WithOwnPlayer(leaders);
        if (isFriends && board?.Records.Count == 0)
            noticeKey = "leaders_no_friends";
        string ownPlace = "";
        // The server sends "--" for a player without a place.
        if (leaders.Count > 0)
            ownPlace = isFriends ? PlaceAmongFriends(leaders) : board!.OwnPlace.Trim('-');
        OwnPlaceText.Value = ownPlace == "" ? "" : Localize("hall_place", ownPlace);
        LoadingIndicator.SetActive(board == null && noticeKey == null);
        NoticeText.Value = noticeKey == null ? "" : Localize(noticeKey);
        if (leaders.Count > 0)
            SoundManager.Instance.PlayInterfaceSound("hall", isOneShot: true);
        for (int i = 0; i < Places.Length; i++)
            Places[i].Show(leaders.ElementAtOrDefault(i), i * ArrivalInterval);
    }

    static string PlaceAmongFriends(List<PlayerProfile> leaders) =>
        Number(leaders.FindIndex(static user => user.Id == GameState.PlayerId) + 1);

    public void ClickBack()
    {
        SoundManager.PlayClick();
        LoadingOverlay.LoadScene("NewLeaderBoard");
    }
}

/// <summary>A tab of the hall. It is a sprite in the world instead of a UI element.</summary>
public sealed class HallOfFameTab : Component
{
    const float LabelMargin = 0.3f;

    public SpriteRenderer Background = null!;
    public WorldText LabelText = null!;
    public string TextKey = "";

    protected override void Start() => LabelText.Fit(Localize(TextKey), Background.Size.X - LabelMargin);

    public void Show(bool isOpen) => Background.Sprite = Sprite.Load(isOpen ? "ui/tab-active" : "ui/tab-idle");
}
