namespace Vantorix.Game;

/// <summary>Draws a glowing line that follows the pointer. Its points are evenly spaced and form the stroke.</summary>
public sealed class StrokeDrawer : Component
{
    const float PointSpacing = 0.1f;

    public LineRenderer Line = null!;

    /// <summary>Strokes must begin above this height.</summary>
    public float MinStartY = -6.4f;

    /// <summary>Raised when the player releases the pointer.</summary>
    public readonly Signal StrokeFinished = new();

    bool isDrawing;

    static Vector2 PointerPosition => Camera.Main.ToWorld(Input.PointerPosition);

    protected override void Update()
    {
        Vector2 pointer = PointerPosition;
        if (Input.WasPointerPressed && !Input.IsPointerOverUI && pointer.Y > MinStartY)
            BeginStroke(pointer);
        if (!isDrawing)
            return;
        ExtendStroke(pointer);
        if (!Input.WasPointerReleased)
            return;
        isDrawing = false;
        StrokeFinished.Raise();
    }

    void BeginStroke(Vector2 pointer)
    {
        isDrawing = true;
        Line.Points.Clear();
        Line.Points.Add(pointer);
    }

    /// <summary>Adds points up to the pointer. A remainder shorter than a step is left for the next frame.</summary>
    void ExtendStroke(Vector2 pointer)
    {
        Vector2 last = Line.Points[^1];
        Vector2 toPointer = pointer - last;
        int steps = (int)(toPointer.Length() / PointSpacing);
        for (int i = 1; i <= steps; i++)
            Line.Points.Add(last + Vector2.Normalize(toPointer) * (i * PointSpacing));
    }
}
