namespace Vantorix.Game;

public static partial class HomeWays
{
    public static readonly HomeWay Hangar = new("home_hangar", "icons/hangar", HomePlace.Bottom, 10)
    {
        Introduced = 2,
        Scene = "Upgrade",
        Open = static () =>
        {
            if (!Hangar!.Calls)
                (ItemManager.shipNotiRequire, ItemManager.droneNotiRequire) = (0, 0);
            ItemManager.clickUpgradeHome = Math.Max(1, ItemManager.clickUpgradeHome);
        },
        News = static () => UpgradeWP.StepsAhead(FavouriteShip.Shown.Ship) + (StoneGuide.Fusion.Ship > 0 ? 1 : 0) + (Level >= 45 && HextechWorkshop.HasNews ? 1 : 0),
    };

    public static readonly HomeWay Talents = new("home_talents", "icons/talent", HomePlace.Bottom, 40)
    {
        Level = 9,
        Scene = "Card",
        HasNews = static () => TechManager.HasNews,
    };
}
