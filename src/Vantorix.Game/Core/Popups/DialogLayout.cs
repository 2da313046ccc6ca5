using System.Collections;

namespace Vantorix.Game;

/// <summary>Dialogs are as high as their text needs.</summary>
static class DialogLayout
{
    /// <summary>The text's own rectangle in the template is this high.</summary>
    const float TextInTemplate = 50;

    /// <summary>Callers give the spacing of an older font; 2 is a comfortable distance.</summary>
    public static float LineSpacing(float asked) => 0.7f + asked * 0.25f;

    /// <summary>Without words there is no plate for them either.</summary>
    public static void SetTitle(Text title, string words)
    {
        title.Value = words;
        title.GameObject.SetActive(words != "");
    }

    /// <summary><paramref name="ownHeight"/> is the panel's in the template. Measured again once the text has been laid out, which takes a frame.</summary>
    public static IEnumerator Fit(UIRect panel, float ownHeight, Text text, float extra)
    {
        float height = ownHeight - TextInTemplate + extra;
        void Grow() => panel.SizeDelta = panel.SizeDelta with { Y = height + Math.Max(TextInTemplate, text.PreferredHeight) };
        Grow();
        yield return null;
        Grow();
    }
}
