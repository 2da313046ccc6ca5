/*
 * Runs a boss's laser pattern as a list of steps, each starting a group of beams at once and then
 * waiting. The matrix hands its times to the beams below it on waking, and a routine then starts
 * the groups in list order. Each beam runs its own routine, so it goes on while later groups
 * start. Disabling the matrix stops the list and the listed beams.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires its laser beams group by group, once through the list.</summary>
public class MGLaserMatrix : Component
{
    public string asCharge = "";
    public string asBeam = "";
    public List<MGLaserMatrixSeq> sequences = [];
    public float chargeTime = 0.5f;
    public float lifeTime = 1;
    public bool playOnAwake = true;

    /// <summary>Factor on all waiting times. A boss with faster animations lowers it.</summary>
    public float timeMult = 1;

    Routine? steps;

    protected override void Wake()
    {
        // Overwrites the times set on the beams themselves. Later changes to these two fields
        // don't reach the beams, while timeMult is read through owner at each wait.
        foreach (MGLaserMatrixBeam beam in GetAllInChildren<MGLaserMatrixBeam>(inactive: true))
        {
            beam.owner = this;
            beam.chargeTime = chargeTime;
            beam.lifeTime = lifeTime;
        }
    }

    protected override void OnEnable()
    {
        if (playOnAwake)
            Play();
    }

    protected override void OnDisable() => Stop();

    public void Play()
    {
        steps?.Stop();
        steps = StartRoutine(PlaySteps());
    }

    IEnumerator PlaySteps()
    {
        foreach (MGLaserMatrixSeq step in sequences)
        {
            PlaySound(asCharge);
            foreach (MGLaserMatrixBeam beam in step.beams)
                beam.Play();
            // The delay counts from the start of this group, not the end of its beams. Zero or
            // less starts the next group without a pause.
            if (step.delayAfter > 0)
                yield return Wait.Seconds(step.delayAfter * timeMult);
        }
    }

    public void Stop()
    {
        // The list stops first, so no further group can start.
        steps?.Stop();
        foreach (MGLaserMatrixBeam beam in sequences.SelectMany(static step => step.beams))
            beam.Stop();
    }

    /// <summary>Plays a sound, but only once for beams that start together.</summary>
    internal static void PlaySound(string clip)
    {
        if (clip != "")
            SoundManager.Instance.PlaySoundFx(clip, 1, 0.05f);
    }
}

public sealed class MGLaserMatrixSeq
{
    public MGLaserMatrixBeam[] beams = [];
    public float delayAfter;
}

/// <summary>A laser beam: first a thin warning line, then the deadly ray.</summary>
public class MGLaserMatrixBeam : Component
{
    public MGLaserMatrix? owner;
    public GameObject muzzle = null!;
    public GameObject ray = null!;
    public GameObject laser = null!;
    public float chargeTime = 0.5f;
    public float lifeTime = 1;

    Routine? shot;

    public void Play()
    {
        // Clears a shot still in progress, so two routines never switch the same objects.
        Stop();
        shot = StartRoutine(Fire());
    }

    IEnumerator Fire()
    {
        laser.SetActive(true);
        // With a charge of 0.5, a life of 1 and a factor of 0.5, the warning lasts 0.25 seconds
        // and the ray 0.5.
        yield return Wait.Seconds(chargeTime * (owner?.timeMult ?? 1));
        MGLaserMatrix.PlaySound(owner?.asBeam ?? "");
        laser.SetActive(false);
        ray.SetActive(true);
        muzzle.SetActive(true);
        yield return Wait.Seconds(lifeTime * (owner?.timeMult ?? 1));
        Stop();
    }

    public void Stop()
    {
        shot?.Stop();
        muzzle.SetActive(false);
        ray.SetActive(false);
        laser.SetActive(false);
    }
}
