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
    /// Everybody who has asked to be followed back since the page was opened, answered or not. They keep their places,
    /// so that the player can answer several in a row.
    /// </summary>
    readonly List<PlayerInfo> requesters = [];

    public override bool HasNews => SocialData.HasFriendNews;

    public override void Refresh()
    {
        requesters.AddRange(SocialData.FollowRequests.Where(player => !IsRequester(player)));
        ListEntry[] entries =
        [
            .. requesters.Select(CreateRequesterEntry),
            .. SocialData
                .FollowedPlayers.Where(player => !IsRequester(player))
                .OrderBy(PlayerStatus.GetSortOrder)
                .Select(CreateFollowedPlayerEntry),
        ];
        shownRows.Fill(Rows, entries);
        NoticeText.Value = entries.Length == 0 ? SocialConnection.Instance.GetEmptyListText("friends_none") : "";
        FindPlayersButton.SetActive(entries.Length == 0 && SocialConnection.Instance.IsLoggedIn);
    }

    bool IsRequester(PlayerInfo player) => requesters.Exists(other => other.Id == player.Id);

    protected override void OnDisable() => requesters.Clear();

    protected override void Start() =>
        NoticeText.GameObject.Get<EmptyPageNotice>()!.RepeatRequest = SocialConnection.Instance.ReconnectNow;

    public void ClickFind()
    {
        SoundManager.PlayClick();
        ChatPopup.Instance.OpenTab(ChatTab.Search);
    }

    /// <summary>
    /// Returns the entry for an open request. After the player has accepted it, the entry is that of any followed
    /// player; after a refusal, it is greyed out and has no buttons.
    /// </summary>
    static ListEntry CreateRequesterEntry(PlayerInfo player)
    {
        if (SocialData.FollowRequests.Exists(other => other.Id == player.Id))
            return CreateOpenRequestEntry(player);
        if (SocialData.FollowedPlayers.Find(other => other.Id == player.Id) is { } followedPlayer)
            return CreateFollowedPlayerEntry(followedPlayer);
        return CreateOpenRequestEntry(player) with { FirstAction = null, SecondAction = null, IsFaded = true };
    }

    static ListEntry CreateOpenRequestEntry(PlayerInfo player) =>
        new(
            Avatars.GetPicture(player.Avatar),
            RankingRow.GetDisplayName(player.Name),
            Localize("friends_follows_you"),
            new("friends_follow_back", () => FollowButton.ToggleFollow(player)),
            new("btn_no", () => SocialConnection.Instance.RefuseFollow(player.Id))
        )
        {
            PlayerId = player.Id,
        };

    static ListEntry CreateFollowedPlayerEntry(PlayerInfo player) =>
        new(
            Avatars.GetPicture(player.Avatar),
            RankingRow.GetDisplayName(player.Name),
            PlayerStatus.DescribeRelationAndActivity(player),
            new("friends_write", () => ChatPopup.Instance.OpenPrivateChat(player)),
            PlayerStatus.IsReadyForMatch(player)
                ? new(
                    "match_invitation_button",
                    () => ChatPopup.Instance.CloseUntilReturnFrom(() => MatchInvitePopup.Show(player))
                )
                : null
        )
        {
            PlayerId = player.Id,
        };
}
