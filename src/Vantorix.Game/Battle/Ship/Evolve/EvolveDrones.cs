namespace Vantorix.Game;

/// <summary>
/// The drones that accompany ships 3 and 11 while they are evolved. They are created at the first evolve that needs
/// them, launched at each evolve, and recalled at its end.
/// </summary>
public sealed class EvolveDrones(PlayerShip ship)
{
    /// <summary>By evolve level.</summary>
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
            ship3Drones.Add(Create("Evolve3Drone", place: ship3Drones.Count));
        if (count > 0)
            ship3Drones[0].PlaceIndex = count == 1 ? EvolveDrone.MiddlePlace : EvolveDrone.LeftPlace;
        Launch(ship3Drones, seconds);
    }

    /// <summary>Launches an ice drone and, at evolve level 3, a fire drone at another place.</summary>
    internal void LaunchForShip11(int evolveStage, float seconds)
    {
        if (ship11Drones.Count == 0 && evolveStage >= 2)
        {
            int randomPlace = GameRandom.Range(EvolveDrone.MiddlePlace, EvolveDrone.RightPlace + 1);
            ship11Drones.Add(Create("Evolve11IceDrone", randomPlace));
        }
        if (ship11Drones.Count == 1 && evolveStage == 3)
        {
            int icePlace = ship11Drones[0].PlaceIndex;
            int nextPlace = icePlace == EvolveDrone.RightPlace ? EvolveDrone.MiddlePlace : icePlace + 1;
            ship11Drones.Add(Create("Evolve11FireDrone", nextPlace));
        }
        Launch(ship11Drones, seconds);
    }

    static EvolveDrone Create(string template, int place)
    {
        EvolveDrone drone = Templates.Create(template, active: false).Get<EvolveDrone>()!;
        drone.PlaceIndex = place;
        return drone;
    }

    /// <summary>Skips drones that are still flying home from the previous evolve.</summary>
    void Launch(List<EvolveDrone> drones, float seconds)
    {
        foreach (EvolveDrone drone in drones)
        {
            if (drone.GameObject.IsActive && drone.IsFlying)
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
    /// Lets the next evolve of ship 11 create its drones anew, with the number for another evolve level.
    /// </summary>
    internal void ForgetShip11Drones() => ship11Drones.Clear();

    /// <summary>Gives all drones the skin of the ship.</summary>
    internal void RefreshSkins()
    {
        const int CurrentSkin = -1;
        ship3Drones.ForEach(static drone => drone.ApplySkin(CurrentSkin));
        ship11Drones.ForEach(static drone => drone.ApplySkin(CurrentSkin));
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
