using System.Collections;

namespace Vantorix.Game;

// How mines explode, expire and merge.
public partial class HomingMine
{
    /// <summary>How long the explosion can hit the ship.</summary>
    const float BlastSeconds = 0.25f;

    /// <summary>Reach of the explosion among enemies, for a mine of level 1.</summary>
    const float EnemyBlastRadius = 1.5f;

    /// <summary>Damage to a boss as a fraction of its health, for a mine of level 1.</summary>
    const float BossDamageFraction = 0.01f;
    const float StunSecondsPerLevel = 1;

    public void Arm()
    {
        StopAllRoutines();
        IsArmed = true;
        BlastWarning?.SetActive(true);
        SetGlowColor(ArmedColor);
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
        HasExploded = true;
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

    public void Disarm()
    {
        IsDisarmed = true;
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

    public void Absorb(HomingMine other)
    {
        other.Disarm();
        Level += other.Level;
        ResizeToLevel(0.4f);
        SoundManager.Instance.PlayEffect(MergeSound);
    }

    /// <summary>Lets the mine grow to the size of its level within the given time.</summary>
    public void ResizeToLevel(float seconds)
    {
        float size = SizeGrowthPerLevel * (Level - 1) + 1;
        scaleTween?.Stop();
        scaleTween = Visual.Transform.TweenScale(size, seconds).Ease(Ease.OutElastic);
        if (BlastArea != null)
            BlastArea.LocalScale = new Vector2(BlastGrowthPerLevel * (Level - 1) + 1);
    }
}

/// <summary>Pulls mines towards each other, and merges those that touch.</summary>
public class MineAttraction : Component
{
    /// <summary>Mines attract each other less than the ship attracts them.</summary>
    const float SpeedFactor = 0.25f;

    static MineAttraction? instance;

    public readonly List<HomingMine> Mines = [];

    public static MineAttraction Instance
    {
        get
        {
            if (!instance.Exists())
                instance = new GameObject(nameof(MineAttraction)).Add<MineAttraction>();
            return instance;
        }
    }

    public static void DisarmAll()
    {
        if (!instance.Exists())
            return;
        foreach (HomingMine mine in instance.Mines)
        {
            if (mine.Exists() && mine is { HasExploded: false, IsDisarmed: false })
                mine.Disarm();
        }
    }

    protected override void Update() => AttractAndMergeMines();

    public void AttractAndMergeMines()
    {
        Mines.RemoveAll(static mine => !mine.Exists());
        // The mines move at the end, so that all distances are measured before any of them has moved.
        foreach (HomingMine mine in Mines)
            mine.NextPosition = mine.Transform.Position;
        foreach (HomingMine mine in Mines)
        {
            foreach (HomingMine other in Mines)
            {
                if (mine != other && mine.CanAct && other.CanAct)
                    MergeOrAttract(mine, other);
            }
        }
        foreach (HomingMine mine in Mines)
        {
            if (mine.CanAct)
                mine.Transform.Position = mine.NextPosition;
        }
    }

    /// <summary>
    /// Lets a mine pull another one closer, or absorb it if they touch. It only absorbs younger or smaller mines. As
    /// this is called for both mines of a pair, one of them always absorbs the other.
    /// </summary>
    static void MergeOrAttract(HomingMine mine, HomingMine other)
    {
        Vector2 toMine = mine.Transform.Position - other.Transform.Position;
        float squaredDistance = toMine.LengthSquared();
        bool areTouching = squaredDistance <= 2 * mine.ContactRange * mine.ContactRange;
        if (areTouching)
        {
            if (mine.BirthTime <= other.BirthTime || other.Level < mine.Level)
                mine.Absorb(other);
        }
        else if (squaredDistance <= mine.AttractRange * mine.AttractRange)
        {
            bool isTethered = squaredDistance <= mine.TetherRange * mine.TetherRange;
            float speed = isTethered ? mine.TetherSpeed : mine.AttractSpeed;
            other.NextPosition += Vector2.Normalize(toMine) * (SpeedFactor * speed * Time.Delta);
        }
    }
}
