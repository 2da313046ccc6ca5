using System.Net;
using Microsoft.AspNetCore.Connections;

namespace Vantorix.Server;

/// <summary>Before all doors, whatever they lead to: no place comes in too often, or stands in too many at once.</summary>
static class Entrance
{
    /// <summary>Who connects and says nothing takes room as well, and nobody else gets in when there is none left.</summary>
    public static void Guard(IConnectionBuilder door, Limits limits) => door.Use(next => async connection =>
    {
        if (connection.RemoteEndPoint is not IPEndPoint { Address: var address } || IPAddress.IsLoopback(address))
        {
            await next(connection);
            return;
        }
        string place = Origin.NameOf(address);
        try
        {
            if (limits.Connected.Enter(place))
                await next(connection);
            else
                connection.Abort();
        }
        finally
        {
            limits.Connected.Leave(place);
        }
    });

    /// <summary>
    /// A page that a player opens in his browser reaches his machine, too, and from an address of its own that leads here it could speak like any
    /// game. Browsers say which page it is, games say nothing of the kind. Of all pages only the owner's form has something to bring.
    /// </summary>
    static bool IsOfPage(HttpRequest asked) => HttpMethods.IsPost(asked.Method) && asked.Headers.Origin.Count > 0 && asked.Path != Doors.Pages;

    public static void Open(WebApplication app)
    {
        Limits limits = app.Services.GetRequiredService<Limits>();
        app.Use((context, next) =>
        {
            if (!IsOfPage(context.Request))
                return next(context);
            context.Response.StatusCode = StatusCodes.Status403Forbidden;
            return Task.CompletedTask;
        });
        app.Use(async (context, next) =>
        {
            Origin from = Origin.Of(context);
            if (from.IsHere)
            {
                await next(context);
                return;
            }
            try
            {
                if (limits.Open.Enter(from.Name) && limits.AllowPlace(from))
                    await next(context);
                else
                    context.Response.StatusCode = StatusCodes.Status429TooManyRequests;
            }
            finally
            {
                limits.Open.Leave(from.Name);
            }
        });
    }
}
