namespace Vantorix.Game;

/// <summary>
/// Base of the requests to the game server, with one class for each type of request. Such a class adds a method that
/// calls <see cref="SendRequest"/>. The feature stores the response in one place, and its screens listen for changes.
/// </summary>
public abstract partial class RequestBehaviour<Req, Resp> : Component
    where Req : BaseRequest
    where Resp : BaseResponse
{
    /// <summary>Sends a request. Calls back once, with null if the server could not be reached.</summary>
    /// <param name="timeout">Seconds for each try.</param>
    /// <param name="fillIn">
    /// Fills in the parts of the request that take long to compute. It runs on a background thread, so it must not
    /// change anything else.
    /// </param>
    protected void SendRequest(
        Req request,
        Action<Resp?> answered,
        int timeout = 5,
        int tries = 1,
        Action? fillIn = null
    ) =>
        Country.RunWhenKnown(
            this,
            () =>
                RequestExchange.Send<Req, Resp>(
                    this,
                    ServerEndpoints.Game,
                    ServerEndpoints.PasswordHeader,
                    request,
                    timeout,
                    tries,
                    reply =>
                    {
                        answered(reply);
                        ShowMessage(reply?.PlayerMessage);
                    },
                    fillIn
                )
        );

    /// <summary>
    /// Sends a request, and passes its result to <see cref="HandleResponse"/> or <see cref="HandleError"/>.
    /// </summary>
    /// <param name="onFinish">Called after that, with whether there was a response.</param>
    public void SendAndProcess(Req request, int timeout, int tries = 1, Action<bool>? onFinish = null) =>
        SendRequest(
            request,
            reply =>
            {
                if (reply == null)
                    HandleError(Localize("txt_msg_server_error"));
                else
                    HandleResponse(reply);
                onFinish?.Invoke(reply != null);
            },
            timeout,
            tries
        );

    /// <summary>Shows the player a message from the server, without the brackets that may surround it.</summary>
    static void ShowMessage(string? message)
    {
        if (string.IsNullOrEmpty(message))
            return;
        bool hasBrackets = message[0] == '[';
        ConfirmPopup.Instance.Show(hasBrackets ? message[1..^1] : message);
    }

    /// <summary>Receives a message that can be shown to the player.</summary>
    public virtual void HandleError(string error) => Log.Info($"{GetType().Name} failed: {error}");

    public virtual void HandleResponse(Resp? data) { }
}
