/*
 * Runs one routine on one source: the intro plays once, and after its duration the looping clip
 * takes over. Each enabling starts again from the intro if ShouldPlayWhenEnabled is set.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Music with an intro that leads into a loop.</summary>
[AvailableForTemplates]
public class MusicWithIntro : Component
{
    public string IntroClip = "";
    public string LoopClip = "";
    public AudioSource? Source;
    public bool ShouldPlayWhenEnabled = true;

    Routine? playRoutine;

    protected override void OnEnable()
    {
        if (ShouldPlayWhenEnabled)
            Play();
    }

    public void Play()
    {
        // Without this, a second Play 2 seconds into a 5-second intro would get the loop after 3
        // seconds, from the older routine.
        StopRoutine(playRoutine);
        playRoutine = StartRoutine(PlayIntroThenLoop(Source ??= GameObject.GetOrAdd<AudioSource>()));
    }

    IEnumerator PlayIntroThenLoop(AudioSource source)
    {
        source.Group = "BGM";
        source.Clip = IntroClip;
        source.Loop = false;
        source.Play();
        yield return Wait.Seconds(Audio.GetDuration(IntroClip));
        source.Clip = LoopClip;
        source.Loop = true;
        source.Play();
    }

    public void Stop()
    {
        StopRoutine(playRoutine);
        Source?.Stop();
    }
}
