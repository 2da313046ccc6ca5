namespace Vantorix.Game;

/// <summary>A sound effect, as described in templates.</summary>
public class SoundEffect
{
    /// <summary>One of them is chosen at random each time.</summary>
    public string[] ClipNames = [];
    public float Volume = 1;
    public FloatRange PitchRange = new(1, 1);
    public float MinSecondsBetweenPlays;
}

/// <summary>A position and its sound.</summary>
public class PositionedSound
{
    public Vector2 Position;
    public string? SoundName;
}
