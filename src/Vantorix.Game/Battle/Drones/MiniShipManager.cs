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
        MiniShipManager made = new GameObject("Drones").Add<MiniShipManager>();
        for (int drone = 1; drone <= GameNumbers.MAX_DRONE; drone++)
            made.miniships.Add(
                Templates.Create("Drone" + drone, parent: made.Transform, active: false).Get<MiniShipController>()!
            );
        return made;
    }

    protected override void Start()
    {
        bool isAny = GameManager.Instance.GetGameMode() == GamePlayMode.Survival;
        foreach (MiniShipController drone in miniships)
        {
            if (isAny || ItemManager.GetMiniShip(drone.typeMiniShip) == 1)
                drone.ApplySkin(MiniShipController.SkinOf(drone.typeMiniShip));
        }
    }
}
