namespace Vantorix.Game;

/// <summary>Lists the players whom the player has blocked, each with a button to unblock them.</summary>
public sealed class BlockedPlayersPopup : SingletonPopup<BlockedPlayersPopup>
{
    public GameObject Rows = null!;
    public Text NoticeText = null!;

    readonly List<ListRow> shownRows = [];

    protected override void Start()
    {
        NoticeText.GameObject.Get<EmptyPageNotice>()!.RepeatRequest = RequestPlayers;
        RequestPlayers();
    }

    void RequestPlayers() =>
        SocialConnection.Instance.RequestBlockedPlayers(users =>
        {
            if (!this.Exists())
                return;
            NoticeText.Value = NoticeFor(users);
            shownRows.Fill(Rows, [.. (users ?? []).Select(EntryOf)]);
        });

    static string NoticeFor(List<FriendInfo>? users)
    {
        if (users == null)
            return Localize("msg_check_internet");
        return users.Count == 0 ? Localize("chat_blocked_none") : "";
    }

    ListEntry EntryOf(FriendInfo user) =>
        new(
            Avatars.PictureOf(user.Avatar),
            RankingRow.DisplayNameOf(user.Name),
            About: "",
            new(
                "chat_unblock",
                () =>
                {
                    SocialConnection.Instance.Unblock(user.Id);
                    PublicChat.ReloadAll();
                    RequestPlayers();
                }
            )
        )
        {
            PlayerId = user.Id,
        };
}
