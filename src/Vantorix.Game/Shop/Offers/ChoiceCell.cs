namespace Vantorix.Game;

/// <summary>One of several items to choose from. Items that the player owns cannot be chosen.</summary>
public sealed class ChoiceCell : Component
{
    public Image Picture = null!;
    public Text NameText = null!;
    public GameObject SelectionFrame = null!;
    public GameObject OwnedMark = null!;
    public Button Button = null!;

    /// <param name="canChoose">
    /// Whether the cell can be clicked. Otherwise, it is marked as something that the player already owns.
    /// </param>
    public static ChoiceCell Add(Transform parent, Sprite? picture, string name, bool canChoose, Action onChosen)
    {
        ChoiceCell cell = Templates.Create("UI/ChoiceCell", parent: parent).Get<ChoiceCell>()!;
        cell.Picture.Sprite = picture;
        cell.NameText.Value = name;
        cell.OwnedMark.SetActive(!canChoose);
        cell.Button.Interactable = canChoose;
        cell.Button.Clicked.SetOnlyListener(onChosen);
        return cell;
    }
}
