using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Shares a screenshot. A desktop has no share sheet, so the image is saved to the player's Pictures folder and the
/// text is copied to the clipboard.
/// </summary>
static class Share
{
    const float ToastSeconds = 4;

    static string Folder =>
        Environment.GetFolderPath(Environment.SpecialFolder.MyPictures) is { Length: > 0 } pictures && !World.Headless
            ? Path.Combine(pictures, "Vantorix")
            : Path.Combine(Prefs.Folder, "screenshots");

    public static void ShareScreenshotWithText(string text)
    {
        string folder = Folder;
        try
        {
            Directory.CreateDirectory(folder);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            ToastManager.instance.Show(Localize("share_failed", folder));
            return;
        }
        string file = Graphics.ScreenshotPath = Path.Combine(
            folder,
            DateTime.Now.ToString("yyyy-MM-dd HH-mm-ss", CultureInfo.InvariantCulture) + ".png"
        );
        Input.Clipboard = text;
        AnalyticsManager.Instance.LogEvent_Share("Screenshot", "");
        ToastManager.instance.StartRoutine(ShowResult(file, folder));
    }

    /// <summary>Waits until the screenshot is taken, so that the toast is not on it.</summary>
    static IEnumerator ShowResult(string file, string folder)
    {
        while (Graphics.ScreenshotPath == file)
            yield return null;
        ToastManager.instance.Show(Localize(File.Exists(file) ? "share_done" : "share_failed", folder), ToastSeconds);
    }
}

/// <summary>
/// On a battle result, the button only appears after the first victory over a level's boss, or after a defeat from
/// level 10 on. Elsewhere it always does.
/// </summary>
public sealed class ShareButton : Component
{
    const int FirstLevel = 5;
    const int FirstLevelOfDefeats = 10;

    public bool always;

    /// <summary>Key of the text that is copied along with the screenshot.</summary>
    public string words = "share_text";

    bool IsWorthSharing(int level) =>
        GetInParent<BattleResult>() is { isWon: false }
            ? level >= FirstLevelOfDefeats
            : level >= FirstLevel && GameManager.Instance.firstWinLevelBoss;

    protected override void OnEnable()
    {
        Get<Button>()!
            .OnClick.Set(() =>
            {
                SoundManager.PlayClick();
                Share.ShareScreenshotWithText(Localize(words));
            });
        GameObject.SetActive(always || IsWorthSharing(DecodeData.Get(SaveKeys.LEVEL)));
    }
}
