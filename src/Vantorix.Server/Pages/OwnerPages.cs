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
        GameStatistics statistics = Get<GameStatistics>();
        OwnerPage[] pages =
        [
            new(Doors.Days, "Days", new DaysPage(statistics, Get<ServerClock>()).Read),
            new(Doors.Levels, "Levels", new LevelsPage(statistics).Read),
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
        OwnerKey ownerKey = Get<OwnerKey>();
        PagesKey pagesKey = Get<PagesKey>();
        TurnQueue turns = Get<TurnQueue>();
        app.MapPost(
            Doors.Pages,
            async context =>
            {
                IResult result = await pagesKey.LogIn(context).ConfigureAwait(false);
                await result.ExecuteAsync(context).ConfigureAwait(false);
            }
        );
        foreach (OwnerPage page in pages)
        {
            app.MapGet(
                page.Path,
                async context =>
                {
                    HttpRequest request = context.Request;
                    IResult result = PagesKey.Refuse();
                    if (ownerKey.IsIn(request) || pagesKey.IsLoggedIn(request))
                    {
                        Sheet[] sheets = await turns
                            .Run(() => page.Sheets(parameter => request.Query[parameter].ToString()).ToArray())
                            .ConfigureAwait(false);
                        result = page.Show(request, sheets, pages);
                    }
                    await result.ExecuteAsync(context).ConfigureAwait(false);
                }
            );
        }
    }
}
