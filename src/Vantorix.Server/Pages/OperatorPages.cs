namespace Vantorix.Server;

/// <summary>
/// Pages that the operator reads in a browser, or as plain text with the operator's key. To add a page, add a row to
/// the table below.
/// </summary>
static class OperatorPages
{
    public static void Map(WebApplication app)
    {
        OperatorPage[] pages = CreatePages(app.Services);
        OperatorKey operatorKey = app.Services.GetRequiredService<OperatorKey>();
        PagesKey pagesKey = app.Services.GetRequiredService<PagesKey>();
        TurnQueue turns = app.Services.GetRequiredService<TurnQueue>();
        app.MapPost(
            ServerEndpoints.OperatorPages,
            async context =>
            {
                IResult result = await pagesKey.LogIn(context).ConfigureAwait(false);
                await result.ExecuteAsync(context).ConfigureAwait(false);
            }
        );
        foreach (OperatorPage page in pages)
        {
            app.MapGet(
                page.Path,
                async context =>
                {
                    HttpRequest request = context.Request;
                    string GetParameter(string name) => request.Query[name].ToString();
                    IResult result = PagesKey.Refuse();
                    if (operatorKey.IsIn(request) || pagesKey.IsLoggedIn(request))
                    {
                        PageTable[] tables = await turns
                            .Run(() => page.CreateTables(GetParameter).ToArray())
                            .ConfigureAwait(false);
                        result = page.Render(request, tables, pages);
                    }
                    await result.ExecuteAsync(context).ConfigureAwait(false);
                }
            );
        }
    }

    static OperatorPage[] CreatePages(IServiceProvider services)
    {
        T Get<T>()
            where T : notnull => services.GetRequiredService<T>();
        Store store = Get<Store>();
        PlayerCards cards = Get<PlayerCards>();
        GameStatistics statistics = Get<GameStatistics>();
        return
        [
            new(ServerEndpoints.DaysPage, "Days", new DaysPage(statistics, Get<ServerClock>()).CreateTables),
            new(ServerEndpoints.LevelsPage, "Levels", new LevelsPage(statistics).CreateTables),
            new(ServerEndpoints.FeedbackPage, "Words", new FeedbackPage(store, cards).CreateTables),
            new(ServerEndpoints.ComplaintsPage, "Reports", new ComplaintsPage(store, cards).CreateTables),
            new(
                ServerEndpoints.Players,
                "Players",
                new PlayersPage(store, cards, Get<ClanRegistry>(), Get<Bans>()).CreateTables,
                SearchParameter: "name",
                Hint: "Part of a name"
            ),
            new(
                ServerEndpoints.LogPage,
                "One player",
                new LogPage(store, cards, Get<EffectiveSettings>()).CreateTables,
                SearchParameter: "id",
                Hint: "Player id, from the page Players"
            ),
        ];
    }
}
