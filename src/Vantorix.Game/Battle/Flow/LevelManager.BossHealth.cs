namespace Vantorix.Game;

public partial class LevelManager
{
    /// <summary>Scales the speed and the health of the wave's boss by percentages; 0 changes nothing.</summary>
    public void SetCampaignBossHp(DataConfigLevelofDefficult adjustments)
    {
        if (adjustments.paceBoss != 0 && assignedWaveObj?.Get<MGBossVariant>() is { } boss)
        {
            boss.animSpeedMult = boss.animSpeedMult * adjustments.paceBoss / 100;
            boss.bulletSpeedMult = boss.bulletSpeedMult * adjustments.paceBoss / 100;
        }
        if (adjustments.hpBoss != 0)
            ChangeBossHP(0, 0, false, adjustments.hpBoss / 100f);
    }

    /// <summary>
    /// Sets the health of the wave's boss, or of the enemies placed in it, to a fixed value plus a multiple of its own.
    /// A speed of 0 leaves the bullets as they are.
    /// </summary>
    public void ChangeBossHP(float newHP, float newSpeed, bool splitHpMultiBoss, float newHpChangeMult)
    {
        if (!assignedWaveObj.IsAlive())
            return;
        if (assignedWaveObj.Get<MGBossVariant>() is { } variant)
        {
            ChangeVariant(variant, newHP, newSpeed, splitHpMultiBoss, newHpChangeMult);
            return;
        }
        if (!ChangeEach<MGBossController>())
            ChangeEach<Enemy>();

        bool ChangeEach<T>()
            where T : Enemy
        {
            bool found = false;
            foreach (Transform child in assignedWaveObj!.Transform.Children)
            {
                if (child.GameObject.Get<T>() is not { } boss)
                    continue;
                found = true;
                float health = newHP + boss.maxHp * newHpChangeMult;
                boss.SetHp(boss.isQuesselTwinBoss ? health / 2 : health);
                if (newSpeed > 0)
                    boss.SetBulletSpeedMult(newSpeed);
            }
            return found;
        }
    }

    /// <summary>
    /// In long runs bosses come without a break before them. The first ones are therefore short and easy, and later
    /// ones as hard as in a separate boss battle.
    /// </summary>
    void MakeBossEasier(int earlierBosses)
    {
        const float FirstShare = 0.55f;
        const float ShareIncrease = 0.09f;
        Ease(Math.Min(1, FirstShare + ShareIncrease * earlierBosses));
    }

    /// <param name="share">Duration and speed of the fight, relative to a separate boss battle.</param>
    void Ease(float share) => assignedWaveObj?.Get<MGBossVariant>()?.MakeEasier(share);

    static void ChangeVariant(MGBossVariant variant, float newHP, float newSpeed, bool split, float newHpChangeMult)
    {
        float health = newHP + variant.maxHP * newHpChangeMult;
        if (split && variant.spawnCount > 1)
            health /= variant.grief ? variant.spawnCount + 1 : variant.spawnCount;
        variant.maxHP = health;
        if (newSpeed > 0)
            variant.bulletSpeedMult = newSpeed;
        variant.ApplyDifficult();
    }
}
