namespace Vantorix.Game;

/// <summary>The numbers of the drones beside the ship; 0 for none.</summary>
public sealed class DronePlaces
{
    public int Left;
    public int Right;

    /// <summary>Whether the right drone is replaced next, and not the left one. They take turns.</summary>
    public bool IsRightReplacedNext;

    public bool IsLeftFree => Left == 0;
    public bool IsRightFree => Right == 0;
    public bool HasFreePlace => IsLeftFree || IsRightFree;
}
