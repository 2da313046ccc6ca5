namespace Vantorix.Game;

/// <summary>A bar that fills from the left and keeps its rounded ends.</summary>
public sealed class Meter : Component
{
    /// <summary>Smallest share at which both rounded ends fit.</summary>
    const float MinShare = 0.07f;

    public Image fill = null!;
    public Text? text;

    public void Show(float share, string caption = "", string colour = "blue")
    {
        fill.GameObject.SetActive(share > 0);
        fill.Rect.AnchorMax = new Vector2(Math.Clamp(share, MinShare, 1), 1);
        fill.Sprite = Sprite.Load("ui/bar-fill-" + colour);
        if (text != null)
            text.Value = caption;
    }
}
