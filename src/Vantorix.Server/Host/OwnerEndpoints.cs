/*
 * Sets up the owner's endpoints behind a single check of the owner key. Open first adds middleware
 * that looks for the OwnerOnly marker, then maps its endpoints on a group that carries this
 * marker. OpenPlayers and OpenAccounts add theirs to the same group and share its turn queue,
 * through which work on player data passes.
 */
using Microsoft.AspNetCore.Routing;

namespace Vantorix.Server;

/// <summary>
/// Endpoints for the owner only: they move the clock, repair a player's progress, and shut the server down for a newer
/// one.
/// </summary>
static partial class OwnerEndpoints
{
    /// <summary>
    /// Has no members, because its presence in an endpoint's metadata is all that the middleware
    /// looks for.
    /// </summary>
    sealed class OwnerOnly;

    public static void Open(WebApplication app)
    {
        // Reject other senders before anything of the request is read.
        OwnerKey key = app.Services.GetRequiredService<OwnerKey>();
        app.Use(
            (context, next) =>
            {
                // Requests for unmarked endpoints, or for none, pass without a key. The endpoint
                // must already be chosen by routing here, or the marker could not be seen.
                if (context.GetEndpoint()?.Metadata.GetMetadata<OwnerOnly>() == null || key.IsIn(context.Request))
                    return next(context);
                context.Response.StatusCode = StatusCodes.Status403Forbidden;
                return Task.CompletedTask;
            }
        );
        // The empty prefix leaves the paths as they are; the group serves only to mark its
        // endpoints. An endpoint mapped on app instead would not be checked for the key.
        RouteGroupBuilder owner = app.MapGroup("").WithMetadata(new OwnerOnly());
        ServerClock clock = app.Services.GetRequiredService<ServerClock>();
        ConnectedGames connectedGames = app.Services.GetRequiredService<ConnectedGames>();

        owner.MapPost(
            ServerEndpoints.Clock,
            (string? ahead, double? pace) =>
            {
                if (pace is { } newPace && !ServerClock.IsValidSpeed(newPace))
                    return Results.BadRequest();
                try
                {
                    // Without ahead the clock moves by zero, so a request can change the speed
                    // alone.
                    clock.Move(ahead == null ? TimeSpan.Zero : ServerClock.ParseSpan(ahead), pace);
                    return Results.Text(clock.UtcNow.ToString("u"));
                }
                catch (FormatException error)
                {
                    return Results.BadRequest(error.Message);
                }
            }
        );
        TurnQueue turns = app.Services.GetRequiredService<TurnQueue>();
        SupportDesk desk = new(
            app.Services.GetRequiredService<Store>(),
            app.Services.GetRequiredService<EffectiveSettings>()
        );
        owner.MapGet(
            ServerEndpoints.Progress,
            async (string id) => Results.Json(await turns.Run(() => desk.Read(id)).ConfigureAwait(false))
        );
        owner.MapPost(
            ServerEndpoints.Progress,
            async (PlayerSave changed) =>
                await turns.Run(() => desk.Write(changed)).ConfigureAwait(false) ? Results.Ok() : Results.BadRequest()
        );
        owner.MapPost(
            ServerEndpoints.Correction,
            async (HttpContext context, string id) =>
            {
                using StreamReader body = new(context.Request.Body);
                // Read before the turn is taken, so a slow sender does not keep others waiting.
                string totals = await body.ReadToEndAsync().ConfigureAwait(false);
                (bool isAccepted, string message) = await turns
                    .Run(() => desk.Correct(id, totals))
                    .ConfigureAwait(false);
                // The desk's message is sent either way; only the status differs, 200 or 400.
                return isAccepted ? Results.Text(message) : BadRequest(message);
            }
        );
        OpenPlayers(owner, app.Services, turns);
        OpenAccounts(owner, app.Services, turns);
        owner.MapPost(
            ServerEndpoints.StopServer,
            () =>
            {
                // While the connected games do not allow a shutdown, the caller gets 409 and the
                // server runs on.
                if (!connectedGames.CanShutDown)
                    return Results.Conflict();
                // This only signals the shutdown and returns at once, so the reply below can still
                // be sent.
                app.Lifetime.StopApplication();
                return Results.Ok();
            }
        );
    }
}
