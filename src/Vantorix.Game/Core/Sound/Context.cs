namespace Vantorix.Game;

/// <summary>The switches for older sound sources. As in the save file, 1 means on.</summary>
public class Context : Component
{
    public static int musicSetting = 1;
    public static int soundSetting = 1;
}
