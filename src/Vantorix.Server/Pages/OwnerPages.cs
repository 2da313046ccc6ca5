/*
 * Registers the HTTP routes of the owner's pages on the app: one POST that logs a browser in, and
 * one GET for each row of the page table. A GET checks the key or the login, has the page's tables
 * built within a turn of the queue, and renders them after that turn. The page objects are created
 * once and shared by all requests, and the same array supplies the navigation links.
 */
namespace Vantorix.Server;

/// <summary>
/// Pages that the owner reads in a browser, or as plain text with the owner's key. To add a page, add a row to the
/// table below.
/// </summary>
static class OwnerPages
{
    public static void Open(WebApplication app)
    {
        // Throws if the service is not registered, so a missing one shows up when Open runs and
        // not at the first request.
        T Get<T>()
            where T : notnull => app.Services.GetRequiredService<T>();
        Store store = Get<Store>();
        PlayerCards cards = Get<PlayerCards>();
        GameStatistics statistics = Get<GameStatistics>();
        // The order here is the order of the links. A SearchParameter must equal the name that the
        // page's own code asks for, such as "name" in PlayersPage, or the input field has no
        // effect.
        OwnerPage[] pages =
        [
            new(ServerEndpoints.DaysPage, "Days", new DaysPage(statistics, Get<ServerClock>()).Read),
            new(ServerEndpoints.LevelsPage, "Levels", new LevelsPage(statistics).Read),
            new(ServerEndpoints.FeedbackPage, "Words", new FeedbackPage(store, cards).Read),
            new(ServerEndpoints.ComplaintsPage, "Reports", new ReportsPage(store, cards).Read),
            new(
                ServerEndpoints.Players,
                "Players",
                new PlayersPage(store, cards, Get<ClanRegistry>(), Get<Bans>()).Read,
                SearchParameter: "name",
                Hint: "Part of a name"
            ),
            new(
                ServerEndpoints.LogPage,
                "One player",
                new LogPage(store, cards, Get<EffectiveSettings>()).Read,
                SearchParameter: "id",
                Hint: "Player id, from the page Players"
            ),
        ];
        OwnerKey ownerKey = Get<OwnerKey>();
        PagesKey pagesKey = Get<PagesKey>();
        TurnQueue turns = Get<TurnQueue>();
        // No key is checked before this handler, because this request is the one that brings it.
        app.MapPost(
            ServerEndpoints.OwnerPages,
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
                    // Refusal is the default, and a refused request never takes a turn in the
                    // queue.
                    IResult result = PagesKey.Refuse();
                    if (ownerKey.IsIn(request) || pagesKey.IsLoggedIn(request))
                    {
                        // ToArray must stay inside the turn. Pages may return lazy sequences,
                        // which would otherwise read the store only while Show renders them.
                        PageTable[] sheets = await turns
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
