namespace Vantorix.Game;

/// <summary>
/// Requests the notice of the server's operator, until there is an answer. It stays valid for the whole run.
/// </summary>
public sealed class GetMessage : RequestBehaviour<GetMessageRequest, GetMessageResponse>
{
    public void Request() =>
        SendRequest(
            new(),
            reply =>
            {
                if (reply == null)
                    Invoke(Request, ServerLink.RetrySeconds, unscaled: true);
                if (reply is not { status: ReplyStatus.Ok, data: { } notice })
                    return;
                GAMESTATE.Mes = notice;
                if (HomeController.instanceExists)
                    HomeController.Instance.RefreshEntries();
            }
        );
}

public partial class GameRequests
{
    public static GetMessage mGetMessage => Sender<GetMessage>();
}

public partial class GAMESTATE
{
    public static Message Mes = new();
}
