namespace Vantorix.Game;

/// <summary>
/// News in the hangar: ships and drones that the player can buy or improve now. A red dot appears for them, and the
/// hangar opens there.
/// </summary>
public static class HangarNews
{
    /// <summary>The campaign level from which each ship is announced as new.</summary>
    [ByShip]
    static readonly ShipTable<int> ShipAnnouncementLevels = [0, 0, 0, 9, 17, 25, 33, 40, 50, 60, 60, 60, 60, 60];

    const int DroneAnnouncementLevel = 16;

    static IEnumerable<int> AllShips => Enumerable.Range(1, GameNumbers.ShipCount);
    static IEnumerable<int> AllDrones => Enumerable.Range(1, GameNumbers.DroneCount);

    /// <summary>Whether there is any news, important or not.</summary>
    public static bool HasAny => AllShips.Any(HasShipNews) || AllDrones.Any(Drones.HasRedDot);

    /// <summary>The first ship that can evolve, or 0.</summary>
    public static int EvolvableShip => AllShips.FirstOrDefault(Ships.CanEvolve);

    /// <summary>The first ship to announce as new, or 0.</summary>
    public static int NewShip => AllShips.FirstOrDefault(ShouldAnnounceShip);

    /// <summary>The first drone to announce as new, or 0.</summary>
    public static int NewDrone => AllDrones.FirstOrDefault(ShouldAnnounceDrone);

    /// <summary>The best of the player's drones that can be upgraded, or 0.</summary>
    public static int UpgradableDrone => AllDrones.LastOrDefault(Drones.CanUpgrade);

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
                ownShip = HangarScreen.GetBestOwnedShip();
            return AllShips.Prepend(ownShip).FirstOrDefault(static ship => ShipUpgrades.CanUpgrade(ship), ownShip);
        }
    }

    /// <summary>
    /// The most important ship or drone, which the red dot on the home screen leads to. The other number is 0. Both are
    /// 0 if nothing is important enough, even if <see cref="HasAny"/> is true.
    /// </summary>
    public static (int Ship, int Drone) Target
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
                (ShipUpgrades.CountAffordableUpgrades(ownShip) > 0 ? ownShip : 0, 0),
                (StoneGuide.SuggestedFusion.Ship, 0),
                (EvolvableShip, 0),
                (canImproveOwnShip ? ownShip : 0, 0),
                (0, UpgradableDrone),
            ];
            return Array.Find(candidates, static candidate => candidate != default);
        }
    }

    /// <summary>
    /// The ship or drone at which the hangar opens after a battle: <see cref="Target"/>, or else the first one with any
    /// news. The player's own ship takes precedence over the other ships.
    /// </summary>
    public static (int Ship, int Drone) TargetAfterBattle
    {
        get
        {
            if (Target != default)
                return Target;
            int ship = AllShips.Prepend(FavouriteShip.Shown.Ship).FirstOrDefault(HasShipNews);
            return (ship, ship == 0 ? AllDrones.FirstOrDefault(Drones.HasRedDot) : 0);
        }
    }

    /// <summary>Whether there is any news about the ship, important or not.</summary>
    public static bool HasShipNews(int ship) =>
        Ships.CanEvolve(ship)
        || ShipUpgrades.CanUpgrade(ship)
        || StoneGuide.SuggestedFusion.Ship == ship
        || ShouldAnnounceShip(ship)
        || Skins.HasRedDot(ship);

    /// <summary>Whether to announce the ship as new: the player can buy it now, but has not looked at it yet.</summary>
    static bool ShouldAnnounceShip(int ship) =>
        !Ships.IsOwned(ship)
        && !PlayerHangar.IsNewShipSeen(ship)
        && ProtectedData.Get(SaveKeys.CampaignLevel, 1) >= ShipAnnouncementLevels[ship]
        && Ships.GetRequiredShips(ship).All(needed => Ships.IsReadyFor(ship, needed))
        && Purchase.CanAfford(ShipPrices.GetShipPrice(ship));

    /// <inheritdoc cref="ShouldAnnounceShip"/>
    static bool ShouldAnnounceDrone(int drone) =>
        !Drones.IsOwned(drone)
        && !PlayerHangar.IsNewDroneSeen(drone)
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
