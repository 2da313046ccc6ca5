namespace Vantorix.Game;

/// <summary>
/// Blocks another player, on any screen that shows one. The player then gets no mail, chat messages or invitations from
/// them.
/// </summary>
static class Blocking
{
    /// <param name="done">Runs once the server has confirmed it.</param>
    public static void ConfirmAndBlock(string player, string name, Action done) =>
        DialogConfirm.Instance.Show(
            Localize("friends_block_ask", RankingRow.NameOf(name)),
            () =>
                GameRequests.SendClanRequest(
                    new BlockUserSpamInboxRequest { spamUserId = player },
                    _ =>
                    {
                        ToastManager.instance.Show(Localize("friends_blocked", RankingRow.NameOf(name)));
                        if (SocketManager.Instance.Follows(player))
                            SocketManager.Instance.UnFollowUser(player, static _ => { });
                        // Reload the list, which may contain a follow request from the blocked player.
                        SocketManager.Instance.ReadListFollow();
                        if (DataStorage.ChatWith(player) is { } chat)
                            DataStorage.Close(chat);
                        PublicChat.ReloadAll();
                        done();
                    },
                    static problem => ToastManager.instance.Show(problem)
                )
        );
}
