using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A tool for level designers. A stroke draws the entry path; a tap adds a place to the formation or removes it.
/// Enemies keep flying the result, and "Copy" copies it in the format of the level files.
/// </summary>
public sealed class WaveSketch : Component
{
    const float MaxTapLength = 0.3f;
    const float PlaceRadius = 0.4f;
    const float FlightSpeed = 4.4f;
    const float PauseSeconds = 1.5f;
    const int PathPoints = 5;

    public DrawMesh pen = null!;
    public Text words = null!;
    public Transform flyers = null!;

    readonly List<Vector2> way = [new(-5, 5), new(-1, 1), new(1.5f, 2)];
    readonly List<Vector2> places = [new(-2, 4), new(-1, 4), new(0, 4), new(1, 4), new(2, 4)];
    bool bothSides;

    protected override void Start()
    {
        pen.OnDrawn.Add(ReadStroke);
        Show();
    }

    void ReadStroke()
    {
        Vector2[] stroke = [.. pen.line.Points];
        MotionPath drawn = new(stroke, PathKind.Straight);
        if (stroke.Length < 2 || drawn.Length < MaxTapLength)
            TogglePlace(stroke[0]);
        else
        {
            way.Clear();
            way.AddRange(Enumerable.Range(0, PathPoints).Select(corner => drawn.At(corner / (PathPoints - 1f))));
            // Enemies must not appear in mid-air, so a path that starts inside the view is extended beyond its edge.
            if (MathF.Abs(way[0].X) < Camera.ViewHalfWidth + 1 && way[0].Y < Camera.ViewHalfHeight + 1)
                way.Insert(
                    0,
                    Camera.ViewHalfHeight - way[0].Y < Camera.ViewHalfWidth - MathF.Abs(way[0].X)
                        ? way[0] with
                        {
                            Y = 8,
                        }
                        : way[0] with
                        {
                            X = way[0].X < 0 ? -5 : 5,
                        }
                );
        }
        Show();
    }

    void TogglePlace(Vector2 at)
    {
        int near = places.FindIndex(place => Vector2.Distance(place, at) < PlaceRadius);
        if (near < 0)
            places.Add(at);
        else if (places.Count > 1)
            places.RemoveAt(near);
    }

    string LevelText =>
        LevelWriter.Formation(
            "sketch",
            way,
            new MotionPath([.. way, places[0]], PathKind.CatmullRom).Length / FlightSpeed,
            places,
            bothSides
        );

    /// <summary>Shows the text and flies the formation, which is parsed from that text as in a level.</summary>
    void Show()
    {
        words.Value = LevelText;
        (Dictionary<string, EntryPath> ways, Dictionary<string, Formation> figures) = FormationReader.Read(
            LevelText,
            nameof(WaveSketch)
        );
        StopAllRoutines();
        StartRoutine(Fly(figures["sketch"], ways));
    }

    IEnumerator Fly(Formation figure, Dictionary<string, EntryPath> ways)
    {
        while (true)
        {
            for (int i = flyers.ChildCount - 1; i >= 0; i--)
                flyers.Child(i).GameObject.Destroy();
            float last = 0;
            foreach (FormationGroup group in figure.Groups)
            {
                EntryPath path = ways[group.Path];
                for (int i = 0; i < group.Slots.Length; i++)
                {
                    Vector2[] points = path.For(group.Slots[i], group.Mirrored);
                    SpriteRenderer flyer = new GameObject("Flyer", parent: flyers).Add<SpriteRenderer>();
                    flyer.Sprite = Sprite.Load("enemies/e01-body");
                    flyer.SortingLayer = "Enemies";
                    flyer.Transform.Position = points[0];
                    flyer
                        .Transform.TweenPath(points[1..], path.Seconds)
                        .Delay(group.Delay + i * group.Gap)
                        .Ease(Ease.OutQuad);
                    last = Math.Max(last, group.Delay + i * group.Gap + path.Seconds);
                }
            }
            yield return Wait.Seconds(last + PauseSeconds);
        }
    }

    public void ToggleBothSides()
    {
        bothSides = !bothSides;
        Show();
    }

    public void Copy()
    {
        Input.Clipboard = LevelText;
        ToastManager.instance.Show("Copied");
    }

    public void Leave() => Scenes.Load("Home");
}
