namespace Vantorix.Game;

public partial class SoundManager
{
    const float SteadyIn = 0.06f, SteadyOut = 0.22f;

    readonly Dictionary<string, (AudioSource Source, int LastAsked)> steady = [];

    /// <summary>
    /// Plays a looping sound, such as a beam or a flame, for as long as it is requested in every frame. Several callers share one sound. It is silent
    /// while time stands still.
    /// </summary>
    public void Sustain(string clip)
    {
        if (IsBehindScreen || TimeScale.Current == 0)
            return;
        AudioSource source = steady.TryGetValue(clip, out (AudioSource Source, int) known) ? known.Source : Steady(clip);
        if (!source.IsPlaying && isSfxOn)
            source.Play(SteadyIn);
        steady[clip] = (source, Time.Frame);
    }

    AudioSource Steady(string clip)
    {
        AudioSource source = GameObject.Add<AudioSource>();
        (source.Clip, source.Group, source.Loop) = (clip, Effects, true);
        return source;
    }

    void EndSteadySounds()
    {
        // A request late in a frame lasts until the end of the next one.
        foreach ((AudioSource source, int lastAsked) in steady.Values)
        {
            if (source.IsPlaying && lastAsked < Time.Frame - 1)
                source.Stop(SteadyOut);
        }
    }
}
