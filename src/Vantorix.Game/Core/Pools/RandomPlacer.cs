namespace Vantorix.Game;

/// <summary>
/// Divides the screen into square cells, and places objects in random ones: one per cell, and away from the player. A
/// cell is identified by its centre.
/// </summary>
public class RandomPlacer
{
    public List<Transform> Objects = [];

    /// <summary>Compared with the squared distance: 3 keeps about 1.7 units free.</summary>
    public float MinSquaredDistanceToPlayer = 3;

    public Vector2 ScreenSize = new(6, 12);
    public float CellSize = 3;

    public readonly Dictionary<Vector2, Transform> ObjectByCellCenter = [];
    public readonly Dictionary<Transform, Vector2> CellCenterByObject = [];

    /// <summary>
    /// Moves each object to a cell. If there are not enough cells, the last objects stay where they are.
    /// </summary>
    public void Place()
    {
        ChooseCells();
        foreach ((Transform item, Vector2 center) in CellCenterByObject)
            item.Position = center;
    }

    /// <summary>Chooses a cell for each object, but does not move it there.</summary>
    public void ChooseCells()
    {
        ObjectByCellCenter.Clear();
        CellCenterByObject.Clear();
        List<Vector2> freeCells = FindFreeCells();
        foreach (Transform item in Objects)
        {
            if (freeCells.Count == 0)
                break;
            Vector2 center = freeCells.GetRandomElement();
            freeCells.Remove(center);
            CellCenterByObject[item] = center;
            ObjectByCellCenter[center] = item;
        }
    }

    /// <summary>Returns the centres of all cells that are not too close to the player.</summary>
    List<Vector2> FindFreeCells()
    {
        int rows = (int)MathF.Round(ScreenSize.Y / CellSize);
        int columns = (int)MathF.Round(ScreenSize.X / CellSize);
        Vector2 lastCenter = new Vector2(columns - 1, rows - 1) * CellSize / 2;
        List<Vector2> freeCells = [];
        for (int i = 0; i < rows * columns; i++)
        {
            Vector2 center = new Vector2(i % columns, i / columns) * CellSize - lastCenter;
            if (!IsNearPlayer(center))
                freeCells.Add(center);
        }
        return freeCells;
    }

    bool IsNearPlayer(Vector2 position)
    {
        if (!PlayerController.HasInstance)
            return false;
        Vector2 player = PlayerController.Instance.Transform.Position;
        return Vector2.DistanceSquared(position, player) < MinSquaredDistanceToPlayer;
    }
}
