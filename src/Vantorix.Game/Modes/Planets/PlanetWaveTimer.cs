using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Counts down the time of a planet wave. Enemies that are left when time is up grow stronger and attack in a new
/// way. In the last wave, they summon a boss instead.
/// </summary>
public sealed class PlanetWaveTimer : Component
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
            PlanetHud.Instance?.ShowWaveTime((int)MathF.Ceiling(SecondsLeft));
            yield return Wait.Seconds(Step);
            if (BattleScreen.Instance is { ReviveDialog.IsOpen: false })
                SecondsLeft -= Step;
        }
        PlanetHud.Instance?.ShowWaveTime(0);
        yield return IsLastWave ? WaitForAllAndSummonBoss() : AttackSoon();
    }

    /// <summary>In the last wave, all enemies summon the boss together.</summary>
    IEnumerator WaitForAllAndSummonBoss()
    {
        yield return Wait.Until(() => IsComplete);
        List<Enemy> remaining = Enemies;
        if (remaining.Count > 0)
            yield return StartRoutine(SummonBoss(remaining));
    }

    /// <summary>In all other waves, only the enemies on the screen attack. If there are none, waits for some.</summary>
    IEnumerator AttackSoon()
    {
        yield return Wait.Until(() => IsComplete || EnemiesOnScreen.Count > 0);
        List<Enemy> remaining = EnemiesOnScreen;
        if (remaining.Count > 0)
            yield return StartRoutine(StrengthenAndAttack(remaining));
    }

    /// <summary>
    /// Strengthens the remaining enemies and starts their new attack. The first time it is the planet's own, later
    /// often a random one.
    /// </summary>
    IEnumerator StrengthenAndAttack(List<Enemy> remaining)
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
        for (float waited = 0; waited < StrengthenSeconds && IsAnyLeft(remaining); waited += Time.Delta)
            yield return null;
        if (IsAnyLeft(remaining))
            yield return StartRoutine(TimeUpAttacks.Run(attack, remaining));
        else
            PlanetHud.Instance?.HideTimeUp();
    }

    static bool IsAnyLeft(List<Enemy> enemies) => TimeUpAttacks.GetLivingEnemies(enemies).Any();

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
            TimeUpAttacks.StopMovement(ring[i]);
            MoveIntoRing(ring[i], MathF.Tau * i / ring.Count);
        }
        yield return Wait.Seconds(RingFormationSeconds);
        GameObject summoner = Templates.Create("Planets/Summoner", BossSummoner.RingCentre, parent: Transform);
        yield return StartRoutine(summoner.Get<BossSummoner>()!.OpenBlackHole(ring));
        // The boss joins the wave's first formation, so that the wave is not over before it is defeated.
        Transform firstFormation = Transform.Children[0];
        PlanetBosses.SpawnAnnounced(firstFormation, ring.Sum(static enemy => Math.Max(0, enemy.Health)));
        yield return Wait.Seconds(1);
        foreach (Enemy enemy in ring)
        {
            enemy.Shield.TurnOff();
            TimeUpAttacks.KillWithExplosion(enemy);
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
