namespace Vantorix.Game;

/// <summary>A bar that fills from the left and keeps its rounded ends.</summary>
public sealed class Meter : Component
{
    /// <summary>Smallest share at which both rounded ends fit.</summary>
    const float MinVisibleShare = 0.07f;

    public Image FillImage = null!;
    public Text? CaptionText;

    public void Show(float share, string caption = "", string color = "blue")
    {
        FillImage.GameObject.SetActive(share > 0);
        FillImage.Rect.AnchorMax = new Vector2(Math.Clamp(share, MinVisibleShare, 1), 1);
        FillImage.Sprite = Sprite.Load("ui/bar-fill-" + color);
        if (CaptionText != null)
            CaptionText.Value = caption;
    }
}
