/*
 * Answers POST requests on each mapped path. HandleRequest checks the limits, reads the body and
 * passes it to CreateReply, which finds a parser, parses outside of a turn, and has Answer
 * authenticate the sender and run the handler inside one. Failures to admit or read a request
 * become HTTP codes 429, 503 or 400. A refusal, which handlers raise by throwing Refusal, is
 * instead a packed reply that carries its own status.
 */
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

    public void Map(WebApplication app, string path, string passwordHeader) =>
        app.MapPost(path, context => HandleRequest(context, path, passwordHeader));

    async Task HandleRequest(HttpContext context, string path, string passwordHeader)
    {
        HttpRequest request = context.Request;
        UnverifiedSender unverifiedSender = new(
            request.Headers[ServerEndpoints.PlayerIdHeader].ToString(),
            request.Headers[ServerEndpoints.DeviceIdHeader].ToString(),
            request.Headers[passwordHeader].ToString(),
            Origin.Of(context)
        );
        // Checked before the body is read, so a request over the limit costs no reading. The
        // player id is only claimed at this point, and a missing Content-Length counts as 0.
        if (!limits.AllowRequest(unverifiedSender.Origin, unverifiedSender.PlayerId, request.ContentLength ?? 0))
        {
            context.Response.StatusCode = StatusCodes.Status429TooManyRequests;
            return;
        }
        if (await bodyReader.ReadBody(request, unverifiedSender.Origin) is not { } message)
        {
            context.Response.StatusCode = StatusCodes.Status503ServiceUnavailable;
            return;
        }
        if (await CreateReply(path, message, unverifiedSender) is not { } reply)
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }
        // Must be set before the write, because headers cannot change once the body has begun.
        context.Response.ContentLength = reply.Length;
        await context.Response.Body.WriteAsync(reply, context.RequestAborted);
    }

    /// <summary>Returns null if the message is not a request that can be read.</summary>
    async Task<byte[]?> CreateReply(string path, ReadOnlyMemory<byte> message, UnverifiedSender unverifiedSender)
    {
        if (MessageFormat.ReadRequestType(message) is not { } requestType)
            return null;
        try
        {
            // A readable message of an unknown type gets a packed refusal; null, and so HTTP 400,
            // is kept for messages that cannot be read.
            if (handlers.Find(path, requestType) is not { } parse)
                return Refuse(ReplyStatus.Refused);
            RequestHandlers.ParsedRequest request = parse(message);
            // Awaited here instead of returning the task, so that exceptions thrown during the
            // turn reach the catch blocks below.
            return await Answer(request, unverifiedSender);
        }
        catch (Refusal refusal)
        {
            return Refuse(refusal.Status, refusal.PlayerMessage);
        }
        catch (FormatException)
        {
            return null;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            log.Write($"Cannot handle request {requestType} to {path}: {error}");
            return Refuse(ReplyStatus.Refused);
        }
    }

    /// <summary>Answers the request in a turn, and charges its sender for the time that this takes.</summary>
    Task<byte[]> Answer(RequestHandlers.ParsedRequest request, UnverifiedSender unverifiedSender) =>
        turns.Run(() =>
        {
            // Taken inside the turn, so the sender is not charged for the time spent waiting for
            // it.
            long start = Stopwatch.GetTimestamp();
            try
            {
                return authenticator.Authenticate(unverifiedSender) is { } sender
                    ? request(sender)
                    : Refuse(ReplyStatus.WrongDevicePassword);
            }
            finally
            {
                // In the finally block, so that a wrong password or a handler that throws is
                // charged too.
                limits.Charge(unverifiedSender.Origin, unverifiedSender.PlayerId, Stopwatch.GetElapsedTime(start));
            }
        });

    static byte[] Refuse(int status, string? message = null) =>
        MessageFormat.Pack(new BaseResponse { Status = status, PlayerMessage = message });
}
