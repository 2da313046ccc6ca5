/*
 * Draws a curved progress bar from two line renderers: a wider background showing the whole arc
 * and a narrower fill on top of it. Wake creates both lines and empties the fill; after that,
 * setting Progress redraws only the fill, and TweenProgress drives the same setter over time. The
 * background is drawn once, so the arc's angle and radius have to be set before Wake.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>A thin arc under the ship that fills from left to right.</summary>
public class ArcBar : Component
{
    const int SegmentCount = 24;

    /// <summary>Half of the arc's angle in degrees, measured from straight down.</summary>
    public float HalfAngle = 30;
    public float Radius = 0.95f;
    public float Width = 0.045f;

    LineRenderer? back;
    LineRenderer? fill;

    // Applied when the lines are created.
    Color backColor = Color.FromHex("#1B2A4A90");
    Color fillColor = Color.FromHex("#FFD24A");

    /// <summary>Negative until the bar is drawn for the first time.</summary>
    float progress = -1;
    Tween? progressTween;

    public float Progress
    {
        get => progress;
        set
        {
            float shown = Math.Clamp(value, 0, 1);
            // Skipped steps still add up, because progress keeps the last drawn value. The initial
            // -1 lets a first value of 0 through.
            if (Math.Abs(shown - progress) < 0.002f)
                return;
            progress = shown;
            Draw(fill, shown);
        }
    }

    protected override void Wake()
    {
        back = MakeLine("Back", widthFactor: 1.6f, order: 20);
        fill = MakeLine("Fill", widthFactor: 1, order: 21);
        SetColors(backColor, fillColor);
        Draw(back, 1);
        Progress = 0;
    }

    LineRenderer MakeLine(string name, float widthFactor, int order)
    {
        LineRenderer line = new GameObject(name, parent: Transform).Add<LineRenderer>();
        line.WorldSpace = false;
        line.StartWidth = Width * widthFactor;
        line.EndWidth = line.StartWidth;
        line.SortingLayer = "Player";
        line.Order = order;
        return line;
    }

    void Draw(LineRenderer? line, float share)
    {
        if (line == null)
            return;
        line.Points.Clear();
        if (share <= 0)
            return;
        // A share of 0.5 gives 12 segments and 13 points; a tiny share still gets one segment,
        // since a line needs two points.
        int steps = Math.Max(1, (int)MathF.Ceiling(SegmentCount * share));
        for (int i = 0; i <= steps; i++)
        {
            // With a half angle of 30, the arc runs from -120 to -60 degrees, and a share of 0.5
            // ends at -90, straight down.
            float angle = -90 - HalfAngle + 2 * HalfAngle * share * i / steps;
            line.Points.Add(Angles.ToDirection(angle) * Radius);
        }
    }

    public void SetColors(Color background, Color filled)
    {
        backColor = background;
        fillColor = filled;
        if (back != null)
            back.Color = background;
        if (fill != null)
            fill.Color = filled;
    }

    public void TweenProgress(float from, float to, float duration)
    {
        // Otherwise two running tweens would both write Progress.
        progressTween?.Stop();
        progressTween = Tween.Value(from, to, duration, value => Progress = value, GameObject).Ease(Ease.Linear);
    }
}
