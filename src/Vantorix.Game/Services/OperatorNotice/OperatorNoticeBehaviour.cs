namespace Vantorix.Game;

/// <summary>
/// Requests the notice of the server's operator, until there is an answer. It stays valid for the whole run.
/// </summary>
public sealed class OperatorNoticeBehaviour : RequestBehaviour<GetMessageRequest, GetMessageResponse>
{
    public void RequestNotice() =>
        SendRequest(
            new(),
            reply =>
            {
                if (reply == null)
                    CallLater(RequestNotice, ServerLink.RetrySeconds, unscaled: true);
                if (reply is not { Status: ReplyStatus.Ok, OperatorMessage: { } notice })
                    return;
                GameState.OperatorNotice = notice;
                if (HomeScreen.HasInstance)
                    HomeScreen.Instance.RefreshEntries();
            }
        );
}

public partial class GameRequests
{
    public static OperatorNoticeBehaviour OperatorNotice => GetOrAddBehaviour<OperatorNoticeBehaviour>();
}

public partial class GameState
{
    public static Message OperatorNotice = new();
}
