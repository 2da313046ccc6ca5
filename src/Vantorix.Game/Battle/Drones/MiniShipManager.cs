namespace Vantorix.Game;

/// <summary>
/// Holds the drones of a battle. The skins of those that may appear are applied at the start, and not only when they
/// appear.
/// </summary>
public sealed class MiniShipManager : Component
{
    public readonly List<MiniShipController> miniships = [];

    public static MiniShipManager Create()
    {
        MiniShipManager manager = new GameObject("Drones").Add<MiniShipManager>();
        for (int drone = 1; drone <= GameNumbers.MAX_DRONE; drone++)
            manager.miniships.Add(
                Templates.Create("Drone" + drone, parent: manager.Transform, active: false).Get<MiniShipController>()!
            );
        return manager;
    }

    protected override void Start()
    {
        bool mayAllAppear = GameManager.Instance.GetGameMode() == GamePlayMode.Survival;
        foreach (MiniShipController drone in miniships)
        {
            if (mayAllAppear || ItemManager.GetMiniShip(drone.typeMiniShip) == 1)
                drone.ApplySkin(MiniShipController.SkinOf(drone.typeMiniShip));
        }
    }
}
