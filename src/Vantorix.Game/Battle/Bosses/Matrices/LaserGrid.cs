using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A grid of laser beams that crosses the field. The beams fire group by group, and leave gaps for the ship.
/// </summary>
public class LaserGrid : Component
{
    public string ChargeSound = "";
    public string BeamSound = "";
    public List<LaserBeamGroup> BeamGroups = [];

    /// <summary>How long each beam warns the player before it is deadly.</summary>
    public float ChargeSeconds = 0.5f;

    /// <summary>How long each beam is deadly.</summary>
    public float BeamSeconds = 1;

    /// <summary>Factor on all waiting times. The faster the boss's animations, the lower it is.</summary>
    public float DurationFactor = 1;

    Routine? fireRoutine;

    protected override void Wake()
    {
        foreach (LaserGridBeam beam in GetAllInChildren<LaserGridBeam>(inactive: true))
            beam.Grid = this;
    }

    protected override void OnEnable()
    {
        fireRoutine?.Stop();
        fireRoutine = StartRoutine(FireGroupsInTurn());
    }

    protected override void OnDisable()
    {
        fireRoutine?.Stop();
        foreach (LaserGridBeam beam in BeamGroups.SelectMany(static group => group.Beams))
            beam.Stop();
    }

    IEnumerator FireGroupsInTurn()
    {
        foreach (LaserBeamGroup group in BeamGroups)
        {
            PlaySound(ChargeSound);
            foreach (LaserGridBeam beam in group.Beams)
                beam.Play();
            if (group.DelayAfter > 0)
                yield return Wait.Seconds(group.DelayAfter * DurationFactor);
        }
    }

    /// <summary>Plays a sound, but only once for beams that start together.</summary>
    internal static void PlaySound(string sound)
    {
        const float MaxSecondsBetweenStarts = 0.05f;
        if (sound != "")
            SoundManager.Instance.PlayEffect(sound, minGap: MaxSecondsBetweenStarts);
    }
}

public sealed class LaserBeamGroup
{
    public LaserGridBeam[] Beams = [];
    public float DelayAfter;
}
