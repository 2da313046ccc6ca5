namespace Vantorix.Game;

/// <summary>An effect as templates describe it.</summary>
public class SoundEffect
{
    public string[] clips = [];
    public float volume = 1;
    public FloatRange pitchRange = new(1, 1);
    public float dupDelay;
}

/// <summary>A place and the sound that belongs to it.</summary>
public class MGPair_Vector3_AudioClip
{
    public Vector2 position;
    public string? audio;
}
