namespace Vantorix.Game;

/// <summary>
/// The red dot on buttons that lead to the hangar, shown while something there can be bought or upgraded. The hangar
/// then opens at that ship or drone.
/// </summary>
public partial class HangarRedDot : Component
{
    /// <summary>The campaign levels from which new ships are announced, from ship 1.</summary>
    [ByShip]
    static readonly int[] ShipAnnouncementLevels = [0, 0, 0, 9, 17, 25, 33, 40, 50, 60, 60, 60, 60, 60];

    const int DroneAnnouncementLevel = 16;

    public GameObject RedDot = null!;

    protected override void Start() => Show();

    public void Show() => RedDot.SetActive(HomeEntries.Hangar.HasRedDot);

    /// <summary>
    /// Counts the ships and drones worth a look, plus the affordable upgrades of the player's own ship. Also sets where
    /// the hangar opens: at the target of the red dot, or else at one of these.
    /// </summary>
    public static int CountNewsAndChooseTarget()
    {
        int own = FavouriteShip.Shown.Ship;
        int[] ships = [.. Enumerable.Range(1, GameNumbers.ShipCount).Where(HasRedDot)];
        int[] drones = [.. Enumerable.Range(1, GameNumbers.DroneCount).Where(Drones.HasRedDot)];
        (int ship, int drone) = RedDotTarget;
        if (ship == 0 && drone == 0)
        {
            ship = ships.Contains(own) ? own : ships.FirstOrDefault();
            drone = ship == 0 ? drones.FirstOrDefault() : 0;
        }
        PlayerState.RedDotShip = ship;
        PlayerState.RedDotDrone = drone;
        return ships.Length + drones.Length + ShipUpgradeCard.CountAffordableUpgrades(own);
    }

    /// <summary>The first ship that can evolve, or 0.</summary>
    public static int EvolvableShip => Enumerable.Range(1, GameNumbers.ShipCount).FirstOrDefault(Ships.CanEvolve);

    /// <summary>The first one that can be bought and has not been looked at since, or 0.</summary>
    public static int NewShip => Enumerable.Range(1, GameNumbers.ShipCount).FirstOrDefault(ShouldAnnounceShip);

    /// <inheritdoc cref="NewShip"/>
    public static int NewDrone => Enumerable.Range(1, GameNumbers.DroneCount).FirstOrDefault(ShouldAnnounceDrone);

    /// <summary>The best of the player's drones that can be upgraded, or 0.</summary>
    public static int UpgradableDrone => Enumerable.Range(1, GameNumbers.DroneCount).LastOrDefault(Drones.CanUpgrade);

    /// <summary>
    /// The player's own ship if it can be upgraded, otherwise the first one that can. If there is none, an owned ship,
    /// whose page shows what is missing.
    /// </summary>
    public static int ShipToUpgrade
    {
        get
        {
            int own = FavouriteShip.Shown.Ship;
            if (!Ships.IsOwned(own))
                own = HangarScreen.BestOwnedShip();
            return Enumerable
                .Range(1, GameNumbers.ShipCount)
                .Prepend(own)
                .FirstOrDefault(static ship => ShipUpgradeCard.CanUpgrade(ship), own);
        }
    }

    /// <summary>
    /// The ship or drone that the red dot leads to, by priority. New ones come first, because they are announced only
    /// once.
    /// </summary>
    public static (int Ship, int Drone) RedDotTarget
    {
        get
        {
            int own = FavouriteShip.Shown.Ship;
            (int Ship, int Drone)[] candidates =
            [
                (NewShip, 0),
                (0, NewDrone),
                (ShipUpgradeCard.CountAffordableUpgrades(own) > 0 ? own : 0, 0),
                (StoneGuide.SuggestedFusion.Ship, 0),
                (EvolvableShip, 0),
                (Skins.HasRedDot(own) || ExpertButton.CanAffordNextRank(own) ? own : 0, 0),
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

    /// <summary>Whether to announce it: the player can buy it now and has not looked at it yet.</summary>
    static bool ShouldAnnounceShip(int ship) =>
        !Ships.IsOwned(ship)
        && PlayerState.GetNewShipSeen(ship) == 0
        && ProtectedData.Get(SaveKeys.CampaignLevel, 1) >= ShipAnnouncementLevels[ship - 1]
        && Ships.RequiredShips(ship).All(needed => Ships.IsReadyFor(ship, needed))
        && Purchase.CanAfford(ShipPrices.Ship(ship));

    /// <inheritdoc cref="ShouldAnnounceShip"/>
    static bool ShouldAnnounceDrone(int drone) =>
        !Drones.IsOwned(drone)
        && PlayerState.GetNewDroneSeen(drone) == 0
        && ProtectedData.Get(SaveKeys.CampaignLevel, 1) >= DroneAnnouncementLevel
        && Drones.HasRedDot(drone);

    /// <summary>
    /// Marks it as seen, which ends its announcement. Does nothing before it can be bought, so that it is still
    /// announced later.
    /// </summary>
    public static void MarkShipSeen(int ship)
    {
        if (ShouldAnnounceShip(ship))
            PlayerState.SetNewShipSeen(ship);
    }

    /// <inheritdoc cref="MarkShipSeen"/>
    public static void MarkDroneSeen(int drone)
    {
        if (ShouldAnnounceDrone(drone))
            PlayerState.SetNewDroneSeen(drone);
    }
}
