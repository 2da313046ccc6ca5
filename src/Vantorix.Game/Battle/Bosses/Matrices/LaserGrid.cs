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

    // How long each beam of the grid takes.
    public float ChargeSeconds = 0.5f;
    public float BeamSeconds = 1;

    /// <summary>Factor on all waiting times. The faster the boss's animations, the lower it is.</summary>
    public float DurationFactor = 1;

    Routine? fireRoutine;

    protected override void Wake()
    {
        foreach (LaserGridBeam beam in GetAllInChildren<LaserGridBeam>(inactive: true))
        {
            beam.Grid = this;
            beam.ChargeSeconds = ChargeSeconds;
            beam.BeamSeconds = BeamSeconds;
        }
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

/// <summary>A laser beam: first a thin warning line, then the deadly ray.</summary>
public class LaserGridBeam : Component
{
    public LaserGrid? Grid;
    public GameObject Muzzle = null!;
    public GameObject DeadlyBeam = null!;
    public GameObject WarningLine = null!;

    // A grid sets these for all of its beams.
    public float ChargeSeconds = 0.5f;
    public float BeamSeconds = 1;

    Routine? fireRoutine;

    public void Play()
    {
        Stop();
        fireRoutine = StartRoutine(Fire());
    }

    IEnumerator Fire()
    {
        WarningLine.SetActive(true);
        yield return Wait.Seconds(ChargeSeconds * (Grid?.DurationFactor ?? 1));
        LaserGrid.PlaySound(Grid?.BeamSound ?? "");
        WarningLine.SetActive(false);
        DeadlyBeam.SetActive(true);
        Muzzle.SetActive(true);
        yield return Wait.Seconds(BeamSeconds * (Grid?.DurationFactor ?? 1));
        Stop();
    }

    public void Stop()
    {
        fireRoutine?.Stop();
        Muzzle.SetActive(false);
        DeadlyBeam.SetActive(false);
        WarningLine.SetActive(false);
    }
}
