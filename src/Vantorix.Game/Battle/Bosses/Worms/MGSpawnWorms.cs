using System.Collections;

namespace Vantorix.Game;

/// <summary>Spawns worms that crawl down the field and heal the boss unless they are shot in time.</summary>
public class MGSpawnWorms : Component
{
    public string wormTemplate = "Bosses/Common/Worm";
    public bool killOnDisable = true;
    public bool autoSpawn = true;
    public float[] batchGap = [10, 15];
    public float[] wormGap = [1, 2];
    public int[] spawnCount = [3, 4];

    /// <summary>Health of each worm, as a fraction of the boss's; 0 keeps the worm's own.</summary>
    public float bossShare;

    /// <summary>The enemy that the worms heal. If unset, it is a living part of the boss's current phase.</summary>
    public Enemy? healTarget;
    public readonly List<MGWorm> worms = [];

    protected override void OnEnable()
    {
        if (autoSpawn)
            StartRoutine(SpawnBatches());
    }

    IEnumerator SpawnBatches()
    {
        while (true)
        {
            yield return Wait.Seconds(batchGap.GetRandomWithin());
            for (int i = Rng.Range(spawnCount[0], spawnCount[1] + 1); i > 0; i--)
            {
                Spawn();
                yield return Wait.Seconds(wormGap.GetRandomWithin());
            }
        }
    }

    public void Spawn()
    {
        float x = Rng.Range(-0.8f, 0.8f) * GameManager.screenHalfWidth;
        MGBossController? boss = GetInParent<MGBossController>();
        // Tilted slightly, so that the worms move towards the middle.
        float tilt = Rng.Range(0, 10) * (x < 0 ? 1 : -1);
        MGWorm worm = Pools.Spawn<MGWorm>(wormTemplate, new Vector2(x, GameManager.screenHalfHeight), tilt);
        worm.enemy.SetHp(boss != null && bossShare > 0 ? boss.HelperHealth(bossShare) : worm.enemy.maxHp);
        worm.healTarget =
            healTarget ?? boss?.phaseObjects[boss.currentPhase].Find(static part => part.IsAlive() && part.hp > 0);
        worm.spawner = this;
        worms.AddDistinct(worm);
    }

    protected override void OnDisable()
    {
        foreach (MGWorm worm in worms.ToArray())
        {
            if (killOnDisable && worm.IsAlive() && worm.GameObject.Active)
                worm.enemy.Kill();
        }
        worms.Clear();
    }
}
