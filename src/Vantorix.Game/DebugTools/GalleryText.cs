namespace Vantorix.Game;

/// <summary>Two lines of text at the top of a gallery: the name of what is shown, and its numbers.</summary>
static class GalleryText
{
    public static (Text Title, Text Numbers) Create()
    {
        Transform canvas = new GameObject("Canvas").Add<Canvas>().Transform;
        return (CreateLine(canvas, 40, 34), CreateLine(canvas, 90, 26));
    }

    static Text CreateLine(Transform canvas, float fromTop, float size)
    {
        GameObject line = new("Line", parent: canvas);
        UIRect rect = line.GetOrAdd<UIRect>();
        rect.AnchorMin = new Vector2(0, 1);
        rect.AnchorMax = new Vector2(1, 1);
        rect.SizeDelta = new Vector2(0, 50);
        rect.AnchoredPosition = new Vector2(0, -fromTop);
        Text text = line.Add<Text>();
        text.FontSize = size;
        text.Alignment = Alignment.MiddleCenter;
        return text;
    }
}
