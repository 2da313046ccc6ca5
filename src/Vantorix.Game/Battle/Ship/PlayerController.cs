using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Flies and fires the player's ship: steering, power level, super mode, the shot timer, afflictions, and the fire patterns
/// of all ships. One on the ship object of every battle, next to <see cref="Player"/>.
/// </summary>
public partial class PlayerController : Component
{
    static PlayerController? mInstance;

    /// <summary>The live controller; none outside a battle.</summary>
    public static PlayerController Instance => (mInstance.IsAlive() ? mInstance : mInstance = GameObject.FindFirst<PlayerController>())!;

    public static bool instanceExists => mInstance.IsAlive();

    public Transform TransformPref => Transform;
}
