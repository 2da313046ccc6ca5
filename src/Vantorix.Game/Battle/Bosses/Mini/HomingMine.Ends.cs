using System.Collections;

namespace Vantorix.Game;

// How mines explode, vanish and merge.
public partial class HomingMine
{
    /// <summary>Seconds between the arming and the explosion.</summary>
    const float ExplosionDelay = 1;

    /// <summary>How long the explosion can hit the ship.</summary>
    const float BlastSeconds = 0.25f;

    /// <summary>Seconds after the blast until the mine is reused, in which its effects fade.</summary>
    const float DespawnDelay = 2;

    /// <summary>Reach of the explosion among enemies, for a mine of level 1.</summary>
    const float EnemyBlastRadius = 1.5f;

    /// <summary>Damage to a boss as a fraction of its health, for a mine of level 1.</summary>
    const float BossDamageFraction = 0.01f;
    const float StunSecondsPerLevel = 1;

    /// <summary>Extra damage for each level above the first, as a multiple of a level-1 explosion.</summary>
    const float DamageBonusPerLevel = 1;
    const float BlastGrowthPerLevel = 0.5f;
    const float SizeGrowthPerLevel = 0.2f;

    void Arm()
    {
        StopAllRoutines();
        state = MineState.Armed;
        BlastWarning?.SetActive(true);
        SetGlowColor(Color.White);
        SoundManager.Instance.PlayEffect(ArmSound, side: SoundManager.GetSide(Transform.Position));
        StartRoutine(ExplodeSoon());
    }

    IEnumerator ExplodeSoon()
    {
        yield return Wait.Seconds(ExplosionDelay);
        Explode();
    }

    public void Explode()
    {
        if (HasExploded)
            return;
        state = MineState.Exploded;
        BlastWarning?.SetActive(false);
        Visual.SetActive(false);
        ExplosionEffect?.Play();
        Explosions.Play("Explosion", Transform.Position, scale: 1 + 0.3f * Level);
        BlastCollider?.SetActive(true);
        DamageEnemiesInReach();
        SoundManager.Instance.PlayEffect(ExplosionSound, side: SoundManager.GetSide(Transform.Position));
        ShowTether(false);
        StopAllRoutines();
        StartRoutine(DespawnLater());
    }

    /// <summary>
    /// Damages everything in reach, enemies too. A player who lures a mine to a boss damages and stuns it; larger mines
    /// do more.
    /// </summary>
    void DamageEnemiesInReach()
    {
        float power = Level + DamageBonusPerLevel * (Level - 1);
        float reach = EnemyBlastRadius * (BlastArea?.LocalScale.X ?? 1);
        Collider[] hits = new Collider[32];
        int hitCount = ShotTargets.FindAround(Transform.Position, reach, hits);
        HashSet<Enemy> damaged = [];
        for (int i = hitCount - 1; i >= 0; i--)
        {
            if (hits[i].GameObject.GetInParent<Enemy>() is not { Health: > 0 } enemy)
                continue;
            // However many of its parts are in reach, a boss is damaged only once.
            BossController? boss = (enemy as BossPart)?.OwningBoss;
            if (!damaged.Add(boss ?? enemy))
                continue;
            // Only parts that wait for a later phase are passable. Another part takes the damage for them.
            Enemy target = enemy;
            if (enemy.IsPassableByShots)
                target = FindVulnerablePart(boss!) ?? enemy;
            DamageEnemy(target, boss ?? enemy, power);
        }
    }

    /// <summary>Returns a living part of the boss's current phase.</summary>
    static BossPart? FindVulnerablePart(BossController boss) =>
        boss.CurrentPhase.Parts.Find(static part => part.Exists() && part is { IsDead: false, Health: > 0 });

    /// <summary>
    /// Kills an ordinary enemy, or damages and stuns a boss. <paramref name="target"/> is the enemy itself or a part of
    /// it.
    /// </summary>
    void DamageEnemy(Enemy target, Enemy enemy, float power)
    {
        bool isBoss = enemy.IsBossOrPart || enemy.IsMiniBoss;
        float damage = isBoss ? BossDamageFraction * power * enemy.MaxHealth : enemy.MaxHealth;
        target.ChangeHealth(-damage, DamageType.Fixed);
        target.DieIfOutOfHealth();
        if (isBoss && enemy.Health > 0)
            enemy.ApplyStun(StunSecondsPerLevel * Level);
    }

    /// <summary>
    /// Removes the mine without an explosion. This happens when its time is up, when another mine has absorbed it, and
    /// at the end of the fight.
    /// </summary>
    internal void Vanish()
    {
        // It may have been about to appear or to explode.
        StopAllRoutines();
        state = MineState.Vanished;
        BlastWarning?.SetActive(false);
        ShowTether(false);
        StartRoutine(DespawnLater());
        scaleTween?.Stop();
        scaleTween = Visual.Transform.TweenScale(0.001f, 0.3f).OnComplete(() => Visual.SetActive(false));
    }

    IEnumerator DespawnLater()
    {
        if (BlastCollider != null)
        {
            yield return Wait.Seconds(BlastSeconds);
            BlastCollider.SetActive(false);
        }
        yield return Wait.Seconds(DespawnDelay);
        BattlePool.Despawn(Transform);
    }

    internal void Absorb(HomingMine other)
    {
        other.Vanish();
        Level += other.Level;
        ResizeToLevel(0.4f);
        SoundManager.Instance.PlayEffect(MergeSound);
    }

    /// <summary>Lets the mine grow to the size of its level within the given time.</summary>
    void ResizeToLevel(float seconds)
    {
        float size = SizeGrowthPerLevel * (Level - 1) + 1;
        scaleTween?.Stop();
        scaleTween = Visual.Transform.TweenScale(size, seconds).Ease(Ease.OutElastic);
        if (BlastArea != null)
            BlastArea.LocalScale = new Vector2(BlastGrowthPerLevel * (Level - 1) + 1);
    }
}
