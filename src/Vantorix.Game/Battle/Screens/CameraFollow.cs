namespace Vantorix.Game;

/// <summary>Holds the battle camera, and shakes it.</summary>
[Unbuilt("camera shake")]
public partial class CameraFollow : Component
{
    public static CameraFollow? instance;

    public void ShakeCamera(bool invulnerable, float duration, float strength, int vibrato, float randomness, bool snapping, bool resetOnStart) { }
    public void ShakeCamera(float power) { }
    public void StopShakeContainer() { }
}
