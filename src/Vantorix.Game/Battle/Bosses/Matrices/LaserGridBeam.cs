/*
 * Runs one beam of a LaserGrid as a timed routine: Play restarts it, Fire shows the warning line
 * and then swaps it for the ray and its muzzle, and Stop ends it and hides all three.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>A laser beam: first a thin warning line, then the deadly ray.</summary>
public class LaserGridBeam : Component
{
    public GameObject Muzzle = null!;
    public GameObject DeadlyBeam = null!;
    public GameObject WarningLine = null!;

    /// <summary>
    /// Set in LaserGrid.Wake; Fire takes its times and sound from it.
    /// </summary>
    internal LaserGrid Grid = null!;
    Routine? fireRoutine;

    public void Play()
    {
        Stop();
        fireRoutine = StartRoutine(Fire());
    }

    IEnumerator Fire()
    {
        WarningLine.SetActive(true);
        yield return Wait.Seconds(Grid.ChargeSeconds * Grid.DurationFactor);
        LaserGrid.PlaySound(Grid.BeamSound);
        WarningLine.SetActive(false);
        DeadlyBeam.SetActive(true);
        Muzzle.SetActive(true);
        yield return Wait.Seconds(Grid.BeamSeconds * Grid.DurationFactor);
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
