namespace Vantorix.Engine;

/// <summary>How a sound behaves among others.</summary>
/// <param name="MaxPitchVariation">Largest random change of its pitch, in semitones.</param>
/// <param name="MinGapSeconds">Shortest time between two plays.</param>
/// <param name="MusicReductionDecibels">How much the music is lowered while the sound is heard.</param>
readonly record struct MixSettings(float MaxPitchVariation, float MinGapSeconds, float MusicReductionDecibels);

/// <summary>
/// A sound that can be played. Its length is known at once, its samples only when they have been rendered.
/// </summary>
public sealed class SoundClip(string name, float seconds)
{
    public const int SampleRate = 44100;

    volatile short[]? samples;

    public string Name { get; } = name;
    public float Seconds { get; } = seconds;
    public bool IsReady => samples != null;
    internal MixSettings MixSettings { get; init; }

    /// <summary>Interleaved left and right samples.</summary>
    public short[]? Samples
    {
        get => samples;
        set => samples = value;
    }
}
