namespace Vantorix.Game;

/// <summary>
/// A component that the back key closes or steps back from. While it is active it is asked before the rule of its
/// screen; of several the highest order comes first.
/// </summary>
public interface IBackStep
{
    /// <summary>From here on a step is asked even while the game ignores the key, as in a tutorial.</summary>
    const int Always = 1000;

    int BackOrder => 0;

    /// <summary>True when the press has been used.</summary>
    bool GoBack();
}
