namespace Vantorix.Game;

/// <summary>A ribbon of light that follows the finger in even steps, and remembers every few of them as a point of the stroke.</summary>
public sealed class DrawMesh : Component
{
    const float Step = 0.1f;
    const int StepsEach = 5;

    public LineRenderer line = null!;

    /// <summary>Strokes begin above it.</summary>
    public float lowest = -6.4f;

    /// <summary>The finger has let go.</summary>
    public readonly Signal OnDrawn = new();

    public readonly List<Vector2> pointsData = [];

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
        pointsData.Clear();
        pointsData.Add(at);
        line.Points.Clear();
        line.Points.Add(at);
    }

    /// <summary>What is left of the way waits for the next time.</summary>
    void Follow(Vector2 finger)
    {
        Vector2 last = line.Points[^1], way = finger - last;
        int steps = (int)(way.Length() / Step);
        for (int i = 1; i <= steps; i++)
        {
            line.Points.Add(last + Vector2.Normalize(way) * (i * Step));
            if (line.Points.Count % StepsEach == 0)
                pointsData.Add(line.Points[^1]);
        }
    }

    public void Clear()
    {
        pointsData.Clear();
        line.Points.Clear();
    }
}
