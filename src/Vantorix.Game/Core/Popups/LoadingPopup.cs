namespace Vantorix.Game;

/// <summary>A message while something loads.</summary>
public class LoadingPopup : SingletonPopup<LoadingPopup>
{
    public Text MessageText = null!;

    public void Show(string message, bool overlay = true)
    {
        MessageText.Value = message;
        Show(null, overlay, null);
    }
}
