namespace Vantorix.Game;

/// <summary>
/// A screen with the leaderboards of the world, the player's country, and followed players. Each is loaded once while
/// the screen is open.
/// </summary>
public abstract class LeaderboardScreen : Component
{
    protected enum Board
    {
        World,
        Country,
        Friends,
    }

    readonly Dictionary<Board, QueryLeaderboardResponse> read = [];

    protected Board Shown { get; private set; }

    protected override void Start()
    {
        SoundManager.Instance.PlayMenuMusicBg();
        GAMESTATE.Us = OwnProfile.Create();
        SocketManager.Instance.eventFollows.Add(ReloadFriends);
        GameObject.WhenOwnLookChanges(() => Open(Shown));
        Open(Board.World);
    }

    protected override void OnDestroy()
    {
        if (SocketManager.hasInstance)
            SocketManager.Instance.eventFollows.Remove(ReloadFriends);
    }

    /// <summary>
    /// Number of changes to the list of followed players. A board of friends that was requested before the latest
    /// change is outdated.
    /// </summary>
    int followChanges;

    /// <summary>
    /// Loads the board of friends again, because the player may have followed somebody on a player card opened here.
    /// </summary>
    void ReloadFriends()
    {
        followChanges++;
        read.Remove(Board.Friends);
        if (Shown == Board.Friends)
            Open(Board.Friends);
    }

    protected void Open(Board board)
    {
        Shown = board;
        ShowTab((int)board);
        if (board == Board.Country && GAMESTATE.Us.idCountry == "")
            Show(null, FlagManager.gotCountryCode ? "leaders_country_unknown" : "leaders_no_country");
        else if (read.TryGetValue(board, out QueryLeaderboardResponse? known))
            Show(known);
        else
            RequestBoard(board);
    }

    void RequestBoard(Board board)
    {
        int changesBefore = followChanges;
        Show(null);
        if (board == Board.Friends)
            GameRequests.mFriendScores.ReadBoard(ReceiveBoard);
        else
            GameRequests.mLeaderboard.Read(board == Board.World, ReceiveBoard);

        void ReceiveBoard(QueryLeaderboardResponse? reply)
        {
            // If the board was requested twice, ignore the second response. Showing it would scroll the list back to
            // the top.
            bool isOutdated = board == Board.Friends && followChanges != changesBefore;
            if (isOutdated || read.ContainsKey(board))
                return;
            if (reply?.status == ReplyStatus.Ok)
                read[board] = reply;
            if (!this.IsAlive() || Shown != board)
                return;
            if (reply?.status == ReplyStatus.Ok)
                Show(reply);
            else
                Show(null, "msg_check_internet");
        }
    }

    protected abstract void ShowTab(int open);

    /// <summary>If both are null, the board is still loading.</summary>
    protected abstract void Show(QueryLeaderboardResponse? board, string? noticeKey = null);

    /// <summary>Adds the player to the followed players, sorted by score.</summary>
    protected static List<User> WithPlayer(List<User> friends)
    {
        if (friends.Count == 0)
            return friends;
        IEnumerable<User> others = friends.Where(static friend => friend.k != GAMESTATE.user_id);
        return [.. others.Append(GAMESTATE.Us).OrderByDescending(static user => user.a)];
    }
}
