using System.Collections;

namespace Vantorix.Game;

/// <summary>The scroll positions and the input of a popup, for when it returns.</summary>
sealed class PopupState(BasePopup popup)
{
    readonly Vector2[] scrollPositions = [.. ScrollContents(popup).Select(static list => list.AnchoredPosition)];
    readonly string[] fieldValues = [.. InputFields(popup).Select(static field => field.Value)];

    static IEnumerable<UIRect> ScrollContents(BasePopup popup) =>
        popup.GetAllInChildren<ScrollRect>().Select(static scrollRect => scrollRect.Content).OfType<UIRect>();

    static List<InputField> InputFields(BasePopup popup) => popup.GetAllInChildren<InputField>();

    public void Restore(BasePopup popup) => popup.StartRoutine(RestoreWhenFilled(popup));

    IEnumerator RestoreWhenFilled(BasePopup popup)
    {
        // The popup needs one frame to fill itself and another to lay out its rows.
        yield return null;
        yield return null;
        foreach ((InputField field, string value) in InputFields(popup).Zip(fieldValues))
        {
            if (value != "")
                field.Value = value;
        }
        foreach ((UIRect list, Vector2 position) in ScrollContents(popup).Zip(scrollPositions))
            list.AnchoredPosition = position;
    }
}
