namespace Vantorix.Game;

// Looping effects. They have no end of their own: a loop stops when nobody requests it any more.
public partial class SoundManager
{
    const float LoopFadeIn = 0.06f;
    const float LoopFadeOut = 0.22f;

    readonly Dictionary<string, (AudioSource Source, int LastRequestFrame)> loops = [];

    /// <summary>
    /// Plays a looping sound, such as a beam or a flame, for as long as it is requested in every frame. Several callers
    /// share one sound. It is silent while time stands still.
    /// </summary>
    public void SustainLoop(string clip)
    {
        if (IsBattleCovered || GameSpeed.Current == 0)
            return;
        bool exists = loops.TryGetValue(clip, out (AudioSource Source, int LastRequestFrame) loop);
        AudioSource source = exists ? loop.Source : CreateLoop(clip);
        if (!source.IsPlaying && IsSoundOn)
            source.Play(LoopFadeIn);
        loops[clip] = (source, Time.Frame);
    }

    AudioSource CreateLoop(string clip)
    {
        AudioSource source = GameObject.Add<AudioSource>();
        source.Clip = clip;
        source.Group = EffectsGroup;
        source.Loop = true;
        return source;
    }

    void StopUnusedLoops()
    {
        // A request late in a frame lasts until the end of the next one.
        foreach ((AudioSource source, int lastRequestFrame) in loops.Values)
        {
            if (source.IsPlaying && lastRequestFrame < Time.Frame - 1)
                source.Stop(LoopFadeOut);
        }
    }
}
