using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>A desktop has no sheet of apps to share with: pictures go to the player's own, the words to the clipboard.</summary>
static class Share
{
    const float ToastSeconds = 4;

    static string Folder => Environment.GetFolderPath(Environment.SpecialFolder.MyPictures) is { Length: > 0 } pictures && !World.Headless ? Path.Combine(pictures, "Vantorix") : Path.Combine(Prefs.Folder, "screenshots");

    public static void ShareScreenshotWithText(string text)
    {
        string folder = Folder;
        try
        {
            Directory.CreateDirectory(folder);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            ToastManager.instance.Show(Say("share_failed", folder));
            return;
        }
        string file = Graphics.PictureWanted = Path.Combine(folder, DateTime.Now.ToString("yyyy-MM-dd HH-mm-ss", CultureInfo.InvariantCulture) + ".png");
        Input.Clipboard = text;
        AnalyticsManager.Instance.LogEvent_Share("Screenshot", "");
        ToastManager.instance.StartRoutine(Tell(file, folder));
    }

    /// <summary>Once the picture is taken: the notice is no part of it.</summary>
    static IEnumerator Tell(string file, string folder)
    {
        while (Graphics.PictureWanted == file)
            yield return null;
        ToastManager.instance.Show(Say(File.Exists(file) ? "share_done" : "share_failed", folder), ToastSeconds);
    }
}

/// <summary>On a battle's result only after the first victory over a boss, and after a defeat of who is no beginner; elsewhere always.</summary>
public sealed class ShareButton : Component
{
    const int FirstLevel = 5, FirstLevelOfDefeats = 10;

    public bool always;

    /// <summary>What the player says of the picture.</summary>
    public string words = "share_text";

    bool HasReason(int level) => GetInParent<BattleResult>() is { isWon: false } ? level >= FirstLevelOfDefeats : level >= FirstLevel && GameManager.Instance.firstWinLevelBoss;

    protected override void OnEnable()
    {
        Get<Button>()!.OnClick.Set(() =>
        {
            SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
            Share.ShareScreenshotWithText(Say(words));
        });
        GameObject.SetActive(always || HasReason(DecodeData.Get(GAMESTATE.LEVEL)));
    }
}
