namespace Vantorix.Game;

/// <summary>Turns for ever, in a paused game too.</summary>
public class Spinner : Component
{
    /// <summary>Steps a second; one step is the distance of two spokes.</summary>
    public float rate = 12;

    public float step = 30;

    protected override void Update() => Transform.LocalRotation = -step * MathF.Floor((float)(Time.UnscaledNow * rate % (360 / step)));
}
