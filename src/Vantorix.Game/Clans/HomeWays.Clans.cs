/*
 * Declares the entry for the ClanHome scene; while ClanHomeManager.News is null, its news count
 * covers clan matches alone.
 */
namespace Vantorix.Game;

public static partial class HomeWays
{
    public static readonly HomeWay Clan = new("home_clan", "icons/clan", HomePlace.Bottom, 50)
    {
        Level = 21,
        Scene = "ClanHome",
        IsWanted = static () => GAMESTATE.isClan,
        News = static () => (ClanMatches.HasNews ? 1 : 0) + (ClanHomeManager.News is { } news ? news.own + news.members + news.help + news.boss : 0),
    };
}
