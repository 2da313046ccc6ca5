namespace Vantorix.Game;

/// <summary>
/// Divides the screen into square cells, and places objects in random ones: one per cell, and away from the player.
/// </summary>
public class RandomPlacer
{
    public List<Transform> Objects = [];

    /// <summary>Compared with the squared distance: 3 keeps about 1.7 units free.</summary>
    public float MinSquaredDistanceToPlayer = 3;

    public Vector2 ScreenSize = new(6, 12);
    public float CellSize = 3;

    public readonly Dictionary<Vector2, Transform> ObjectByCell = [];
    public readonly Dictionary<Transform, Vector2> CellByObject = [];

    /// <param name="isDryRun">Chooses a cell for each object, but does not move it there.</param>
    public void Place(bool isDryRun = false)
    {
        ObjectByCell.Clear();
        CellByObject.Clear();
        List<Vector2> freeCells = FindFreeCells();
        foreach (Transform item in Objects)
        {
            if (freeCells.Count == 0)
                break;
            Vector2 cell = freeCells.GetRandomElement();
            freeCells.Remove(cell);
            if (!isDryRun)
                item.Position = cell;
            CellByObject[item] = cell;
            ObjectByCell[cell] = item;
        }
    }

    List<Vector2> FindFreeCells()
    {
        int rows = (int)MathF.Round(ScreenSize.Y / CellSize);
        int columns = (int)MathF.Round(ScreenSize.X / CellSize);
        Vector2 corner = new Vector2(columns - 1, rows - 1) * CellSize / 2;
        List<Vector2> freeCells = [];
        for (int i = 0; i < rows * columns; i++)
        {
            Vector2 cell = new Vector2(i % columns, i / columns) * CellSize - corner;
            if (!IsNearPlayer(cell))
                freeCells.Add(cell);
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
