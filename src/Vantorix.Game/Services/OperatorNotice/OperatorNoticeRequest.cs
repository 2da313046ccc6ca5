namespace Vantorix.Game;

/// <summary>Requests the notice that the server's operator has written for all players.</summary>
static class OperatorNoticeRequest
{
    /// <summary>
    /// Repeats the request until there is a response. The notice stays valid until the game is closed.
    /// </summary>
    public static void Send() =>
        GameRequests.Send<ReadOperatorNoticeResponse>(
            new ReadOperatorNoticeRequest(),
            static reply =>
            {
                if (reply == null)
                    GameRequests.Instance.CallLater(Send, ServerLink.RetrySeconds, unscaled: true);
                if (reply is not { Status: ReplyStatus.Ok, Notice: { } notice })
                    return;
                ServerAnnouncements.OperatorNotice = notice;
                if (HomeScreen.HasInstance)
                    HomeScreen.Instance.RefreshEntries();
            }
        );
}
