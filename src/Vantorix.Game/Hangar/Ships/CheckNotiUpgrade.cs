namespace Vantorix.Game;

/// <summary>The red dot on whatever leads to the hangar: something there can be had now. The hangar then opens on that ship or drone.</summary>
public partial class CheckNotiUpgrade : Component
{
    /// <summary>The campaign levels from which the ships are offered, ship 1 first.</summary>
    [ByShip]
    static readonly int[] OfferedFrom = [0, 0, 0, 9, 17, 25, 33, 40, 50, 60, 60, 60, 60, 60];

    const int DronesFrom = 16;

    public GameObject notiUpgrade = null!;

    protected override void Start() => Show();

    public void Show() => notiUpgrade.SetActive(HomeWays.Hangar.Calls);

    /// <summary>
    /// The ships and drones that are worth a look, and each step more for the player's own ship. The hangar opens on what its dot calls for,
    /// or else on one of them.
    /// </summary>
    public static int CountNews()
    {
        int own = FavouriteShip.Shown.Ship;
        int[] ships = [.. Enumerable.Range(1, GameNumbers.MAX_SHIP).Where(WorthALook)], drones = [.. Enumerable.Range(1, GameNumbers.MAX_DRONE).Where(Drones.WorthALook)];
        (ItemManager.shipNotiRequire, ItemManager.droneNotiRequire) = Wanted is var wanted && wanted != default ? wanted
            : ships.Length > 0 ? (ships.Contains(own) ? own : ships[0], 0) : (0, drones.FirstOrDefault());
        return ships.Length + drones.Length + UpgradeWP.StepsAhead(own);
    }

    /// <summary>The first that can evolve; 0 for none.</summary>
    public static int EvolvingShip => Enumerable.Range(1, GameNumbers.MAX_SHIP).FirstOrDefault(Ships.CanEvolve);

    /// <summary>The first that can be had now and was not looked at since; 0 for none.</summary>
    public static int NewShip => Enumerable.Range(1, GameNumbers.MAX_SHIP).FirstOrDefault(CanUnlock);

    /// <inheritdoc cref="NewShip"/>
    public static int NewDrone => Enumerable.Range(1, GameNumbers.MAX_DRONE).FirstOrDefault(CanUnlockDrone);

    /// <summary>The best of the player's drones that can be raised; 0 for none.</summary>
    public static int RaisableDrone => Enumerable.Range(1, GameNumbers.MAX_DRONE).LastOrDefault(Drones.CanRaise);

    /// <summary>The player's own ship if it can be raised, else the first that can. If none can, one that he owns tells what is missing.</summary>
    public static int ShipToRaise
    {
        get
        {
            int own = FavouriteShip.Shown.Ship is var shown && Ships.IsOwned(shown) ? shown : HangarScreen.BestOwned();
            return Enumerable.Range(1, GameNumbers.MAX_SHIP).Prepend(own).FirstOrDefault(static ship => UpgradeWP.CanRaise(ship), own);
        }
    }

    /// <summary>What the dot leads to: what calls only once, then the player's own ship, then the others, and his drones.</summary>
    public static (int Ship, int Drone) Wanted
    {
        get
        {
            int own = FavouriteShip.Shown.Ship;
            (int Ship, int Drone)[] calls =
            [
                (NewShip, 0), (0, NewDrone), (UpgradeWP.StepsAhead(own) > 0 ? own : 0, 0), (StoneGuide.Fusion.Ship, 0), (EvolvingShip, 0),
                (Skins.WorthALook(own) || ExpertButton.Calls(own) ? own : 0, 0), (0, RaisableDrone),
            ];
            return Array.Find(calls, static call => call != default);
        }
    }

    public static bool WorthALook(int ship) => Ships.CanEvolve(ship) || UpgradeWP.CanRaise(ship) || StoneGuide.Fusion.Ship == ship || CanUnlock(ship) || Skins.WorthALook(ship);

    /// <summary>It calls for attention only until the player has looked at it.</summary>
    static bool CanUnlock(int ship) =>
        !Ships.IsOwned(ship) && ItemManager.GetSeenNewShip(ship) == 0 && DecodeData.Get(GAMESTATE.LEVEL, 1) >= OfferedFrom[ship - 1]
        && Ships.Requires(ship).All(needed => Ships.IsReadyFor(ship, needed)) && Purchase.Affords(ShipPrices.Ship(ship));

    /// <inheritdoc cref="CanUnlock"/>
    static bool CanUnlockDrone(int drone) =>
        !Drones.IsOwned(drone) && ItemManager.GetSeenNewMini(drone) == 0 && DecodeData.Get(GAMESTATE.LEVEL, 1) >= DronesFrom && Drones.WorthALook(drone);

    /// <summary>Who looks at what he can't have yet is called once he can.</summary>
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
