using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A short notice that disappears by itself. While it is new, further notices are dropped; after that, they replace it.
/// </summary>
public class ToastManager : Component
{
    const string Template = "Toast";
    const float DefaultSeconds = 1;
    const float FadeIn = 0.22f;
    const float FadeOut = 0.5f;

    /// <summary>Height above the centre, and height above the title of a reward that is being shown.</summary>
    const float Height = 250;
    const float HeightOverReward = 500;

    /// <summary>
    /// Reading speed: the width of text read per second, in font sizes. Chinese, Japanese and Thai say more in the same
    /// width.
    /// </summary>
    const float ReadingSpeed = 8;
    const float DenseReadingSpeed = 5.5f;

    static ToastManager? _instance;

    public GameObject toastObj = null!;
    public Text textToast = null!;

    Routine? showRoutine;

    public bool isShowing { get; private set; }

    public static ToastManager instance => _instance.IsAlive() ? _instance : Make();

    static ToastManager Make()
    {
        GameObject toast = Templates.Create(Template, active: false);
        toast.Persist();
        toast.SetActive(true);
        return _instance = toast.Get<ToastManager>()!;
    }

    protected override void Wake()
    {
        _instance = this;
        toastObj.SetActive(false);
    }

    /// <param name="duration">Seconds. With 0 or less, it is one second, and more for a longer text.</param>
    public void Show(string content, float duration = 0)
    {
        if (isShowing)
            return;
        Log.Info("Show Toast: " + content);
        textToast.Value = content;
        isShowing = true;
        SoundManager.Instance.PlaySoundUI("toast", isOneShot: true);
        float extraSeconds = 0;
        if (duration <= 0)
        {
            duration = DefaultSeconds;
            extraSeconds = TimeToRead(textToast) - DefaultSeconds;
        }
        StopRoutine(showRoutine);
        showRoutine = StartRoutine(ShowAndHide(duration, extraSeconds));
    }

    /// <summary>
    /// Shows a notice that would not be repeated. It waits until no other is shown and the game is in the foreground.
    /// </summary>
    public void ShowInTurn(string content, float duration = 0) => StartRoutine(WaitForTurn(content, duration));

    IEnumerator WaitForTurn(string content, float duration)
    {
        while (isShowing || World.IsPaused)
            yield return null;
        Show(content, duration);
    }

    internal static float TimeToRead(Text text)
    {
        bool isDense =
            LocalizationManager.Instance.Current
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
        bool isOverReward = UIRewardAll.hasInstance && UIRewardAll.instance.IsOpen;
        toastObj.SetActive(true);
        toastObj.GetOrAdd<UIRect>().AnchoredPosition = new Vector2(0, isOverReward ? HeightOverReward : Height);
        Move(0, 1, FadeIn, Ease.OutBack);
        yield return Wait.RealSeconds(duration);
        if (extraSeconds > 0)
        {
            isShowing = false;
            yield return Wait.RealSeconds(extraSeconds);
        }
        Move(1, 0, FadeOut, Ease.InQuad);
        yield return Wait.RealSeconds(FadeOut);
        toastObj.SetActive(false);
        isShowing = false;
    }

    void Move(float from, float to, float seconds, Ease ease)
    {
        CanvasGroup group = toastObj.GetOrAdd<CanvasGroup>();
        UIRect rect = toastObj.GetOrAdd<UIRect>();
        Tweens.KillAll(toastObj);
        Tween.Value(from, to, seconds, alpha => group.Alpha = Math.Clamp(alpha, 0, 1), toastObj).Unscaled();
        Tween
            .Value(from, to, seconds, size => rect.Transform.LocalScale = new Vector2(0.9f + 0.1f * size), toastObj)
            .Ease(ease)
            .Unscaled();
    }
}
