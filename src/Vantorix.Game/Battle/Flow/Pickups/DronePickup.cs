namespace Vantorix.Game;

/// <summary>A pickup with a drone that joins the ship for a while.</summary>
public sealed class DronePickup : FallingPickup
{
    public SpriteRenderer Picture = null!;

    int drone;

    public void SetDrone(int drone)
    {
        this.drone = drone;
        Picture.Sprite = Sprite.Load($"drones/drone-{drone:00}", ShipLooks.GetPalette(DroneController.GetSkin(drone)));
    }

    /// <summary>
    /// Returns whether enemies and rocks may drop a drone. Two kinds do not drop while they are beside the ship.
    /// </summary>
    public static bool CanDrop(int drone) =>
        !DroneKind.Of(drone).ActsOncePerFlight || TheShip.Player?.FindDrone(drone) is not { IsActive: true };

    protected override void OnCollected()
    {
        AddDroneBesideShip(drone);
        BattleExpertItems.Report(ExpertItemConditionId.OnDroneTaken);
    }

    /// <summary>
    /// Adds a drone beside the ship, which has room for two. A better drone replaces a weaker one; otherwise the two
    /// sides take turns.
    /// </summary>
    public static void AddDroneBesideShip(int number)
    {
        if (PlayerShip.Instance.FindDrone(number)?.Get<DroneController>() is not { } drone)
            return;
        int skin = DroneController.GetSkin(number);
        // A drone that is on its final attack, or has another skin, has to be restarted.
        if (drone.GameObject.IsActive && drone.Weapon is SelfDestructorDroneWeapon { IsOnLastFlight: true } destructor)
            destructor.ExplodeAndLeave();
        else if (drone.ShownSkin != skin)
            drone.GameObject.SetActive(false);
        if (drone.GameObject.IsActive)
        {
            RestartLifetime(drone);
            return;
        }
        drone.GameObject.SetActive(true);
        MatchFlow.Current?.AttackReport.ReportDrone(number, skin);
        if (drone.Weapon is WingedDroneWeapon winged)
            winged.OpenWings();
        PlaceBesideShip(drone, number);
    }

    static void RestartLifetime(DroneController drone)
    {
        float lifetime = drone.CalculateLifetime();
        // If the battle is about this drone (a mission or a trial), never shorten its remaining time.
        drone.SecondsLeft = DroneController.IsSingleDroneBattle ? Math.Max(drone.SecondsLeft, lifetime) : lifetime;
    }

    /// <summary>Puts a drone on one side of the ship. It replaces the one that is already there.</summary>
    static void PlaceBesideShip(DroneController drone, int number)
    {
        BattleManager battle = BattleManager.Instance;
        bool isLeft = battle.Drones.Left == 0 || (battle.Drones.Right != 0 && ChooseLeftSide(battle, number));
        PlayerShip.Instance.FindDrone(isLeft ? battle.Drones.Left : battle.Drones.Right)?.SetActive(false);
        if (isLeft)
            battle.Drones.Left = number;
        else
            battle.Drones.Right = number;
        drone.Side = isLeft ? DroneController.Left : DroneController.Right;
    }

    /// <summary>Returns whether a drone replaces the left one of the two, and remembers whose turn is next.</summary>
    static bool ChooseLeftSide(BattleManager battle, int number)
    {
        if (DroneController.IsSingleDroneBattle)
            return false;
        bool isLeft =
            battle.Drones.Left < number || (battle.Drones.Right >= number && battle.Drones.NextReplacedSide == 0);
        battle.Drones.NextReplacedSide = isLeft ? 1 : 0;
        return isLeft;
    }
}
