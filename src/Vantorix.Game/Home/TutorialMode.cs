using System.Collections;

namespace Vantorix.Game;

public enum ModeTutorial
{
    Multi = 0,
    Clan = 1,
    Tournament = 2,
    Boss = 3,
    Endless = 4,
    Card = 5,
    Card2 = 6,
}

/// <summary>
/// Introduces a mode once: the screen darkens, a pilot explains the mode, and a hand points at its button.
/// </summary>
public sealed class TutorialMode : Component, IBackStep
{
    const float ClosingSeconds = 0.5f;

    /// <summary>Turns the introductions off, for tests.</summary>
    public static bool skipTuts;

    /// <summary>Text keys, and the save keys that record that the introduction was shown.</summary>
    static readonly Dictionary<ModeTutorial, (string Text, string Key)> Guides = new()
    {
        [ModeTutorial.Boss] = ("guide_boss", SaveKeys.FIRST_PLAY_BOSS),
        [ModeTutorial.Endless] = ("guide_endless", SaveKeys.FIRST_PLAY_ENDLESS),
    };

    public GameObject tutorialObj = null!;
    public CanvasGroup all = null!;
    public UIRect girl = null!;
    public UIRect hand = null!;
    public Text talk = null!;

    /// <summary>Shows an introduction and points at the button, which must be drawn above the dark cover.</summary>
    public void ShowTutorial(ModeTutorial typeMode, Button button)
    {
        if (skipTuts || !Guides.TryGetValue(typeMode, out (string Text, string Key) guide))
            return;
        ItemManager.isTutorial = true;
        MGEncryptedData.SetInt(guide.Key, 1);
        talk.Value = Localize(guide.Text);
        tutorialObj.SetActive(true);
        SoundManager.Instance.PlaySoundUI(Sounds.SOUND_OPENFORM, isOneShot: true);
        hand.Transform.Position = button.Transform.Position;
        all.Alpha = 0;
        all.TweenAlpha(1, 0.3f).Unscaled();
        girl.AnchoredPosition = new Vector2(-420, girl.AnchoredPosition.Y);
        girl.TweenAnchored(new Vector2(0, girl.AnchoredPosition.Y), 0.5f).Ease(Ease.OutBack).Unscaled();
    }

    int IBackStep.BackOrder => IBackStep.AlwaysActiveOrder;

    bool IBackStep.GoBack()
    {
        if (!tutorialObj.ActiveSelf)
            return false;
        // An invitation may have opened on top, so close that first.
        if (!PopupManager.Instance.CloseTop())
            HideTutorial();
        return true;
    }

    public void HideTutorial() => StartRoutine(Close());

    IEnumerator Close()
    {
        all.TweenAlpha(0, ClosingSeconds).Unscaled();
        yield return Wait.RealSeconds(ClosingSeconds);
        tutorialObj.SetActive(false);
        ItemManager.isTutorial = false;
    }

    protected override void OnDestroy() => ItemManager.isTutorial = false;
}
