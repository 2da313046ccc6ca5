namespace Vantorix.Game;

/// <summary>Activates the drones that the player has selected for the boss rush.</summary>
public sealed class BossRushDrones : Component
{
    /// <summary>Whether the battle stood still in the last frame, such as after the loss of the ship.</summary>
    bool wasInterrupted;

    protected override void Start() => Activate();

    /// <summary>After a revival, the drones that were lost with the ship return.</summary>
    protected override void Update()
    {
        bool isPlaying = BattleManager.State == BattleState.Playing;
        if (isPlaying && wasInterrupted)
            Activate();
        wasInterrupted = !isPlaying;
    }

    static void Activate()
    {
        for (int slot = 1; slot <= BossRushState.DroneSlots; slot++)
        {
            int drone = BossRushState.GetDrone(slot);
            if (drone <= 0)
                continue;
            // A drone that is still active, for example while it leaves, would not start anew.
            PlayerShip.Instance.FindDrone(drone)?.SetActive(false);
            DronePickup.AddDroneBesideShip(drone);
        }
    }
}
