namespace Vantorix.Game;

/// <summary>Rotates in steps, like a wheel of spokes that light up in turn. Also while the game is paused.</summary>
public class Spinner : Component
{
    /// <summary>Steps per second. One step is the angle between two spokes.</summary>
    public float StepsPerSecond = 12;

    public float StepDegrees = 30;

    protected override void Update() =>
        Transform.LocalRotation =
            -StepDegrees * MathF.Floor((float)(Time.UnscaledNow * StepsPerSecond % (360 / StepDegrees)));
}
