namespace Vantorix.Game;

/// <summary>A bar that fills from 0 to 1, either in the world or on the UI.</summary>
public partial class MGProgressBar : Component
{
    public Image? fill;

    /// <summary>Scaled instead, if the bar is not a UI image.</summary>
    public Transform? fillScale;

    public float progress
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 1);
            if (fill.IsAlive())
                fill.Fill = field;
            if (fillScale.IsAlive())
                fillScale.LocalScale = new Vector2(field, fillScale.LocalScale.Y);
        }
    }
}
