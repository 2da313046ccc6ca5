namespace Vantorix.Game;

/// <summary>A message while something loads.</summary>
public class LoadingPopup : SingletonPopup<LoadingPopup>
{
    public Text MessageText = null!;

    /// <param name="overlay">Whether the other popups stay open below this one.</param>
    public void Show(string message, bool overlay = true)
    {
        MessageText.Value = message;
        Show(whenShown: null, overlay);
    }
}
