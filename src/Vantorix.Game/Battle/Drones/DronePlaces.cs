namespace Vantorix.Game;

/// <summary>The numbers of the drones beside the ship; 0 for none.</summary>
public sealed class DronePlaces
{
    public int Left;
    public int Right;

    /// <summary>The side whose drone is replaced next: 0 for the left, 1 for the right.</summary>
    public int NextReplacedSide;

    public bool HasFreePlace => Left == 0 || Right == 0;
}
