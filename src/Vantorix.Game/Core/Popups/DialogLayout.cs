using System.Collections;

namespace Vantorix.Game;

/// <summary>Fits the height of dialogs to their text.</summary>
static class DialogLayout
{
    /// <summary>Height of the text's own rectangle in the template.</summary>
    const float TemplateTextHeight = 50;

    /// <summary>Converts line spacing, which callers give for an older font. 2 is comfortable to read.</summary>
    public static float LineSpacing(float asked) => 0.7f + asked * 0.25f;

    /// <summary>Shows the title, or hides it together with its background if it is empty.</summary>
    public static void SetTitle(Text title, string words)
    {
        title.Value = words;
        title.GameObject.SetActive(words != "");
    }

    /// <summary>
    /// Fits the panel to its text. <paramref name="ownHeight"/> is its height in the template. The text is measured
    /// again after a frame, when it has been laid out.
    /// </summary>
    public static IEnumerator Fit(UIRect panel, float ownHeight, Text text, float extra)
    {
        float height = ownHeight - TemplateTextHeight + extra;
        void Grow() =>
            panel.SizeDelta = panel.SizeDelta with { Y = height + Math.Max(TemplateTextHeight, text.PreferredHeight) };
        Grow();
        yield return null;
        Grow();
    }
}
