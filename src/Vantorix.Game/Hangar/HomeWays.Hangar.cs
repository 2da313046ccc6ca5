namespace Vantorix.Game;

public static partial class HomeWays
{
    public static readonly HomeWay Hangar = new("home_hangar", "icons/hangar", HomePlace.Bottom, 10)
    {
        Introduced = 2,
        Scene = "Upgrade",
        Open = static () =>
        {
            // It opens on the ship for which its dot calls.
            int own = FavouriteShip.Shown.Ship;
            ItemManager.shipNotiRequire = !Hangar!.Calls ? 0 : UpgradeWP.StepsAhead(own) > 0 ? own : StoneGuide.Fusion.Ship;
            (ItemManager.droneNotiRequire, ItemManager.clickUpgradeHome) = (0, 1);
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
