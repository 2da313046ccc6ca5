/*
 * Defines the home screen entries for the hangar and the talents. Their counts are delegates,
 * evaluated anew at each call, so they follow the game's current state rather than the state at
 * start-up.
 */
namespace Vantorix.Game;

public static partial class HomeEntries
{
    const int GoldenShipUnlockLevel = 45;

    /// <summary>
    /// The delegates can refer to Hangar itself because they run only after this initializer has
    /// assigned the field. Without a red dot, the target is ship 0 and drone 0.
    /// </summary>
    public static readonly HomeEntry Hangar = new("home_hangar", "icons/hangar", HomePlace.Bottom, 10)
    {
        AnnounceLevel = 2,
        Scene = "Hangar",
        OpenAction = static () =>
        {
            (int ship, int drone) = Hangar!.HasRedDot ? HangarNews.Target : (0, 0);
            NextScreen.RedDotShip = ship;
            NextScreen.RedDotDrone = drone;
            NextScreen.ShouldOpenHangarAtRedDot = true;
        },
        NewsCount = static () =>
            ShipUpgrades.CountAffordableUpgrades(FavouriteShip.Shown.Ship)
            + CountTrue(
                StoneGuide.SuggestedFusion.Ship > 0,
                HangarNews.EvolvableShip > 0,
                HangarNews.NewShip > 0,
                HangarNews.NewDrone > 0,
                Skins.HasRedDot(FavouriteShip.Shown.Ship),
                ExpertButton.CanAffordNextRank(FavouriteShip.Shown.Ship),
                HangarNews.UpgradableDrone > 0,
                HighestOpenLevel >= GoldenShipUnlockLevel && GoldenShipWorkshop.HasNews
            ),
    };

    public static readonly HomeEntry Talents = new("home_talents", "icons/talent", HomePlace.Bottom, 40)
    {
        UnlockLevel = 9,
        Scene = "Talent",
        NewsCount = static () => CountTrue(TalentScreen.CanUpgrade, PowerUpTalentPopup.CanBuy, TechProgress.HasNews),
    };

    /// <summary>
    /// Each true condition adds 1, so two affordable upgrades and three true conditions give a
    /// count of 5.
    /// </summary>
    static int CountTrue(params bool[] conditions) => conditions.Count(static isTrue => isTrue);
}
