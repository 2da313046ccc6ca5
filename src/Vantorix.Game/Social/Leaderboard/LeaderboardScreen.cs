namespace Vantorix.Game;

/// <summary>
/// A screen with the leaderboards of the world, of the player's country, and of the players that the player follows.
/// Each is loaded once while the screen is open.
/// </summary>
public abstract class LeaderboardScreen : Component
{
    protected enum Board
    {
        World,
        Country,
        Friends,
    }

    /// <summary>What a screen shows on an open tab: players, or a notice, or that the board is still loading.</summary>
    protected sealed record BoardContent
    {
        public List<PlayerProfile> Players { get; init; } = [];

        /// <summary>The player's own place as the server sends it. It is "--" for a player without a place.</summary>
        public string OwnPlace { get; init; } = "";

        /// <summary>Key of a text that says why there are no players.</summary>
        public string? NoticeKey { get; init; }
        public bool IsLoading { get; init; }
    }

    readonly Dictionary<Board, ReadLeaderboardResponse> loadedBoards = [];

    /// <summary>
    /// How often the list of followed players has changed. A board of friends that was requested before the latest
    /// change is outdated.
    /// </summary>
    int followChangeCount;

    protected Board ShownBoard { get; private set; }

    protected override void Start()
    {
        SoundManager.Instance.PlayMenuMusic();
        PlayerSession.OwnProfile = OwnProfile.Create();
        SocialConnection.Instance.FollowedPlayersChanged.Add(ReloadFriends);
        GameObject.RefreshWhenOwnLookChanges(() => Open(ShownBoard));
        Open(Board.World);
    }

    protected override void OnDestroy()
    {
        if (SocialConnection.HasInstance)
            SocialConnection.Instance.FollowedPlayersChanged.Remove(ReloadFriends);
    }

    /// <summary>Called when the player has followed or unfollowed somebody on a player card opened here.</summary>
    void ReloadFriends()
    {
        followChangeCount++;
        loadedBoards.Remove(Board.Friends);
        if (ShownBoard == Board.Friends)
            Open(Board.Friends);
    }

    protected void Open(Board board)
    {
        ShownBoard = board;
        ShowTab((int)board);
        if (board == Board.Country && PlayerSession.OwnProfile.CountryCode == "")
            ShowNotice(Countries.HasOwnCode ? "leaders_country_unknown" : "leaders_no_country");
        else if (loadedBoards.TryGetValue(board, out ReadLeaderboardResponse? loaded))
            ShowLoaded(loaded);
        else
            RequestBoard(board);
    }

    void RequestBoard(Board board)
    {
        int followChangesAtRequest = followChangeCount;
        Show(new BoardContent { IsLoading = true });
        if (board == Board.Friends)
            LeaderboardRequests.ReadFriends(ReceiveBoard);
        else
            LeaderboardRequests.Read(board == Board.World, ReceiveBoard);

        void ReceiveBoard(ReadLeaderboardResponse? reply)
        {
            bool isOutdated = board == Board.Friends && followChangeCount != followChangesAtRequest;
            // A board that was requested twice arrives twice. Showing it again would scroll the list back to the top.
            bool isDuplicate = loadedBoards.ContainsKey(board);
            if (isOutdated || isDuplicate)
                return;
            if (reply?.Status == ReplyStatus.Ok)
                loadedBoards[board] = reply;
            if (!this.Exists() || ShownBoard != board)
                return;
            if (reply?.Status == ReplyStatus.Ok)
                ShowLoaded(reply);
            else
                ShowNotice("msg_check_internet");
        }
    }

    void ShowNotice(string key) => Show(new BoardContent { NoticeKey = key });

    void ShowLoaded(ReadLeaderboardResponse board)
    {
        List<PlayerProfile> players = [.. board.Rows];
        if (ShownBoard != Board.Friends)
            Show(new BoardContent { Players = players, OwnPlace = board.OwnPlace });
        else if (players.Count == 0)
            ShowNotice("leaders_no_friends");
        else
            Show(new BoardContent { Players = WithOwnPlayer(players) });
    }

    protected abstract void Show(BoardContent content);

    /// <summary>Marks the open tab.</summary>
    protected abstract void ShowTab(int open);

    /// <summary>Adds the player to the friends, and sorts all of them by score.</summary>
    static List<PlayerProfile> WithOwnPlayer(List<PlayerProfile> friends)
    {
        IEnumerable<PlayerProfile> others = friends.Where(static friend => friend.Id != PlayerSession.PlayerId);
        return [.. others.Append(PlayerSession.OwnProfile).OrderByDescending(static player => player.WorldScore)];
    }
}
