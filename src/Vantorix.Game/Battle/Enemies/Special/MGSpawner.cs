using System.Collections;

namespace Vantorix.Game;

/// <summary>Keeps a boss's escort at its full number, and pauses after the first loss from a full escort.</summary>
public partial class MGSpawner : MGSimpleSpawner
{
    public bool spawnOnEnable = true;
    public MGBossController? owner;
    public ParticleSystem? spawnEffect;
    public bool loop = true;
    public float spawnDelay;
    public float gap = 2;
    public bool isFirstSpawn = true;
    public float healthMult = 1;
    public float deathPenalty = 5;
    public float currentDeathPenalty = -1;

    /// <summary>Health of each ship, as a share of its boss's; 0 keeps the ship's own.</summary>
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
            SetUpShip(ship);
            yield return Wait.Seconds(gap);
        } while (loop);
    }

    /// <summary>
    /// Sets up an escort ship. Its health depends on the boss's, so that it is as tough for a weak ship as for a strong
    /// one.
    /// </summary>
    void SetUpShip(MGEnemy ship)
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
