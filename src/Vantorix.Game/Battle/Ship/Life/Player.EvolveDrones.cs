namespace Vantorix.Game;

/// <summary>
/// The drones of ships 3 and 11: created at the first evolve that needs them, launched at each evolve and recalled at
/// its end.
/// </summary>
public partial class Player
{
    /// <summary>Number of ship 3's drones by evolve level.</summary>
    public int[] evolve3DroneNum = [0, 1, 2, 2];
    public readonly List<MGEvolve3Drone> evolve3Drones = [];
    public readonly List<DroneShip11> evolve11Drones = [];
    public readonly List<Enemy> evolve3AvailEnemies = [];

    /// <summary>The enemy that all drones attack.</summary>
    public Enemy? evolve3TargetE;

    public void Evolve3SpawnDrone()
    {
        int count = evolve3DroneNum[Math.Clamp(evolveLevel, 0, 3)];
        while (evolve3Drones.Count < count)
            evolve3Drones.Add(CreateEvolveDrone<MGEvolve3Drone>("Evolve3Drone", evolve3Drones.Count));
        if (count > 0)
            evolve3Drones[0].droneIndex = count == 1 ? -1 : 0;
        LaunchDrones(evolve3Drones);
    }

    public void Evolve11SpawnDrone()
    {
        if (evolve11Drones.Count == 0 && evolveLevel >= 2)
            evolve11Drones.Add(CreateEvolveDrone<DroneShip11>("Evolve11IceDrone", Rng.Range(-1, 2)));
        if (evolve11Drones.Count == 1 && evolveLevel == 3)
        {
            int iceDroneIndex = evolve11Drones[0].droneIndex;
            int fireDroneIndex = iceDroneIndex == 1 ? -1 : iceDroneIndex + 1;
            evolve11Drones.Add(CreateEvolveDrone<DroneShip11>("Evolve11FireDrone", fireDroneIndex));
        }
        LaunchDrones(evolve11Drones);
    }

    static T CreateEvolveDrone<T>(string template, int index)
        where T : EvolveDrone, new()
    {
        T drone = Templates.Create(template, active: false).Get<T>()!;
        drone.droneIndex = index;
        return drone;
    }

    /// <summary>Skips drones that are still flying home from the previous evolve.</summary>
    void LaunchDrones<T>(List<T> drones)
        where T : EvolveDrone
    {
        foreach (T drone in drones)
        {
            if (drone.GameObject.Active && drone.isMoving)
                continue;
            drone.Transform.Position = Transform.Position;
            drone.lifeTime = evolve_totalActiveTime + 1;
            drone.Spawn();
        }
    }

    public void Evolve3DespawnDrone(bool forced) => evolve3Drones.ForEach(d => d.Despawn(forced));

    public void Evolve11DespawnDrone(bool forced) => evolve11Drones.ForEach(d => d.Despawn(forced));

    public void Evolve3RefreshDrone() => evolve3Drones.ForEach(static d => d.RefreshSkin(-1));

    public void Evolve11RefreshDrone() => evolve11Drones.ForEach(static d => d.RefreshSkin(-1));

    void RefreshEvolveDroneSkins()
    {
        Evolve3RefreshDrone();
        Evolve11RefreshDrone();
    }

    /// <summary>Returns the current target until it dies, hides or teleports, then a random new one.</summary>
    public Enemy? AcquireEvolve3Target()
    {
        if (evolve3TargetE is { GameObject.Active: true, hp: > 0, isTeleporting: false, IsTargetable: true })
            return evolve3TargetE;
        evolve3AvailEnemies.Clear();
        foreach (Enemy enemy in GameManager.aliveEnemies)
        {
            if (enemy is { isTeleporting: false, IsTargetable: true })
                evolve3AvailEnemies.Add(enemy);
        }
        evolve3TargetE = evolve3AvailEnemies.Count == 0 ? null : Rng.Pick(evolve3AvailEnemies);
        return evolve3TargetE;
    }
}
