namespace Vantorix.Game;

/// <summary>A bar that fills from 0 to 1, over a thing in the world or on a screen.</summary>
public partial class MGProgressBar : Component
{
    public Image? fill;

    /// <summary>Stretched instead, where the bar is no picture of a screen.</summary>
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
