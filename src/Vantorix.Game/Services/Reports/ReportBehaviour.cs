namespace Vantorix.Game;

/// <summary>Sends one type of message to the report server. A lost message is not sent again.</summary>
public abstract class ReportBehaviour<Req, Resp> : Component
    where Req : ReportBaseRequest
    where Resp : ReportBaseResponse
{
    protected void SendRequest(Req request, Action<Resp?>? answered = null) =>
        RequestExchange.Send<Req, Resp>(
            this,
            ServerEndpoints.Reports,
            ServerEndpoints.PasswordHeader,
            request,
            timeout: 10,
            tries: 1,
            reply => answered?.Invoke(reply)
        );
}
