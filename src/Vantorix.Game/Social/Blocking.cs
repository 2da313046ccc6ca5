namespace Vantorix.Game;

/// <summary>
/// Blocks another player, who then can send the player no mail, chat messages or invitations. Any screen that shows a
/// player can use it.
/// </summary>
static class Blocking
{
    /// <summary>Asks for confirmation first.</summary>
    /// <param name="done">Runs once the server has blocked the player.</param>
    public static void ConfirmAndBlock(string player, string name, Action done) =>
        ConfirmPopup.Instance.Show(
            Localize("friends_block_ask", RankingRow.GetDisplayName(name)),
            () =>
                ClanRequests.Send(
                    new BlockMailSenderRequest { SenderId = player },
                    _ =>
                    {
                        ToastManager.Instance.Show(Localize("friends_blocked", RankingRow.GetDisplayName(name)));
                        if (SocialConnection.Instance.IsFollowing(player))
                            SocialConnection.Instance.Unfollow(player, static _ => { });
                        // Reload the list, which may contain a follow request from the blocked player.
                        SocialConnection.Instance.RequestFollowList();
                        if (SocialData.FindChat(player) is { } chat)
                            SocialData.CloseChat(chat);
                        PublicChat.ReloadAll();
                        done();
                    },
                    static problem => ToastManager.Instance.Show(problem)
                )
        );
}
