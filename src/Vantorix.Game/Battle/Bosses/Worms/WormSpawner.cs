using System.Collections;

namespace Vantorix.Game;

/// <summary>Spawns worms that crawl down the field and heal the boss unless they are shot in time.</summary>
public class WormSpawner : Component
{
    public string WormTemplate = "Bosses/Common/Worm";

    // Least and greatest seconds between two batches and between two worms, and number of worms in a batch.
    public float[] BatchIntervalRange = [10, 15];
    public float[] WormIntervalRange = [1, 2];
    public int[] BatchSizeRange = [3, 4];

    /// <summary>Health of each worm, as a fraction of the boss's; 0 keeps the worm's own.</summary>
    public float BossHealthShare;

    /// <summary>The enemy that the worms heal. If unset, it is a living part of the boss's current phase.</summary>
    public Enemy? HealTarget;
    public readonly List<Worm> Worms = [];

    protected override void OnEnable() => StartRoutine(SpawnBatches());

    IEnumerator SpawnBatches()
    {
        while (true)
        {
            yield return Wait.Seconds(BatchIntervalRange.GetRandomFloatWithin());
            int count = BatchSizeRange.GetRandomIntWithin();
            for (int i = 0; i < count; i++)
            {
                Spawn();
                yield return Wait.Seconds(WormIntervalRange.GetRandomFloatWithin());
            }
        }
    }

    public void Spawn()
    {
        float x = GameRandom.Range(-0.8f, 0.8f) * Battlefield.HalfWidth;
        BossController? boss = GetInParent<BossController>();
        // Tilted slightly, so that the worms move towards the middle.
        float tilt = GameRandom.Range(0, 10) * (x < 0 ? 1 : -1);
        Worm worm = Pools.Spawn<Worm>(WormTemplate, new Vector2(x, Battlefield.HalfHeight), tilt);
        worm.Enemy.SetFullHealth(
            boss != null && BossHealthShare > 0 ? boss.CalculateHelperHealth(BossHealthShare) : worm.Enemy.MaxHealth
        );
        worm.HealTarget = HealTarget ?? FindLivingPart(boss);
        worm.Spawner = this;
        Worms.AddDistinct(worm);
    }

    /// <summary>Returns the first living part of the phase that the boss is in.</summary>
    static BossPart? FindLivingPart(BossController? boss) =>
        boss?.CurrentPhase.Parts.Find(static part => part.Exists() && part.Health > 0);

    /// <summary>The worms die with their boss.</summary>
    protected override void OnDisable()
    {
        foreach (Worm worm in Worms.ToArray())
        {
            if (worm.Exists() && worm.GameObject.IsActive)
                worm.Enemy.Kill();
        }
        Worms.Clear();
    }
}
