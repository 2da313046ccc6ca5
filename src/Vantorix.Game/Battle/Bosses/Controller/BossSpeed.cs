using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The speed of a boss's animations, guns, moves and bullets. It increases while the boss is angry, and when the other
/// boss of a pair is dead.
/// </summary>
public sealed class BossSpeed(BossController boss)
{
    // The factors for this boss. The bonuses below are added to them.
    public float AnimationFactor = 1;
    public float BulletFactor = 1;

    // How much faster an angry boss becomes with each second.
    public float AnimationGainPerSecond = 0.01f;
    public float BulletGainPerSecond = 0.01f;

    // How much faster the boss is by now because it is angry.
    float angerAnimationBonus;
    float angerBulletBonus;

    // How much faster the boss is because it has lost the other one of its pair.
    float griefAnimationBonus;
    float griefBulletBonus;

    LaserGrid[] laserGrids = [];
    BombDetonator[] detonators = [];

    /// <summary>What the boss had before its speed first changed. All changes start from there.</summary>
    sealed record OriginalValues(
        float AnimationSpeed,
        float MoveDurationFactor,
        float JumpSeconds,
        float TurnRate,
        (AudioSource Source, float Pitch)[] Sounds
    );

    OriginalValues? originalValues;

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
        OriginalValues original = originalValues ??= ReadOriginalValues();
        float speed = AnimationFactor + angerAnimationBonus + griefAnimationBonus;
        boss.Stun.SetAnimatorSpeeds(speed * original.AnimationSpeed);
        float delayFactor = 1 / speed;
        foreach (PatternGun gun in boss.Guns.All)
            gun.EnemyDelayFactor = delayFactor;
        foreach (LaserGrid grid in laserGrids)
            grid.DurationFactor = delayFactor;
        foreach (BombDetonator detonator in detonators)
            detonator.DurationFactor = delayFactor;
        SetMoveSpeed(speed, original);
        foreach ((AudioSource source, float pitch) in original.Sounds)
            source.Pitch = speed * pitch;
    }

    void SetMoveSpeed(float speed, OriginalValues original)
    {
        if (boss.Mover is { } mover)
        {
            // At a speed of 1.2, a move takes 0.8 of its usual time, but it never takes less than half.
            mover.DurationFactor = Math.Max(0.5f, original.MoveDurationFactor + 1 - speed);
            mover.JumpDuration = original.JumpSeconds * mover.DurationFactor;
        }
        if (boss.Turner is { } turner)
            turner.TurnRate = speed * original.TurnRate;
    }

    OriginalValues ReadOriginalValues() =>
        new(
            boss.BodyAnimator?.Speed ?? 1,
            boss.Mover?.DurationFactor ?? 1,
            boss.Mover?.JumpDuration ?? 1,
            boss.Turner?.TurnRate ?? 0,
            [.. boss.GetAllInChildren<AudioSource>(inactive: true).Select(static source => (source, source.Pitch))]
        );

    /// <summary>Makes the boss faster for the rest of the fight, because the other one of its pair is dead.</summary>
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
