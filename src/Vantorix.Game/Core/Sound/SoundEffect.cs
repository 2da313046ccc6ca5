namespace Vantorix.Game;

/// <summary>A sound effect, as described in templates.</summary>
public class SoundEffect
{
    public string[] clips = [];
    public float volume = 1;
    public FloatRange pitchRange = new(1, 1);
    public float dupDelay;
}

/// <summary>A position and its sound.</summary>
public class MGPair_Vector3_AudioClip
{
    public Vector2 position;
    public string? audio;
}
