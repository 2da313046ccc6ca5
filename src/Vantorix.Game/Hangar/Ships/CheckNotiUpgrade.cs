namespace Vantorix.Game;

/// <summary>
/// The red dot on buttons that lead to the hangar, shown while something there can be bought or upgraded. The hangar
/// then opens at that ship or drone.
/// </summary>
public partial class CheckNotiUpgrade : Component
{
    /// <summary>The campaign levels from which new ships are announced, from ship 1.</summary>
    [ByShip]
    static readonly int[] ShipOfferLevels = [0, 0, 0, 9, 17, 25, 33, 40, 50, 60, 60, 60, 60, 60];

    const int DroneOfferLevel = 16;

    public GameObject notiUpgrade = null!;

    protected override void Start() => Show();

    public void Show() => notiUpgrade.SetActive(HomeEntries.Hangar.HasRedDot);

    /// <summary>
    /// Counts the ships and drones worth a look, plus the affordable upgrades of the player's own ship. Also sets where
    /// the hangar opens: at the target of the red dot, or else at one of these.
    /// </summary>
    public static int CountNews()
    {
        int own = FavouriteShip.Shown.Ship;
        int[] ships = [.. Enumerable.Range(1, GameNumbers.MAX_SHIP).Where(HasRedDot)];
        int[] drones = [.. Enumerable.Range(1, GameNumbers.MAX_DRONE).Where(Drones.HasRedDot)];
        (int ship, int drone) = RedDotTarget;
        if (ship == 0 && drone == 0)
        {
            ship = ships.Contains(own) ? own : ships.FirstOrDefault();
            drone = ship == 0 ? drones.FirstOrDefault() : 0;
        }
        ItemManager.shipNotiRequire = ship;
        ItemManager.droneNotiRequire = drone;
        return ships.Length + drones.Length + UpgradeWP.CountAffordableUpgrades(own);
    }

    /// <summary>The first ship that can evolve, or 0.</summary>
    public static int EvolvableShip => Enumerable.Range(1, GameNumbers.MAX_SHIP).FirstOrDefault(Ships.CanEvolve);

    /// <summary>The first one that can be bought and has not been looked at since, or 0.</summary>
    public static int NewShip => Enumerable.Range(1, GameNumbers.MAX_SHIP).FirstOrDefault(CanUnlock);

    /// <inheritdoc cref="NewShip"/>
    public static int NewDrone => Enumerable.Range(1, GameNumbers.MAX_DRONE).FirstOrDefault(CanUnlockDrone);

    /// <summary>The best of the player's drones that can be upgraded, or 0.</summary>
    public static int UpgradableDrone => Enumerable.Range(1, GameNumbers.MAX_DRONE).LastOrDefault(Drones.CanUpgrade);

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
                own = HangarScreen.BestOwned();
            return Enumerable
                .Range(1, GameNumbers.MAX_SHIP)
                .Prepend(own)
                .FirstOrDefault(static ship => UpgradeWP.CanUpgrade(ship), own);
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
                (UpgradeWP.CountAffordableUpgrades(own) > 0 ? own : 0, 0),
                (StoneGuide.Fusion.Ship, 0),
                (EvolvableShip, 0),
                (Skins.HasRedDot(own) || ExpertButton.HasNews(own) ? own : 0, 0),
                (0, UpgradableDrone),
            ];
            return Array.Find(candidates, static candidate => candidate != default);
        }
    }

    public static bool HasRedDot(int ship) =>
        Ships.CanEvolve(ship)
        || UpgradeWP.CanUpgrade(ship)
        || StoneGuide.Fusion.Ship == ship
        || CanUnlock(ship)
        || Skins.HasRedDot(ship);

    /// <summary>Whether to announce it: the player can buy it now and has not looked at it yet.</summary>
    static bool CanUnlock(int ship) =>
        !Ships.IsOwned(ship)
        && ItemManager.GetSeenNewShip(ship) == 0
        && DecodeData.Get(SaveKeys.LEVEL, 1) >= ShipOfferLevels[ship - 1]
        && Ships.Requires(ship).All(needed => Ships.IsReadyFor(ship, needed))
        && Purchase.CanAfford(ShipPrices.Ship(ship));

    /// <inheritdoc cref="CanUnlock"/>
    static bool CanUnlockDrone(int drone) =>
        !Drones.IsOwned(drone)
        && ItemManager.GetSeenNewMini(drone) == 0
        && DecodeData.Get(SaveKeys.LEVEL, 1) >= DroneOfferLevel
        && Drones.HasRedDot(drone);

    /// <summary>
    /// Marks it as seen, which ends its announcement. Does nothing before it can be bought, so that it is still
    /// announced later.
    /// </summary>
    public static void MarkShipSeen(int ship)
    {
        if (CanUnlock(ship))
            ItemManager.SetSeenNewShip(ship);
    }

    /// <inheritdoc cref="MarkShipSeen"/>
    public static void MarkDroneSeen(int drone)
    {
        if (CanUnlockDrone(drone))
            ItemManager.SetSeenNewMini(drone);
    }
}
