namespace Vantorix.Game;

/// <summary>One kind of message to the report server. Nobody waits for its answer, and a lost one is not sent again.</summary>
public abstract class ARRequestBehaviour<Req, Resp> : Component where Req : ARBaseRequest where Resp : ARBaseResponse
{
    protected void Ask(Req request, Action<Resp?>? answered = null) =>
        Exchange.Begin<Req, Resp>(this, Doors.Reports, Doors.PasswordHeader, request, seconds: 10, tries: 1, reply => answered?.Invoke(reply));
}
