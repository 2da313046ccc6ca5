using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Counts down the time of a planet wave. Enemies that are left when time is up grow stronger and attack in a new
/// way. In the last wave, they summon a boss instead.
/// </summary>
public sealed partial class PlanetWaveTimer : Component
{
    const int MaxEnemiesToCallBoss = 6;
    const int MaxEnemiesToStrengthen = 5;
    const float RingRadius = 2;
    const float RingFormationSeconds = 1;
    const float StrengthenSeconds = 1;

    /// <summary>Whether time has already run out in an earlier wave of this battle.</summary>
    static bool hasTimeRunOutBefore;

    static PlanetWaveTimer() => World.OnSceneEnd(static () => hasTimeRunOutBefore = false);

    public float SecondsLeft;

    /// <summary>Excludes special enemies that joined the wave, because they have attacks of their own.</summary>
    List<Enemy> Enemies => GameObject.GetAllInChildren<Enemy>().FindAll(static enemy => enemy.Flight != null);

    List<Enemy> EnemiesOnScreen => Enemies.FindAll(static enemy => enemy.IsInsideScreen);

    static bool IsLastWave => LevelManager.CurrentOrNextWave >= PlanetWaves.Count;

    /// <summary>Whether all enemies of the wave have spawned.</summary>
    bool IsComplete => !WaveTracker.Has(Get<EnemySpawner>()!);

    /// <summary>Whether the last wave has so few enemies left that they summon the boss before time is up.</summary>
    bool CanCallBossEarly => IsLastWave && IsComplete && Enemies.Count is >= 1 and <= MaxEnemiesToCallBoss;

    protected override void Start() => StartRoutine(CountDownWave());

    protected override void OnDestroy()
    {
        WaveTracker.Leave(this);
        PlanetHud.Instance?.ShowWaveTime(0);
    }

    IEnumerator CountDownWave()
    {
        const float Step = 0.25f;
        while (SecondsLeft > 0 && !CanCallBossEarly)
        {
            PlanetHud.Instance?.ShowWaveTime(MathF.Ceiling(SecondsLeft));
            yield return Wait.Seconds(Step);
            if (BattleScreen.Instance is { Revives.IsOffered: false })
                SecondsLeft -= Step;
        }
        PlanetHud.Instance?.ShowWaveTime(0);
        // All enemies of the last wave summon the boss together. In other waves, those on the screen attack at once.
        yield return Wait.Until(() => IsComplete || (!IsLastWave && EnemiesOnScreen.Count > 0));
        List<Enemy> remaining = IsLastWave ? Enemies : EnemiesOnScreen;
        if (remaining.Count > 0)
            yield return StartRoutine(IsLastWave ? SummonBoss(remaining) : StartTimeUpAttack(remaining));
    }

    /// <summary>
    /// Strengthens the remaining enemies and starts their new attack. The first time it is the planet's own, later
    /// often a random one.
    /// </summary>
    IEnumerator StartTimeUpAttack(List<Enemy> remaining)
    {
        bool isOwnAttack = !hasTimeRunOutBefore || GameRandom.Range(0, 2) == 0;
        hasTimeRunOutBefore = true;
        TimeUpAttack attack = isOwnAttack
            ? Planet.Current.TimeUpAttack
            : GameRandom.Pick(Enum.GetValues<TimeUpAttack>());
        PlanetHud.Instance?.ShowTimeUp(attack);
        foreach (Enemy enemy in remaining)
        {
            enemy.Fire.IsShooter = false;
            if (remaining.Count <= MaxEnemiesToStrengthen)
                enemy.SetFullHealth(enemy.Health * 2);
            PlanetEnemyAddOn.Attach(enemy, "Fury");
        }
        // The enemies are furious for a moment before they attack.
        for (float waited = 0; waited < StrengthenSeconds && GetLivingEnemies(remaining).Any(); waited += Time.Delta)
            yield return null;
        if (GetLivingEnemies(remaining).Any())
            yield return StartRoutine(RunTimeUpAttack(attack, remaining));
        else
            PlanetHud.Instance?.HideTimeUp();
    }

    static void StopMovement(Enemy enemy)
    {
        enemy.Flight!.CancelCalls();
        enemy.Flight.StopMove();
        // Keeps other enemies from swapping places with it.
        enemy.Flight.Swap.IsRunning = true;
    }

    /// <summary>
    /// Moves the enemies into a shielded ring that summons the boss and then blows up. Their remaining health goes to
    /// the boss.
    /// </summary>
    IEnumerator SummonBoss(List<Enemy> ring)
    {
        WaveTracker.Enter(this);
        PlanetBosses.PickAndAnnounce();
        for (int i = 0; i < ring.Count; i++)
        {
            ring[i].Fire.IsShooter = false;
            ring[i].Shield.TurnOn();
            StopMovement(ring[i]);
            MoveIntoRing(ring[i], MathF.Tau * i / ring.Count);
        }
        yield return Wait.Seconds(RingFormationSeconds);
        GameObject summoner = Templates.Create("Planets/Summoner", BossSummoner.RingCentre, parent: Transform);
        yield return StartRoutine(summoner.Get<BossSummoner>()!.OpenBlackHole(ring));
        Transform formation = Transform.Children[0];
        PlanetBosses.SpawnAnnounced(formation, ring.Sum(static enemy => Math.Max(0, enemy.Health)));
        yield return Wait.Seconds(1);
        foreach (Enemy enemy in ring)
        {
            enemy.Shield.TurnOff();
            KillWithExplosion(enemy);
        }
        WaveTracker.Leave(this);
    }

    /// <param name="angle">The enemy's place in the ring, in radians.</param>
    static void MoveIntoRing(Enemy enemy, float angle)
    {
        Vector2 direction = new(MathF.Cos(angle), MathF.Sin(angle));
        float degrees = angle * 180 / MathF.PI;
        enemy.Transform.TweenPosition(BossSummoner.RingCentre + RingRadius * direction, RingFormationSeconds);
        enemy.Transform.TweenRotation(degrees + 90, RingFormationSeconds);
    }
}
