using System.Collections;

namespace Vantorix.Game;

// The speed of the boss's animations and bullets. Both increase while it is angry.
public partial class BossController
{
    // The factors for this boss. The bonuses of anger and grief are added to them.
    public float OwnBulletSpeedFactor = 1;
    public float AnimationSpeedFactor = 1;

    /// <summary>How much faster the animations become with each second of anger.</summary>
    public float AnimationSpeedGainPerSecond = 0.01f;

    /// <summary>How much faster the bullets become with each second of anger.</summary>
    public float BulletSpeedGainPerSecond = 0.01f;

    /// <summary>How much faster the animations are at present; 0 if the boss is not angry.</summary>
    public float AngerAnimationSpeedBonus;

    /// <summary>How much faster the bullets are at present; 0 if the boss is not angry.</summary>
    public float AngerBulletSpeedBonus;

    /// <summary>The original speeds, recorded before the first change, so that the factors do not accumulate.</summary>
    sealed record OriginalSpeeds(
        float Animation,
        float MoveDuration,
        float JumpDuration,
        float SmoothTurnRate,
        (AudioSource Source, float Pitch)[] Sounds
    );

    OriginalSpeeds? originalSpeeds;

    float TotalAnimationSpeedFactor =>
        AnimationSpeedFactor + AngerAnimationSpeedBonus + (IsGrieving ? GriefAnimationSpeedBonus : 0);

    /// <summary>Applies the speed factors again, after their bonuses have changed.</summary>
    void ApplySpeedBonuses()
    {
        SetAnimationSpeedFactor(AnimationSpeedFactor);
        SetBulletSpeedFactor(OwnBulletSpeedFactor);
    }

    /// <summary>
    /// Sets the speed of the animations, and with it that of guns, moves and sounds. 0 would stop the boss and is
    /// ignored.
    /// </summary>
    public void SetAnimationSpeedFactor(float factor)
    {
        if (factor > 0)
            AnimationSpeedFactor = factor;
        originalSpeeds ??= ReadSpeeds();
        float speed = TotalAnimationSpeedFactor;
        for (int i = 0; i < animators.Length; i++)
            SetAnimatorSpeed(i, speed * originalSpeeds.Animation);
        float delayFactor = 1 / speed;
        foreach (PatternGun gun in AllGuns)
            gun.EnemyDelayFactor = delayFactor;
        foreach (LaserGrid matrix in laserGrids)
            matrix.DurationFactor = delayFactor;
        foreach (BombDetonator detonator in detonators)
            detonator.DurationFactor = delayFactor;
        SetMoverSpeed(speed);
        foreach ((AudioSource source, float pitch) in originalSpeeds.Sounds)
            source.Pitch = speed * pitch;
    }

    void SetMoverSpeed(float speed)
    {
        if (mover != null)
        {
            // The faster the boss, the shorter its moves.
            mover.DurationFactor = Math.Clamp(originalSpeeds!.MoveDuration + 1 - speed, 0.5f, 999);
            mover.JumpDuration = originalSpeeds.JumpDuration * mover.DurationFactor;
        }
        if (turner != null)
            turner.TurnRate = speed * originalSpeeds!.SmoothTurnRate;
    }

    OriginalSpeeds ReadSpeeds() =>
        new(
            BodyAnimator?.Speed ?? 1,
            mover?.DurationFactor ?? 1,
            mover?.JumpDuration ?? 1,
            turner?.TurnRate ?? 0,
            [.. GetAllInChildren<AudioSource>(inactive: true).Select(static source => (source, source.Pitch))]
        );

    public override void SetBulletSpeedFactor(float factor)
    {
        OwnBulletSpeedFactor = factor;
        float griefBonus = IsGrieving ? GriefBulletSpeedBonus : 0;
        base.SetBulletSpeedFactor(factor + AngerBulletSpeedBonus + griefBonus);
    }

    public void SetAngry(bool isOn)
    {
        AngerAnimationSpeedBonus = isOn ? AnimationSpeedGainPerSecond : 0;
        AngerBulletSpeedBonus = isOn ? BulletSpeedGainPerSecond : 0;
    }

    /// <summary>Makes the boss angry if the current phase does so. A boss that is already angry stays so.</summary>
    void StartPhaseAnger()
    {
        bool isAngry = AngerAnimationSpeedBonus > 0 || AngerBulletSpeedBonus > 0;
        if (!isAngry && CurrentPhase < IsAngryInPhase.Length)
            SetAngry(IsAngryInPhase[CurrentPhase]);
    }

    /// <summary>Makes an angry boss a little faster every second.</summary>
    IEnumerator SpeedUpWhileAngry()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            if (AngerAnimationSpeedBonus <= 0)
                continue;
            ApplySpeedBonuses();
            AngerAnimationSpeedBonus += AnimationSpeedGainPerSecond;
            AngerBulletSpeedBonus += BulletSpeedGainPerSecond;
        }
    }
}
