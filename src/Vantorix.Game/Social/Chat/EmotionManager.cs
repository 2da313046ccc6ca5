namespace Vantorix.Game;

/// <summary>Lets the player choose an emoticon and passes its text to the caller.</summary>
public sealed class EmotionManager : Component, IBackStep
{
    public GameObject panel = null!;

    readonly List<Button> faces = [];
    Action<string>? chosen;

    /// <summary>Shows the emoticons, or hides them if they are visible.</summary>
    public void Show(Action<string> chosen)
    {
        this.chosen = chosen;
        GameObject.SetActive(!GameObject.ActiveSelf);
        faces.Fill(
            panel,
            "UI/FaceButton",
            [.. Enumerable.Range(0, Faces.Count)],
            (button, face, _) =>
            {
                button.Get<Image>()!.Sprite = Faces.Picture(face);
                button.OnClick.Set(() => Choose(face));
            }
        );
    }

    void Choose(int face)
    {
        Close();
        chosen?.Invoke(Faces.Letters(face));
    }

    public void Close() => GameObject.SetActive(false);

    int IBackStep.BackOrder => 1;

    bool IBackStep.GoBack()
    {
        Close();
        return true;
    }
}
