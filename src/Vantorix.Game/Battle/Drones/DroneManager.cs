namespace Vantorix.Game;

/// <summary>
/// Holds the drones of a battle. The skins of those that may appear are applied at the start, and not only when they
/// appear.
/// </summary>
public sealed class DroneManager : Component
{
    public readonly List<DroneController> AllDrones = [];

    public static DroneManager Create()
    {
        DroneManager manager = new GameObject("Drones").Add<DroneManager>();
        for (int drone = 1; drone <= GameNumbers.DroneCount; drone++)
            manager.AllDrones.Add(
                Templates.Create("Drone" + drone, parent: manager.Transform, active: false).Get<DroneController>()!
            );
        return manager;
    }

    protected override void Start()
    {
        foreach (DroneController drone in AllDrones)
        {
            if (Drones.IsOwned(drone.DroneNumber))
                drone.ApplySkin(DroneController.GetSkin(drone.DroneNumber));
        }
    }
}
