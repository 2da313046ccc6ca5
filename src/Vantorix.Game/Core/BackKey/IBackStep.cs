namespace Vantorix.Game;

/// <summary>
/// A component that the back key closes or steps back in. While it is active, it is asked before the rule of its
/// screen. Higher orders are asked first.
/// </summary>
public interface IBackStep
{
    /// <summary>
    /// From this order on, a step is asked even while the game ignores the back key, as in a tutorial.
    /// </summary>
    const int AlwaysActiveOrder = 1000;

    int BackOrder => 0;

    /// <summary>Returns whether the press was used.</summary>
    bool GoBack();
}
