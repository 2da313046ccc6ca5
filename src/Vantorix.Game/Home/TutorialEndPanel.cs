namespace Vantorix.Game;

/// <summary>The end of the very first battle. Level 1 counts as passed, which opens the campaign.</summary>
public sealed class TutorialEndPanel : Component, IBackStep
{
    public UIRect Panel = null!;

    protected override void OnEnable()
    {
        SoundManager.Instance.PlayMusic(Sounds.VictoryMusic, false);
        AnalyticsManager.Instance.ReportTutorialEnd();
        RewardPopup.Instance.RevealOne(RewardType.Gold);
        BattleScreen.Instance?.DarkBackground?.SetActive(true);
        Panel.Transform.LocalScale = new Vector2(0.6f);
        Panel.Transform.TweenScale(1, 0.45f).Ease(Ease.OutBack).RunWhilePaused();
    }

    int IBackStep.BackOrder => IBackStep.AlwaysActiveOrder + 1;

    /// <summary>The back key does the same as the only button.</summary>
    bool IBackStep.GoBack()
    {
        ClickNext();
        return true;
    }

    public void ClickNext()
    {
        SoundManager.PlayClick();
        ProtectedData.Set(SaveKeys.LevelStars + 1, 1);
        ProtectedData.Set(SaveKeys.CampaignLevel, 2);
        ResultButtons.LeaveAfterWin();
    }
}
