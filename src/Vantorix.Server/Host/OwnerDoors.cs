/*
 * Maps HTTP endpoints that move the clock, read and change progress, list players' words and stop
 * the server. Each handler calls IsOwner itself, so a new one must do the same. Work on the
 * support desk and the store runs through Turns.Take, while the clock and the shutdown are handled
 * directly.
 */
using System.Net;

namespace Vantorix.Server;

/// <summary>What only this machine may ask: to move the clock, to mend a player's progress, and to make room for a newer server.</summary>
static class OwnerDoors
{
    /// <summary>
    /// The mere presence of one of these headers disqualifies a request, whatever its value.
    /// </summary>
    static readonly string[] Strangers = ["Origin", "Forwarded", "X-Forwarded-For", "Via"];

    public static void Open(WebApplication app)
    {
        ServerClock clock = app.Services.GetRequiredService<ServerClock>();
        Guests guests = app.Services.GetRequiredService<Guests>();

        app.MapPost(Doors.Clock, (HttpContext context, string? ahead, double? pace) =>
        {
            // A missing pace passes, because null matches neither bound; 0 is refused and 100,000
            // is still accepted.
            if (!IsOwner(context) || pace is <= 0 or > 100_000)
                return Results.BadRequest();
            try
            {
                // Without ahead the clock moves by zero, so the pace can be changed alone.
                clock.Move(ahead == null ? TimeSpan.Zero : ServerClock.ParseSpan(ahead), pace);
                return Results.Text(clock.UtcNow.ToString("u"));
            }
            catch (FormatException error)
            {
                return Results.BadRequest(error.Message);
            }
        });
        Turns turns = app.Services.GetRequiredService<Turns>();
        SupportDesk desk = new(app.Services.GetRequiredService<Store>());
        app.MapGet(Doors.Progress, async (HttpContext context, string id) =>
            IsOwner(context) ? Results.Json(await turns.Take(() => desk.Read(id)).ConfigureAwait(false)) : Results.BadRequest());
        // The owner check comes first in the condition, so a stranger's request never takes a
        // turn.
        app.MapPost(Doors.Progress, async (HttpContext context, SavedDataVersioned changed) =>
            IsOwner(context) && await turns.Take(() => desk.Write(changed)).ConfigureAwait(false) ? Results.Ok() : Results.BadRequest());
        app.MapPost(Doors.Correction, async (HttpContext context, string id) =>
        {
            using StreamReader body = new(context.Request.Body);
            string totals = await body.ReadToEndAsync().ConfigureAwait(false);
            return IsOwner(context) && await turns.Take(() => desk.Correct(id, totals)).ConfigureAwait(false) ? Results.Ok() : Results.BadRequest();
        });
        Store store = app.Services.GetRequiredService<Store>();
        // ToArray runs the lazy query inside the turn; otherwise the JSON writer would read the
        // store after the turn has ended.
        app.MapGet(Doors.Words, async (HttpContext context) => IsOwner(context)
            ? Results.Json(await turns.Take(() => store.All<PlayerWords>().Select(static told => new { player = told.Id, told.Record.words }).ToArray()).ConfigureAwait(false)) : Results.BadRequest());
        app.MapPost(Doors.Leave, context =>
        {
            // The reply is an empty 200 whether or not the server stops.
            if (IsOwner(context) && guests.MayLeave)
                app.Lifetime.StopApplication();
            return Task.CompletedTask;
        });
    }

    /// <summary>
    /// Not the owner, though they come from this machine: a web page in a browser, which names its origin or its own host,
    /// and strangers whom a proxy passes on.
    /// </summary>
    static bool IsOwner(HttpContext context) =>
        context.Connection.RemoteIpAddress is { } from && IPAddress.IsLoopback(from)
        && context.Request.Host.Host is "127.0.0.1" or "localhost" or "[::1]"
        && !Strangers.Any(context.Request.Headers.ContainsKey);
}
