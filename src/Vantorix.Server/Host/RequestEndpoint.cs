using System.Diagnostics;

namespace Vantorix.Server;

/// <summary>
/// Handles a request: checks its rate, size, type and sender, and then calls the method that answers it. An invalid
/// request is rejected without consequences for other players.
/// </summary>
public sealed class RequestEndpoint(
    RequestHandlers handlers,
    TurnQueue turns,
    Authenticator authenticator,
    Limits limits,
    ServerLog log
)
{
    readonly RequestBodyReader bodyReader = new();

    public void Open(WebApplication app, string path, string passwordHeader) =>
        app.MapPost(path, context => HandleRequest(context, path, passwordHeader));

    async Task HandleRequest(HttpContext context, string path, string passwordHeader)
    {
        HttpRequest request = context.Request;
        string id = request.Headers[ServerEndpoints.PlayerIdHeader].ToString();
        string device = request.Headers[ServerEndpoints.DeviceIdHeader].ToString();
        Origin from = Origin.Of(context);
        if (!limits.AllowRequest(from, id, request.ContentLength ?? 0))
        {
            context.Response.StatusCode = StatusCodes.Status429TooManyRequests;
            return;
        }
        if (await bodyReader.ReadBody(request, from) is not { } message)
        {
            context.Response.StatusCode = StatusCodes.Status503ServiceUnavailable;
            return;
        }
        if (MessageFormat.RequestTypeOf(message) is not { } requestType)
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }
        byte[] reply;
        try
        {
            if (handlers.Find(path, requestType) is { } parse)
            {
                RequestHandlers.Answer answer = parse(message);
                string password = request.Headers[passwordHeader].ToString();
                reply = await RunHandler(answer, new(id, device, password, from));
            }
            else
            {
                reply = Refuse(ReplyStatus.Refused);
            }
        }
        catch (Refusal refusal)
        {
            reply = Refuse(refusal.Status, refusal.DialogText);
        }
        catch (FormatException)
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            log.Write($"Cannot handle request {requestType} to {path}: {error}");
            reply = Refuse(ReplyStatus.Refused);
        }
        context.Response.ContentLength = reply.Length;
        await context.Response.Body.WriteAsync(reply, context.RequestAborted);
    }

    Task<byte[]> RunHandler(RequestHandlers.Answer answer, UnverifiedCall claim) =>
        turns.Run(() =>
        {
            long start = Stopwatch.GetTimestamp();
            try
            {
                return authenticator.Authenticate(claim) is { } call ? answer(call) : Refuse(ReplyStatus.WrongPassword);
            }
            finally
            {
                limits.Charge(claim.Origin, claim.PlayerId, Stopwatch.GetElapsedTime(start));
            }
        });

    static byte[] Refuse(int status, string? message = null) =>
        MessageFormat.Pack(new BaseResponse { Status = status, PlayerMessage = message });
}
