/*
 * Keeps separate state for each way of playing, so a loop, rapid fire and a burst can sound
 * together. The first two use sources from GetOrAddSource, while a burst plays through
 * SoundManager, under its sound switch and limits.
 */
namespace Vantorix.Game;

/// <summary>Sounds of one object: a loop with fades, rapid fire with random pitch, and bursts.</summary>
[AvailableForTemplates]
public class ObjectSounds : Component
{
    public float[] RapidFirePitchRange = [0.9f, 1.1f];

    AudioSource? loopSource;
    AudioSource? rapidFireSource;
    SoundBurst? burst;

    public void PlayLoop(string[] clips, float fadeSeconds = 0.3f)
    {
        AudioSource source = GetOrAddSource(ref loopSource, loop: true);
        source.Clip = clips.GetRandomElement();
        source.Play(fadeSeconds);
    }

    public void StopLoop(float fadeSeconds = 0.3f) => loopSource?.Stop(fadeSeconds);

    public void PlayRapidFire(string[] clips)
    {
        AudioSource source = GetOrAddSource(ref rapidFireSource, loop: false);
        source.Pitch = RapidFirePitchRange.GetRandomFloatWithin();
        source.Clip = clips.GetRandomElement();
        source.Play();
    }

    /// <summary>
    /// A new burst drops the rest of the last one. Its first clip waits for Update.
    /// </summary>
    public void PlayBurst(string[] clips, int count = 1, float gap = SoundBurst.DefaultGap, float[]? pitch = null) =>
        burst = new SoundBurst(clips, count, gap, pitch);

    protected override void Update() => burst?.Tick(SoundManager.Instance);

    AudioSource GetOrAddSource(ref AudioSource? source, bool loop)
    {
        // A source that is gone is replaced, and the ref parameter stores the new one in the
        // caller's field.
        if (source.Exists())
            return source;
        source = GameObject.Add<AudioSource>();
        source.Loop = loop;
        return source;
    }
}
