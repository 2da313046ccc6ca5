namespace Vantorix.Game;

/// <summary>The switches for older sound sources. As in the save file, 1 means on.</summary>
public class SoundSwitches : Component
{
    public static int MusicState = 1;
    public static int SoundState = 1;
}
