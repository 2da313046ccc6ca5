using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A short notice that disappears by itself. While it is new, further notices are dropped; after that, they replace it.
/// </summary>
public class ToastManager : Component
{
    const string Template = "Toast";
    const float DefaultSeconds = 1;
    const float FadeInSeconds = 0.22f;
    const float FadeOutSeconds = 0.5f;

    const float HeightAboveCentre = 250;

    /// <summary>While a reward is shown, the notice appears above its title.</summary>
    const float HeightOverReward = 500;

    /// <summary>The width of text that people read per second, in font sizes.</summary>
    const float ReadingSpeed = 8;

    /// <summary>The same for Chinese, Japanese and Thai, which say more in the same width.</summary>
    const float DenseReadingSpeed = 5.5f;

    static ToastManager? existingInstance;

    public GameObject ToastPanel = null!;
    public Text MessageText = null!;

    Routine? showRoutine;

    /// <summary>Whether the shown notice has not had its minimum time yet, so that no other may replace it.</summary>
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

    /// <summary>Shows a notice, unless another one is still new.</summary>
    /// <param name="duration">Seconds. With 0 or less, the notice stays as long as it takes to read it.</param>
    public void Show(string content, float duration = 0)
    {
        if (IsToastNew)
            return;
        Log.Info("Show Toast: " + content);
        MessageText.Value = content;
        IsToastNew = true;
        SoundManager.Instance.PlayInterfaceSound("toast", isOneShot: true);
        float extraSeconds = 0;
        if (duration <= 0)
        {
            duration = DefaultSeconds;
            extraSeconds = GetReadingSeconds(MessageText) - DefaultSeconds;
        }
        StopRoutine(showRoutine);
        showRoutine = StartRoutine(ShowAndHide(duration, extraSeconds));
    }

    /// <summary>
    /// Shows a notice that must not get lost. It waits until no other notice is new and the game is in the foreground.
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

    /// <param name="extraSeconds">
    /// Further seconds for slow readers, unless another notice replaces this one.
    /// </param>
    IEnumerator ShowAndHide(float duration, float extraSeconds)
    {
        bool isOverReward = RewardPopup.HasInstance && RewardPopup.Instance.IsOpen;
        ToastPanel.SetActive(true);
        ToastPanel.GetOrAdd<UIRect>().AnchoredPosition = new Vector2(
            0,
            isOverReward ? HeightOverReward : HeightAboveCentre
        );
        AnimateToast(0, 1, FadeInSeconds, Ease.OutBack);
        yield return Wait.RealSeconds(duration);
        if (extraSeconds > 0)
        {
            IsToastNew = false;
            yield return Wait.RealSeconds(extraSeconds);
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
