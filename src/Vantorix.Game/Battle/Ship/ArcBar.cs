using System.Numerics;

namespace Vantorix.Game;

/// <summary>A thin arc under the ship that fills from left to right.</summary>
public class ArcBar : Component
{
    const int Steps = 24;

    /// <summary>Half of the arc's angle in degrees, measured from straight down.</summary>
    public float halfAngle = 30;
    public float radius = 0.95f;
    public float width = 0.045f;

    LineRenderer? back;
    LineRenderer? fill;
    Color backColor = Color.Hex("#1B2A4A90");
    Color fillColor = Color.Hex("#FFD24A");
    float _progress = -1;
    Tween? progressTween;

    public float progress
    {
        get => _progress;
        set
        {
            float shown = Math.Clamp(value, 0, 1);
            if (Math.Abs(shown - _progress) < 0.002f)
                return;
            _progress = shown;
            Draw(fill, shown);
        }
    }

    protected override void Wake()
    {
        back = MakeLine("Back", 1.6f);
        fill = MakeLine("Fill", 1);
        SetColors(backColor, fillColor);
        Draw(back, 1);
        progress = 0;
    }

    LineRenderer MakeLine(string name, float widthFactor)
    {
        LineRenderer line = new GameObject(name, parent: Transform).Add<LineRenderer>();
        line.WorldSpace = false;
        line.StartWidth = line.EndWidth = width * widthFactor;
        line.SortingLayer = "Player";
        line.Order = name == "Fill" ? 21 : 20;
        return line;
    }

    void Draw(LineRenderer? line, float share)
    {
        if (line == null)
            return;
        line.Points.Clear();
        if (share <= 0)
            return;
        int steps = Math.Max(1, (int)MathF.Ceiling(Steps * share));
        for (int i = 0; i <= steps; i++)
        {
            float angle = -90 - halfAngle + 2 * halfAngle * share * i / steps;
            line.Points.Add(Angles.Direction(angle) * radius);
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
        progressTween?.Kill();
        progressTween = Tween.Value(from, to, duration, value => progress = value, GameObject).Ease(Ease.Linear);
    }
}
