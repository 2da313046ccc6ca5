namespace Vantorix.Game;

/// <summary>A ribbon of light that follows the finger in even steps. Its points are the stroke.</summary>
public sealed class DrawMesh : Component
{
    const float Step = 0.1f;

    public LineRenderer line = null!;

    /// <summary>Strokes begin above it.</summary>
    public float lowest = -6.4f;

    /// <summary>The finger has let go.</summary>
    public readonly Signal OnDrawn = new();

    bool isDrawing;

    static Vector2 Finger => Camera.Main.ToWorld(Input.Pointer);

    protected override void Update()
    {
        Vector2 at = Finger;
        if (Input.PointerDown && !Input.IsOverUI && at.Y > lowest)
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

    /// <summary>What is left of the way waits for the next time.</summary>
    void Follow(Vector2 finger)
    {
        Vector2 last = line.Points[^1], way = finger - last;
        int steps = (int)(way.Length() / Step);
        for (int i = 1; i <= steps; i++)
            line.Points.Add(last + Vector2.Normalize(way) * (i * Step));
    }
}
