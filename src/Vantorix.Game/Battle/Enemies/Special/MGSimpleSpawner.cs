namespace Vantorix.Game;

/// <summary>Spawns a ship on request, and keeps track of the ships it spawned.</summary>
public partial class MGSimpleSpawner : Component
{
    public string acSpawn = "";

    /// <summary>
    /// Boss phase, and the shot that the boss skips in that phase while a ship of this spawner lives; empty for none.
    /// </summary>
    public int[] spawnPhaseShot = [];

    /// <summary>Maximum number of ships; 0 means no limit.</summary>
    public int maxShipCount = 10;
    public GameObject? disableOnSpawn;
    public string shipTemplate = "";
    public ParticleSystem? psSpawn;
    public List<MGEnemy> spawnedShips = [];

    public MGEnemy Spawn()
    {
        MGEnemy ship = Pools.Spawn(shipTemplate, Transform.Position).GetInChildren<MGEnemy>(inactive: true)!;
        if (ship.hp == 0 && ship.maxHp > 0)
            ship.hp = ship.maxHp;
        else if (ship.maxHp == 0)
            ship.maxHp = ship.hp;
        ship.GetInChildren<EnemyPathMovement>(inactive: true)?.ReinitStartPoint();
        ship.Transform.Position = Transform.Position;
        disableOnSpawn?.SetActive(false);
        psSpawn?.Play();
        spawnedShips.AddDistinct(ship);
        SoundManager.Instance.PlaySoundFx(acSpawn);
        return ship;
    }

    public int GetAliveShipCount()
    {
        spawnedShips.RemoveAll(static ship => !ship.IsAlive());
        return spawnedShips.Count(static ship => ship.hp > 0);
    }

    protected override void OnDisable()
    {
        StopAllRoutines();
        List<MGEnemy> ships = spawnedShips;
        spawnedShips = [];
        foreach (MGEnemy ship in ships)
        {
            if (!ship.IsAlive() || !ship.GameObject.Active)
                continue;
            ship.hp = 0;
            ship.CheckDie();
        }
    }
}
