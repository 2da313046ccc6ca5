namespace Vantorix.Game;

/// <summary>Lets the player choose an emoticon and passes its text to the caller.</summary>
public sealed class EmoticonPicker : Component, IBackStep
{
    public GameObject Panel = null!;

    readonly List<Button> emoticonButtons = [];
    Action<string>? onChosen;

    /// <summary>Shows the emoticons, or hides them if they are visible.</summary>
    public void Show(Action<string> chosen)
    {
        onChosen = chosen;
        GameObject.SetActive(!GameObject.IsActiveSelf);
        emoticonButtons.Fill(
            Panel,
            "UI/EmoticonButton",
            [.. Enumerable.Range(0, Emoticons.Count)],
            (button, index, _) =>
            {
                button.Get<Image>()!.Sprite = Emoticons.GetPicture(index);
                button.Clicked.SetOnlyListener(() => Choose(index));
            }
        );
    }

    void Choose(int index)
    {
        Close();
        onChosen?.Invoke(Emoticons.GetText(index));
    }

    public void Close() => GameObject.SetActive(false);

    /// <summary>The back key closes the picker before it leads out of the private chat.</summary>
    int IBackStep.BackOrder => 1;

    bool IBackStep.GoBack()
    {
        Close();
        // The picker is only asked while it is open, so there was always something to close.
        return true;
    }
}
