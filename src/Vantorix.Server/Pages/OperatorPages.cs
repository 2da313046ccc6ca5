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
        PagesLogin pagesKey = app.Services.GetRequiredService<PagesLogin>();
        TurnQueue turns = app.Services.GetRequiredService<TurnQueue>();
        app.MapPost(
            ServerEndpoints.OperatorPages,
            async context =>
            {
                IResult result = await pagesKey.LogIn(context).ConfigureAwait(false);
                await result.ExecuteAsync(context).ConfigureAwait(false);
            }
        );

        async Task Show(HttpContext context, OperatorPage page)
        {
            HttpRequest request = context.Request;
            // A browser has logged in with the page in the server's folder. Other programs send the operator's key.
            bool isOperator = operatorKey.IsIn(request) || pagesKey.IsLoggedIn(request);
            IResult result = isOperator ? await CreateResult(request, page).ConfigureAwait(false) : PagesLogin.Refuse();
            await result.ExecuteAsync(context).ConfigureAwait(false);
        }

        async Task<IResult> CreateResult(HttpRequest request, OperatorPage page)
        {
            string GetParameter(string name) => request.Query[name].ToString();
            // The tables are built in a turn, because they read the store.
            PageTable[] tables = await turns.Run(() => page.CreateTables(GetParameter).ToArray()).ConfigureAwait(false);
            return page.Render(request, tables, pages);
        }

        foreach (OperatorPage page in pages)
            app.MapGet(page.Path, context => Show(context, page));
    }

    /// <summary>
    /// Creates all pages, with the titles that the operator reads. "Words" are players' messages to the developers, and
    /// "Reports" are complaints about other players.
    /// </summary>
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
            new(ServerEndpoints.AbuseReportsPage, "Reports", new AbuseReportsPage(store, cards).CreateTables),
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
