using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Shares a screenshot. A desktop has no share sheet, so the image is saved to the player's Pictures folder and the
/// text is copied to the clipboard.
/// </summary>
static class ScreenshotSharing
{
    const float ToastSeconds = 4;

    static string ScreenshotFolder =>
        Environment.GetFolderPath(Environment.SpecialFolder.MyPictures) is { Length: > 0 } pictures && !World.IsHeadless
            ? Path.Combine(pictures, "Vantorix")
            : Path.Combine(SavedValues.Folder, "screenshots");

    /// <summary>Takes a screenshot of the next frame, and copies the text at once.</summary>
    public static void ShareScreenshot(string text)
    {
        string folder = ScreenshotFolder;
        try
        {
            Directory.CreateDirectory(folder);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            ToastManager.Instance.Show(Localize("share_failed", folder));
            return;
        }
        string time = DateTime.Now.ToString("yyyy-MM-dd HH-mm-ss", CultureInfo.InvariantCulture);
        string file = Path.Combine(folder, time + ".png");
        Graphics.ScreenshotPath = file;
        Input.Clipboard = text;
        AnalyticsManager.Instance.ReportShare("Screenshot", "");
        ToastManager.Instance.StartRoutine(ShowResult(file, folder));
    }

    static IEnumerator ShowResult(string file, string folder)
    {
        // Wait until the screenshot is taken, so that the toast is not on it.
        while (Graphics.ScreenshotPath == file)
            yield return null;
        ToastManager.Instance.Show(Localize(File.Exists(file) ? "share_done" : "share_failed", folder), ToastSeconds);
    }
}
