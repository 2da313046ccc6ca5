namespace Vantorix.Game;

/// <summary>
/// Requests the notice that the server's operator has written for all players. A lost request is repeated. The notice
/// stays valid until the game is closed.
/// </summary>
public sealed class OperatorNoticeBehaviour : RequestBehaviour<ReadOperatorNoticeRequest, ReadOperatorNoticeResponse>
{
    public void RequestNotice() =>
        SendRequest(
            new(),
            reply =>
            {
                if (reply == null)
                    CallLater(RequestNotice, ServerLink.RetrySeconds, unscaled: true);
                if (reply is not { Status: ReplyStatus.Ok, Notice: { } notice })
                    return;
                ServerAnnouncements.OperatorNotice = notice;
                if (HomeScreen.HasInstance)
                    HomeScreen.Instance.RefreshEntries();
            }
        );
}

public partial class GameRequests
{
    public static OperatorNoticeBehaviour OperatorNotice => GetOrAddBehaviour<OperatorNoticeBehaviour>();
}
