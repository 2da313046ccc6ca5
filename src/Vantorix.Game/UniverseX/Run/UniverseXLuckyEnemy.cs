namespace Vantorix.Game;

/// <summary>
/// A rare enemy that comes out of a gate, wanders around, and leaves after some seconds. It drops an item if it is
/// killed in time.
/// </summary>
public sealed class UniverseXLuckyEnemy : Component
{
    const float HealthFactor = 5;
    const float WanderIntervalSeconds = 3;
    const float WanderSeconds = 2;
    const float StaySeconds = 11;
    const float ShrinkSeconds = 2;
    const float TargetKillSeconds = 4;

    /// <summary>Number of its sprites among those of the enemies.</summary>
    const int EnemyKind = 20;

    /// <summary>
    /// For each tier, how often it drops each item, in the order of <see cref="UniverseXLuckyItem.LuckyItemType"/>.
    /// </summary>
    static readonly float[][] ItemWeights =
    [
        [30, 65, 5],
        [40, 50, 10],
        [45, 35, 20],
    ];

    /// <summary>By tier.</summary>
    static readonly string[] Palettes = ["golden", "skin-3", "enraged"];

    public Enemy Enemy = null!;

    int tier;

    public static void Spawn(Vector2 position, int tier)
    {
        UniverseXLuckyEnemy lucky = Pools.Spawn<UniverseXLuckyEnemy>("UniverseX/LuckyEnemy", position);
        lucky.tier = tier;
        lucky.Appear();
    }

    void Appear()
    {
        Enemy.IsPrizeCarrier = true;
        UniverseXWaves waves = UniverseXManager.Instance.Run.Waves;
        Enemy.MaxHealth = Enemy.Health =
            waves.BossHealthFactor * waves.EnemyHealth.Evaluate(LevelManager.CurrentOrNextWave) * HealthFactor;
        // Under constant fire, it dies before it leaves, however strong the ship is.
        Enemy.Endurance = new BossEndurance(TargetKillSeconds, copies: 1);
        Enemy.Look!.ShowWithPalette(EnemyKind, Palettes[tier]);
        Transform.LocalScale = new Vector2(0.1f);
        Transform.TweenScale(1.2f, 1);
        Enemy.Killed.Add(DropLoot);
        CallRepeatedly(nameof(Wander), WanderIntervalSeconds, WanderIntervalSeconds);
        CallLater(nameof(Leave), StaySeconds);
    }

    void Wander() => Transform.TweenPosition(UniverseXRandom.PickPosition(-2.8f, 2.8f, -3, 5.5f), WanderSeconds);

    void Leave()
    {
        CancelCalls();
        Transform.TweenScale(0.01f, ShrinkSeconds).OnComplete(() => Pools.Despawn(GameObject));
    }

    void DropLoot()
    {
        int item = UniverseXRandom.PickWeightedIndex(ItemWeights[tier]);
        Pools.Spawn<UniverseXLuckyItem>(UniverseXLuckyItem.PickupTemplates[item], Transform.Position).Jump(tier);
    }

    protected override void OnDespawned()
    {
        Enemy.IsPrizeCarrier = false;
        Enemy.Killed.Remove(DropLoot);
    }
}
