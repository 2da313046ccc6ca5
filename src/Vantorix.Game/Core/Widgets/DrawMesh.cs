namespace Vantorix.Game;

/// <summary>Draws a glowing line that follows the pointer. Its points are evenly spaced and form the stroke.</summary>
public sealed class DrawMesh : Component
{
    const float Step = 0.1f;

    public LineRenderer line = null!;

    /// <summary>Strokes must begin above this height.</summary>
    public float minY = -6.4f;

    /// <summary>Raised when the player releases the pointer.</summary>
    public readonly Signal OnDrawn = new();

    bool isDrawing;

    static Vector2 PointerPosition => Camera.Main.ToWorld(Input.Pointer);

    protected override void Update()
    {
        Vector2 at = PointerPosition;
        if (Input.PointerDown && !Input.IsOverUI && at.Y > minY)
            Begin(at);
        if (!isDrawing)
            return;
        Follow(at);
        if (!Input.PointerUp)
            return;
        isDrawing = false;
        OnDrawn.Raise();
    }

    void Begin(Vector2 at)
    {
        isDrawing = true;
        line.Points.Clear();
        line.Points.Add(at);
    }

    /// <summary>Adds points up to the pointer. A remainder shorter than a step is left for the next frame.</summary>
    void Follow(Vector2 finger)
    {
        Vector2 last = line.Points[^1];
        Vector2 way = finger - last;
        int steps = (int)(way.Length() / Step);
        for (int i = 1; i <= steps; i++)
            line.Points.Add(last + Vector2.Normalize(way) * (i * Step));
    }
}
