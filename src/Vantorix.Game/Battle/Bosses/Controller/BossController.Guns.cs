namespace Vantorix.Game;

// Finds out which parts each attack depends on. It reads the events of the animation clips, so that no boss has to list
// its guns.
public partial class BossController
{
    /// <summary>Clip events that are not attacks.</summary>
    static readonly HashSet<string> NonAttackEvents =
    [
        nameof(BossEventReceiver.OnMainAttackStart),
        nameof(BossEventReceiver.OnAttackFinished),
        nameof(BossEventReceiver.OnHoldInPlace),
        nameof(BossEventReceiver.OnPlaySound),
        nameof(BossEventReceiver.OnShakeScreenLightly),
    ];

    /// <summary>
    /// Registers the parts that fire in each attack, so that the attack is dropped with the last of them. Otherwise the
    /// boss would play it without firing a bullet.
    /// </summary>
    void RegisterAttackParts()
    {
        if (BodyAnimator?.Data is not { } clips || EventReceiver == null)
            return;
        for (int phase = 0; phase < AttackCountByPhase.Count; phase++)
        {
            List<BossPart> parts = PartsByPhase[phase];
            // Some bosses list the attacks of their parts after all.
            bool areAttacksListed = parts.Exists(static part =>
                part.MainAttackPhase >= 0 || part.AttacksLostOnDeath.Count > 0
            );
            if (parts.Count < 2 || areAttacksListed)
                continue;
            for (int attack = 0; attack < AttackCountByPhase[phase]; attack++)
            {
                if (!clips.States.TryGetValue($"P{phase}_S{attack}", out AnimationState? clip))
                    continue;
                foreach (BossPart part in FindFiringParts(clip, phase))
                {
                    if (attack == MainAttack)
                        part.MainAttackPhase = phase;
                    else
                        part.AttacksLostOnDeath.AddDistinct(attack);
                }
            }
        }
    }

    /// <summary>
    /// Returns the parts that fire in a clip; none if the clip also has an attack that does not depend on them.
    /// </summary>
    List<BossPart> FindFiringParts(AnimationState clip, int phase)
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
                || !EventReceiver!.ShotsByName.TryGetValue(clipEvent.Argument!, out BaseShot? shot)
                || shot.GetInParent<BossPart>() is not { KeepsSpriteAndGuns: false } part
                || !PartsByPhase[phase].Contains(part)
            )
                return [];
            found.AddDistinct(part);
        }
        return found;
    }
}
