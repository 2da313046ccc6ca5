/*
 * Answers game messages posted to a path. A request passes the rate limits, has its body read and
 * its kind determined, and only then takes a turn, in which the gate checks the sender and the
 * handler answers. Failures before the handler is sought become HTTP errors, while later refusals
 * are mostly packed as ordinary replies with their own status.
 */
namespace Vantorix.Server;

/// <summary>The way of a request: size and pace, kind, sender, then the feature's answer. Whoever sends rubbish hears so, and nobody else does.</summary>
public sealed class RequestDoor(Handlers handlers, Turns turns, Gate gate, Limits limits, ServerLog log)
{
    /// <summary>
    /// The path also serves as the door by which handlers are found, so the same kind can have
    /// different handlers on different paths.
    /// </summary>
    public void Open(WebApplication app, string path, string passwordHeader) =>
        app.MapPost(path, context => Answer(context, path, passwordHeader));

    async Task Answer(HttpContext context, string door, string passwordHeader)
    {
        HttpRequest asked = context.Request;
        // A missing header reads as an empty string. Ids of 100 or more characters are left out of
        // the key below, so they share one measure per address.
        string id = asked.Headers[Doors.PlayerHeader].ToString(), device = asked.Headers[Doors.DeviceHeader].ToString();
        // Nothing is proven yet: whoever names another's id at another place uses up only his own measure.
        if (!limits.Allow($"{context.Connection.RemoteIpAddress} {(id.Length < 100 ? id : "")}") || !limits.AllowPlace(context.Connection.RemoteIpAddress))
        {
            context.Response.StatusCode = StatusCodes.Status429TooManyRequests;
            return;
        }
        using MemoryStream body = new((int)Math.Min(asked.ContentLength ?? 0, Limits.LongestMessage));
        await asked.Body.CopyToAsync(body, context.RequestAborted);
        // GetBuffer avoids a copy but may be longer than the body, hence the cut to its length.
        ReadOnlyMemory<byte> message = body.GetBuffer().AsMemory(0, (int)body.Length);
        if (Messages.KindOf(message) is not { } kind)
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }
        byte[] reply;
        try
        {
            // An unknown kind is refused without taking a turn. Admission and handler share one
            // turn, so nothing changes between them.
            reply = handlers.Find(door, kind) is not { } handler ? Refuse(ReplyStatus.Refused)
                : await turns.Take(() => gate.Admit(id, device, asked.Headers[passwordHeader].ToString()) is { } call ? handler(call, message) : Refuse(ReplyStatus.WrongPassword));
        }
        catch (Refusal refusal)
        {
            reply = Refuse(refusal.Status, refusal.Words);
        }
        catch (FormatException)
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            // The details go to the log only; the sender just sees a refusal. Cancelled requests
            // are not caught here.
            log.Write($"request {kind} at {door} failed: {error}");
            reply = Refuse(ReplyStatus.Refused);
        }
        context.Response.ContentLength = reply.Length;
        await context.Response.Body.WriteAsync(reply, context.RequestAborted);
    }

    static byte[] Refuse(int status, string? message = null) => Messages.Pack(new BaseResponse { status = status, _m = message });
}
