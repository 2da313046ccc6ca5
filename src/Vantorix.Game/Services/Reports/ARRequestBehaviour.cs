namespace Vantorix.Game;

/// <summary>Sends one type of message to the report server. A lost message is not sent again.</summary>
public abstract class ARRequestBehaviour<Req, Resp> : Component
    where Req : ARBaseRequest
    where Resp : ARBaseResponse
{
    protected void SendRequest(Req request, Action<Resp?>? answered = null) =>
        Exchange.Send<Req, Resp>(
            this,
            Doors.Reports,
            Doors.PasswordHeader,
            request,
            seconds: 10,
            tries: 1,
            reply => answered?.Invoke(reply)
        );
}
