/*
 * Requests the blocked players when the popup starts, and again after a retry or an unblocking.
 * Each answer replaces the notice and the rows together, so nothing edits single rows.
 */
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
        SocialConnection.Instance.RequestBlockedPlayers(players =>
        {
            // The answer may arrive after the popup was destroyed, when its texts and rows must
            // not be touched.
            if (!this.Exists())
                return;
            NoticeText.Value = GetNotice(players);
            shownRows.Fill(Rows, [.. (players ?? []).Select(CreateEntry)]);
        });

    /// <summary>
    /// Null means that the request failed, an empty list that nobody is blocked.
    /// </summary>
    static string GetNotice(List<PlayerInfo>? players)
    {
        if (players == null)
            return Localize("msg_check_internet");
        return players.Count == 0 ? Localize("chat_blocked_none") : "";
    }

    ListEntry CreateEntry(PlayerInfo player) =>
        new(
            Avatars.GetPicture(player.Avatar),
            RankingRow.GetDisplayName(player.Name),
            Description: "",
            new(
                "chat_unblock",
                () =>
                {
                    // The row stays until the list requested below arrives without this player.
                    SocialConnection.Instance.Unblock(player.Id);
                    PublicChat.ReloadAll();
                    RequestPlayers();
                }
            )
        )
        {
            PlayerId = player.Id,
        };
}
