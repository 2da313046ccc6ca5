namespace Vantorix.Game;

/// <summary>
/// The drones that accompany ships 3 and 11 while they are evolved. They are created at the first evolve that needs
/// them, launched at each evolve, and recalled at its end.
/// </summary>
public partial class PlayerShip
{
    /// <summary>Number of ship 3's drones by evolve level.</summary>
    public int[] Ship3DroneCounts = [0, 1, 2, 2];
    public readonly List<Ship3Drone> Ship3Drones = [];
    public readonly List<Ship11Drone> Ship11Drones = [];
    public readonly List<Enemy> PossibleDroneTargets = [];

    /// <summary>The enemy that all drones attack.</summary>
    public Enemy? DroneTarget;

    public void LaunchShip3Drones()
    {
        int count = Ship3DroneCounts[Math.Clamp(EvolveStage, 0, 3)];
        while (Ship3Drones.Count < count)
            Ship3Drones.Add(CreateEvolveDrone<Ship3Drone>("Evolve3Drone", place: Ship3Drones.Count));
        if (count > 0)
            Ship3Drones[0].PlaceIndex = count == 1 ? EvolveDrone.MiddlePlace : EvolveDrone.LeftPlace;
        LaunchDrones(Ship3Drones);
    }

    /// <summary>Launches an ice drone and, at evolve level 3, a fire drone at another place.</summary>
    public void LaunchShip11Drones()
    {
        if (Ship11Drones.Count == 0 && EvolveStage >= 2)
        {
            int randomPlace = GameRandom.Range(EvolveDrone.MiddlePlace, EvolveDrone.RightPlace + 1);
            Ship11Drones.Add(CreateEvolveDrone<Ship11Drone>("Evolve11IceDrone", randomPlace));
        }
        if (Ship11Drones.Count == 1 && EvolveStage == 3)
        {
            int icePlace = Ship11Drones[0].PlaceIndex;
            int nextPlace = icePlace == EvolveDrone.RightPlace ? EvolveDrone.MiddlePlace : icePlace + 1;
            Ship11Drones.Add(CreateEvolveDrone<Ship11Drone>("Evolve11FireDrone", nextPlace));
        }
        LaunchDrones(Ship11Drones);
    }

    static T CreateEvolveDrone<T>(string template, int place)
        where T : EvolveDrone, new()
    {
        T drone = Templates.Create(template, active: false).Get<T>()!;
        drone.PlaceIndex = place;
        return drone;
    }

    /// <summary>Skips drones that are still flying home from the previous evolve.</summary>
    void LaunchDrones<T>(List<T> drones)
        where T : EvolveDrone
    {
        foreach (T drone in drones)
        {
            if (drone.GameObject.IsActive && drone.IsFlying)
                continue;
            drone.Transform.Position = Transform.Position;
            drone.LifeSeconds = EvolvedSeconds + 1;
            drone.Spawn();
        }
    }

    public void RecallShip3Drones(bool forced) => Ship3Drones.ForEach(drone => drone.ReturnToShip(forced));

    public void RecallShip11Drones(bool forced) => Ship11Drones.ForEach(drone => drone.ReturnToShip(forced));

    /// <summary>Makes <see cref="EvolveDrone.ApplySkin"/> use the skin of the ship.</summary>
    const int SkinOfShip = -1;

    public void RefreshShip3DroneSkins() => Ship3Drones.ForEach(static drone => drone.ApplySkin(SkinOfShip));

    public void RefreshShip11DroneSkins() => Ship11Drones.ForEach(static drone => drone.ApplySkin(SkinOfShip));

    /// <summary>Gives all drones the skin of the ship.</summary>
    void RefreshEvolveDroneSkins()
    {
        RefreshShip3DroneSkins();
        RefreshShip11DroneSkins();
    }

    /// <summary>
    /// Returns the enemy that all drones attack. If it has died, hidden or teleported, a new one is chosen at random.
    /// Returns null if there is no enemy to attack.
    /// </summary>
    public Enemy? FindDroneTarget()
    {
        if (DroneTarget is { GameObject.IsActive: true, Health: > 0, IsTeleporting: false, IsTargetable: true })
            return DroneTarget;
        PossibleDroneTargets.Clear();
        foreach (Enemy enemy in Battlefield.Enemies)
        {
            if (enemy is { IsTeleporting: false, IsTargetable: true })
                PossibleDroneTargets.Add(enemy);
        }
        DroneTarget = PossibleDroneTargets.Count == 0 ? null : GameRandom.Pick(PossibleDroneTargets);
        return DroneTarget;
    }
}
