/*
 * Lets the operator act on a single player, who is named by the id in the request. Each handler
 * reads and checks its input first and then passes a short action to RunForPlayer, which looks the
 * player up and runs the action in one turn. An unknown id gives status 404, while bad input, or a
 * player who lacks the needed data, gives 400. Answers are plain text that ends with a line break.
 */
using Microsoft.AspNetCore.Routing;

namespace Vantorix.Server;

// Endpoints with which the operator sends mail to a player, gives him a title, bans him, or reads what he sent to
// support.
static partial class OperatorEndpoints
{
    /// <summary>Length of a ban that is meant to last for ever: a hundred years.</summary>
    const int DaysForEver = 36_500;

    /// <summary>
    /// The routes must be added to this group and not to the app, because the group carries the
    /// OperatorOnly mark by which requests without the operator's key are rejected.
    /// </summary>
    static void MapPlayers(RouteGroupBuilder routes, IServiceProvider services)
    {
        MapMail(routes, services);
        MapSupportData(routes, services);
        MapTitles(routes, services);
        MapBans(routes, services);
    }

    /// <summary>Runs an action in a turn, if there is a player with this id.</summary>
    static Task<IResult> RunForPlayer(IServiceProvider services, string id, Func<string, IResult> action)
    {
        // The lookup and the action share a turn, so the player cannot be deleted by another turn
        // in between. The action is synchronous: slow work, such as reading a request body,
        // belongs before this call.
        Store store = services.GetRequiredService<Store>();
        return services
            .GetRequiredService<TurnQueue>()
            .Run(() =>
                PlayerIds.IsPlayer(store, id) ? action(id) : NotFound($"There is no player with the id {id}.\n")
            );
    }

    static void MapMail(RouteGroupBuilder routes, IServiceProvider services)
    {
        MailService mail = services.GetRequiredService<MailService>();
        routes.MapPost(
            ServerEndpoints.SendMail,
            async (HttpContext context, string id) =>
            {
                string text = await ReadText(context.Request).ConfigureAwait(false);
                OperatorMail message;
                try
                {
                    // The callback throws the first error it is given, which ends the reading.
                    // Nothing is delivered then, and the operator gets the line number and the
                    // message. This comes before the player lookup, so a faulty text gives status
                    // 400 even for an unknown id.
                    message = SettingsReader.Read<OperatorMail>(text, static error => throw error);
                }
                catch (SettingsError error)
                {
                    return BadRequest($"Line {error.Line}: {error.Message}\n");
                }
                return await RunForPlayer(services, id, Deliver).ConfigureAwait(false);

                IResult Deliver(string player)
                {
                    mail.Deliver(player, message.ToMailMessage());
                    return Results.Text("Delivered.\n");
                }
            }
        );
    }

    static void MapSupportData(RouteGroupBuilder routes, IServiceProvider services)
    {
        Store store = services.GetRequiredService<Store>();
        routes.MapGet(
            ServerEndpoints.SupportData,
            (string id) =>
                RunForPlayer(
                    services,
                    id,
                    player =>
                        store.Find<SupportData>(player) is { } sentData
                            ? Results.Text(sentData.CompressedSave + "\n")
                            : BadRequest("This player has not sent any data.\n")
                )
        );
    }

    static void MapTitles(RouteGroupBuilder routes, IServiceProvider services)
    {
        PlayerCards cards = services.GetRequiredService<PlayerCards>();
        routes.MapPost(
            ServerEndpoints.SetTitle,
            async (HttpContext context, string id) =>
            {
                // Read before the turn starts, so a slow upload does not hold up other turns.
                string title = await ReadText(context.Request).ConfigureAwait(false);
                return await RunForPlayer(
                        services,
                        id,
                        player =>
                            cards.SetTitle(player, title)
                                ? Results.Text("The title on the player card is changed.\n")
                                : BadRequest("This player has no player card yet.\n")
                    )
                    .ConfigureAwait(false);
            }
        );
    }

    /// <summary>The command names the features in its parameter "to".</summary>
    static void MapBans(RouteGroupBuilder routes, IServiceProvider services) =>
        routes.MapPost(
            ServerEndpoints.BanFromFeatures,
            (string id, string? to, int? days) => BanFromFeatures(services, id, to ?? "", days)
        );

    /// <param name="featureNames">If empty, the player is not banned from anything any more.</param>
    static Task<IResult> BanFromFeatures(IServiceProvider services, string id, string featureNames, int? days)
    {
        // TryParse fails on an empty text, so an empty list is turned into the name that lifts the
        // bans.
        if (featureNames == "")
            featureNames = nameof(ClosableFeatures.none);
        // Enum.TryParse alone would also accept numbers.
        bool areNamesValid =
            Enum.TryParse(featureNames, out ClosableFeatures features) && !featureNames.Any(char.IsDigit);
        // Names are case-sensitive and separated by commas. The digit test rejects "to=3", which
        // TryParse would accept, so no name in ClosableFeatures may contain a digit. A missing
        // number of days passes, because null matches neither bound; 0 and 36,501 are refused.
        if (!areNamesValid || days is < 1 or > DaysForEver)
        {
            string allNames = string.Join(", ", Enum.GetNames<ClosableFeatures>());
            return Task.FromResult(
                BadRequest($"to= needs one or more of {allNames}; days= needs a number from 1 to {DaysForEver}.\n")
            );
        }
        return RunForPlayer(services, id, Ban);

        IResult Ban(string player)
        {
            // The days count from the server's clock, which the operator can move ahead or speed
            // up, so a ban of 3 days can end sooner in real time. Without a number of days, the
            // ban gets the full 36,500.
            DateTime now = services.GetRequiredService<ServerClock>().UtcNow;
            services.GetRequiredService<Bans>().SetBan(player, features, now.AddDays(days ?? DaysForEver));
            return Results.Text(
                features == ClosableFeatures.none
                    ? "This player is not banned from anything.\n"
                    : $"This player is banned from: {features}.\n"
            );
        }
    }
}
