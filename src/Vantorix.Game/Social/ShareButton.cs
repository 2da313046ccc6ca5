namespace Vantorix.Game;

/// <summary>
/// A button that shares a screenshot. On a battle result, it only appears after the first victory over a boss from
/// level 5 on, or after a defeat from level 10 on.
/// </summary>
public sealed class ShareButton : Component
{
    const int MinLevelAfterWin = 5;
    const int MinLevelAfterDefeat = 10;

    public bool IsAlwaysShown;

    /// <summary>Key of the text that is copied along with the screenshot.</summary>
    public string TextKey = "share_text";

    bool IsWorthSharing(int level) =>
        GetInParent<BattleResult>() is { IsWon: false }
            ? level >= MinLevelAfterDefeat
            : level >= MinLevelAfterWin && LastBattle.IsFirstBossWin;

    protected override void OnEnable()
    {
        Get<Button>()!
            .Clicked.SetOnlyListener(() =>
            {
                SoundManager.PlayClick();
                ScreenshotSharing.ShareScreenshot(Localize(TextKey));
            });
        GameObject.SetActive(IsAlwaysShown || IsWorthSharing(ProtectedData.Get(SaveKeys.CampaignLevel)));
    }
}
