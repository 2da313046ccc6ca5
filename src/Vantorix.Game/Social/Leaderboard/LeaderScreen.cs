namespace Vantorix.Game;

/// <summary>A screen that shows who leads in the world, in the country or among those whom the player follows. Each board is read once while it is open.</summary>
public abstract class LeaderScreen : Component
{
    protected enum Board { World, Country, Friends }

    readonly Dictionary<Board, QueryLeaderboardResponse> read = [];

    protected Board Shown { get; private set; }

    protected override void Start()
    {
        SoundManager.Instance.PlayMenuMusicBg();
        GAMESTATE.Us = OwnCard.Read();
        SocketManager.Instance.eventFollows.Add(ReadFriendsAgain);
        GameObject.WhenOwnLookChanges(() => Open(Shown));
        Open(Board.World);
    }

    protected override void OnDestroy()
    {
        if (SocketManager.hasInstance)
            SocketManager.Instance.eventFollows.Remove(ReadFriendsAgain);
    }

    /// <summary>Of whom the player follows. A board of friends that was asked for before is an old one.</summary>
    int changes;

    /// <summary>A card that was opened here may have changed whom the player follows.</summary>
    void ReadFriendsAgain()
    {
        changes++;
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
            Ask(board);
    }

    void Ask(Board board)
    {
        int before = changes;
        Show(null);
        if (board == Board.Friends)
            GameRequests.mFriendScores.ReadBoard(Take);
        else
            GameRequests.mLeaderboard.Read(board == Board.World, Take);

        void Take(QueryLeaderboardResponse? reply)
        {
            // Of two questions one answer is enough: another one would take the list back to its top.
            if (board == Board.Friends && before != changes || read.ContainsKey(board))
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

    /// <summary>Without a board and a notice it is still to come.</summary>
    protected abstract void Show(QueryLeaderboardResponse? board, string? notice = null);

    /// <summary>Among friends the player has a place, too.</summary>
    protected static List<User> WithPlayer(List<User> friends) => friends.Count == 0 ? friends :
        [.. friends.Where(static friend => friend.k != GAMESTATE.user_id).Append(GAMESTATE.Us).OrderByDescending(static user => user.a)];
}
