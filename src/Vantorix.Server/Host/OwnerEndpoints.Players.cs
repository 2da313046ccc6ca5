/*
 * Maps the owner's commands on a single player: deliver a letter, show the data he sent, set his
 * title, and ban him from features. Each handler checks its own input first and then goes through
 * ForPlayer, which finds the player and does the work in one turn. An unknown player is answered
 * with 404, while unusable input or a missing record gives 400 with a plain text explanation.
 */
using Microsoft.AspNetCore.Routing;

namespace Vantorix.Server;

// Endpoints with which the owner sends mail to a player, gives him a title or bans him.
static partial class OwnerEndpoints
{
    /// <summary>
    /// One hundred years of 365 days. It is both the highest number accepted and the length of a
    /// ban sent without days.
    /// </summary>
    const int DaysForEver = 36_500;

    /// <summary>
    /// Sends the message as plain text, whereas Results.BadRequest would write it as a JSON string
    /// in quotes.
    /// </summary>
    static IResult BadRequest(string message) => Results.Text(message, statusCode: StatusCodes.Status400BadRequest);

    static void OpenPlayers(RouteGroupBuilder owner, IServiceProvider services, TurnQueue turns)
    {
        Store store = services.GetRequiredService<Store>();
        PostOffice post = services.GetRequiredService<PostOffice>();
        Bans bans = services.GetRequiredService<Bans>();
        ServerClock clock = services.GetRequiredService<ServerClock>();
        PlayerCards cards = services.GetRequiredService<PlayerCards>();

        // The pattern "is var player" only names the result and checks nothing; whether the player
        // exists is decided by his Credentials record. Lookup and work share one turn, so the
        // player cannot be changed by another turn in between. The work must therefore be short
        // and synchronous.
        Task<IResult> ForPlayer(string id, Func<string, IResult> work) =>
            turns.Run(() =>
                PlayerIds.Find(store, id) is var player && store.Find<Credentials>(player) != null
                    ? work(player)
                    : Results.Text($"There is no player with the id {id}.\n", statusCode: StatusCodes.Status404NotFound)
            );

        owner.MapPost(
            Doors.Letter,
            async (HttpContext context, string id) =>
            {
                using StreamReader body = new(context.Request.Body);
                string text = await body.ReadToEndAsync().ConfigureAwait(false);
                try
                {
                    // The callback throws the error it is given, so reading ends at the first one
                    // and the catch below reports its line. This happens before the player is
                    // looked up, so a faulty letter gets 400 even if the id is unknown.
                    OperatorLetter letter = SettingsReader.Read<OperatorLetter>(text, static error => throw error);
                    return await ForPlayer(
                            id,
                            player =>
                            {
                                post.Deliver(player, letter.ToInbox());
                                return Results.Text("Delivered.\n");
                            }
                        )
                        .ConfigureAwait(false);
                }
                catch (SettingsError error)
                {
                    return BadRequest($"Line {error.Line}: {error.Message}\n");
                }
            }
        );
        owner.MapGet(
            Doors.Handed,
            (string id) =>
                ForPlayer(
                    id,
                    player =>
                        store.Find<HandedData>(player) is { } handed
                            ? Results.Text(handed.data + "\n")
                            : BadRequest("This player has not sent any data.\n")
                )
        );
        owner.MapPost(
            Doors.Title,
            async (HttpContext context, string id) =>
            {
                using StreamReader body = new(context.Request.Body);
                // The whole body is the title and is passed on unchanged. It is read before the
                // turn begins, so a slow sender does not occupy the turn.
                string title = await body.ReadToEndAsync().ConfigureAwait(false);
                return await ForPlayer(
                        id,
                        player =>
                            cards.SetTitle(player, title)
                                ? Results.Text("The title on the player card is changed.\n")
                                : BadRequest("This player has no player card yet.\n")
                    )
                    .ConfigureAwait(false);
            }
        );
        owner.MapPost(
            Doors.Close,
            (string id, string? to, int? days) =>
            {
                // Enum.TryParse would also accept numbers.
                string names = to is null or "" ? nameof(BFlag.none) : to;
                // Several names may be given, separated by commas, and their case must match. "1"
                // would parse, but is refused for its digit. A missing or empty value has become
                // none above, which lifts the ban.
                bool isValid = Enum.TryParse(names, out BFlag features) && !names.Any(char.IsDigit);
                // Missing days pass this check, while 0 and 36,501 are refused.
                if (!isValid || days is < 1 or > DaysForEver)
                {
                    string allNames = string.Join(", ", Enum.GetNames<BFlag>());
                    return Task.FromResult(
                        BadRequest(
                            $"to= needs one or more of {allNames}; days= needs a number from 1 to {DaysForEver}.\n"
                        )
                    );
                }
                return ForPlayer(
                    id,
                    player =>
                    {
                        // The end is counted from the server's clock, which the owner can move,
                        // and not from the system time. With days=7 the ban ends seven days after
                        // the clock's present time.
                        bans.Set(player, features, clock.UtcNow.AddDays(days ?? DaysForEver));
                        return Results.Text(
                            features == BFlag.none
                                ? "This player is not banned from anything.\n"
                                : $"This player is banned from: {features}.\n"
                        );
                    }
                );
            }
        );
    }
}
