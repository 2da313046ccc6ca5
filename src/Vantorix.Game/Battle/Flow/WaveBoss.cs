namespace Vantorix.Game;

/// <summary>Adjusts the health and the speed of the boss in the current wave.</summary>
public sealed class WaveBoss(LevelManager level)
{
    GameObject? Wave => level.CurrentWave;

    /// <summary>Sets the speed and the health of the boss to percentages of what they are; 0 changes nothing.</summary>
    public void Scale(EnemyAdjustments adjustments)
    {
        if (adjustments.BossSpeedPercent != 0 && Wave?.Get<BossVariant>() is { } boss)
        {
            boss.AnimationSpeedFactor = boss.AnimationSpeedFactor * adjustments.BossSpeedPercent / 100;
            boss.BulletSpeedFactor = boss.BulletSpeedFactor * adjustments.BossSpeedPercent / 100;
        }
        if (adjustments.BossHealthPercent != 0)
            ScaleHealth(adjustments.BossHealthPercent / 100f);
    }

    void ScaleHealth(float factor)
    {
        if (!Wave.Exists())
            return;
        if (Wave.Get<BossVariant>() is { } variant)
        {
            variant.MaxHealth *= factor;
            variant.CreateOrUpdateBoss();
            return;
        }
        foreach (Enemy boss in FindPlacedBosses())
            boss.SetFullHealth(boss.MaxHealth * factor);
    }

    /// <summary>Sets the health of the boss, and the speed of its bullets.</summary>
    /// <param name="bulletSpeedFactor">Factor on the normal speed of the bullets; 0 leaves it as it is.</param>
    /// <param name="isShared">Whether the bosses of a pair share the health, instead of having it each.</param>
    public void SetHealth(float health, float bulletSpeedFactor = 0, bool isShared = false)
    {
        if (!Wave.Exists())
            return;
        if (Wave.Get<BossVariant>() is { } variant)
        {
            variant.MaxHealth = isShared ? health / CountBosses(variant) : health;
            if (bulletSpeedFactor > 0)
                variant.BulletSpeedFactor = bulletSpeedFactor;
            variant.CreateOrUpdateBoss();
            return;
        }
        foreach (Enemy boss in FindPlacedBosses())
        {
            boss.SetFullHealth(health);
            if (bulletSpeedFactor > 0)
                boss.SetBulletSpeedFactor(bulletSpeedFactor);
        }
    }

    /// <summary>Counts the bosses of a wave, with the one that replaces the last survivor of a pair.</summary>
    static int CountBosses(BossVariant variant)
    {
        if (!variant.IsPair)
            return 1;
        return variant.IsSurvivorReplaced ? 3 : 2;
    }

    /// <summary>
    /// Returns the bosses that the wave's template contains itself, without a <see cref="BossVariant"/>. If there are
    /// none, returns the enemies that it contains.
    /// </summary>
    Enemy[] FindPlacedBosses()
    {
        Enemy[] bosses = FindInWave<BossController>();
        return bosses.Length > 0 ? bosses : FindInWave<Enemy>();
    }

    Enemy[] FindInWave<T>()
        where T : Enemy => [.. Wave!.Transform.Children.Select(static child => child.GameObject.Get<T>()).OfType<T>()];

    /// <summary>
    /// Makes the fights with the first bosses of a long run shorter and easier, as there is no break before them. Later
    /// ones are as hard as in a separate boss battle.
    /// </summary>
    public void EaseFightByOrder(int earlierBosses)
    {
        const float FirstShare = 0.55f;
        const float ShareIncrease = 0.09f;
        EaseFight(Math.Min(1, FirstShare + ShareIncrease * earlierBosses));
    }

    /// <param name="share">Duration and speed of the fight, relative to a separate boss battle.</param>
    public void EaseFight(float share) => Wave?.Get<BossVariant>()?.MakeEasier(share);
}
