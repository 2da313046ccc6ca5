using System.Net;
using Microsoft.AspNetCore.Connections;

namespace Vantorix.Server;

/// <summary>
/// Limits how often each network address may call the server and how many connections it may keep open, whichever
/// endpoint it uses.
/// </summary>
static class AccessControl
{
    /// <summary>
    /// Limits open connections per address. Idle connections take up room too, and could otherwise lock out everybody
    /// else.
    /// </summary>
    public static void LimitConnections(IConnectionBuilder connections, Limits limits) =>
        connections.Use(next =>
            async connection =>
            {
                if (
                    connection.RemoteEndPoint is not IPEndPoint { Address: var address }
                    || IPAddress.IsLoopback(address)
                )
                {
                    await next(connection);
                    return;
                }
                string origin = Origin.NameOf(address);
                try
                {
                    if (limits.OpenConnections.Enter(origin))
                        await next(connection);
                    else
                        connection.Abort();
                }
                finally
                {
                    limits.OpenConnections.Leave(origin);
                }
            }
        );

    /// <summary>
    /// Whether a web page sent the request. Pages in a player's browser can reach a server on his machine, even under
    /// their own host name (DNS rebinding). Browsers add an Origin header to such requests, which games never send.
    /// Only the owner's form may post.
    /// </summary>
    static bool IsFromWebPage(HttpRequest request) =>
        HttpMethods.IsPost(request.Method)
        && request.Headers.Origin.Count > 0
        && request.Path != ServerEndpoints.OwnerPages;

    public static void InstallChecks(WebApplication app)
    {
        Limits limits = app.Services.GetRequiredService<Limits>();
        app.Use(
            (context, next) =>
            {
                if (!IsFromWebPage(context.Request))
                    return next(context);
                context.Response.StatusCode = StatusCodes.Status403Forbidden;
                return Task.CompletedTask;
            }
        );
        app.Use(
            async (context, next) =>
            {
                Origin from = Origin.Of(context);
                if (from.IsThisMachine)
                {
                    await next(context);
                    return;
                }
                try
                {
                    if (limits.OpenRequests.Enter(from.Name) && limits.AllowAddress(from))
                        await next(context);
                    else
                        context.Response.StatusCode = StatusCodes.Status429TooManyRequests;
                }
                finally
                {
                    limits.OpenRequests.Leave(from.Name);
                }
            }
        );
    }
}
