using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Counts down the time of a planet wave. Enemies that are left when it is up grow stronger and attack in a new way; in
/// the last wave they summon a boss.
/// </summary>
public sealed partial class NWaveTerra : Component
{
    const int LastWave = 9;
    const int MaxEnemiesToCallBoss = 6;
    const int MaxEnemiesToStrengthen = 5;
    const float RingRadius = 2;
    const float timeMoveToCircle = 1;
    const float Upgrade = 1;

    static bool hasAttackChanged;

    static NWaveTerra() => World.OnSceneEnd(static () => hasAttackChanged = false);

    public float waveTime;

    /// <summary>Excludes special enemies that joined the wave, because they have attacks of their own.</summary>
    List<Enemy> Enemies => GameObject.GetAllInChildren<Enemy>().FindAll(static enemy => enemy.eFly != null);

    List<Enemy> EnemiesOnScreen => Enemies.FindAll(static enemy => enemy.isInsideScreen);

    static bool IsLastWave => LevelManager.Instance.waveIndex >= LastWave;

    /// <summary>Whether all enemies of the wave have spawned.</summary>
    bool IsComplete => !WaveTracker.Has(Get<SpawnEnemy>()!);

    protected override void Start() => StartRoutine(checkWaveTime());

    protected override void OnDestroy()
    {
        WaveTracker.Leave(this);
        HeroModeUI.Instance?.updateWaveTime(0);
    }

    IEnumerator checkWaveTime()
    {
        const float Step = 0.25f;
        while (waveTime > 0 && !(IsLastWave && IsComplete && Enemies.Count is >= 1 and <= MaxEnemiesToCallBoss))
        {
            HeroModeUI.Instance?.updateWaveTime(MathF.Ceiling(waveTime));
            yield return Wait.Seconds(Step);
            if (UIGameplay.instance is { isShowSaveMe: false })
                waveTime -= Step;
        }
        HeroModeUI.Instance?.updateWaveTime(0);
        yield return Wait.Until(() => IsComplete || (!IsLastWave && EnemiesOnScreen.Count > 0));
        List<Enemy> remaining = IsLastWave ? Enemies : EnemiesOnScreen;
        if (remaining.Count > 0)
            yield return StartRoutine(IsLastWave ? CallBoss(remaining) : StartNewAttack(remaining));
    }

    /// <summary>
    /// Strengthens the remaining enemies and starts their new attack. The first time it is the planet's own, later
    /// often a random one.
    /// </summary>
    IEnumerator StartNewAttack(List<Enemy> remaining)
    {
        bool isOwnTrick = !hasAttackChanged || Rng.Range(0, 2) == 0;
        hasAttackChanged = true;
        PlanetTrick trick = isOwnTrick ? Planet.Current.Trick : Rng.Pick(Enum.GetValues<PlanetTrick>());
        HeroModeUI.Instance?.ShowTimeUp(trick);
        foreach (Enemy enemy in remaining)
        {
            enemy.stopFire();
            if (remaining.Count <= MaxEnemiesToStrengthen)
                enemy.SetHp(enemy.hp * 2);
            PlanetEnemyAddOn.Attach(enemy, "Fury");
        }
        for (float waited = 0; waited < Upgrade && AliveEnemies(remaining).Any(); waited += Time.Delta)
            yield return null;
        if (AliveEnemies(remaining).Any())
            yield return StartRoutine(Play(trick, remaining));
        else
            HeroModeUI.Instance?.HideTimeUp();
    }

    static void StopMovement(Enemy enemy)
    {
        enemy.eFly!.CancelInvoke();
        enemy.eFly.KillMove();
        // Keeps other enemies from swapping places with it.
        enemy.eFly.swapping = true;
    }

    /// <summary>
    /// Moves the enemies into a shielded ring that summons the boss and then blows up. Their remaining health goes to
    /// the boss.
    /// </summary>
    IEnumerator CallBoss(List<Enemy> ring)
    {
        WaveTracker.Enter(this);
        HeroBosses.Announce();
        for (int i = 0; i < ring.Count; i++)
        {
            ring[i].stopFire();
            ring[i].enableShield();
            StopMovement(ring[i]);
            float angle = MathF.Tau * i / ring.Count;
            Vector2 place = Kuchiyose.Place + RingRadius * new Vector2(MathF.Cos(angle), MathF.Sin(angle));
            ring[i].Transform.TweenPosition(place, timeMoveToCircle);
            ring[i].Transform.TweenRotation(angle * 180 / MathF.PI + 90, timeMoveToCircle);
        }
        yield return Wait.Seconds(timeMoveToCircle);
        GameObject summoner = Templates.Create("Planets/Summoner", Kuchiyose.Place, parent: Transform);
        yield return StartRoutine(summoner.Get<Kuchiyose>()!.Open(ring));
        HeroBosses.Summon(Transform.Children[0], ring.Sum(static enemy => Math.Max(0, enemy.hp)));
        yield return Wait.Seconds(1);
        foreach (Enemy enemy in ring)
        {
            enemy.disableShield();
            BlowUp(enemy);
        }
        WaveTracker.Leave(this);
    }
}
