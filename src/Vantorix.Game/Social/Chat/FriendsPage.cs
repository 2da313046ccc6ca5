namespace Vantorix.Game;

/// <summary>
/// Lists players who want to be followed back, then everybody whom the player follows, with those online first.
/// </summary>
public sealed class FriendsPage : ChatPage
{
    public GameObject rows = null!;
    public GameObject find = null!;
    public Text txtNotice = null!;

    readonly List<ClanRow> shown = [];

    /// <summary>
    /// All requests since the page was opened, answered or not. They keep their places, so that the player can answer
    /// several in a row.
    /// </summary>
    readonly List<UserDataSocket> requesters = [];

    public override bool HasNews => DataStorage.HasFriendNews;

    public override void Refresh()
    {
        requesters.AddRange(DataStorage.requests.Where(user => !IsRequester(user)));
        ClanEntry[] entries =
        [
            .. requesters.Select(RequesterEntry),
            .. DataStorage.followed.Where(user => !IsRequester(user)).OrderBy(PlayerStatus.Order).Select(FriendOf),
        ];
        shown.Fill(rows, entries);
        txtNotice.Value = entries.Length == 0 ? SocketManager.Instance.NoticeFor("friends_none") : "";
        find.SetActive(entries.Length == 0 && SocketManager.Instance.isLoggedIn);
    }

    bool IsRequester(UserDataSocket user) => requesters.Exists(other => other.k == user.k);

    protected override void OnDisable() => requesters.Clear();

    protected override void Start() =>
        txtNotice.GameObject.Get<EmptyPage>()!.RepeatRequest = SocketManager.Instance.TryNow;

    public void ClickFind()
    {
        SoundManager.PlayClick();
        PopupChatSocket.Instance.Open(ChatTab.Search);
    }

    static ClanEntry RequesterEntry(UserDataSocket user)
    {
        if (DataStorage.requests.Exists(other => other.k == user.k))
            return RequestOf(user);
        if (DataStorage.followed.Find(other => other.k == user.k) is { } friend)
            return FriendOf(friend);
        // A refused request keeps its place, greyed out and without buttons.
        return RequestOf(user) with { First = null, Second = null, IsFaded = true };
    }

    static ClanEntry RequestOf(UserDataSocket user) =>
        new(
            Avatars.Picture(user.a),
            RankingRow.NameOf(user.n),
            Localize("friends_follows_you"),
            new("friends_follow_back", () => FollowButton.ToggleFollow(user)),
            new("btn_no", () => SocketManager.Instance.RefuseFollow(user.k))
        )
        {
            Player = user.k,
        };

    static ClanEntry FriendOf(UserDataSocket user) =>
        new(
            Avatars.Picture(user.a),
            RankingRow.NameOf(user.n),
            PlayerStatus.TextFor(user),
            new("friends_write", () => PopupChatSocket.Instance.Open(user)),
            PlayerStatus.IsFree(user)
                ? new("duel_button", () => PopupChatSocket.Instance.LeaveFor(() => UIMatchInvite.Show(user)))
                : null
        )
        {
            Player = user.k,
        };
}
