/*
 * Defines the home ways to the hangar and the talents. Opening the hangar hands over its targets
 * through static fields of ItemManager, and the news counts are worked out at each call.
 */
namespace Vantorix.Game;

public static partial class HomeWays
{
    /// <summary>
    /// News adds the steps ahead of the shown ship to the number of true conditions. Below level
    /// 45, the &amp;&amp; stops before HextechWorkshop.HasNews is read.
    /// </summary>
    public static readonly HomeWay Hangar = new("home_hangar", "icons/hangar", HomePlace.Bottom, 10)
    {
        Introduced = 2,
        Scene = "Upgrade",
        Open = static () =>
        {
            (ItemManager.shipNotiRequire, ItemManager.droneNotiRequire) = Hangar!.Calls ? CheckNotiUpgrade.Wanted : (0, 0);
            ItemManager.clickUpgradeHome = 1;
        },
        News = static () => UpgradeWP.StepsAhead(FavouriteShip.Shown.Ship) + new[]
        {
            StoneGuide.Fusion.Ship > 0, CheckNotiUpgrade.EvolvingShip > 0, CheckNotiUpgrade.NewShip > 0, CheckNotiUpgrade.NewDrone > 0,
            Skins.WorthALook(FavouriteShip.Shown.Ship), ExpertButton.Calls(FavouriteShip.Shown.Ship), CheckNotiUpgrade.RaisableDrone > 0, Level >= 45 && HextechWorkshop.HasNews,
        }.Count(static calls => calls),
    };

    public static readonly HomeWay Talents = new("home_talents", "icons/talent", HomePlace.Bottom, 40)
    {
        Level = 9,
        Scene = "Card",
        News = static () => new[] { TalentManager.CanRaise, UITalentPowerUp.CanBuy, TechManager.HasNews }.Count(static calls => calls),
    };
}
