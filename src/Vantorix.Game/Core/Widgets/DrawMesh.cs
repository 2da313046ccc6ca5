namespace Vantorix.Game;

/// <summary>Draws a glowing line that follows the pointer. Its points are evenly spaced and form the stroke.</summary>
public sealed class DrawMesh : Component
{
    const float PointSpacing = 0.1f;

    public LineRenderer line = null!;

    /// <summary>Strokes must begin above this height.</summary>
    public float minY = -6.4f;

    /// <summary>Raised when the player releases the pointer.</summary>
    public readonly Signal OnDrawn = new();

    bool isDrawing;

    static Vector2 PointerPosition => Camera.Main.ToWorld(Input.Pointer);

    protected override void Update()
    {
        Vector2 pointer = PointerPosition;
        if (Input.PointerDown && !Input.IsOverUI && pointer.Y > minY)
            Begin(pointer);
        if (!isDrawing)
            return;
        Follow(pointer);
        if (!Input.PointerUp)
            return;
        isDrawing = false;
        OnDrawn.Raise();
    }

    void Begin(Vector2 pointer)
    {
        isDrawing = true;
        line.Points.Clear();
        line.Points.Add(pointer);
    }

    /// <summary>Adds points up to the pointer. A remainder shorter than a step is left for the next frame.</summary>
    void Follow(Vector2 pointer)
    {
        Vector2 last = line.Points[^1];
        Vector2 toPointer = pointer - last;
        int steps = (int)(toPointer.Length() / PointSpacing);
        for (int i = 1; i <= steps; i++)
            line.Points.Add(last + Vector2.Normalize(toPointer) * (i * PointSpacing));
    }
}
