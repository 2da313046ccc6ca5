namespace Vantorix.Game;

/// <summary>The switches for older sound sources.</summary>
public class SoundSwitches : Component
{
    public static bool IsMusicOn = true;
    public static bool IsSoundOn = true;
}
