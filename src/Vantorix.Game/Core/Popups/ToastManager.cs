using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Shows toasts: short messages that disappear by themselves. While a toast is new, further ones are dropped; after
/// that, they replace it.
/// </summary>
public class ToastManager : Component
{
    const string Template = "ToastManager";

    /// <summary>How long a toast is new if the caller does not say how long to show it.</summary>
    const float DefaultNewSeconds = 1;
    const float FadeInSeconds = 0.22f;
    const float FadeOutSeconds = 0.5f;

    const float HeightAboveCentre = 250;

    /// <summary>While a reward is shown, the toast appears above its title.</summary>
    const float HeightOverReward = 500;

    /// <summary>
    /// The width of text that people read per second, as a multiple of the font size. One line of size 30 and width 480
    /// takes two seconds.
    /// </summary>
    const float ReadingSpeed = 8;

    /// <summary>The same for Chinese, Japanese and Thai, which say more in the same width.</summary>
    const float DenseReadingSpeed = 5.5f;

    static ToastManager? existingInstance;

    public GameObject ToastPanel = null!;
    public Text MessageText = null!;

    Routine? showRoutine;

    /// <summary>Whether the shown toast is so new that no other may replace it.</summary>
    public bool IsToastNew { get; private set; }

    public static ToastManager Instance => existingInstance.Exists() ? existingInstance : CreateInstance();

    static ToastManager CreateInstance()
    {
        GameObject toast = Templates.Create(Template, active: false);
        toast.KeepAcrossScenes();
        toast.SetActive(true);
        return existingInstance = toast.Get<ToastManager>()!;
    }

    protected override void Wake()
    {
        existingInstance = this;
        ToastPanel.SetActive(false);
    }

    /// <summary>Shows a toast, unless another one is still new.</summary>
    /// <param name="duration">
    /// Seconds, in which no other toast can replace this one. With 0 or less, it stays as long as it takes to read it,
    /// but can be replaced after a second.
    /// </param>
    public void Show(string content, float duration = 0)
    {
        if (IsToastNew)
            return;
        Log.Info("Show Toast: " + content);
        MessageText.Value = content;
        IsToastNew = true;
        SoundManager.Instance.PlayInterfaceSound("toast", isOneShot: true);
        bool hasFixedDuration = duration > 0;
        float newSeconds = hasFixedDuration ? duration : DefaultNewSeconds;
        float totalSeconds = hasFixedDuration ? duration : GetReadingSeconds(MessageText);
        StopRoutine(showRoutine);
        showRoutine = StartRoutine(ShowAndHide(newSeconds, totalSeconds));
    }

    /// <summary>
    /// Shows a toast that must not get lost. It waits until no other one is new and the game is in the foreground.
    /// </summary>
    public void ShowInTurn(string content, float duration = 0) => StartRoutine(WaitForTurn(content, duration));

    IEnumerator WaitForTurn(string content, float duration)
    {
        while (IsToastNew || World.IsInBackground)
            yield return null;
        Show(content, duration);
    }

    internal static float GetReadingSeconds(Text text)
    {
        bool isDense =
            LocalizationManager.Instance.CurrentLanguage
            is LanguageSetting.Chinese
                or LanguageSetting.Japanese
                or LanguageSetting.Thai;
        return text.PreferredWidth / text.FontSize / (isDense ? DenseReadingSpeed : ReadingSpeed);
    }

    /// <param name="newSeconds">How long no other toast can replace this one.</param>
    /// <param name="totalSeconds">
    /// How long it is shown if no other one replaces it, but at least as long as it is new.
    /// </param>
    IEnumerator ShowAndHide(float newSeconds, float totalSeconds)
    {
        bool isOverReward = RewardPopup.HasInstance && RewardPopup.Instance.IsOpen;
        ToastPanel.SetActive(true);
        ToastPanel.GetOrAdd<UIRect>().AnchoredPosition = new Vector2(
            0,
            isOverReward ? HeightOverReward : HeightAboveCentre
        );
        AnimateToast(0, 1, FadeInSeconds, Ease.OutBack);
        yield return Wait.RealSeconds(newSeconds);
        if (totalSeconds > newSeconds)
        {
            IsToastNew = false;
            yield return Wait.RealSeconds(totalSeconds - newSeconds);
        }
        AnimateToast(1, 0, FadeOutSeconds, Ease.InQuad);
        yield return Wait.RealSeconds(FadeOutSeconds);
        ToastPanel.SetActive(false);
        IsToastNew = false;
    }

    void AnimateToast(float from, float to, float seconds, Ease ease)
    {
        ControlGroup group = ToastPanel.GetOrAdd<ControlGroup>();
        UIRect rect = ToastPanel.GetOrAdd<UIRect>();
        Tweens.StopAll(ToastPanel);
        Tween.Value(from, to, seconds, alpha => group.Alpha = Math.Clamp(alpha, 0, 1), ToastPanel).RunWhilePaused();
        Tween
            .Value(from, to, seconds, size => rect.Transform.LocalScale = new Vector2(0.9f + 0.1f * size), ToastPanel)
            .Ease(ease)
            .RunWhilePaused();
    }
}
