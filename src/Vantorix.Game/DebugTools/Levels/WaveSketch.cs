/*
 * Turns pen strokes into an entry path and a set of slots, and replays them as flying sprites.
 * Each change ends in Show, which formats the sketch as level text, parses that text again and
 * restarts the flight from the result. What is seen in flight has thus been through the same text
 * that Copy puts on the clipboard, including its rounding. The path and the slots are the only
 * source; text and flyers are derived from them.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A tool for level designers. A stroke draws the entry path; a tap adds a slot to the formation or removes one.
/// Enemies keep flying the result, and "Copy" copies it in the format of the level files.
/// </summary>
public sealed class WaveSketch : Component
{
    const string SketchName = "sketch";
    /// <summary>
    /// A stroke shorter than this counts as a tap, so a slight slip of the pointer does not replace
    /// the path.
    /// </summary>
    const float MaxTapLength = 0.3f;
    const float SlotRadius = 0.4f;
    /// <summary>
    /// Sets the flight time from the path's length up to the first slot: 11 units take 2.5 seconds.
    /// </summary>
    const float FlightSpeed = 4.4f;
    const float PauseSeconds = 1.5f;
    const int PathPoints = 5;

    public StrokeDrawer Pen = null!;
    public Text LevelLabel = null!;
    public Transform Flyers = null!;

    readonly List<Vector2> entryPath = [new(-5, 5), new(-1, 1), new(1.5f, 2)];
    /// <summary>
    /// Must keep at least one slot, because LevelText reads the first one to measure the path.
    /// </summary>
    readonly List<Vector2> slots = [new(-2, 4), new(-1, 4), new(0, 4), new(1, 4), new(2, 4)];
    bool isFromBothSides;

    /// <summary>The formation as text for a level file.</summary>
    string LevelText =>
        LevelWriter.FormatFormation(
            SketchName,
            entryPath,
            new MotionPath([.. entryPath, slots[0]], PathKind.Smooth).Length / FlightSpeed,
            slots,
            isFromBothSides
        );

    protected override void Start()
    {
        Pen.StrokeFinished.Add(ApplyStroke);
        Show();
    }

    /// <summary>
    /// Needs a stroke of at least one point, since a tap uses the first point as its position.
    /// </summary>
    void ApplyStroke()
    {
        Vector2[] stroke = [.. Pen.Line.Points];
        MotionPath drawn = new(stroke, PathKind.Straight);
        bool isTap = stroke.Length < 2 || drawn.Length < MaxTapLength;
        if (isTap)
            ToggleSlot(stroke[0]);
        else
            ReplacePath(drawn);
        Show();
    }

    void ReplacePath(MotionPath drawn)
    {
        entryPath.Clear();
        // Samples the stroke at 0, 0.25, 0.5, 0.75 and 1 of its course, so both ends are kept
        // however many points were drawn.
        for (int i = 0; i < PathPoints; i++)
            entryPath.Add(drawn.GetPosition(i / (PathPoints - 1f)));
        ExtendPathOutsideView();
    }

    /// <summary>
    /// Extends a path that starts inside the view beyond the nearest edge, because enemies must not appear in mid-air.
    /// </summary>
    void ExtendPathOutsideView()
    {
        const float YAboveView = 8;
        const float XBesideView = 5;
        Vector2 start = entryPath[0];
        bool isInside = MathF.Abs(start.X) < Camera.ViewHalfWidth + 1 && start.Y < Camera.ViewHalfHeight + 1;
        if (!isInside)
            return;
        // A start up to 1 unit beyond an edge still counts as inside, so these distances can be
        // negative; the smaller one still marks the edge to leave by. With 1 unit to the top and 2
        // to the side, the new point keeps its X and gets a Y of 8.
        float distanceToTop = Camera.ViewHalfHeight - start.Y;
        float distanceToSide = Camera.ViewHalfWidth - MathF.Abs(start.X);
        if (distanceToTop < distanceToSide)
            start.Y = YAboveView;
        else
            start.X = start.X < 0 ? -XBesideView : XBesideView;
        // The moved point goes before the drawn start, which stays as the second point. The path
        // then has six points.
        entryPath.Insert(0, start);
    }

    /// <summary>
    /// Removes the first slot closer than SlotRadius, or adds one if none is that close. A tap on
    /// the last remaining slot does nothing.
    /// </summary>
    void ToggleSlot(Vector2 position)
    {
        int index = slots.FindIndex(slot => Vector2.Distance(slot, position) < SlotRadius);
        if (index < 0)
            slots.Add(position);
        else if (slots.Count > 1)
            slots.RemoveAt(index);
    }

    /// <summary>Shows the text and flies the formation, which is parsed from that text as in a level.</summary>
    void Show()
    {
        string text = LevelText;
        LevelLabel.Value = text;
        (Dictionary<string, EntryPath> paths, Dictionary<string, Formation> formations) = FormationReader.Read(
            text,
            nameof(WaveSketch)
        );
        // Without this, the previous loop would go on beside the new one, and each would destroy
        // the other's flyers.
        StopAllRoutines();
        StartRoutine(FlyRepeatedly(formations[SketchName], paths));
    }

    IEnumerator FlyRepeatedly(Formation formation, Dictionary<string, EntryPath> paths)
    {
        while (true)
        {
            // Counting down keeps the remaining indices valid even if a destroyed child leaves the
            // list at once.
            for (int i = Flyers.ChildCount - 1; i >= 0; i--)
                Flyers.GetChild(i).GameObject.Destroy();
            float lastArrival = 0;
            foreach (FormationGroup group in formation.Groups)
            {
                EntryPath path = paths[group.Path];
                for (int i = 0; i < group.Slots.Length; i++)
                {
                    // Enemies of a group start one gap apart. With no group delay, a gap of 0.16
                    // and a path of 2.5 seconds, the fifth starts at 0.64 and arrives at 3.14; if
                    // it is the last, the next round begins 1.5 seconds later.
                    float delay = group.Delay + i * group.Gap;
                    StartFlyer(path.GetPoints(group.Slots[i], group.IsMirrored), path.Seconds, delay);
                    lastArrival = Math.Max(lastArrival, delay + path.Seconds);
                }
            }
            yield return Wait.Seconds(lastArrival + PauseSeconds);
        }
    }

    void StartFlyer(Vector2[] points, float seconds, float delay)
    {
        SpriteRenderer flyer = new GameObject("Flyer", parent: Flyers).Add<SpriteRenderer>();
        flyer.Sprite = Sprite.Load("enemies/e01-body");
        flyer.SortingLayer = "Enemies";
        // The flyer waits at the first point during its delay, and the tween covers only the
        // points after it.
        flyer.Transform.Position = points[0];
        flyer.Transform.TweenPath(points[1..], seconds).Delay(delay).Ease(Ease.OutQuad);
    }

    /// <summary>
    /// When switched on, slots whose X has the opposite sign to the path's start are reached on the
    /// mirrored path. With a start at X -5, the slots at 1 and 2 change over, while the one at 0
    /// stays with the drawn path.
    /// </summary>
    public void ToggleBothSides()
    {
        isFromBothSides = !isFromBothSides;
        Show();
    }

    public void Copy()
    {
        Input.Clipboard = LevelText;
        ToastManager.Instance.Show("Copied");
    }

    public void Leave() => Scenes.Load("Home");
}
