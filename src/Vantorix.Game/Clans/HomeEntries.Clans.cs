namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry Clan = new("home_clan", "icons/clan", HomePlace.Bottom, 50)
    {
        Level = 21,
        Scene = "ClanHome",
        IsNeeded = static () => GAMESTATE.isClan,
        NewsCount = static () =>
            (ClanMatches.HasNews ? 1 : 0)
            + (ClanHomeManager.News is { } news ? news.own + news.members + news.help + news.boss : 0),
    };
}
