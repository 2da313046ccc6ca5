/*
 * Sets the message text first, then leaves the showing to the inherited three-argument Show.
 */
namespace Vantorix.Game;

/// <summary>A message while something loads.</summary>
public class Loader : SingletonPopup<Loader>
{
    public Text message = null!;

    public void Show(string message, bool overlay = true)
    {
        this.message.Value = message;
        Show(null, overlay, null);
    }
}
