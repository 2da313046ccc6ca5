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
            if (
                phaseObjects[phase].Count < 2
                || phaseObjects[phase]
                    .Exists(static part => part.phaseMainShot >= 0 || part.disableShotsOnDes.Count > 0)
            )
                continue;
            for (int shot = 0; shot < phaseShots[phase]; shot++)
            {
                if (
                    !clips.States.TryGetValue($"P{phase}_S{shot}", out ClipState? clip)
                    || FiringParts(clip, phase) is not { } gunners
                )
                    continue;
                foreach (MGBaseModule part in gunners)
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
    /// Returns the parts that fire in a clip; null if the clip also has an attack that does not depend on them.
    /// </summary>
    List<MGBaseModule>? FiringParts(ClipState clip, int phase)
    {
        List<MGBaseModule> found = [];
        foreach (ClipEvent said in clip.Events.Where(static said => !NonAttackEvents.Contains(said.Method)))
        {
            if (
                said.Method != nameof(MGAnimEvent.OnFire)
                || !animEvent!.dicBaseShots.TryGetValue(said.Argument!, out SkarvelBaseShot? gun)
                || gun.GetInParent<MGBaseModule>() is not { keepsSpriteAndGuns: false } part
                || !phaseObjects[phase].Contains(part)
            )
                return null;
            found.AddDistinct(part);
        }
        return found.Count > 0 && !clip.Tracks.Exists(static track => track.Property == "active") ? found : null;
    }
}
