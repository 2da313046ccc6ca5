namespace Vantorix.Engine;

/// <summary>
/// How a sound behaves among others. Vary: the most half tones by which a play lies higher or lower than the sound itself.
/// Gap: the least seconds between two plays. Duck: the decibels by which music gives way while it is heard.
/// </summary>
readonly record struct Manner(float Vary, float Gap, float Duck);

/// <summary>A sound that can be played. Its length is known at once, its samples when they have been made.</summary>
public sealed class SoundClip(string name, float seconds)
{
    public const int Rate = 44100;

    volatile short[]? samples;

    public string Name { get; } = name;
    public float Seconds { get; } = seconds;
    public bool IsReady => samples != null;
    internal Manner Manner { get; init; }

    /// <summary>Left and right by turns.</summary>
    public short[]? Samples
    {
        get => samples;
        set => samples = value;
    }
}
