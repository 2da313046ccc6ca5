namespace Vantorix.Game;

/// <summary>The end of the very first battle. Level 1 counts as passed, which opens the campaign.</summary>
public sealed class UIEndgameTutorial : Component, IBackStep
{
    public UIRect panel = null!;

    protected override void OnEnable()
    {
        SoundManager.Instance.PlayMusic(Sounds.MUSIC_VICTORY2, false);
        AnalyticsManager.Instance.LogEvent_TutorialComplete();
        UIRewardAll.instance.ShowOnlyAnim(TypeRewardAll.GOLD);
        UIGameplay.instance?.bgDark?.SetActive(true);
        panel.Transform.LocalScale = new Vector2(0.6f);
        panel.Transform.TweenScale(1, 0.45f).Ease(Ease.OutBack).Unscaled();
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
        DecodeData.Set(SaveKeys.PASS_CAMPAIGN + 1, 1);
        DecodeData.Set(SaveKeys.LEVEL, 2);
        UIGameplay.instance?.ClickHomeWin();
    }
}
