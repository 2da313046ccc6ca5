/*
 * Requests the blocked players from the server and rebuilds the rows and the notice from each
 * answer. Unblocking a player starts the same request again, so the list follows the server's
 * answer and no row is removed locally.
 */
namespace Vantorix.Game;

/// <summary>Lists the players whom the player has blocked, each with a button to unblock them.</summary>
public sealed class UIBlockedPlayers : SingletonPopup<UIBlockedPlayers>
{
    public GameObject rows = null!;
    public Text txtNotice = null!;

    readonly List<ClanRow> shown = [];

    protected override void Start()
    {
        txtNotice.GameObject.Get<EmptyPage>()!.RepeatRequest = Read;
        Read();
    }

    void Read() =>
        SocketManager.Instance.ReadBlocked(users =>
        {
            // The popup may have been destroyed before the answer came.
            if (!this.IsAlive())
                return;
            txtNotice.Value = NoticeFor(users);
            shown.Fill(rows, [.. (users ?? []).Select(EntryOf)]);
        });

    static string NoticeFor(List<UserDataSocket>? users)
    {
        // Null means that no list was received, which is different from an empty list, where
        // nobody is blocked.
        if (users == null)
            return Localize("msg_check_internet");
        return users.Count == 0 ? Localize("chat_blocked_none") : "";
    }

    ClanEntry EntryOf(UserDataSocket user) =>
        new(
            Avatars.Picture(user.a),
            RankingRow.NameOf(user.n),
            "",
            new(
                "chat_unblock",
                () =>
                {
                    SocketManager.Instance.Unblock(user.k);
                    PublicChat.ReloadAll();
                    // Comes after the unblock request, so that the new list can already lack this
                    // player.
                    Read();
                }
            )
        )
        {
            Player = user.k,
        };
}
