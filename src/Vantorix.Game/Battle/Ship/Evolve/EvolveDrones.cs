namespace Vantorix.Game;

/// <summary>
/// The drones that accompany ships 3 and 11 while they are evolved. They are created at the first evolve that needs
/// them, launched at each evolve, and recalled at its end.
/// </summary>
public sealed class EvolveDrones(PlayerShip ship)
{
    /// <summary>By evolve stage.</summary>
    static readonly int[] Ship3DroneCounts = [0, 1, 2, 2];

    readonly List<EvolveDrone> ship3Drones = [];
    readonly List<EvolveDrone> ship11Drones = [];
    readonly List<Enemy> possibleTargets = [];

    /// <summary>The enemy that all drones attack.</summary>
    public Enemy? Target;

    internal void LaunchForShip3(int evolveStage, float seconds)
    {
        int count = Ship3DroneCounts[Math.Clamp(evolveStage, 0, 3)];
        while (ship3Drones.Count < count)
            ship3Drones.Add(Create("Ship3Drone", EvolveDrone.FlightPlace.Right));
        // The first drone flies in the middle until it has to share the field with a second one.
        if (count > 0)
            ship3Drones[0].Place = count == 1 ? EvolveDrone.FlightPlace.Middle : EvolveDrone.FlightPlace.Left;
        Launch(ship3Drones, seconds);
    }

    /// <summary>Launches an ice drone and, at evolve stage 3, a fire drone at another place.</summary>
    internal void LaunchForShip11(int evolveStage, float seconds)
    {
        const int PlaceCount = (int)EvolveDrone.FlightPlace.Right + 1;
        if (ship11Drones.Count == 0 && evolveStage >= 2)
        {
            int icePlace = GameRandom.Range(0, PlaceCount);
            ship11Drones.Add(Create("Ship11IceDrone", (EvolveDrone.FlightPlace)icePlace));
        }
        if (ship11Drones.Count == 1 && evolveStage == 3)
        {
            int firePlace = ((int)ship11Drones[0].Place + 1) % PlaceCount;
            ship11Drones.Add(Create("Ship11FireDrone", (EvolveDrone.FlightPlace)firePlace));
        }
        Launch(ship11Drones, seconds);
    }

    static EvolveDrone Create(string template, EvolveDrone.FlightPlace place)
    {
        EvolveDrone drone = Templates.Create(template, active: false).Get<EvolveDrone>()!;
        drone.Place = place;
        return drone;
    }

    /// <summary>Skips drones that are still flying home from the previous evolve.</summary>
    void Launch(List<EvolveDrone> drones, float seconds)
    {
        foreach (EvolveDrone drone in drones)
        {
            if (drone.GameObject.IsActive && drone.IsOut)
                continue;
            drone.Transform.Position = ship.Transform.Position;
            drone.LifeSeconds = seconds + 1;
            drone.Spawn();
        }
    }

    internal void RecallForShip3() => ship3Drones.ForEach(static drone => drone.ReturnToShip(forced: false));

    internal void RecallForShip11() => ship11Drones.ForEach(static drone => drone.ReturnToShip(forced: false));

    internal void RecallAll()
    {
        ship3Drones.ForEach(static drone => drone.ReturnToShip(forced: true));
        ship11Drones.ForEach(static drone => drone.ReturnToShip(forced: true));
    }

    /// <summary>
    /// Called when a trial flight changes the evolve stage. The next evolve of ship 11 then creates new drones.
    /// </summary>
    internal void ForgetShip11Drones() => ship11Drones.Clear();

    /// <summary>Gives all drones the skin of the ship.</summary>
    internal void RefreshSkins()
    {
        ship3Drones.ForEach(static drone => drone.ApplySkinOfShip());
        ship11Drones.ForEach(static drone => drone.ApplySkinOfShip());
    }

    /// <summary>
    /// Returns the enemy that all drones attack. If it has died, hidden or teleported, a new one is chosen at random.
    /// Returns null if there is no enemy to attack.
    /// </summary>
    public Enemy? FindTarget()
    {
        if (Target is { GameObject.IsActive: true, Health: > 0, IsTeleporting: false, IsTargetable: true })
            return Target;
        possibleTargets.Clear();
        foreach (Enemy enemy in Battlefield.Enemies)
        {
            if (enemy is { IsTeleporting: false, IsTargetable: true })
                possibleTargets.Add(enemy);
        }
        Target = possibleTargets.Count == 0 ? null : GameRandom.Pick(possibleTargets);
        return Target;
    }
}
