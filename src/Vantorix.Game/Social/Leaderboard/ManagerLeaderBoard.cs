/*
 * Draws the leaderboards as a list with tabs. A press on a tab opens its board, ShowTab marks the
 * tab, and Show paints the outcome. Show gets a board, a notice key or neither, and works out from
 * these whether the notice or the loading sign is visible.
 */
namespace Vantorix.Game;

/// <summary>Shows the three leaderboards as lists, and the player's own place.</summary>
public sealed class ManagerLeaderBoard : LeaderboardScreen
{
    public HangarTab[] tabs = [];
    public LeaderList list = null!;
    public NewLeaderBoard ownRow = null!;
    public Text txtNotice = null!;
    public GameObject loading = null!;
    public Button btnInvite = null!;

    protected override void Start()
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            // Each handler needs its own copy, since a captured i would equal tabs.Length by the
            // time of a click. The tabs must be in the order of the Board values.
            Board board = (Board)i;
            tabs[i].button.OnClick.Set(() => Click(() => Open(board)));
        }
        btnInvite.OnClick.Set(static () => Click(PopupChatSocket.FindPlayers));
        base.Start();
        ClosedFeatures.CheckAndNotify(BFlag.leaderboard);
    }

    static void Click(Action action)
    {
        SoundManager.PlayClick();
        action();
    }

    protected override void ShowTab(int open)
    {
        for (int i = 0; i < tabs.Length; i++)
            tabs[i].Show(i == open);
    }

    protected override void Show(QueryLeaderboardResponse? board, string? noticeKey = null)
    {
        bool isFriends = Shown == Board.Friends;
        // A board that is still null does not match here, so loading friends is not mistaken for
        // having none.
        if (isFriends && board?.records.Count == 0)
            noticeKey = "leaders_no_friends";
        loading.SetActive(board == null && noticeKey == null);
        btnInvite.GameObject.SetActive(isFriends);
        ownRow.GameObject.SetActive(!isFriends);
        txtNotice.GameObject.SetActive(noticeKey != null);
        if (noticeKey != null)
            txtNotice.Key = noticeKey;
        List<User> rows = [.. board?.records ?? []];
        list.RenderList(isFriends ? WithPlayer(rows) : rows);
        // Without a board the place is empty, which the row shows as a dash.
        ownRow.Show(GAMESTATE.Us, board?.rank ?? "");
    }

    public void ClickHome() => Click(static () => SceneHistory.GoBack());

    public void ClickHall() => Click(static () => WaitScene.LoadScene("HallOfTheBest"));
}

public sealed class LeaderList : MGRecyclableList<User>;
