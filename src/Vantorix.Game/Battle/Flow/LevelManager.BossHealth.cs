namespace Vantorix.Game;

public partial class LevelManager
{
    /// <summary>Scales the speed and the health of the wave's boss by percentages; 0 changes nothing.</summary>
    public void ScaleBoss(SkillGroupDifficulty adjustments)
    {
        if (adjustments.BossSpeedPercent != 0 && CurrentWave?.Get<BossVariant>() is { } boss)
        {
            boss.AnimationSpeedFactor = boss.AnimationSpeedFactor * adjustments.BossSpeedPercent / 100;
            boss.BulletSpeedFactor = boss.BulletSpeedFactor * adjustments.BossSpeedPercent / 100;
        }
        if (adjustments.BossHealthPercent != 0)
            SetBossHealth(0, 0, false, adjustments.BossHealthPercent / 100f);
    }

    /// <summary>
    /// Sets the health of the wave's boss, or of the enemies placed in it, to a fixed value plus a multiple of its own.
    /// A speed of 0 leaves the bullets as they are.
    /// </summary>
    public void SetBossHealth(float newHP, float newSpeed, bool splitHpMultiBoss, float newHpChangeMult)
    {
        if (!CurrentWave.IsAlive())
            return;
        if (CurrentWave.Get<BossVariant>() is { } variant)
        {
            SetVariantHealth(variant, newHP, newSpeed, splitHpMultiBoss, newHpChangeMult);
            return;
        }
        if (!ChangeEach<BossController>())
            ChangeEach<Enemy>();

        bool ChangeEach<T>()
            where T : Enemy
        {
            bool found = false;
            foreach (Transform child in CurrentWave!.Transform.Children)
            {
                if (child.GameObject.Get<T>() is not { } boss)
                    continue;
                found = true;
                float health = newHP + boss.MaxHp * newHpChangeMult;
                boss.SetFullHp(boss.IsTwinBoss ? health / 2 : health);
                if (newSpeed > 0)
                    boss.SetBulletSpeedFactor(newSpeed);
            }
            return found;
        }
    }

    /// <summary>
    /// In long runs bosses come without a break before them. The first ones are therefore short and easy, and later
    /// ones as hard as in a separate boss battle.
    /// </summary>
    void EaseBossByOrder(int earlierBosses)
    {
        const float FirstShare = 0.55f;
        const float ShareIncrease = 0.09f;
        EaseBoss(Math.Min(1, FirstShare + ShareIncrease * earlierBosses));
    }

    /// <param name="share">Duration and speed of the fight, relative to a separate boss battle.</param>
    void EaseBoss(float share) => CurrentWave?.Get<BossVariant>()?.MakeEasier(share);

    static void SetVariantHealth(BossVariant variant, float newHP, float newSpeed, bool split, float newHpChangeMult)
    {
        float health = newHP + variant.MaxHealth * newHpChangeMult;
        if (split && variant.CopyCount > 1)
            health /= variant.IsSurvivorReplaced ? variant.CopyCount + 1 : variant.CopyCount;
        variant.MaxHealth = health;
        if (newSpeed > 0)
            variant.BulletSpeedFactor = newSpeed;
        variant.CreateOrUpdateBoss();
    }
}
