namespace Vantorix.Game;

/// <summary>Adjusts the health and the speed of the boss in the current wave.</summary>
public sealed class WaveBoss(LevelManager level)
{
    GameObject? Wave => level.CurrentWave;

    /// <summary>Scales the speed and the health of the wave's boss by percentages; 0 changes nothing.</summary>
    public void Scale(SkillGroupDifficulty adjustments)
    {
        if (adjustments.BossSpeedPercent != 0 && Wave?.Get<BossVariant>() is { } boss)
        {
            boss.AnimationSpeedFactor = boss.AnimationSpeedFactor * adjustments.BossSpeedPercent / 100;
            boss.BulletSpeedFactor = boss.BulletSpeedFactor * adjustments.BossSpeedPercent / 100;
        }
        if (adjustments.BossHealthPercent != 0)
            SetHealth(fixedHealth: 0, ownHealthFactor: adjustments.BossHealthPercent / 100f);
    }

    /// <summary>
    /// Sets the health of the wave's boss. If there is none, it sets that of the enemies that are placed in the wave.
    /// </summary>
    /// <param name="fixedHealth">The new health, to which a multiple of the boss's own health is added.</param>
    /// <param name="bulletSpeedFactor">Factor on the speed of its bullets; 0 leaves them as they are.</param>
    /// <param name="isShared">Whether several bosses of the wave share the health.</param>
    /// <param name="ownHealthFactor">The multiple of the boss's own health.</param>
    public void SetHealth(
        float fixedHealth,
        float bulletSpeedFactor = 0,
        bool isShared = false,
        float ownHealthFactor = 0
    )
    {
        if (!Wave.Exists())
            return;
        if (Wave.Get<BossVariant>() is { } variant)
        {
            SetVariantHealth(variant, fixedHealth, bulletSpeedFactor, isShared, ownHealthFactor);
            return;
        }
        Enemy[] bosses = FindInWave<BossController>();
        if (bosses.Length == 0)
            bosses = FindInWave<Enemy>();
        foreach (Enemy boss in bosses)
        {
            boss.SetFullHealth(fixedHealth + boss.MaxHealth * ownHealthFactor);
            if (bulletSpeedFactor > 0)
                boss.SetBulletSpeedFactor(bulletSpeedFactor);
        }
    }

    Enemy[] FindInWave<T>()
        where T : Enemy => [.. Wave!.Transform.Children.Select(static child => child.GameObject.Get<T>()).OfType<T>()];

    /// <summary>
    /// Makes the first bosses of a long run shorter and easier, as there is no break before them. Later ones are as
    /// hard as in a separate boss battle.
    /// </summary>
    public void EaseByOrder(int earlierBosses)
    {
        const float FirstShare = 0.55f;
        const float ShareIncrease = 0.09f;
        Ease(Math.Min(1, FirstShare + ShareIncrease * earlierBosses));
    }

    /// <param name="share">Duration and speed of the fight, relative to a separate boss battle.</param>
    public void Ease(float share) => Wave?.Get<BossVariant>()?.MakeEasier(share);

    static void SetVariantHealth(
        BossVariant variant,
        float fixedHealth,
        float bulletSpeedFactor,
        bool isShared,
        float ownHealthFactor
    )
    {
        float health = fixedHealth + variant.MaxHealth * ownHealthFactor;
        if (isShared && variant.CopyCount > 1)
        {
            // The boss that replaces the last survivor also needs its share.
            int bosses = variant.IsSurvivorReplaced ? variant.CopyCount + 1 : variant.CopyCount;
            health /= bosses;
        }
        variant.MaxHealth = health;
        if (bulletSpeedFactor > 0)
            variant.BulletSpeedFactor = bulletSpeedFactor;
        variant.CreateOrUpdateBoss();
    }
}
