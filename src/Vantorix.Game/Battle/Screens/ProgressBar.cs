namespace Vantorix.Game;

/// <summary>A bar that fills from 0 to 1, either in the world or on the UI.</summary>
public partial class ProgressBar : Component
{
    public Image? FillImage;

    /// <summary>Scaled instead, if the bar is not a UI image.</summary>
    public Transform? ScaledFill;

    public float Progress
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 1);
            if (FillImage.Exists())
                FillImage.Fill = field;
            if (ScaledFill.Exists())
                ScaledFill.LocalScale = new Vector2(field, ScaledFill.LocalScale.Y);
        }
    }
}
