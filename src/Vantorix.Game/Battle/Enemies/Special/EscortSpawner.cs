using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Replaces the ships of a boss's escort. When a full escort loses a ship, the next one takes longer.
/// </summary>
public partial class EscortSpawner : ShipSpawner
{
    public bool ShouldSpawnWhenEnabled = true;
    public BossController? Boss;
    public ParticleSystem? SpawnEffect;
    public bool IsRepeating = true;
    public float FirstSpawnDelay;
    public float SecondsBetweenSpawns = 2;
    public bool IsFirstSpawn = true;
    public float HpFactor = 1;

    /// <summary>Seconds for which no ship is replaced after a full escort has lost one.</summary>
    public float LossPauseSeconds = 5;
    public float LossPauseSecondsLeft = -1;

    /// <summary>Health of each ship, as a share of its boss's; 0 keeps the ship's own.</summary>
    public float BossHpShare;

    protected override void OnEnable()
    {
        LossPauseSecondsLeft = -1;
        if (ShouldSpawnWhenEnabled)
            StartSpawning();
    }

    public void StartSpawning()
    {
        StopAllRoutines();
        SpawnedShips = [];
        IsFirstSpawn = true;
        StartRoutine(Run());
    }

    IEnumerator Run()
    {
        do
        {
            bool isPaused = LossPauseSecondsLeft > 0;
            if (isPaused || IsComplete())
            {
                yield return Wait.Seconds(0.5f);
                continue;
            }
            if (IsFirstSpawn && FirstSpawnDelay > 0)
                yield return Wait.Seconds(FirstSpawnDelay);
            IsFirstSpawn = false;
            SpawnEffect?.Play();
            MiniBossEnemy ship = Spawn();
            ship.Spawner = this;
            SetUpShip(ship);
            yield return Wait.Seconds(SecondsBetweenSpawns);
        } while (IsRepeating);
    }

    bool IsComplete() => MaxShipCount != 0 && CountAliveShips() >= MaxShipCount;

    /// <summary>
    /// Sets up an escort ship. Its health depends on the boss's, so that it is as tough for a weak ship as for a strong
    /// one.
    /// </summary>
    void SetUpShip(MiniBossEnemy ship)
    {
        Boss ??= GetInParent<BossController>();
        if (ship is Healer healer)
            healer.Boss = Boss;
        if (BossHpShare > 0 && Boss != null)
            ship.SetFullHp(Boss.HelperHealth(BossHpShare));
        else
            ship.ScaleMaxHp(HpFactor);
    }

    protected override void Update()
    {
        if (LossPauseSecondsLeft > 0)
            LossPauseSecondsLeft -= Time.Delta;
    }

    public void PauseAfterFirstLoss()
    {
        if (MaxShipCount >= 1 && CountAliveShips() >= MaxShipCount - 1)
            LossPauseSecondsLeft = LossPauseSeconds;
    }
}
