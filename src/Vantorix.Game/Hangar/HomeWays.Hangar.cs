namespace Vantorix.Game;

public static partial class HomeWays
{
    public static readonly HomeWay Hangar = new("home_hangar", "icons/hangar", HomePlace.Bottom, 10)
    {
        Introduced = 2,
        Scene = "Upgrade",
        Open = static () =>
        {
            // It opens on what its dot calls for, the player's own ship before all else.
            int own = FavouriteShip.Shown.Ship;
            bool calls = Hangar!.Calls;
            int ship = !calls ? 0 : UpgradeWP.StepsAhead(own) > 0 ? own : StoneGuide.Fusion.Ship is > 0 and var helped ? helped : CheckNotiUpgrade.RareShip;
            (ItemManager.shipNotiRequire, ItemManager.droneNotiRequire) = (ship, calls && ship == 0 ? CheckNotiUpgrade.NewDrone : 0);
            ItemManager.clickUpgradeHome = 1;
        },
        News = static () => UpgradeWP.StepsAhead(FavouriteShip.Shown.Ship)
            + new[] { StoneGuide.Fusion.Ship > 0, CheckNotiUpgrade.RareShip > 0, CheckNotiUpgrade.NewDrone > 0, Level >= 45 && HextechWorkshop.HasNews }.Count(static calls => calls),
    };

    public static readonly HomeWay Talents = new("home_talents", "icons/talent", HomePlace.Bottom, 40)
    {
        Level = 9,
        Scene = "Card",
        HasNews = static () => TechManager.HasNews,
    };
}
