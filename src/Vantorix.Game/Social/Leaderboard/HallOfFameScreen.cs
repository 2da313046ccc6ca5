namespace Vantorix.Game;

/// <summary>The hall of fame, which shows the ships of the leading players.</summary>
public sealed class HallOfFameScreen : LeaderboardScreen
{
    /// <summary>Seconds between the arrivals of two ships.</summary>
    const float ArrivalInterval = 0.09f;

    /// <summary>One for each <see cref="LeaderboardScreen.Board"/>, in the same order.</summary>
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
                        OpenBoard(board);
                });
        }
        base.Start();
    }

    protected override void MarkTab(int openTab)
    {
        for (int i = 0; i < Tabs.Length; i++)
            Tabs[i].Show(i == openTab);
    }

    protected override void ShowContent(BoardContent content)
    {
        int ownPlace = GetOwnPlace(content);
        OwnPlaceText.Value = ownPlace == 0 ? "" : Localize("hall_of_fame_place", ownPlace);
        LoadingIndicator.SetActive(content.IsLoading);
        NoticeText.Value = content.NoticeKey == null ? "" : Localize(content.NoticeKey);
        if (content.Players.Count > 0)
            SoundManager.Instance.PlayInterfaceSound("hall", isOneShot: true);
        for (int i = 0; i < Places.Length; i++)
            Places[i].Show(content.Players.ElementAtOrDefault(i), i * ArrivalInterval);
    }

    /// <summary>Returns 0 for a player without a place.</summary>
    int GetOwnPlace(BoardContent content)
    {
        if (content.Players.Count == 0)
            return 0;
        // The server does not know the player's place among friends.
        if (ShownBoard == Board.Friends)
            return content.Players.FindIndex(static player => player.Id == PlayerSession.PlayerId) + 1;
        return int.TryParse(content.OwnPlace, out int place) ? place : 0;
    }

    public void ClickBack()
    {
        SoundManager.PlayClick();
        LoadingOverlay.LoadScene("LeaderboardList");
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
