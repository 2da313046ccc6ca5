/*
 * Splits a screen centred on the origin into a grid and gives each object the centre of a
 * different random cell. Place starts afresh on each call and records the result in both
 * dictionaries.
 */
namespace Vantorix.Game;

/// <summary>Places objects in random free cells of the screen, away from the player.</summary>
public class MGRandomPlacer
{
    public List<Transform> objects = [];

    /// <summary>Compared with the squared distance: 3 keeps about 1.7 units free.</summary>
    public float minDistanceToPlayer = 3;

    public Vector2 screenSize = new(6, 12);
    public float cellWidth = 3;

    public readonly Dictionary<Vector2, Transform> cells = [];
    public readonly Dictionary<Transform, Vector2> positions = [];

    public void Place(bool calcOnly = false)
    {
        cells.Clear();
        positions.Clear();
        List<Vector2> freeCells = FreeCells();
        foreach (Transform item in objects)
        {
            // With more objects than free cells, the rest keep their position and get no entry in
            // either dictionary.
            if (freeCells.Count == 0)
                break;
            Vector2 cell = freeCells.GetRandomElement();
            freeCells.Remove(cell);
            // With calcOnly, the dictionaries are filled but nothing moves.
            if (!calcOnly)
                item.Position = cell;
            positions[item] = cell;
            cells[cell] = item;
        }
    }

    List<Vector2> FreeCells()
    {
        int rows = (int)MathF.Round(screenSize.Y / cellWidth);
        int cols = (int)MathF.Round(screenSize.X / cellWidth);
        Vector2 corner = new Vector2(cols - 1, rows - 1) * cellWidth / 2;
        List<Vector2> freeCells = [];
        for (int i = 0; i < rows * cols; i++)
        {
            // The default sizes give 2 columns and 4 rows, so corner is (1.5, 4.5) and the centres
            // run from (-1.5, -4.5) to (1.5, 4.5).
            Vector2 cell = new Vector2(i % cols, i / cols) * cellWidth - corner;
            bool isNearPlayer =
                PlayerController.instanceExists
                && Vector2.DistanceSquared(cell, PlayerController.Instance.Transform.Position) < minDistanceToPlayer;
            if (!isNearPlayer)
                freeCells.Add(cell);
        }
        return freeCells;
    }
}
