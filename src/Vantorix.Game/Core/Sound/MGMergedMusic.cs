/*
 * Plays acHeader once, waits for its length, then switches the same source to acBody as a loop.
 * Play runs this as a routine, which Stop or another Play cancels.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Music with an intro that leads into a loop.</summary>
[Unused]
public class MGMergedMusic : Component
{
    public string acHeader = "";
    public string acBody = "";
    public AudioSource? aSrc;
    public bool playOnEnabled = true;
    Routine? playRoutine;

    protected override void OnEnable()
    {
        if (playOnEnabled)
            Play();
    }

    public void Play()
    {
        StopRoutine(playRoutine);
        playRoutine = StartRoutine(PlayIntroThenLoop(aSrc ??= GameObject.GetOrAdd<AudioSource>()));
    }

    IEnumerator PlayIntroThenLoop(AudioSource source)
    {
        source.Group = "BGM";
        source.Clip = acHeader;
        source.Loop = false;
        source.Play();
        yield return Wait.Seconds(Audio.Length(acHeader));
        source.Clip = acBody;
        source.Loop = true;
        source.Play();
    }

    public void Stop()
    {
        // Without this, a routine still waiting for the intro to end would start the loop after
        // the stop.
        StopRoutine(playRoutine);
        aSrc?.Stop();
    }
}
