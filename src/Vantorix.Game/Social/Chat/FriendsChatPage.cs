namespace Vantorix.Game;

/// <summary>
/// Lists players who want to be followed back, then everybody whom the player follows, with those online first.
/// </summary>
public sealed class FriendsChatPage : ChatPage
{
    public GameObject Rows = null!;
    public GameObject FindPlayersButton = null!;
    public Text NoticeText = null!;

    readonly List<ListRow> shownRows = [];

    /// <summary>
    /// All requests since the page was opened, answered or not. They keep their places, so that the player can answer
    /// several in a row.
    /// </summary>
    readonly List<FriendInfo> requesters = [];

    public override bool HasNews => SocialData.HasFriendNews;

    public override void Refresh()
    {
        requesters.AddRange(SocialData.FollowRequests.Where(user => !IsRequester(user)));
        ListEntry[] entries =
        [
            .. requesters.Select(EntryOfRequester),
            .. SocialData
                .FollowedPlayers.Where(user => !IsRequester(user))
                .OrderBy(PlayerStatus.ListOrderOf)
                .Select(FriendEntry),
        ];
        shownRows.Fill(Rows, entries);
        NoticeText.Value = entries.Length == 0 ? SocialConnection.Instance.EmptyListText("friends_none") : "";
        FindPlayersButton.SetActive(entries.Length == 0 && SocialConnection.Instance.IsLoggedIn);
    }

    bool IsRequester(FriendInfo user) => requesters.Exists(other => other.Id == user.Id);

    protected override void OnDisable() => requesters.Clear();

    protected override void Start() =>
        NoticeText.GameObject.Get<EmptyPageNotice>()!.RepeatRequest = SocialConnection.Instance.ReconnectNow;

    public void ClickFind()
    {
        SoundManager.PlayClick();
        ChatPopup.Instance.Open(ChatTab.Search);
    }

    static ListEntry EntryOfRequester(FriendInfo user)
    {
        if (SocialData.FollowRequests.Exists(other => other.Id == user.Id))
            return OpenRequestEntry(user);
        if (SocialData.FollowedPlayers.Find(other => other.Id == user.Id) is { } friend)
            return FriendEntry(friend);
        // A refused request keeps its place, greyed out and without buttons.
        return OpenRequestEntry(user) with { First = null, Second = null, IsFaded = true };
    }

    static ListEntry OpenRequestEntry(FriendInfo user) =>
        new(
            Avatars.PictureOf(user.Avatar),
            RankingRow.DisplayNameOf(user.Name),
            Localize("friends_follows_you"),
            new("friends_follow_back", () => FollowButton.ToggleFollow(user)),
            new("btn_no", () => SocialConnection.Instance.RefuseFollow(user.Id))
        )
        {
            PlayerId = user.Id,
        };

    static ListEntry FriendEntry(FriendInfo user) =>
        new(
            Avatars.PictureOf(user.Avatar),
            RankingRow.DisplayNameOf(user.Name),
            PlayerStatus.RelationAndActivityText(user),
            new("friends_write", () => ChatPopup.Instance.Open(user)),
            PlayerStatus.IsReadyForMatch(user)
                ? new("duel_button", () => ChatPopup.Instance.CloseUntilReturnFrom(() => MatchInvitePopup.Show(user)))
                : null
        )
        {
            PlayerId = user.Id,
        };
}
