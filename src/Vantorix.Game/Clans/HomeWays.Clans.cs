namespace Vantorix.Game;

public static partial class HomeWays
{
    public static readonly HomeWay Clan = new("home_clan", "icons/clan", HomePlace.Bottom, 50) { Level = 21, Scene = "ClanHome", IsWanted = static () => GAMESTATE.isClan, HasNews = static () => DataStorage.isClanTalkUnread };
}
