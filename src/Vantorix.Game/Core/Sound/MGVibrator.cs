namespace Vantorix.Game;

/// <summary>Shakes the device while the object is shown. A desktop keeps still.</summary>
public class MGVibrator : Component
{
    public const bool isAvailable = false;

    public long duration = 1;
    public int amplitude = 40;
    public bool playOnEnable = true, stopOnDisable = true, loop = true;

    public void Vibrate() { }

    public void Stop() { }
}
