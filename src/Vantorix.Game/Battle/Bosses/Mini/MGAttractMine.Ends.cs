using System.Collections;

namespace Vantorix.Game;

// How mines explode, expire and merge.
public partial class MGAttractMine
{
    const float BlastTime = 0.25f;
    const float EnemyBlastRadius = 1.5f;
    const float BossDamageFraction = 0.01f;
    const float StunSecondsPerLevel = 1;

    public void Trigger()
    {
        StopAllRoutines();
        triggered = true;
        warning?.SetActive(true);
        Glow(cTriggered);
        psTrigger?.Play();
        SoundManager.Instance.PlaySoundFx(acTrigger, side: SoundManager.PanOf(Transform.Position));
        StartRoutine(ExplodeSoon());
    }

    IEnumerator ExplodeSoon()
    {
        yield return Wait.Seconds(explosionDelay);
        Explode();
    }

    public void Explode()
    {
        if (exploded)
            return;
        exploded = true;
        warning?.SetActive(false);
        spriteContainer.SetActive(false);
        psExplosion?.Play();
        GameManager.PlayOneShotExplosion("Explosion", Transform.Position, false, 1 + 0.3f * level);
        colExplosion?.SetActive(true);
        Blast();
        SoundManager.Instance.PlaySoundFx(acExplosion, side: SoundManager.PanOf(Transform.Position));
        ShowTether(false);
        StopAllRoutines();
        StartRoutine(Disable());
    }

    /// <summary>
    /// Damages everything in reach, enemies too. A player who lures a mine to a boss damages and stuns it; larger mines
    /// do more.
    /// </summary>
    void Blast()
    {
        float power = level + bcDmgLevelBonus * (level - 1);
        float reach = EnemyBlastRadius * (scaleContainer?.LocalScale.X ?? 1);
        Collider[] hits = new Collider[32];
        int hitCount = HitScan.Around(Transform.Position, reach, hits);
        HashSet<Enemy> damaged = [];
        for (int i = hitCount - 1; i >= 0; i--)
        {
            if (hits[i].GameObject.GetInParent<Enemy>() is not { hp: > 0 } enemy)
                continue;
            // However many of its parts are in reach, a boss is damaged only once.
            MGBossController? boss = (enemy as MGBaseModule)?.parentBossController;
            if (!damaged.Add(boss ?? enemy))
                continue;
            Enemy target = enemy;
            if (enemy.LetsShotsPass)
                target = Open(boss!) ?? enemy;
            DamageEnemy(target, boss ?? enemy, power);
        }
    }

    /// <summary>
    /// Returns a living part of the boss's current phase. It takes the damage if the blast hits a part that is still
    /// invulnerable.
    /// </summary>
    static MGBaseModule? Open(MGBossController boss) =>
        boss.phaseObjects[boss.currentPhase].Find(static part => part.IsAlive() && part is { isDead: false, hp: > 0 });

    /// <summary>
    /// Kills an ordinary enemy, or damages and stuns a boss. <paramref name="target"/> is the enemy itself or a part of
    /// it.
    /// </summary>
    void DamageEnemy(Enemy target, Enemy enemy, float power)
    {
        bool isBoss = enemy.boss || enemy.enemyOld;
        float damage = isBoss ? BossDamageFraction * power * enemy.maxHp : enemy.maxHp;
        target.AddHealth(-damage, DamageType.Final);
        target.CheckDie();
        if (isBoss && enemy.hp > 0)
            enemy.ApplyStun(StunSecondsPerLevel * level);
    }

    public void ActualExpire()
    {
        expired = true;
        warning?.SetActive(false);
        ShowTether(false);
        StartRoutine(Disable());
        twnScaleFade?.Kill();
        twnScaleFade = spriteContainer
            .Transform.TweenScale(0.001f, 0.3f)
            .OnComplete(() => spriteContainer.SetActive(false));
    }

    IEnumerator Disable()
    {
        if (colExplosion != null)
        {
            yield return Wait.Seconds(BlastTime);
            colExplosion.SetActive(false);
        }
        yield return Wait.Seconds(disableDelay);
        PoolUtils.Despawn(Transform);
    }

    public void Merge(MGAttractMine other)
    {
        other.ActualExpire();
        level += other.level;
        ApplyLevel(false, 0.4f);
        SoundManager.Instance.PlaySoundFx(acMerge);
    }

    public void ApplyLevel(bool instant, float tweenDur)
    {
        float size = levelRateSprite * (level - 1) + 1;
        twnScaleFade?.Kill();
        if (instant)
            spriteContainer.Transform.LocalScale = new Vector2(size);
        else
            twnScaleFade = spriteContainer.Transform.TweenScale(size, tweenDur).Ease(Ease.OutElastic);
        if (scaleContainer != null)
            scaleContainer.LocalScale = new Vector2(levelRate * (level - 1) + 1);
    }
}

/// <summary>Pulls mines towards each other, and merges those that touch.</summary>
public class MGAttractMine_Manager : Component
{
    static MGAttractMine_Manager? made;

    public readonly List<MGAttractMine> aliveAtoms = [];

    public static MGAttractMine_Manager instance
    {
        get
        {
            if (!made.IsAlive())
                made = new GameObject(nameof(MGAttractMine_Manager)).Add<MGAttractMine_Manager>();
            return made;
        }
    }

    public static void DisarmAll()
    {
        if (!made.IsAlive())
            return;
        foreach (MGAttractMine mine in made.aliveAtoms)
        {
            if (mine.IsAlive() && mine is { exploded: false, expired: false })
                mine.ActualExpire();
        }
    }

    protected override void Update() => CalculateAttraction();

    public void CalculateAttraction()
    {
        aliveAtoms.RemoveAll(static mine => !mine.IsAlive());
        foreach (MGAttractMine mine in aliveAtoms)
            mine.newPos = mine.Transform.Position;
        foreach (MGAttractMine mine in aliveAtoms)
        {
            foreach (MGAttractMine other in aliveAtoms)
            {
                if (mine != other && mine.CanAct && other.CanAct)
                    MergeOrAttract(mine, other);
            }
        }
        foreach (MGAttractMine mine in aliveAtoms)
        {
            if (mine.CanAct)
                mine.Transform.Position = mine.newPos;
        }
    }

    /// <summary>
    /// Merges two mines that touch, or pulls the other one closer. The older or the larger mine absorbs the other; of
    /// two mines of the same age, the first one does.
    /// </summary>
    static void MergeOrAttract(MGAttractMine mine, MGAttractMine other)
    {
        Vector2 toMine = mine.Transform.Position - other.Transform.Position;
        float squaredDistance = toMine.LengthSquared();
        if (squaredDistance <= 2 * mine.contactRange * mine.contactRange)
        {
            if (mine.born <= other.born || other.level < mine.level)
                mine.Merge(other);
        }
        else if (squaredDistance <= mine.attractRange * mine.attractRange)
        {
            bool isTethered = squaredDistance <= mine.tetherRange * mine.tetherRange;
            float speed = isTethered ? mine.tetherSpeed : mine.attractSpeed;
            other.newPos += Vector2.Normalize(toMine) * (0.25f * speed * Time.Delta);
        }
    }
}
