namespace Vantorix.Game;

/// <summary>
/// Finds out which parts of a boss fire in each attack. Without the last of these parts, the boss loses the attack:
/// otherwise it would play the animation without firing a bullet. Parts can list their attacks. If none in a phase
/// does, they are found in the events of the animations.
/// </summary>
static class AttackPartFinder
{
    /// <summary>Clip events that are not attacks.</summary>
    static readonly HashSet<string> NonAttackEvents =
    [
        nameof(BossEventReceiver.OnMainAttackStart),
        nameof(BossEventReceiver.OnAttackFinished),
        nameof(BossMoveEvents.OnHoldInPlace),
        nameof(BossEffectEvents.OnPlaySound),
        nameof(BossEffectEvents.OnShakeScreenLightly),
    ];

    public static void AssignParts(BossController boss)
    {
        foreach (BossPart part in boss.Phases.SelectMany(static phase => phase.Parts))
            ReadListedAttacks(boss, part);
        if (boss.BodyAnimator?.Data is not { } clips || boss.EventReceiver is not { } receiver)
            return;
        for (int i = 0; i < boss.Phases.Count; i++)
        {
            BossPhase phase = boss.Phases[i];
            bool hasListedAttacks = phase.Attacks.PartsByAttack.Count > 0;
            // A phase with a single part ends when this part is destroyed, and so do its attacks.
            if (!hasListedAttacks && phase.Parts.Count >= 2)
                ReadClips(phase, i, clips, receiver);
        }
    }

    static void ReadListedAttacks(BossController boss, BossPart part)
    {
        if (part.MainAttackPhase >= 0)
            boss.Phases[part.MainAttackPhase].Attacks.AddPart(PhaseAttacks.MainAttack, part);
        foreach (int attack in part.AttacksLostOnDeath)
            boss.Phases[part.OwnPhase].Attacks.AddPart(attack, part);
    }

    static void ReadClips(BossPhase phase, int phaseIndex, AnimationData clips, BossEventReceiver receiver)
    {
        for (int attack = 0; attack < phase.AttackCount; attack++)
        {
            // The clip "P1_S2" is attack 2 of phase 1.
            if (!clips.States.TryGetValue($"P{phaseIndex}_S{attack}", out AnimationState? clip))
                continue;
            List<BossPart> firingParts = FindFiringParts(clip, phase, receiver);
            if (firingParts.Count > 0)
                phase.Attacks.PartsByAttack[attack] = firingParts;
        }
    }

    /// <summary>
    /// Returns the parts that fire in a clip; none if the clip also has an attack that does not depend on them.
    /// </summary>
    static List<BossPart> FindFiringParts(AnimationState clip, BossPhase phase, BossEventReceiver receiver)
    {
        // Objects that a clip activates may be attacks as well, such as beams.
        if (clip.Tracks.Exists(static track => track.Property == "active"))
            return [];
        List<BossPart> found = [];
        foreach (AnimationEvent clipEvent in clip.Events)
        {
            if (NonAttackEvents.Contains(clipEvent.Method))
                continue;
            if (FindFiringPart(clipEvent, phase, receiver) is not { } part)
                return [];
            found.AddDistinct(part);
        }
        return found;
    }

    /// <summary>Returns the part that an event fires, or null if the attack does not depend on a part.</summary>
    static BossPart? FindFiringPart(AnimationEvent clipEvent, BossPhase phase, BossEventReceiver receiver)
    {
        if (clipEvent.Method != nameof(BossEventReceiver.OnFire))
            return null;
        if (!receiver.ShotsByName.TryGetValue(clipEvent.Argument!, out BaseShot? shot))
            return null;
        BossPart? part = shot.GetInParent<BossPart>();
        return part is { KeepsSpriteAndGuns: false } && phase.Parts.Contains(part) ? part : null;
    }
}
