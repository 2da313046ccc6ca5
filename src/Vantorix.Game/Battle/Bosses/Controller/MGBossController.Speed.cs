/*
 * Combines a base multiplier, growing anger and a bonus for grief into one animation speed and one
 * bullet speed, and pushes them to the animators, guns, movers and sounds. The setters store a new
 * base or, given their "keep" value, just apply the current sum again. StartPhaseAnger switches
 * anger on, and the GrowAngry routine then reapplies both speeds and raises the rates once a
 * second.
 */
using System.Collections;

namespace Vantorix.Game;

// The speed of the boss's animations and bullets. Both increase while it is angry.
public partial class MGBossController
{
    public float bulletSpeedMult = 1;
    public float animSpeedMult = 1;

    /// <summary>Speed gained per second while angry.</summary>
    public float angryIncrAnim = 0.01f;
    public float angryIncrBullet = 0.01f;
    /// <summary>
    /// Added to the base multipliers, not multiplied with them; 0 while the boss is calm.
    /// </summary>
    public float curAngryRateAnim;
    public float curAngryRateBullet;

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

    /// <summary>
    /// The parts add up: base 1, anger 0.03 and a grief bonus of 1 give 2.03.
    /// </summary>
    float SpeedFactor => animSpeedMult + curAngryRateAnim + (isGriefing ? grief_animSpdIncr : 0);

    /// <summary>Sets the animation speed; 0 applies the current one again.</summary>
    public void SetAnimSpeedMult(float spdMult)
    {
        if (spdMult > 0)
            animSpeedMult = spdMult;
        // Read just once, so sounds added to the boss later keep their own pitch.
        originalSpeeds ??= ReadSpeeds();
        float speed = SpeedFactor;
        for (int i = 0; i < animators.Length; i++)
            SetSpeed(i, speed * originalSpeeds.Anim);
        // Delays shrink as speed grows: speed 1.25 gives 0.8 of the usual wait.
        float delayFactor = 1 / speed;
        foreach (SkarvelShotCtrl gun in allShotCtrls)
            gun.shotDelayMult = delayFactor;
        foreach (MGLaserMatrix matrix in laserMatrices)
            matrix.timeMult = delayFactor;
        foreach (MGBombDetonator detonator in detonators)
            detonator.gapMult = delayFactor;
        SetMoverSpeed(speed);
        foreach ((AudioSource source, float pitch) in originalSpeeds.Sounds)
            source.Pitch = speed * pitch;
    }

    /// <summary>
    /// Needs originalSpeeds to be read already, which SetAnimSpeedMult ensures.
    /// </summary>
    void SetMoverSpeed(float speed)
    {
        if (mover != null)
        {
            // Falls linearly, unlike the gun delays: from an original 1, speed 1.25 gives 0.75,
            // and from speed 1.5 on it stays at 0.5.
            mover.moveDurMult = Math.Clamp(originalSpeeds!.MoveDuration + 1 - speed, 0.5f, 999);
            mover.jumpDuration = originalSpeeds.JumpDuration * mover.moveDurMult;
        }
        if (miniMove != null)
        {
            miniMove.rotSpeed = speed * originalSpeeds!.Turn;
            miniMove.nonLerpDegPerSec = speed * originalSpeeds.TurnDegrees;
        }
    }

    OriginalSpeeds ReadSpeeds() =>
        new(
            anim?.Speed ?? 1,
            mover?.moveDurMult ?? 1,
            mover?.jumpDuration ?? 1,
            miniMove?.rotSpeed ?? 0,
            miniMove?.nonLerpDegPerSec ?? 0,
            [.. GetAllInChildren<AudioSource>(inactive: true).Select(static source => (source, source.Pitch))]
        );

    /// <summary>Sets the bullet speed; a negative value applies the current one again.</summary>
    public override void SetBulletSpeedMult(float spdMult)
    {
        // Zero is a real speed here, whereas SetAnimSpeedMult takes it as "keep the current one".
        if (spdMult >= 0)
            bulletSpeedMult = spdMult;
        base.SetBulletSpeedMult(bulletSpeedMult + curAngryRateBullet + (isGriefing ? grief_bulletSpdIncr : 0));
    }

    public void ApplyStatMult()
    {
        SetHPMult(0);
        SetBulletSpeedMult(-1);
        SetAnimSpeedMult(0);
    }

    /// <summary>
    /// Changes just the rates, which take effect when the speeds are next applied. Switching on
    /// again restarts the growth from its first step.
    /// </summary>
    public void SetAngry(bool isOn)
    {
        curAngryRateAnim = isOn ? angryIncrAnim : 0;
        curAngryRateBullet = isOn ? angryIncrBullet : 0;
    }

    void StartPhaseAnger()
    {
        // Anger that is already running carries over with its growth, even into a phase that is
        // not marked angry.
        if (curAngryRateAnim <= 0 && curAngryRateBullet <= 0 && currentPhase < phaseAngry.Length)
            SetAngry(phaseAngry[currentPhase]);
    }

    IEnumerator GrowAngry()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            // The animation rate decides for both, so bullets gain speed here only while it is
            // above 0.
            if (curAngryRateAnim <= 0)
                continue;
            // Applied before the increase, so with the default step the first tick gives 1.01 and
            // the second 1.02. The growth has no upper limit here.
            SetAnimSpeedMult(0);
            SetBulletSpeedMult(-1);
            curAngryRateAnim += angryIncrAnim;
            curAngryRateBullet += angryIncrBullet;
        }
    }
}
