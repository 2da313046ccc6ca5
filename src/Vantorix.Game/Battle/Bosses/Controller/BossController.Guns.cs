namespace Vantorix.Game;

// Finds out which parts each shot depends on. It reads the events of the animation clips, so that no boss has to list
// its guns.
public partial class BossController
{
    /// <summary>Clip events that are not attacks.</summary>
    static readonly HashSet<string> NonAttackEvents =
    [
        nameof(BossEventReceiver.OnMainShotStart),
        nameof(BossEventReceiver.OnShotFinished),
        nameof(BossEventReceiver.OnHoldInPlace),
        nameof(BossEventReceiver.OnPlaySound),
        nameof(BossEventReceiver.OnShakeScreenLightly),
    ];

    /// <summary>
    /// Registers the parts that fire each shot, so that the shot is dropped with the last of them. Otherwise the boss
    /// would play it without firing a bullet.
    /// </summary>
    void RegisterShotParts()
    {
        if (BodyAnimator?.Data is not { } clips || EventReceiver == null)
            return;
        for (int phase = 0; phase < ShotCountByPhase.Count; phase++)
        {
            List<BossPart> parts = PartsByPhase[phase];
            // Some bosses list the shots of their parts after all.
            bool areShotsListed = parts.Exists(static part =>
                part.MainShotPhase >= 0 || part.ShotsLostOnDeath.Count > 0
            );
            if (parts.Count < 2 || areShotsListed)
                continue;
            for (int shot = 0; shot < ShotCountByPhase[phase]; shot++)
            {
                if (!clips.States.TryGetValue($"P{phase}_S{shot}", out AnimationState? clip))
                    continue;
                foreach (BossPart part in FiringParts(clip, phase))
                {
                    if (shot == MainShot)
                        part.MainShotPhase = phase;
                    else
                        part.ShotsLostOnDeath.AddDistinct(shot);
                }
            }
        }
    }

    /// <summary>
    /// Returns the parts that fire in a clip; none if the clip also has an attack that does not depend on them.
    /// </summary>
    List<BossPart> FiringParts(AnimationState clip, int phase)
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
                || !EventReceiver!.ShotsByName.TryGetValue(clipEvent.Argument!, out BaseShot? gun)
                || gun.GetInParent<BossPart>() is not { KeepsSpriteAndGuns: false } part
                || !PartsByPhase[phase].Contains(part)
            )
                return [];
            found.AddDistinct(part);
        }
        return found;
    }
}
