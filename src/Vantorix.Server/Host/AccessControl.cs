using System.Net;
using Microsoft.AspNetCore.Connections;

namespace Vantorix.Server;

/// <summary>
/// Checks that apply to all endpoints. Each network address can only send a limited number of requests and keep a
/// limited number of connections open. Web pages may not send any requests.
/// </summary>
static class AccessControl
{
    /// <summary>Limits open connections per address. Otherwise idle ones could lock out everybody else.</summary>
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
                string sender = Origin.GetName(address);
                try
                {
                    if (limits.OpenConnections.Enter(sender))
                        await next(connection);
                    else
                        connection.Abort();
                }
                finally
                {
                    // A refused connection was counted, too.
                    limits.OpenConnections.Leave(sender);
                }
            }
        );

    /// <summary>
    /// Whether a web page sent the request. Pages in a player's browser can reach a server on his machine, even under
    /// their own host name (DNS rebinding). Browsers add an Origin header to such requests, which games never send. The
    /// only page that may post is the operator's form.
    /// </summary>
    static bool IsFromWebPage(HttpRequest request) =>
        HttpMethods.IsPost(request.Method)
        && request.Headers.Origin.Count > 0
        && request.Path != ServerEndpoints.OperatorPages;

    public static void InstallChecks(WebApplication app)
    {
        RefuseWebPages(app);
        LimitRequests(app, app.Services.GetRequiredService<Limits>());
    }

    static void RefuseWebPages(WebApplication app) =>
        app.Use(
            (context, next) =>
            {
                if (!IsFromWebPage(context.Request))
                    return next(context);
                context.Response.StatusCode = StatusCodes.Status403Forbidden;
                return Task.CompletedTask;
            }
        );

    static void LimitRequests(WebApplication app, Limits limits) =>
        app.Use(
            async (context, next) =>
            {
                Origin sender = Origin.Of(context);
                if (sender.IsThisMachine)
                {
                    await next(context);
                    return;
                }
                try
                {
                    if (limits.OpenRequests.Enter(sender.Name) && limits.AllowAddress(sender))
                        await next(context);
                    else
                        context.Response.StatusCode = StatusCodes.Status429TooManyRequests;
                }
                finally
                {
                    limits.OpenRequests.Leave(sender.Name);
                }
            }
        );
}
