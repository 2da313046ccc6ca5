namespace Vantorix.Game;

/// <summary>
/// Finds out which parts of a boss fire in each attack, so that the attack is lost with the last of them. Otherwise the
/// boss would play it without firing a bullet. The events of the animation clips tell this, so that no boss has to list
/// its guns.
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
        for (int index = 0; index < boss.Phases.Count; index++)
        {
            BossPhase phase = boss.Phases[index];
            // A phase with a single part ends with it, and so do its attacks.
            if (phase.Parts.Count < 2 || phase.Attacks.PartsByAttack.Count > 0)
                continue;
            for (int attack = 0; attack < phase.AttackCount; attack++)
            {
                if (!clips.States.TryGetValue($"P{index}_S{attack}", out AnimationState? clip))
                    continue;
                List<BossPart> firingParts = FindFiringParts(clip, phase, receiver);
                if (firingParts.Count > 0)
                    phase.Attacks.PartsByAttack[attack] = firingParts;
            }
        }
    }

    /// <summary>Some parts list their attacks after all.</summary>
    static void ReadListedAttacks(BossController boss, BossPart part)
    {
        if (part.MainAttackPhase >= 0)
            boss.Phases[part.MainAttackPhase].Attacks.AddPart(PhaseAttacks.MainAttack, part);
        foreach (int attack in part.AttacksLostOnDeath)
            boss.Phases[part.OwnPhase].Attacks.AddPart(attack, part);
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
            if (
                clipEvent.Method != nameof(BossEventReceiver.OnFire)
                || !receiver.ShotsByName.TryGetValue(clipEvent.Argument!, out BaseShot? shot)
                || shot.GetInParent<BossPart>() is not { KeepsSpriteAndGuns: false } part
                || !phase.Parts.Contains(part)
            )
                return [];
            found.AddDistinct(part);
        }
        return found;
    }
}
