using System.Collections;

namespace Vantorix.Game;

/// <summary>The modes that have an introduction.</summary>
public enum IntroducedMode
{
    Boss,
    Endless,
}

/// <summary>
/// Introduces a mode: the screen darkens, a pilot explains the mode, and a hand points at its button.
/// </summary>
public sealed class ModeIntroduction : Component, IBackStep
{
    const float ClosingSeconds = 0.5f;

    /// <summary>Turns the introductions off, for tests.</summary>
    public static bool ShouldSkipAll;

    public GameObject Overlay = null!;
    public ControlGroup OverlayGroup = null!;
    public UIRect PilotPicture = null!;
    public UIRect Hand = null!;
    public Text SpeechText = null!;

    /// <summary>
    /// Shows an introduction, and records that the player knows the mode. The caller checks that before.
    /// </summary>
    /// <param name="button">The hand points at it. It must be drawn above the dark cover.</param>
    public void Introduce(IntroducedMode mode, Button button)
    {
        if (ShouldSkipAll)
            return;
        (string textKey, string introducedKey) = mode switch
        {
            IntroducedMode.Boss => ("mode_introduction_bosses", SaveKeys.KnowsBossMode),
            _ => ("mode_introduction_endless", SaveKeys.KnowsEndlessMode),
        };
        OpenScreens.IsModeIntroductionRunning = true;
        SaveData.SetInt(introducedKey, 1);
        SpeechText.Value = Localize(textKey);
        Overlay.SetActive(true);
        SoundManager.Instance.PlayInterfaceSound(Sounds.PanelOpen, isOneShot: true);
        Hand.Transform.Position = button.Transform.Position;
        OverlayGroup.Alpha = 0;
        OverlayGroup.TweenAlpha(1, 0.3f).RunWhilePaused();
        PilotPicture.AnchoredPosition = new Vector2(-420, PilotPicture.AnchoredPosition.Y);
        PilotPicture
            .TweenAnchoredPosition(new Vector2(0, PilotPicture.AnchoredPosition.Y), 0.5f)
            .Ease(Ease.OutBack)
            .RunWhilePaused();
    }

    int IBackStep.BackOrder => IBackStep.AlwaysActiveOrder;

    bool IBackStep.GoBack()
    {
        if (!Overlay.IsActiveSelf)
            return false;
        // An invitation may have opened on top, so close that first.
        if (!PopupManager.Instance.TryHideTopPopup())
            EndIntroduction();
        return true;
    }

    public void EndIntroduction() => StartRoutine(Close());

    IEnumerator Close()
    {
        OverlayGroup.TweenAlpha(0, ClosingSeconds).RunWhilePaused();
        yield return Wait.RealSeconds(ClosingSeconds);
        Overlay.SetActive(false);
        OpenScreens.IsModeIntroductionRunning = false;
    }

    protected override void OnDestroy() => OpenScreens.IsModeIntroductionRunning = false;
}
