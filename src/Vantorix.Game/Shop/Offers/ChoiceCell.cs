namespace Vantorix.Game;

/// <summary>One of several items to choose from. Items that the player owns cannot be chosen.</summary>
public sealed class ChoiceCell : Component
{
    public Image picture = null!;
    public Text words = null!;
    public GameObject select = null!;
    public GameObject owned = null!;
    public Button button = null!;

    public static ChoiceCell Add(Transform parent, Sprite? picture, string words, bool isOwned, Action choose)
    {
        ChoiceCell cell = Templates.Create("UI/ChoiceCell", parent: parent).Get<ChoiceCell>()!;
        cell.picture.Sprite = picture;
        cell.words.Value = words;
        cell.owned.SetActive(isOwned);
        cell.button.Interactable = !isOwned;
        cell.button.OnClick.Set(choose);
        return cell;
    }
}
