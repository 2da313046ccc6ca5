using System.Collections;

namespace Vantorix.Game;

/// <summary>The scroll positions and the input of a popup, for when it returns.</summary>
sealed class PopupState(BasePopup popup)
{
    readonly Vector2[] scrollPositions = [.. GetScrollContents(popup).Select(static list => list.AnchoredPosition)];
    readonly string[] fieldValues = [.. GetInputFields(popup).Select(static field => field.Value)];

    static IEnumerable<UIRect> GetScrollContents(BasePopup popup) =>
        popup.GetAllInChildren<ScrollRect>().Select(static scrollRect => scrollRect.Content).OfType<UIRect>();

    static List<InputField> GetInputFields(BasePopup popup) => popup.GetAllInChildren<InputField>();

    public void Restore(BasePopup popup) => popup.StartRoutine(RestoreWhenFilled(popup));

    IEnumerator RestoreWhenFilled(BasePopup popup)
    {
        // The popup needs one frame to fill itself and another to lay out its rows.
        yield return null;
        yield return null;
        foreach ((InputField field, string value) in GetInputFields(popup).Zip(fieldValues))
        {
            if (value != "")
                field.Value = value;
        }
        foreach ((UIRect list, Vector2 position) in GetScrollContents(popup).Zip(scrollPositions))
            list.AnchoredPosition = position;
    }
}
