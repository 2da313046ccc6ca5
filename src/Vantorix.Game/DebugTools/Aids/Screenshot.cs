using System.Globalization;

namespace Vantorix.Game;

/// <summary>The middle mouse button keeps what is seen, in the player's folder "screenshots".</summary>
public sealed class Screenshot : Component
{
    protected override void Update()
    {
        if (!Input.MiddleDown)
            return;
        string folder = Path.Combine(Prefs.Folder, "screenshots");
        Directory.CreateDirectory(folder);
        Graphics.PictureWanted = Path.Combine(folder, DateTime.Now.ToString("yyyy-MM-dd HH-mm-ss", CultureInfo.InvariantCulture) + ".png");
        Log.Info(Graphics.PictureWanted);
    }
}
