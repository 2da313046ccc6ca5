/*
 * Groups the shields of particular ships with the start of super mode.
 */
namespace Vantorix.Game;

public partial class Player
{
    /// <summary>
    /// Separate from isShield, which depends only on shieldUntil, so SetShield doesn't change this
    /// value.
    /// </summary>
    [Unbuilt("elemental shield")]
    public bool isElementalShieldOn => false;

    [Unbuilt("ship 8's shield")]
    public void ActiveShield(float duration, bool forced) { }

    [Unbuilt("ship 12's shield")]
    public void ActiveShield12(float duration, bool forced) { }

    [Unbuilt("shields")]
    public void ForceDeactivateShield() { }

    /// <summary>Starts super mode with some of its time already spent.</summary>
    [Unbuilt("super mode")]
    public void SuperPower(float startTime) { }
}
