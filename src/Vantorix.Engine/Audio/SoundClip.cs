namespace Vantorix.Engine;

/// <summary>A sound that can be played. Its length is known at once, its samples when they have been made.</summary>
public sealed class SoundClip(string name, float seconds)
{
    public const int Rate = 44100;

    volatile short[]? samples;

    public string Name { get; } = name;
    public float Seconds { get; } = seconds;
    public bool IsReady => samples != null;

    /// <summary>Left and right by turns.</summary>
    public short[]? Samples
    {
        get => samples;
        set => samples = value;
    }
}
