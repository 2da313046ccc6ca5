using System.Collections;

namespace Vantorix.Game;

/// <summary>Fits the height of dialogs to their text.</summary>
static class PopupTextLayout
{
    /// <summary>Height of the text's own rectangle in the template.</summary>
    const float TemplateTextHeight = 50;

    /// <summary>
    /// Converts a line spacing that was chosen for an older font to that of the current one. 2 is comfortable to read.
    /// </summary>
    public static float ConvertLineSpacing(float oldSpacing) => 0.7f + oldSpacing * 0.25f;

    /// <summary>Shows the title, or hides it together with its background if it is empty.</summary>
    public static void SetTitle(Text label, string title)
    {
        label.Value = title;
        label.GameObject.SetActive(title != "");
    }

    /// <summary>
    /// Fits the panel to its text. The text is measured again after a frame, when it has been laid out.
    /// </summary>
    /// <param name="templateHeight">Height of the panel in the template.</param>
    /// <param name="extraHeight">Height of further parts that the template does not include.</param>
    public static IEnumerator Fit(UIRect panel, float templateHeight, Text text, float extraHeight)
    {
        float heightWithoutText = templateHeight - TemplateTextHeight + extraHeight;
        void FitHeight()
        {
            float textHeight = Math.Max(TemplateTextHeight, text.PreferredHeight);
            panel.SizeDelta = panel.SizeDelta with { Y = heightWithoutText + textHeight };
        }
        FitHeight();
        yield return null;
        FitHeight();
    }
}
