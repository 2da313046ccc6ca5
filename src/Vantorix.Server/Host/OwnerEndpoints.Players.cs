using Microsoft.AspNetCore.Routing;

namespace Vantorix.Server;

// Endpoints with which the owner sends mail to a player, gives him a title or bans him.
static partial class OwnerEndpoints
{
    const int DaysForEver = 36_500;

    static IResult BadRequest(string why) => Results.Text(why, statusCode: StatusCodes.Status400BadRequest);

    static void OpenPlayers(RouteGroupBuilder owner, IServiceProvider services, TurnQueue turns)
    {
        Store store = services.GetRequiredService<Store>();
        PostOffice post = services.GetRequiredService<PostOffice>();
        Bans bans = services.GetRequiredService<Bans>();
        ServerClock clock = services.GetRequiredService<ServerClock>();
        PlayerCards cards = services.GetRequiredService<PlayerCards>();

        Task<IResult> For(string id, Func<string, IResult> work) =>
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
                    OperatorLetter letter = SettingsReader.Read<OperatorLetter>(text, static slip => throw slip);
                    return await For(
                            id,
                            player =>
                            {
                                post.Deliver(player, letter.ToInbox());
                                return Results.Text("Delivered.\n");
                            }
                        )
                        .ConfigureAwait(false);
                }
                catch (SettingsError slip)
                {
                    return BadRequest($"Line {slip.Line}: {slip.Message}\n");
                }
            }
        );
        owner.MapGet(
            Doors.Handed,
            (string id) =>
                For(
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
                string title = await body.ReadToEndAsync().ConfigureAwait(false);
                return await For(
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
                if (
                    !Enum.TryParse(to is null or "" ? nameof(BFlag.none) : to, out BFlag from)
                    || to?.Any(char.IsDigit) == true
                    || days is < 1 or > DaysForEver
                )
                    return Task.FromResult(
                        BadRequest(
                            $"to= needs one or more of {string.Join(", ", Enum.GetNames<BFlag>())}; days= needs a number from 1 to {DaysForEver}.\n"
                        )
                    );
                return For(
                    id,
                    player =>
                    {
                        bans.Set(player, from, clock.UtcNow.AddDays(days ?? DaysForEver));
                        return Results.Text(
                            from == BFlag.none
                                ? "This player is not banned from anything.\n"
                                : $"This player is banned from: {from}.\n"
                        );
                    }
                );
            }
        );
    }
}
