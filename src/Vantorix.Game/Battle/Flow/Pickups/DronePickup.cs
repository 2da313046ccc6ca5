namespace Vantorix.Game;

/// <summary>A pickup with a drone that joins the ship for a while.</summary>
public sealed class DronePickup : FallingBonus
{
    public SpriteRenderer Picture = null!;

    /// <summary>Index of the drone, which is its number minus 1.</summary>
    public int DroneIndex;

    public void SetDrone(int type)
    {
        this.DroneIndex = type;
        int skin = type < PlayerState.DroneSkinsInBattle.Length ? PlayerState.DroneSkinsInBattle[type] : 0;
        Picture.Sprite = Sprite.Load($"drones/drone-{type + 1:00}", ShipLooks.PaletteOf(skin));
    }

    /// <summary>
    /// Returns whether enemies and rocks may drop a drone. Two kinds do not drop while they are beside the ship.
    /// </summary>
    public static bool CanDrop(int type) =>
        type + 1 is not (DroneController.Winged or DroneController.SelfDestructor)
        || TheShip.Player?.Drones.ElementAtOrDefault(type) is not { Active: true };

    protected override void OnCollected()
    {
        AddDroneBesideShip(DroneIndex);
        BattleManager.ReportExpertEvent(ExpertItemConditionId.OnDroneTake, false, null);
    }

    /// <summary>
    /// Adds a drone beside the ship, which has room for two. A better drone replaces a weaker one; otherwise the two
    /// sides take turns.
    /// </summary>
    public static void AddDroneBesideShip(int type)
    {
        List<GameObject> drones = PlayerShip.Instance.Drones;
        if (type >= drones.Count)
            return;
        DroneController drone = drones[type].Get<DroneController>()!;
        // A drone that is on its final attack, or has another skin, has to be restarted.
        if (drone is { IsOnLastFlight: true, GameObject.Active: true })
            drone.ExplodeAndLeave();
        else if (drone.ShownSkin != DroneController.SkinOf(type + 1))
            drones[type].SetActive(false);
        if (drones[type].Active)
        {
            // If the battle is about this drone (a mission or a trial), never shorten its remaining time.
            float time = drone.CalculateLifetime();
            drone.SecondsLeft = DroneController.IsSingleDroneBattle ? Math.Max(drone.SecondsLeft, time) : time;
            return;
        }
        BattleManager battle = BattleManager.Instance;
        drones[type].SetActive(true);
        MatchFlow.Current?.ReportDrone(type + 1, DroneController.SkinOf(type + 1));
        int number = type + 1;
        if (number == DroneController.Winged)
            drone.PrepareWings();
        bool isLeft = battle.LeftDrone == 0 || (battle.RightDrone != 0 && ChooseLeftSide(battle, number));
        ref int numberAtSide = ref isLeft ? ref battle.LeftDrone : ref battle.RightDrone;
        if (numberAtSide != 0)
            drones[numberAtSide - 1].SetActive(false);
        numberAtSide = number;
        drone.PlaceSide = isLeft ? DroneController.Left : DroneController.Right;
    }

    /// <summary>Returns whether a drone replaces the left one of the two, and remembers whose turn is next.</summary>
    static bool ChooseLeftSide(BattleManager battle, int number)
    {
        if (DroneController.IsSingleDroneBattle)
            return false;
        bool isLeft = battle.LeftDrone < number || (battle.RightDrone >= number && battle.NextReplacedSide == 0);
        battle.NextReplacedSide = isLeft ? 1 : 0;
        return isLeft;
    }
}
