using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A boss's minigame: freighters cross the field while the boss's fighters hunt them. Enough fighters shot down end the
/// boss's phase; too many freighters lost destroy the player's ship.
/// </summary>
public class MGMinigame_ConvoyDefense : Component
{
    public static MGMinigame_ConvoyDefense? instance;

    static MGMinigame_ConvoyDefense() => World.OnSceneEnd(static () => instance = null);

    /// <summary>Fraction of its bar that a side loses with each ship.</summary>
    public float allyHPPerc = 0.200001f;
    public float enemyHPPerc = 0.020001f;
    public float allyShipHp = 1000;
    public int targPrio_Player = 1;
    public int targPrio_Convoy = 10;
    public string allyTemplate = "Bosses/Common/Freighter";

    /// <summary>
    /// Spawn point of the lowest lane. Freighters enter there, or at the same height on the opposite side.
    /// </summary>
    public Transform spawnPoint_Ally = null!;
    public MGProgressBar progHP_Ally = null!;
    public MGProgressBar progHP_Enemy = null!;
    public float[] spawnInterval_Ally = [4, 6];
    public float spawnDirChance = 0.5f;
    public float allySpawnGapY = 2;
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
        if (TheShip.Controller is { } ship)
            ship.GameObject.GetOrAdd<MGJetTarget>().priority = targPrio_Player;
        StartRoutine(SpawnAllies());
        FirstTimeHint.Show("KnowsConvoy", "boss_convoy");
    }

    /// <summary>The remaining freighters speed away.</summary>
    protected override void OnDisable() => allies.ForEach(static ally => ally.moveSpeed *= 10);

    IEnumerator SpawnAllies()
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
        Vector2 position = spawnPoint_Ally.Position + new Vector2(0, allySpawnGapY * lane);
        if (Rng.Range(0f, 1f) >= spawnDirChance)
            position.X = -position.X;
        // The next freighter is more likely to come from the same side.
        spawnDirChance = position.X > 0 ? (1 + spawnDirChance) / 2 : spawnDirChance / 2;
        MGCD_Ally ally = Pools.Spawn<MGCD_Ally>(allyTemplate, position);
        ally.GameObject.GetOrAdd<MGJetTarget>().priority = targPrio_Convoy;
        allyLanes[lane] = ally;
        ally.laneIndex = lane;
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

    /// <summary>
    /// Destroys the player's ship. If it had a life to spare, the convoy gets enough of its bar back to lose one more
    /// freighter.
    /// </summary>
    void Lose()
    {
        TheShip.Player?.Die(false);
        if (TheShip.Player is { isDead: false })
            hpAlly = 2 * allyHPPerc;
    }

    void Win()
    {
        GameObject.SetActive(false);
        foreach (MGBossController boss in MGBossController.instances.ToArray())
        {
            // The minigame is balanced for one player, so it must not take a whole phase's health from a boss that many
            // players share.
            if (boss.Get<PreDamagedBoss>() is { } sharedBoss)
                sharedBoss.StartNextPhase();
            else
                boss.KillCurrentPhase(false);
        }
    }

    /// <summary>Gives a lost convoy a little of its bar back.</summary>
    public void OnPlayerRevived()
    {
        if (hpAlly <= 0)
            hpAlly = 0.2f;
    }
}
