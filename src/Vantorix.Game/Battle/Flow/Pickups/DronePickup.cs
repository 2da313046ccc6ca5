namespace Vantorix.Game;

/// <summary>A pickup with a drone that joins the ship for a while.</summary>
public sealed class DronePickup : FallingPickup
{
    public SpriteRenderer Picture = null!;

    /// <summary>The number of the drone, from 1. Drones with higher numbers are better.</summary>
    int number;

    public void SetDrone(int number)
    {
        this.number = number;
        Picture.Sprite = Sprite.Load(
            $"drones/drone-{number:00}",
            ShipLooks.GetPalette(DroneController.GetSkin(number))
        );
    }

    /// <summary>
    /// Returns whether enemies and rocks may drop a drone. Two kinds do not drop while they are beside the ship.
    /// </summary>
    public static bool CanDrop(int number) =>
        !DroneKind.Of(number).ActsOncePerFlight || TheShip.Player?.FindDrone(number) is not { IsActive: true };

    protected override void OnCollected()
    {
        AddDroneBesideShip(number);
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
            drone.RenewLifetime();
            return;
        }
        drone.GameObject.SetActive(true);
        MatchFlow.Current?.OwnAttacks.AnnounceDrone(number, skin);
        if (drone.Weapon is WingedDroneWeapon winged)
            winged.OpenWings();
        PlaceBesideShip(drone, number);
    }

    /// <summary>Puts a drone on one side of the ship. It replaces the one that is already there.</summary>
    static void PlaceBesideShip(DroneController drone, int number)
    {
        DronePlaces places = BattleManager.Instance.Drones;
        bool isLeft = ShouldTakeLeftSide(places, number);
        int replacedDrone = isLeft ? places.Left : places.Right;
        PlayerShip.Instance.FindDrone(replacedDrone)?.SetActive(false);
        if (isLeft)
            places.Left = number;
        else
            places.Right = number;
        drone.Side = isLeft ? DroneController.Left : DroneController.Right;
    }

    /// <summary>
    /// Returns whether a new drone takes the left side: first a free side, then that of a weaker drone, and if both
    /// drones are as good as the new one, the sides take turns.
    /// </summary>
    static bool ShouldTakeLeftSide(DronePlaces places, int number)
    {
        if (places.Left == 0)
            return true;
        if (places.Right == 0 || DroneController.IsSingleDroneBattle)
            return false;
        bool isLeft = places.Left < number || (places.Right >= number && !places.IsRightReplacedNext);
        places.IsRightReplacedNext = isLeft;
        return isLeft;
    }
}
