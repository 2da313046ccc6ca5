namespace Vantorix.Game;

/// <summary>
/// A screen with the leaderboards of the world, of the player's country, and of the player's friends, which are the
/// players whom the player follows. Each is loaded once while the screen is open. A subclass draws the screen:
/// <see cref="MarkTab"/> and <see cref="ShowContent"/>.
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
    /// How often the list of friends has changed. A board of friends that was requested before the latest change is
    /// outdated.
    /// </summary>
    int friendChangeCount;

    protected Board ShownBoard { get; private set; }

    /// <summary>Marks the open tab.</summary>
    protected abstract void MarkTab(int openTab);

    /// <summary>Shows what is on the open tab.</summary>
    protected abstract void ShowContent(BoardContent content);

    protected override void Start()
    {
        SoundManager.Instance.PlayMenuMusic();
        PlayerSession.OwnProfile = OwnProfile.Create();
        SocialConnection.Instance.FollowedPlayersChanged.Add(ReloadFriends);
        GameObject.RefreshWhenOwnLookChanges(() => OpenBoard(ShownBoard));
        OpenBoard(Board.World);
    }

    protected override void OnDestroy()
    {
        if (SocialConnection.HasInstance)
            SocialConnection.Instance.FollowedPlayersChanged.Remove(ReloadFriends);
    }

    /// <summary>Called when the player has followed or unfollowed somebody on a player card opened here.</summary>
    void ReloadFriends()
    {
        friendChangeCount++;
        loadedBoards.Remove(Board.Friends);
        if (ShownBoard == Board.Friends)
            OpenBoard(Board.Friends);
    }

    protected void OpenBoard(Board board)
    {
        ShownBoard = board;
        MarkTab((int)board);
        if (board == Board.Country && PlayerSession.OwnProfile.CountryCode == "")
            ShowNotice(Countries.IsOwnCodeResolved ? "leaderboard_country_unknown" : "leaderboard_no_country");
        else if (loadedBoards.TryGetValue(board, out ReadLeaderboardResponse? loaded))
            ShowPlayers(loaded);
        else
            RequestBoard(board);
    }

    void RequestBoard(Board board)
    {
        int friendChangesAtRequest = friendChangeCount;
        ShowContent(new BoardContent { IsLoading = true });
        if (board == Board.Friends)
            LeaderboardRequests.ReadFriends(ReceiveBoard);
        else
            LeaderboardRequests.Read(board == Board.World, ReceiveBoard);

        void ReceiveBoard(ReadLeaderboardResponse? reply)
        {
            bool isOutdated = board == Board.Friends && friendChangeCount != friendChangesAtRequest;
            // A board that was requested twice arrives twice. Showing it again would scroll the list back to the top.
            bool isDuplicate = loadedBoards.ContainsKey(board);
            if (isOutdated || isDuplicate)
                return;
            if (reply?.Status == ReplyStatus.Ok)
                loadedBoards[board] = reply;
            if (!this.Exists() || ShownBoard != board)
                return;
            if (reply?.Status == ReplyStatus.Ok)
                ShowPlayers(reply);
            else
                ShowNotice("msg_check_internet");
        }
    }

    void ShowNotice(string key) => ShowContent(new BoardContent { NoticeKey = key });

    void ShowPlayers(ReadLeaderboardResponse board)
    {
        List<PlayerProfile> players = [.. board.Rows];
        if (ShownBoard != Board.Friends)
            ShowContent(new BoardContent { Players = players, OwnPlace = board.OwnPlace });
        else if (players.Count == 0)
            ShowNotice("leaderboard_no_friends");
        else
            ShowContent(new BoardContent { Players = WithOwnPlayer(players) });
    }

    /// <summary>Adds the player to the friends, and sorts all of them by score.</summary>
    static List<PlayerProfile> WithOwnPlayer(List<PlayerProfile> friends)
    {
        IEnumerable<PlayerProfile> others = friends.Where(static friend => friend.Id != PlayerSession.PlayerId);
        return [.. others.Append(PlayerSession.OwnProfile).OrderByDescending(static player => player.WorldScore)];
    }
}
