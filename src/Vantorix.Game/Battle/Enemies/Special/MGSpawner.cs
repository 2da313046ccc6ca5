using System.Collections;

namespace Vantorix.Game;

/// <summary>Keeps a boss's escort up to its number, and pauses after a loss from a full set.</summary>
public partial class MGSpawner : MGSimpleSpawner
{
    public bool spawnOnEnable = true;
    public MGBossController? owner;
    public ParticleSystem? spawnEffect;
    public bool loop = true;
    public float spawnDelay, gap = 2;
    public bool isFirstSpawn = true;
    public float healthMult = 1, deathPenalty = 5, currentDeathPenalty = -1;

    /// <summary>What each ship withstands, as a share of its boss; 0 keeps the ship's own.</summary>
    public float bossShare;

    protected override void OnEnable()
    {
        currentDeathPenalty = -1;
        if (spawnOnEnable)
            StartSpawning();
    }

    public void StartSpawning()
    {
        StopAllRoutines();
        spawnedShips = [];
        isFirstSpawn = true;
        StartRoutine(Run());
    }

    IEnumerator Run()
    {
        do
        {
            if (currentDeathPenalty > 0 || (maxShipCount != 0 && GetAliveShipCount() >= maxShipCount))
            {
                yield return Wait.Seconds(0.5f);
                continue;
            }
            if (isFirstSpawn && spawnDelay > 0)
                yield return Wait.Seconds(spawnDelay);
            isFirstSpawn = false;
            spawnEffect?.Play();
            MGEnemy ship = Spawn();
            ship.parentSpawner = this;
            Equip(ship);
            yield return Wait.Seconds(gap);
        }
        while (loop);
    }

    /// <summary>An escort serves the boss, and is as tough for any ship as he is.</summary>
    void Equip(MGEnemy ship)
    {
        owner ??= GetInParent<MGBossController>();
        if (ship is MGHealer healer)
            healer.targetShip = owner;
        if (bossShare > 0 && owner != null)
            ship.SetHp(owner.HelperHealth(bossShare));
        else
            ship.SetHealthMult(healthMult);
    }

    protected override void Update()
    {
        if (currentDeathPenalty > 0)
            currentDeathPenalty -= Time.Delta;
    }

    public void ApplyDeathPenalty()
    {
        if (maxShipCount >= 1 && GetAliveShipCount() >= maxShipCount - 1)
            currentDeathPenalty = deathPenalty;
    }
}
