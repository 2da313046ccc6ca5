namespace Vantorix.Server;

/// <summary>
/// Pages that the owner reads in a browser, or as plain text with the owner's key. To add a page, add a row to the
/// table below.
/// </summary>
static class OwnerPages
{
    public static void Open(WebApplication app)
    {
        T Get<T>()
            where T : notnull => app.Services.GetRequiredService<T>();
        Store store = Get<Store>();
        PlayerCards cards = Get<PlayerCards>();
        GameStatistics book = Get<GameStatistics>();
        OwnerPage[] all =
        [
            new(Doors.Days, "Days", new DaysPage(book, Get<ServerClock>()).Read),
            new(Doors.Levels, "Levels", new LevelsPage(book).Read),
            new(Doors.Words, "Words", new FeedbackPage(store, cards).Read),
            new(Doors.Complaints, "Reports", new ReportsPage(store, cards).Read),
            new(
                Doors.Players,
                "Players",
                new PlayersPage(store, cards, Get<ClanBook>(), Get<Bans>()).Read,
                Asks: "name",
                Hint: "Part of a name"
            ),
            new(
                Doors.Log,
                "One player",
                new LogPage(store, cards, Get<EffectiveSettings>()).Read,
                Asks: "id",
                Hint: "Player id, from the page Players"
            ),
        ];
        OwnerKey owner = Get<OwnerKey>();
        PagesKey browser = Get<PagesKey>();
        TurnQueue turns = Get<TurnQueue>();
        app.MapPost(
            Doors.Pages,
            async context =>
                await (await browser.LogIn(context).ConfigureAwait(false)).ExecuteAsync(context).ConfigureAwait(false)
        );
        foreach (OwnerPage page in all)
        {
            app.MapGet(
                page.Path,
                async context =>
                {
                    HttpRequest asked = context.Request;
                    IResult answer =
                        owner.IsIn(asked) || browser.IsIn(asked)
                            ? page.Show(
                                asked,
                                await turns
                                    .Run(() => page.Sheets(word => asked.Query[word].ToString()).ToArray())
                                    .ConfigureAwait(false),
                                all
                            )
                            : PagesKey.Refuse();
                    await answer.ExecuteAsync(context).ConfigureAwait(false);
                }
            );
        }
    }
}
