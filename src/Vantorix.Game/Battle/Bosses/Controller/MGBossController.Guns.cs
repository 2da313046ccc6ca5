namespace Vantorix.Game;

// Finds out which parts each shot depends on. It reads the events of the animation clips, so that no boss has to list
// its guns.
public partial class MGBossController
{
    /// <summary>Clip events that are not attacks.</summary>
    static readonly HashSet<string> NonAttackEvents =
    [
        nameof(MGAnimEvent.OnMainShotStart),
        nameof(MGAnimEvent.OnShotTypeEnd),
        nameof(MGAnimEvent.OnUseBeam),
        nameof(MGAnimEvent.OnPlaySound),
        nameof(MGAnimEvent.OnMiniShakeScreen),
    ];

    /// <summary>
    /// Registers the parts that fire each shot, so that the shot is dropped with the last of them. Otherwise the boss
    /// would play it without firing a bullet.
    /// </summary>
    void RegisterShotParts()
    {
        if (anim?.Data is not { } clips || animEvent == null)
            return;
        for (int phase = 0; phase < phaseShots.Count; phase++)
        {
            List<MGBaseModule> parts = phaseObjects[phase];
            bool areShotsListed = parts.Exists(static part =>
                part.phaseMainShot >= 0 || part.disableShotsOnDes.Count > 0
            );
            if (parts.Count < 2 || areShotsListed)
                continue;
            for (int shot = 0; shot < phaseShots[phase]; shot++)
            {
                if (!clips.States.TryGetValue($"P{phase}_S{shot}", out ClipState? clip))
                    continue;
                foreach (MGBaseModule part in FiringParts(clip, phase))
                {
                    if (shot == 0)
                        part.phaseMainShot = phase;
                    else
                        part.disableShotsOnDes.AddDistinct(shot);
                }
            }
        }
    }

    /// <summary>
    /// Returns the parts that fire in a clip; none if the clip also has an attack that does not depend on them.
    /// </summary>
    List<MGBaseModule> FiringParts(ClipState clip, int phase)
    {
        // Objects that a clip activates may be attacks as well, such as beams.
        if (clip.Tracks.Exists(static track => track.Property == "active"))
            return [];
        List<MGBaseModule> found = [];
        foreach (ClipEvent clipEvent in clip.Events)
        {
            if (NonAttackEvents.Contains(clipEvent.Method))
                continue;
            if (
                clipEvent.Method != nameof(MGAnimEvent.OnFire)
                || !animEvent!.dicBaseShots.TryGetValue(clipEvent.Argument!, out SkarvelBaseShot? gun)
                || gun.GetInParent<MGBaseModule>() is not { keepsSpriteAndGuns: false } part
                || !phaseObjects[phase].Contains(part)
            )
                return [];
            found.AddDistinct(part);
        }
        return found;
    }
}
