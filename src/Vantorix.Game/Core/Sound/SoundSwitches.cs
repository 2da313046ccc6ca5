namespace Vantorix.Game;

/// <summary>Whether music and sounds are played now. <see cref="SoundManager"/> sets this.</summary>
public class SoundSwitches : Component
{
    public static bool IsMusicOn = true;
    public static bool IsSoundOn = true;
}
