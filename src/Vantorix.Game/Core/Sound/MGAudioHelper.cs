/*
 * Plays clips picked at random for one object in three ways. The loop and the rapid fire each have
 * their own AudioSource, which Source adds on first use, so the random pitch does not touch the
 * loop. A burst has no source here: Update ticks it, and it plays through SoundManager.
 */
namespace Vantorix.Game;

/// <summary>Sounds of one object: a loop with fades, rapid fire with random pitch, and bursts.</summary>
[Unused]
public class MGAudioHelper : Component
{
    public float[] rapidFirePitchR = [0.9f, 1.1f];

    AudioSource? asLoop;
    AudioSource? asRapid;
    SoundBurst? burst;

    AudioSource Source(ref AudioSource? source, bool loop)
    {
        if (source.IsAlive())
            return source;
        source = GameObject.Add<AudioSource>();
        source.Loop = loop;
        return source;
    }

    public void PlayLoopSfx(string[] clips, float fadeDur = 0.3f)
    {
        AudioSource source = Source(ref asLoop, loop: true);
        source.Clip = clips.GetRandomElement();
        source.Play(fadeDur);
    }

    public void StopLoopSfx(float fadeDur = 0.3f) => asLoop?.Stop(fadeDur);

    public void PlayRapidSfx(string[] clips)
    {
        AudioSource source = Source(ref asRapid, loop: false);
        source.Pitch = rapidFirePitchR.GetRandomWithin();
        source.Clip = clips.GetRandomElement();
        source.Play();
    }

    public void PlayBurstSfx(string[] clips, int count = 1, float gap = SoundBurst.DefaultGap, float[]? pitch = null) =>
        burst = new SoundBurst(clips, count, gap, pitch);

    /// <summary>
    /// Without a burst, the argument is not evaluated either, so SoundManager is not asked for.
    /// </summary>
    protected override void Update() => burst?.Tick(SoundManager.Instance);
}
