namespace Vantorix.Game;

public static partial class MGElementManager
{
    /// <summary>Ranges in seconds: how long the disrupted ship is stunned, and the gap to the next stun.</summary>
    public static readonly float[] DISRUPTED_MINISTUN_DURATION = [0.5f, 0.5f], DISRUPTED_MINISTUN_COOLDOWN = [1, 1];
}
