namespace Vantorix.Game;

public partial class SoundManager
{
    const float SteadyIn = 0.06f, SteadyOut = 0.22f;

    readonly Dictionary<string, (AudioSource Source, int LastAsked)> steady = [];

    /// <summary>
    /// A sound that lasts for as long as somebody asks for it in each frame: beams, flames. Many that ask are heard as one.
    /// While time stands still nothing burns.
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
        // Who asks late in a frame is heard until the end of the next one.
        foreach ((AudioSource source, int lastAsked) in steady.Values)
        {
            if (source.IsPlaying && lastAsked < Time.Frame - 1)
                source.Stop(SteadyOut);
        }
    }
}
