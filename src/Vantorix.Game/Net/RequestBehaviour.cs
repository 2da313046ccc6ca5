namespace Vantorix.Game;

/// <summary>
/// One kind of request to the game server. A feature offers a method of its own that calls <see cref="Ask"/>; its answer
/// becomes state in one place, and screens listen to that.
/// </summary>
public abstract partial class RequestBehaviour<Req, Resp> : Component where Req : BaseRequest where Resp : BaseResponse
{
    /// <summary>Calls back once: with the answer, or with none when the server could not be reached.</summary>
    /// <param name="finish">Completes a large request beside the game. It may touch nothing else.</param>
    protected void Ask(Req request, Action<Resp?> answered, int timeout = 5, int tries = 1, Action? finish = null) =>
        Country.WhenKnown(this, () => Exchange.Begin<Req, Resp>(this, Doors.Game, Doors.PasswordHeader, request, timeout, tries, reply =>
        {
            answered(reply);
            Tell(reply?._m);
        }, finish));

    /// <summary>For components whose answer comes to <see cref="Process"/> and <see cref="OnError"/>.</summary>
    public void PostRequest(Req request, int timeout, int tryRequestMax = 1, Action<bool>? onFinish = null) => Ask(request, reply =>
    {
        if (reply == null)
            OnError(Say("txt_msg_server_error"));
        else
            Process(reply);
        onFinish?.Invoke(reply != null);
    }, timeout, tryRequestMax);

    /// <summary>What the server itself has to say to the player. Brackets around it are left out.</summary>
    static void Tell(string? message)
    {
        if (!string.IsNullOrEmpty(message))
            DialogConfirm.Instance.Show(message[0] == '[' ? message[1..^1] : message);
    }

    /// <summary>A text fit to be shown to the player.</summary>
    public virtual void OnError(string error) => Log.Info("OnError " + error);

    public virtual void Process(Resp? data) { }
}
