using System.Collections;

namespace Vantorix.Game;

// The speed of the boss's animations and bullets. Both increase while it is angry.
public partial class BossController
{
    public float OwnBulletSpeedFactor = 1;
    public float AnimationSpeedFactor = 1;

    /// <summary>Speed gained per second while angry.</summary>
    public float AnimationSpeedGainPerSecond = 0.01f;
    public float BulletSpeedGainPerSecond = 0.01f;
    public float AngerAnimationSpeedBonus;
    public float AngerBulletSpeedBonus;

    /// <summary>The original speeds, recorded before the first change so that multipliers do not accumulate.</summary>
    sealed record OriginalSpeeds(
        float Anim,
        float MoveDuration,
        float JumpDuration,
        float Turn,
        float TurnDegrees,
        (AudioSource Source, float Pitch)[] Sounds
    );

    OriginalSpeeds? originalSpeeds;

    float TotalAnimationSpeedFactor =>
        AnimationSpeedFactor + AngerAnimationSpeedBonus + (IsGrieving ? GriefAnimationSpeedBonus : 0);

    /// <summary>Sets the animation speed; 0 applies the current one again.</summary>
    public void SetAnimationSpeedFactor(float spdMult)
    {
        if (spdMult > 0)
            AnimationSpeedFactor = spdMult;
        originalSpeeds ??= ReadSpeeds();
        float speed = TotalAnimationSpeedFactor;
        for (int i = 0; i < animators.Length; i++)
            SetAnimatorSpeed(i, speed * originalSpeeds.Anim);
        float delayFactor = 1 / speed;
        foreach (ShotController gun in AllGuns)
            gun.EnemyDelayFactor = delayFactor;
        foreach (LaserMatrix matrix in laserMatrices)
            matrix.WaitTimeFactor = delayFactor;
        foreach (BombDetonator detonator in detonators)
            detonator.TimeFactor = delayFactor;
        SetMoverSpeed(speed);
        foreach ((AudioSource source, float pitch) in originalSpeeds.Sounds)
            source.Pitch = speed * pitch;
    }

    void SetMoverSpeed(float speed)
    {
        if (mover != null)
        {
            mover.DurationFactor = Math.Clamp(originalSpeeds!.MoveDuration + 1 - speed, 0.5f, 999);
            mover.JumpDuration = originalSpeeds.JumpDuration * mover.DurationFactor;
        }
        if (turner != null)
        {
            turner.SmoothTurnRate = speed * originalSpeeds!.Turn;
            turner.DegreesPerSecond = speed * originalSpeeds.TurnDegrees;
        }
    }

    OriginalSpeeds ReadSpeeds() =>
        new(
            BodyAnimator?.Speed ?? 1,
            mover?.DurationFactor ?? 1,
            mover?.JumpDuration ?? 1,
            turner?.SmoothTurnRate ?? 0,
            turner?.DegreesPerSecond ?? 0,
            [.. GetAllInChildren<AudioSource>(inactive: true).Select(static source => (source, source.Pitch))]
        );

    /// <summary>Sets the bullet speed; a negative value applies the current one again.</summary>
    public override void SetBulletSpeedFactor(float spdMult)
    {
        if (spdMult >= 0)
            OwnBulletSpeedFactor = spdMult;
        base.SetBulletSpeedFactor(
            OwnBulletSpeedFactor + AngerBulletSpeedBonus + (IsGrieving ? GriefBulletSpeedBonus : 0)
        );
    }

    public void ReapplyFactors()
    {
        SetPartHealthFactor(0);
        SetBulletSpeedFactor(-1);
        SetAnimationSpeedFactor(0);
    }

    public void SetAngry(bool isOn)
    {
        AngerAnimationSpeedBonus = isOn ? AnimationSpeedGainPerSecond : 0;
        AngerBulletSpeedBonus = isOn ? BulletSpeedGainPerSecond : 0;
    }

    void StartPhaseAnger()
    {
        if (AngerAnimationSpeedBonus <= 0 && AngerBulletSpeedBonus <= 0 && CurrentPhase < IsAngryInPhase.Length)
            SetAngry(IsAngryInPhase[CurrentPhase]);
    }

    IEnumerator GrowAngrier()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            if (AngerAnimationSpeedBonus <= 0)
                continue;
            SetAnimationSpeedFactor(0);
            SetBulletSpeedFactor(-1);
            AngerAnimationSpeedBonus += AnimationSpeedGainPerSecond;
            AngerBulletSpeedBonus += BulletSpeedGainPerSecond;
        }
    }
}
