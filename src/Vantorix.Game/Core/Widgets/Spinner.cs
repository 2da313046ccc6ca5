namespace Vantorix.Game;

/// <summary>Rotates forever, even while the game is paused.</summary>
public class Spinner : Component
{
    /// <summary>Steps per second. One step is the angle between two spokes.</summary>
    public float rate = 12;

    public float step = 30;

    protected override void Update() =>
        Transform.LocalRotation = -step * MathF.Floor((float)(Time.UnscaledNow * rate % (360 / step)));
}
