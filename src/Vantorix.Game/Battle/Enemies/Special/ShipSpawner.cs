namespace Vantorix.Game;

/// <summary>Spawns a ship on request, and keeps track of the ships it spawned.</summary>
public partial class ShipSpawner : Component
{
    public string SpawnSound = "";

    /// <summary>Maximum number of ships; 0 means no limit.</summary>
    public int MaxShipCount = 10;
    public string ShipTemplate = "";
    public ParticleSystem? SpawnParticles;
    public List<ReusableMiniBoss> SpawnedShips = [];

    public ReusableMiniBoss Spawn()
    {
        ReusableMiniBoss ship = Pools
            .Spawn(ShipTemplate, Transform.Position)
            .GetInChildren<ReusableMiniBoss>(inactive: true)!;
        // A template may set only one of the two.
        if (ship.Health == 0 && ship.MaxHealth > 0)
            ship.Health = ship.MaxHealth;
        else if (ship.MaxHealth == 0)
            ship.MaxHealth = ship.Health;
        ship.GetInChildren<EnemyPathMovement>(inactive: true)?.RestartPath();
        ship.Transform.Position = Transform.Position;
        SpawnParticles?.Play();
        SpawnedShips.AddDistinct(ship);
        SoundManager.Instance.PlayEffect(SpawnSound);
        return ship;
    }

    public int CountLivingShips()
    {
        SpawnedShips.RemoveAll(static ship => !ship.Exists());
        return SpawnedShips.Count(static ship => ship.Health > 0);
    }

    /// <summary>Destroys all ships, as they belong to the object of this spawner.</summary>
    protected override void OnDisable()
    {
        StopAllRoutines();
        if (Scenes.IsUnloading)
            return;
        // The death of a ship may change the list.
        List<ReusableMiniBoss> ships = SpawnedShips;
        SpawnedShips = [];
        foreach (ReusableMiniBoss ship in ships)
        {
            if (!ship.Exists() || !ship.GameObject.IsActive)
                continue;
            ship.Health = 0;
            ship.DieIfOutOfHealth();
        }
    }
}
