namespace Vantorix.Game;

/// <summary>
/// A rare enemy that comes out of a gate, wanders around, and leaves after some seconds. It drops an item if it is
/// killed in time.
/// </summary>
public sealed class UniverseXEnemyLucky : Component
{
    const float AMPLIFY_HP = 5;
    const float MOVE_INTERVAL = 3;
    const float MOVE_TIME = 2;
    const float StaySeconds = 11;
    const float ShrinkSeconds = 2;
    const float TargetKillSeconds = 4;

    /// <summary>Weights of a health, an attack and a skill point item, by tier.</summary>
    static readonly float[][] ItemWeights =
    [
        [30, 65, 5],
        [40, 50, 10],
        [45, 35, 20],
    ];

    static readonly string[] Palettes = ["golden", "skin-3", "enraged"];

    public Enemy enemy = null!;

    int tier;

    public static void Spawn(Vector2 at, int tier)
    {
        UniverseXEnemyLucky lucky = Pools.Spawn<UniverseXEnemyLucky>("UniverseX/LuckyEnemy", at);
        lucky.tier = tier;
        lucky.Begin();
    }

    void Begin()
    {
        enemy.isLucky = true;
        LevelPathSO waves = UniverseXManager.Instance.CurLevelPathSO;
        enemy.maxHp = enemy.hp = waves.HPPercent * waves.WaveHP.At(LevelManager.GetWaveIndex() + 1) * AMPLIFY_HP;
        // Evens out the damage that it takes, so that constant fire kills it before it leaves, even in late waves.
        enemy.endurance = new BossEndurance(TargetKillSeconds, copies: 1);
        enemy.look!.SetSprites(20, Palettes[tier]);
        Transform.LocalScale = new Vector2(0.1f);
        Transform.TweenScale(1.2f, 1);
        enemy.onKilled.Add(DropLoot);
        InvokeRepeating(nameof(Wander), MOVE_INTERVAL, MOVE_INTERVAL);
        Invoke(nameof(Leave), StaySeconds);
    }

    void Wander() => Transform.TweenPosition(Utilities.PositionRandom(-2.8f, 2.8f, -3, 5.5f), MOVE_TIME);

    void Leave()
    {
        CancelInvoke();
        Transform.TweenScale(0.01f, ShrinkSeconds).OnComplete(() => Pools.Despawn(GameObject));
    }

    void DropLoot()
    {
        int kind = Utilities.WheelRandom(ItemWeights[tier]);
        Pools.Spawn<ItemUniverseXLucky>(ItemUniverseXLucky.Templates[kind], Transform.Position).Jump(tier);
    }

    protected override void OnDespawned()
    {
        enemy.isLucky = false;
        enemy.onKilled.Remove(DropLoot);
    }
}
