namespace Vantorix.Game;

/// <summary>Shows the three leaderboards as lists, and the player's own place.</summary>
public sealed class LeaderboardListScreen : LeaderboardScreen
{
    /// <summary>One for each <see cref="LeaderboardScreen.Board"/>, in the same order.</summary>
    public HangarTab[] Tabs = [];
    public LeaderboardList List = null!;
    public LeaderboardRow OwnRow = null!;
    public Text NoticeText = null!;
    public GameObject LoadingIndicator = null!;
    public Button InviteButton = null!;

    protected override void Start()
    {
        for (int i = 0; i < Tabs.Length; i++)
        {
            Board board = (Board)i;
            Tabs[i].Button.Clicked.SetOnlyListener(() => ClickWithSound(() => OpenBoard(board)));
        }
        InviteButton.Clicked.SetOnlyListener(static () => ClickWithSound(ChatPopup.ShowPlayerSearch));
        base.Start();
        ClosedFeatures.NotifyIfClosed(ClosableFeatures.leaderboard);
    }

    static void ClickWithSound(Action action)
    {
        SoundManager.PlayClick();
        action();
    }

    protected override void MarkTab(int openTab)
    {
        for (int i = 0; i < Tabs.Length; i++)
            Tabs[i].SetOpen(i == openTab);
    }

    protected override void ShowContent(BoardContent content)
    {
        bool isFriends = ShownBoard == Board.Friends;
        LoadingIndicator.SetActive(content.IsLoading);
        InviteButton.GameObject.SetActive(isFriends);
        // The friends' list contains the player already.
        OwnRow.GameObject.SetActive(!isFriends);
        NoticeText.GameObject.SetActive(content.NoticeKey != null);
        if (content.NoticeKey != null)
            NoticeText.Key = content.NoticeKey;
        List.ShowEntries(content.Players);
        // The server sends a text without a number if the player has no place.
        _ = int.TryParse(content.OwnPlace, out int ownPlace);
        OwnRow.Show(PlayerSession.OwnProfile, ownPlace);
    }

    public void ClickHome() => ClickWithSound(static () => SceneHistory.GoBack());

    public void ClickHallOfFame() => ClickWithSound(static () => LoadingOverlay.LoadScene("HallOfFame"));
}

public sealed class LeaderboardList : RecycledList<PlayerProfile>;
