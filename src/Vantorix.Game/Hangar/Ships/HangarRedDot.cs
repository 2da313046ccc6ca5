namespace Vantorix.Game;

/// <summary>
/// The red dot on buttons that lead to the hangar. It appears while something there can be bought or upgraded, and the
/// hangar then opens at that ship or drone.
/// </summary>
public partial class HangarRedDot : Component
{
    /// <summary>The campaign level from which each ship is announced as new.</summary>
    [ByShip]
    static readonly int[] ShipAnnouncementLevels = [0, 0, 0, 9, 17, 25, 33, 40, 50, 60, 60, 60, 60, 60];

    const int DroneAnnouncementLevel = 16;

    public GameObject RedDot = null!;

    protected override void Start() => Show();

    public void Show() => RedDot.SetActive(HomeEntries.Hangar.HasRedDot);

    /// <summary>
    /// Returns the number of ships and drones worth a look, plus the affordable upgrades of the player's own ship. Also
    /// sets where the hangar opens: at the target of the red dot, or else at one of these ships and drones.
    /// </summary>
    public static int CountNewsAndChooseTarget()
    {
        int ownShip = FavouriteShip.Shown.Ship;
        int[] ships = [.. Enumerable.Range(1, GameNumbers.ShipCount).Where(HasRedDot)];
        int[] drones = [.. Enumerable.Range(1, GameNumbers.DroneCount).Where(Drones.HasRedDot)];
        (int ship, int drone) = RedDotTarget;
        if (ship == 0 && drone == 0)
        {
            ship = ships.Contains(ownShip) ? ownShip : ships.FirstOrDefault();
            drone = ship == 0 ? drones.FirstOrDefault() : 0;
        }
        NextScreen.RedDotShip = ship;
        NextScreen.RedDotDrone = drone;
        return ships.Length + drones.Length + ShipUpgradeCard.CountAffordableUpgrades(ownShip);
    }

    /// <summary>The first ship that can evolve, or 0.</summary>
    public static int EvolvableShip => Enumerable.Range(1, GameNumbers.ShipCount).FirstOrDefault(Ships.CanEvolve);

    /// <summary>The first ship to announce as new, or 0.</summary>
    public static int NewShip => Enumerable.Range(1, GameNumbers.ShipCount).FirstOrDefault(ShouldAnnounceShip);

    /// <summary>The first drone to announce as new, or 0.</summary>
    public static int NewDrone => Enumerable.Range(1, GameNumbers.DroneCount).FirstOrDefault(ShouldAnnounceDrone);

    /// <summary>The best of the player's drones that can be upgraded, or 0.</summary>
    public static int UpgradableDrone => Enumerable.Range(1, GameNumbers.DroneCount).LastOrDefault(Drones.CanUpgrade);

    /// <summary>
    /// The player's own ship if it can be upgraded, otherwise the first one that can. If none can, it is the player's
    /// own ship again, whose page shows what is missing.
    /// </summary>
    public static int ShipToUpgrade
    {
        get
        {
            int ownShip = FavouriteShip.Shown.Ship;
            if (!Ships.IsOwned(ownShip))
                ownShip = HangarScreen.BestOwnedShip();
            return Enumerable
                .Range(1, GameNumbers.ShipCount)
                .Prepend(ownShip)
                .FirstOrDefault(static ship => ShipUpgradeCard.CanUpgrade(ship), ownShip);
        }
    }

    /// <summary>
    /// The ship or the drone that the red dot leads to. The other number is 0, and both are if there is no news.
    /// </summary>
    public static (int Ship, int Drone) RedDotTarget
    {
        get
        {
            int ownShip = FavouriteShip.Shown.Ship;
            bool canImproveOwnShip = Skins.HasRedDot(ownShip) || ExpertButton.CanAffordNextRank(ownShip);
            // By priority. New ones come first, because they are announced only once.
            (int Ship, int Drone)[] candidates =
            [
                (NewShip, 0),
                (0, NewDrone),
                (ShipUpgradeCard.CountAffordableUpgrades(ownShip) > 0 ? ownShip : 0, 0),
                (StoneGuide.SuggestedFusion.Ship, 0),
                (EvolvableShip, 0),
                (canImproveOwnShip ? ownShip : 0, 0),
                (0, UpgradableDrone),
            ];
            return Array.Find(candidates, static candidate => candidate != default);
        }
    }

    public static bool HasRedDot(int ship) =>
        Ships.CanEvolve(ship)
        || ShipUpgradeCard.CanUpgrade(ship)
        || StoneGuide.SuggestedFusion.Ship == ship
        || ShouldAnnounceShip(ship)
        || Skins.HasRedDot(ship);

    /// <summary>Whether to announce the ship as new: the player can buy it now, but has not looked at it yet.</summary>
    static bool ShouldAnnounceShip(int ship) =>
        !Ships.IsOwned(ship)
        && PlayerHangar.GetNewShipSeen(ship) == 0
        && ProtectedData.Get(SaveKeys.CampaignLevel, 1) >= ShipAnnouncementLevels[ship - 1]
        && Ships.RequiredShips(ship).All(needed => Ships.IsReadyFor(ship, needed))
        && Purchase.CanAfford(ShipPrices.Ship(ship));

    /// <inheritdoc cref="ShouldAnnounceShip"/>
    static bool ShouldAnnounceDrone(int drone) =>
        !Drones.IsOwned(drone)
        && PlayerHangar.GetNewDroneSeen(drone) == 0
        && ProtectedData.Get(SaveKeys.CampaignLevel, 1) >= DroneAnnouncementLevel
        && Drones.HasRedDot(drone);

    /// <summary>
    /// Ends the announcement of the ship, because the player has seen it. A ship that cannot be bought yet is still
    /// announced later.
    /// </summary>
    public static void MarkShipSeen(int ship)
    {
        if (ShouldAnnounceShip(ship))
            PlayerHangar.SetNewShipSeen(ship);
    }

    /// <inheritdoc cref="MarkShipSeen"/>
    public static void MarkDroneSeen(int drone)
    {
        if (ShouldAnnounceDrone(drone))
            PlayerHangar.SetNewDroneSeen(drone);
    }
}
