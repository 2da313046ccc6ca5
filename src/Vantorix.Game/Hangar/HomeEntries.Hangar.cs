namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry Hangar = new("home_hangar", "icons/hangar", HomePlace.Bottom, 10)
    {
        AnnounceLevel = 2,
        Scene = "Upgrade",
        OpenAction = static () =>
        {
            (PlayerState.RedDotShip, PlayerState.RedDotDrone) = Hangar!.HasRedDot ? HangarRedDot.RedDotTarget : (0, 0);
            PlayerState.HangarTargetState = 1;
        },
        NewsCount = static () =>
            ShipUpgradeCard.CountAffordableUpgrades(FavouriteShip.Shown.Ship)
            + new[]
            {
                StoneGuide.SuggestedFusion.Ship > 0,
                HangarRedDot.EvolvableShip > 0,
                HangarRedDot.NewShip > 0,
                HangarRedDot.NewDrone > 0,
                Skins.HasRedDot(FavouriteShip.Shown.Ship),
                ExpertButton.CanAffordNextRank(FavouriteShip.Shown.Ship),
                HangarRedDot.UpgradableDrone > 0,
                NextCampaignLevel >= 45 && GoldenShipWorkshop.HasNews,
            }.Count(static hasNews => hasNews),
    };

    public static readonly HomeEntry Talents = new("home_talents", "icons/talent", HomePlace.Bottom, 40)
    {
        UnlockLevel = 9,
        Scene = "Card",
        NewsCount = static () =>
            new[] { TalentScreen.CanUpgrade, PowerUpTalentPopup.CanBuy, TechProgress.HasNews }.Count(static hasNews =>
                hasNews
            ),
    };
}
