using Microsoft.AspNetCore.Routing;

namespace Vantorix.Server;

/// <summary>
/// Endpoints for the server's operator: they move the clock, repair a player's progress, and shut the server down so
/// that a newer one can start.
/// </summary>
static partial class OperatorEndpoints
{
    /// <summary>Marks the endpoints that need the operator's key.</summary>
    sealed class OperatorOnly;

    public static void Map(WebApplication app)
    {
        RejectOtherSenders(app);
        RouteGroupBuilder routes = app.MapGroup("").WithMetadata(new OperatorOnly());
        TurnQueue turns = app.Services.GetRequiredService<TurnQueue>();
        MapClock(routes, app.Services);
        MapProgress(routes, app.Services, turns);
        MapPlayers(routes, app.Services);
        MapAccounts(routes, app.Services, turns);
        MapShutdown(routes, app);
    }

    /// <summary>Rejects requests without the operator's key, before their bodies are read.</summary>
    static void RejectOtherSenders(WebApplication app)
    {
        OperatorKey key = app.Services.GetRequiredService<OperatorKey>();
        app.Use(
            (context, next) =>
            {
                bool needsKey = context.GetEndpoint()?.Metadata.GetMetadata<OperatorOnly>() != null;
                if (!needsKey || key.IsIn(context.Request))
                    return next(context);
                context.Response.StatusCode = StatusCodes.Status403Forbidden;
                return Task.CompletedTask;
            }
        );
    }

    /// <summary>
    /// The command can move the clock ahead by a time span such as "+3d12h", and set its pace, which is how many times
    /// faster than real time it runs. What it does not mention stays as it is.
    /// </summary>
    static void MapClock(RouteGroupBuilder routes, IServiceProvider services)
    {
        ServerClock clock = services.GetRequiredService<ServerClock>();
        routes.MapPost(
            ServerEndpoints.Clock,
            (string? ahead, double? pace) =>
            {
                if (pace is { } newPace && !ServerClock.IsValidSpeed(newPace))
                    return Results.BadRequest();
                try
                {
                    clock.Move(ahead == null ? TimeSpan.Zero : ServerClock.ParseSpan(ahead), pace);
                    return Results.Text(clock.UtcNow.ToString("u"));
                }
                catch (FormatException error)
                {
                    return Results.BadRequest(error.Message);
                }
            }
        );
    }

    static void MapProgress(RouteGroupBuilder routes, IServiceProvider services, TurnQueue turns)
    {
        SupportDesk desk = new(services.GetRequiredService<Store>(), services.GetRequiredService<EffectiveSettings>());
        routes.MapGet(
            ServerEndpoints.Progress,
            async (string id) => Results.Json(await turns.Run(() => desk.ReadProgress(id)).ConfigureAwait(false))
        );
        routes.MapPost(
            ServerEndpoints.Progress,
            async (PlayerSave changed) =>
                await turns.Run(() => desk.ReplaceProgress(changed)).ConfigureAwait(false)
                    ? Results.Ok()
                    : Results.BadRequest()
        );
        routes.MapPost(
            ServerEndpoints.Correction,
            async (HttpContext context, string id) =>
            {
                string totals = await ReadText(context.Request).ConfigureAwait(false);
                (bool isAccepted, string message) = await turns
                    .Run(() => desk.CorrectTotals(id, totals))
                    .ConfigureAwait(false);
                return isAccepted ? Results.Text(message) : BadRequest(message);
            }
        );
    }

    static void MapShutdown(RouteGroupBuilder routes, WebApplication app)
    {
        ConnectedGames connectedGames = app.Services.GetRequiredService<ConnectedGames>();
        routes.MapPost(
            ServerEndpoints.StopServer,
            () =>
            {
                if (!connectedGames.CanShutDown)
                    return Results.Conflict();
                app.Lifetime.StopApplication();
                return Results.Ok();
            }
        );
    }

    static IResult BadRequest(string message) => Results.Text(message, statusCode: StatusCodes.Status400BadRequest);

    static IResult NotFound(string message) => Results.Text(message, statusCode: StatusCodes.Status404NotFound);

    static async Task<string> ReadText(HttpRequest request)
    {
        using StreamReader body = new(request.Body);
        return await body.ReadToEndAsync().ConfigureAwait(false);
    }
}
