using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Takes a screenshot when the middle mouse button is pressed. The files are in the folder "screenshots" of the
/// player's data.
/// </summary>
public sealed class ScreenshotButton : Component
{
    protected override void Update()
    {
        if (!Input.WasMiddleButtonPressed)
            return;
        string folder = Path.Combine(SavedValues.Folder, "screenshots");
        Directory.CreateDirectory(folder);
        Graphics.ScreenshotPath = Path.Combine(
            folder,
            DateTime.Now.ToString("yyyy-MM-dd HH-mm-ss", CultureInfo.InvariantCulture) + ".png"
        );
        Log.Info(Graphics.ScreenshotPath);
    }
}
