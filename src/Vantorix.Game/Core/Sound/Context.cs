namespace Vantorix.Game;

/// <summary>The switches that the older sound sources follow: 1 is on, as in the store.</summary>
public class Context : Component
{
    public static int musicSetting = 1, soundSetting = 1;
}
