namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry Hangar = new("home_hangar", "icons/hangar", HomePlace.Bottom, 10)
    {
        AnnounceLevel = 2,
        Scene = "Upgrade",
        Open = static () =>
        {
            (ItemManager.shipNotiRequire, ItemManager.droneNotiRequire) = Hangar!.HasRedDot
                ? CheckNotiUpgrade.RedDotTarget
                : (0, 0);
            ItemManager.clickUpgradeHome = 1;
        },
        NewsCount = static () =>
            UpgradeWP.CountAffordableUpgrades(FavouriteShip.Shown.Ship)
            + new[]
            {
                StoneGuide.Fusion.Ship > 0,
                CheckNotiUpgrade.EvolvableShip > 0,
                CheckNotiUpgrade.NewShip > 0,
                CheckNotiUpgrade.NewDrone > 0,
                Skins.HasRedDot(FavouriteShip.Shown.Ship),
                ExpertButton.HasNews(FavouriteShip.Shown.Ship),
                CheckNotiUpgrade.UpgradableDrone > 0,
                Level >= 45 && HextechWorkshop.HasNews,
            }.Count(static hasNews => hasNews),
    };

    public static readonly HomeEntry Talents = new("home_talents", "icons/talent", HomePlace.Bottom, 40)
    {
        Level = 9,
        Scene = "Card",
        NewsCount = static () =>
            new[] { TalentManager.CanUpgrade, UITalentPowerUp.CanBuy, TechManager.HasNews }.Count(static hasNews =>
                hasNews
            ),
    };
}
