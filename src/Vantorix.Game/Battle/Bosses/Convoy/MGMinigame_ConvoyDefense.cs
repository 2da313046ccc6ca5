using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Freighters cross the field while a boss's fighters hunt them. Enough fighters shot down end the boss's phase; too many freighters
/// lost end the ship.
/// </summary>
public class MGMinigame_ConvoyDefense : Component
{
    public static MGMinigame_ConvoyDefense? instance;

    static MGMinigame_ConvoyDefense() => World.OnSceneEnd(static () => instance = null);

    /// <summary>Share of its bar that each loss costs a side.</summary>
    public float allyHPPerc = 0.200001f, enemyHPPerc = 0.020001f;
    public float allyShipHp = 1000;
    public int targPrio_Player = 1, targPrio_Convoy = 10;
    public string allyTemplate = "Bosses/Common/Freighter";

    /// <summary>Of the lowest lane. Ships come from there, or from the other side.</summary>
    public Transform spawnPoint_Ally = null!;
    public MGProgressBar progHP_Ally = null!, progHP_Enemy = null!;
    public float[] spawnInterval_Ally = [4, 6];
    public float spawnDirChance = 0.5f, allySpawnGapY = 2;
    public readonly MGCD_Ally?[] allyLanes = new MGCD_Ally?[3];
    public readonly List<MGCD_Ally> allies = [];

    readonly List<int> availLanes = [];

    public float hpAlly
    {
        get;
        set
        {
            progHP_Ally.progress = field = Math.Clamp(value, 0, 1);
            if (field <= 0 && GameObject.Active)
                Lose();
        }
    }

    public float hpEnemy
    {
        get;
        set
        {
            progHP_Enemy.progress = field = Math.Clamp(value, 0, 1);
            if (field <= 0 && GameObject.Active)
                Win();
        }
    }

    protected override void Wake() => instance = this;

    protected override void OnEnable()
    {
        hpAlly = hpEnemy = 1;
        if (TheShip.Controls is { } ship)
            ship.GameObject.GetOrAdd<MGJetTarget>().priority = targPrio_Player;
        StartRoutine(SendAllies());
        FirstTimeHint.Show("KnowsConvoy", "boss_convoy");
    }

    /// <summary>Those who still fly make off.</summary>
    protected override void OnDisable() => allies.ForEach(static ally => ally.moveSpeed *= 10);

    IEnumerator SendAllies()
    {
        while (true)
        {
            while (availLanes.Count == 0)
            {
                availLanes.AddRange(Enumerable.Range(0, allyLanes.Length).Where(lane => allyLanes[lane] == null));
                if (availLanes.Count == 0)
                    yield return Wait.Seconds(0.2f);
            }
            int lane = Rng.Pick(availLanes);
            availLanes.Remove(lane);
            SpawnAlly(lane);
            yield return Wait.Seconds(spawnInterval_Ally.GetRandomWithin());
        }
    }

    public void SpawnAlly(int lane)
    {
        Vector2 place = spawnPoint_Ally.Position + new Vector2(0, allySpawnGapY * lane);
        if (Rng.Range(0f, 1f) >= spawnDirChance)
            place.X = -place.X;
        // The next one rather comes from where this one did.
        spawnDirChance = place.X > 0 ? (1 + spawnDirChance) / 2 : spawnDirChance / 2;
        MGCD_Ally ally = Pools.Spawn<MGCD_Ally>(allyTemplate, place);
        ally.GameObject.GetOrAdd<MGJetTarget>().priority = targPrio_Convoy;
        (allyLanes[lane], ally.laneIndex) = (ally, lane);
        allies.AddDistinct(ally);
        ally.Spawn(this, allyShipHp);
    }

    internal void Leave(MGCD_Ally ally)
    {
        allies.Remove(ally);
        if (ally.laneIndex >= 0 && allyLanes[ally.laneIndex] == ally)
            allyLanes[ally.laneIndex] = null;
    }

    public void OnAllyDie() => hpAlly -= allyHPPerc;

    public void OnEnemyDie() => hpEnemy -= enemyHPPerc;

    public void OnEnemyHit(float change)
    {
        if (GameObject.Active)
            hpEnemy += change;
    }

    /// <summary>Who had a life to spare goes on with a few freighters more.</summary>
    void Lose()
    {
        TheShip.Body?.Die(false);
        if (TheShip.Body is { isDead: false })
            hpAlly = 2 * allyHPPerc;
    }

    void Win()
    {
        GameObject.SetActive(false);
        foreach (MGBossController boss in MGBossController.instances.ToArray())
        {
            // The fighters are there for one ship, but the boss has the health for many.
            if (boss.Get<WornBoss>() is { } shared)
                shared.GoOn();
            else
                boss.KillCurrentPhase(false);
        }
    }

    /// <summary>A lost convoy gets a little of its bar back.</summary>
    public void OnPlayerRevived()
    {
        if (hpAlly <= 0)
            hpAlly = 0.2f;
    }
}
