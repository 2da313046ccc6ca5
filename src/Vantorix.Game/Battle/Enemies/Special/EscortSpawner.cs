using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Spawns the ships of a boss's escort, and replaces those that are lost. Whenever a complete escort loses a ship, it
/// takes longer until the next one comes.
/// </summary>
public partial class EscortSpawner : ShipSpawner
{
    public BossController? Boss;
    public float FirstSpawnDelay;
    public float SecondsBetweenSpawns = 2;

    /// <summary>Seconds for which no ship is replaced after a complete escort has lost one.</summary>
    public float LossPauseSeconds = 5;
    public float LossPauseSecondsLeft;

    /// <summary>Health of each ship, as a share of its boss's; 0 keeps the ship's own.</summary>
    public float BossHealthShare;

    /// <summary>Factor on the ship's own health, if <see cref="BossHealthShare"/> is 0.</summary>
    public float HealthFactor = 1;

    protected override void OnEnable()
    {
        LossPauseSecondsLeft = 0;
        StopAllRoutines();
        SpawnedShips = [];
        StartRoutine(SpawnShips());
    }

    IEnumerator SpawnShips()
    {
        bool isFirst = true;
        while (true)
        {
            bool isPaused = LossPauseSecondsLeft > 0;
            if (isPaused || IsComplete())
            {
                yield return Wait.Seconds(0.5f);
                continue;
            }
            if (isFirst && FirstSpawnDelay > 0)
                yield return Wait.Seconds(FirstSpawnDelay);
            isFirst = false;
            ReusableMiniBoss ship = Spawn();
            ship.Spawner = this;
            SetUpShip(ship);
            yield return Wait.Seconds(SecondsBetweenSpawns);
        }
    }

    bool IsComplete() => MaxShipCount != 0 && CountLivingShips() >= MaxShipCount;

    /// <summary>
    /// Sets up an escort ship. Its health depends on the boss's, so that it is as tough for a weak ship as for a strong
    /// one.
    /// </summary>
    void SetUpShip(ReusableMiniBoss ship)
    {
        Boss ??= GetInParent<BossController>();
        if (ship is BossRepairer repairer)
            repairer.Boss = Boss;
        if (BossHealthShare > 0 && Boss != null)
            ship.SetFullHealth(Boss.CalculateHelperHealth(BossHealthShare));
        else
            ship.ScaleMaxHealth(HealthFactor);
    }

    protected override void Update()
    {
        if (LossPauseSecondsLeft > 0)
            LossPauseSecondsLeft -= Time.Delta;
    }

    /// <summary>
    /// Called when a ship has been lost. Delays its replacement if the escort was complete until then.
    /// </summary>
    public void OnShipLost()
    {
        // The lost ship no longer counts as living.
        bool wasComplete = MaxShipCount >= 1 && CountLivingShips() + 1 >= MaxShipCount;
        if (wasComplete)
            LossPauseSecondsLeft = LossPauseSeconds;
    }
}
