namespace Vantorix.Game;

/// <summary>From wherever the player has heard of somebody: he hears nothing more of him, neither letters nor talk nor invitations.</summary>
static class Blocking
{
    /// <param name="done">Only once the server knows.</param>
    public static void Ask(string player, string name, Action done) => DialogConfirm.Instance.Show(Say("friends_block_ask", RankingRow.NameOf(name)), () =>
        GameRequests.AskClan(new BlockUserSpamInboxRequest { spamUserId = player }, _ =>
        {
            ToastManager.instance.Show(Say("friends_blocked", RankingRow.NameOf(name)));
            if (SocketManager.Instance.Follows(player))
                SocketManager.Instance.UnFollowUser(player, static _ => { });
            // He may wait for an answer to having followed the player.
            SocketManager.Instance.ReadListFollow();
            if (DataStorage.ChatWith(player) is { } chat)
                DataStorage.Close(chat);
            PublicTalk.ReadAgain();
            done();
        }, static problem => ToastManager.instance.Show(problem)));
}
