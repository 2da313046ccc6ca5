using System.Collections;

namespace Vantorix.Game;

/// <summary>The speed of a boss's animations, guns, moves and bullets. It increases while the boss is angry.</summary>
public sealed class BossSpeed(BossController boss)
{
    // The factors for this boss. The bonuses of anger and grief are added to them.
    public float AnimationFactor = 1;
    public float BulletFactor = 1;

    // How much faster an angry boss becomes with each second.
    public float AnimationGainPerSecond = 0.01f;
    public float BulletGainPerSecond = 0.01f;

    // How much faster the boss is because of its anger.
    float angerAnimationBonus;
    float angerBulletBonus;
    float griefAnimationBonus;
    float griefBulletBonus;

    LaserGrid[] laserGrids = [];
    BombDetonator[] detonators = [];

    /// <summary>The original speeds, recorded before the first change, so that the factors do not accumulate.</summary>
    sealed record OriginalSpeeds(
        float Animation,
        float MoveDuration,
        float JumpDuration,
        float SmoothTurnRate,
        (AudioSource Source, float Pitch)[] Sounds
    );

    OriginalSpeeds? originalSpeeds;

    bool IsAngry => angerAnimationBonus > 0 || angerBulletBonus > 0;

    /// <summary>The speed of the bullets, including all bonuses.</summary>
    public float TotalBulletFactor => BulletFactor + angerBulletBonus + griefBulletBonus;

    public void FindComponents()
    {
        laserGrids = [.. boss.GetAllInChildren<LaserGrid>(inactive: true)];
        detonators = [.. boss.GetAllInChildren<BombDetonator>(inactive: true)];
    }

    /// <summary>Applies the speed factors again, after their bonuses have changed.</summary>
    public void Apply()
    {
        SetAnimationFactor(AnimationFactor);
        boss.SetBulletSpeedFactor(BulletFactor);
    }

    /// <summary>
    /// Sets the speed of the animations, and with it that of guns, moves and sounds. 0 would stop the boss and is
    /// ignored.
    /// </summary>
    public void SetAnimationFactor(float factor)
    {
        if (factor > 0)
            AnimationFactor = factor;
        originalSpeeds ??= ReadSpeeds();
        float speed = AnimationFactor + angerAnimationBonus + griefAnimationBonus;
        boss.Stun.SetAnimatorSpeeds(speed * originalSpeeds.Animation);
        float delayFactor = 1 / speed;
        foreach (PatternGun gun in boss.Guns.All)
            gun.EnemyDelayFactor = delayFactor;
        foreach (LaserGrid grid in laserGrids)
            grid.DurationFactor = delayFactor;
        foreach (BombDetonator detonator in detonators)
            detonator.DurationFactor = delayFactor;
        SetMoveSpeed(speed, originalSpeeds);
        foreach ((AudioSource source, float pitch) in originalSpeeds.Sounds)
            source.Pitch = speed * pitch;
    }

    void SetMoveSpeed(float speed, OriginalSpeeds original)
    {
        if (boss.Mover is { } mover)
        {
            // The faster the boss, the shorter its moves.
            mover.DurationFactor = Math.Clamp(original.MoveDuration + 1 - speed, 0.5f, 999);
            mover.JumpDuration = original.JumpDuration * mover.DurationFactor;
        }
        if (boss.Turner is { } turner)
            turner.TurnRate = speed * original.SmoothTurnRate;
    }

    OriginalSpeeds ReadSpeeds() =>
        new(
            boss.BodyAnimator?.Speed ?? 1,
            boss.Mover?.DurationFactor ?? 1,
            boss.Mover?.JumpDuration ?? 1,
            boss.Turner?.TurnRate ?? 0,
            [.. boss.GetAllInChildren<AudioSource>(inactive: true).Select(static source => (source, source.Pitch))]
        );

    /// <summary>Makes the boss faster for the rest of the fight.</summary>
    public void SetGriefBonuses(float animationBonus, float bulletBonus)
    {
        griefAnimationBonus = animationBonus;
        griefBulletBonus = bulletBonus;
        Apply();
    }

    /// <summary>Makes the boss angry. If it is already, nothing changes.</summary>
    public void BecomeAngry()
    {
        if (IsAngry)
            return;
        angerAnimationBonus = AnimationGainPerSecond;
        angerBulletBonus = BulletGainPerSecond;
    }

    /// <summary>Makes an angry boss a little faster every second.</summary>
    public IEnumerator SpeedUpWhileAngry()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            if (!IsAngry)
                continue;
            Apply();
            angerAnimationBonus += AnimationGainPerSecond;
            angerBulletBonus += BulletGainPerSecond;
        }
    }
}
