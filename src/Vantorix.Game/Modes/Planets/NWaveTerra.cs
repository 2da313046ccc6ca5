using System.Collections;

namespace Vantorix.Game;

/// <summary>Counts a planet's wave down. Whoever is left when time is up grows stronger and fights in another way; in the last wave they call a boss.</summary>
public sealed class NWaveTerra : Component
{
    const int LastWave = 9, FewForBoss = 6, FewToGrow = 5, MostMarksmen = 3, Lethal = 9_999_999;
    const float RingRadius = 2, timeMoveToCircle = 1, Upgrade = 1, BetweenDives = 2, BetweenBursts = 0.3f, ShieldTime = 3, ShieldPause = 2;

    public float waveTime;

    /// <summary>Guests of the wave have tricks of their own.</summary>
    List<Enemy> Enemies => GameObject.GetAllInChildren<Enemy>().FindAll(static enemy => enemy.eFly != null);

    static bool IsLastWave => LevelManager.Instance.waveIndex >= LastWave;

    /// <summary>Nobody else comes.</summary>
    bool IsComplete => !WaveCount.Has(Get<SpawnEnemy>()!);

    protected override void Start() => StartRoutine(checkWaveTime());

    protected override void OnDestroy()
    {
        WaveCount.Leave(this);
        HeroModeUI.Instance?.updateWaveTime(0);
    }

    IEnumerator checkWaveTime()
    {
        const float Step = 0.25f;
        while (waveTime > 0 && !(IsLastWave && IsComplete && Enemies.Count is >= 1 and <= FewForBoss))
        {
            HeroModeUI.Instance?.updateWaveTime(MathF.Ceiling(waveTime));
            yield return Wait.Seconds(Step);
            if (UIGameplay.instance is { isShowSaveMe: false })
                waveTime -= Step;
        }
        HeroModeUI.Instance?.updateWaveTime(0);
        yield return Wait.Until(() => IsComplete);
        List<Enemy> left = Enemies;
        if (left.Count > 0)
            yield return StartRoutine(IsLastWave ? CallBoss(left) : Change(left));
    }

    /// <summary>Each planet has a trick that it prefers.</summary>
    IEnumerator Change(List<Enemy> left)
    {
        foreach (Enemy enemy in left)
        {
            enemy.stopFire();
            if (left.Count <= FewToGrow)
                enemy.SetHp(enemy.hp * 2);
            BattleEffects.Spawn("FxNotiTele", enemy.Transform.Position);
        }
        yield return Wait.Seconds(Upgrade);
        PlanetTrick trick = Rng.Range(0, 2) == 0 ? Planet.Current.Trick : (PlanetTrick)Rng.Range(0, 5);
        yield return StartRoutine(trick switch
        {
            PlanetTrick.Dive => Dive(left),
            PlanetTrick.Chase => Chase(left),
            PlanetTrick.Shield => Shield(left),
            PlanetTrick.Aim => Aim(left),
            _ => BurstAll(left),
        });
    }

    static IEnumerator Dive(List<Enemy> left)
    {
        foreach (Enemy enemy in left.Where(static enemy => enemy.GameObject.Active))
        {
            Hold(enemy);
            if (TheShip.Transform is { } ship)
                enemy.Transform.TweenPosition(ship.Position, 1).Ease(Ease.InQuad).OnComplete(() => Explode(enemy));
            yield return Wait.Seconds(BetweenDives);
        }
    }

    static IEnumerator Chase(List<Enemy> left)
    {
        foreach (Enemy enemy in left.Where(static enemy => enemy.GameObject.Active))
        {
            enemy.Get<EnemyFly>()!.MoveToChar();
            yield return Wait.Seconds(BetweenBursts);
        }
    }

    /// <summary>A few do: from all of them there would be no way out.</summary>
    static IEnumerator Aim(List<Enemy> left)
    {
        foreach (Enemy enemy in left.Where(static enemy => enemy.GameObject.Active).Take(MostMarksmen))
        {
            enemy.FireAimAttack();
            yield return Wait.Seconds(BetweenBursts);
        }
    }

    static IEnumerator BurstAll(List<Enemy> left)
    {
        foreach (Enemy enemy in left)
        {
            yield return Wait.Seconds(BetweenBursts);
            Explode(enemy);
        }
    }

    IEnumerator Shield(List<Enemy> left)
    {
        StartRoutine(Aim(left));
        while (left.Exists(static enemy => enemy.GameObject.Active))
        {
            left.ForEach(static enemy => enemy.enableShield());
            yield return Wait.Seconds(ShieldTime);
            left.ForEach(static enemy => enemy.disableShield());
            yield return Wait.Seconds(ShieldPause);
        }
    }

    static void Hold(Enemy enemy)
    {
        enemy.Get<EnemyFly>()!.CancelInvoke();
        enemy.Get<EnemyFly>()!.KillMove();
    }

    static void Explode(Enemy enemy)
    {
        if (!enemy.GameObject.Active)
            return;
        BattleEffects.Spawn("FxEnemyBombDestroy", enemy.Transform.Position);
        enemy.TakeDame(Lethal);
    }

    /// <summary>They form a shielded ring, and give their lives for the boss.</summary>
    IEnumerator CallBoss(List<Enemy> ring)
    {
        WaveCount.Enter(this);
        for (int i = 0; i < ring.Count; i++)
        {
            ring[i].stopFire();
            ring[i].enableShield();
            Hold(ring[i]);
            float angle = MathF.Tau * i / ring.Count;
            ring[i].Transform.TweenPosition(new Vector2(RingRadius * MathF.Cos(angle), 2 + RingRadius * MathF.Sin(angle)), timeMoveToCircle);
        }
        yield return Wait.Seconds(timeMoveToCircle + 1);
        HeroBosses.Summon(Transform.Children[0], ring.Sum(static enemy => Math.Max(0, enemy.hp)));
        yield return Wait.Seconds(1);
        foreach (Enemy enemy in ring)
        {
            enemy.disableShield();
            Explode(enemy);
        }
        WaveCount.Leave(this);
    }
}
