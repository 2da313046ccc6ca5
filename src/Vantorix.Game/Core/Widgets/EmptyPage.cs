namespace Vantorix.Game;

/// <summary>
/// Adds an image to the message that is shown instead of a page's rows. If the server did not respond, a retry button
/// appears as well.
/// </summary>
public sealed class EmptyPage : Component
{
    const float FadeInSeconds = 0.5f;

    static readonly HashSet<string> NoResponseKeys =
    [
        "msg_check_internet",
        "txt_msg_server_error",
        "tour_no_server",
        "world_boss_no_server",
    ];
    static readonly HashSet<string> Waiting = ["clan_waiting"];

    public Image picture = null!;
    public GameObject retryButton = null!;

    /// <summary>Whether the image is left out for lack of space.</summary>
    public bool hidesImage;

    /// <summary>
    /// Repeats the request. Reloads the scene by default; pages within a window set their own action.
    /// </summary>
    public Action RepeatRequest { get; set; } = static () => WaitScene.LoadScene(Scenes.Active);

    Text message = null!;
    string? shown;

    protected override void Wake() => message = Get<Text>()!;

    protected override void LateUpdate()
    {
        if (ReferenceEquals(shown, message.Value))
            return;
        shown = message.Value;
        bool isUnanswered = NoResponseKeys.Any(IsShowing);
        picture.GameObject.SetActive(!hidesImage && shown != "" && !Waiting.Any(IsShowing));
        picture.Sprite = Sprite.Load(isUnanswered ? "ui/nobody-answers" : "ui/nobody-here");
        retryButton.SetActive(isUnanswered);
    }

    bool IsShowing(string key) => shown == Localize(key);

    /// <summary>
    /// Retries when Enter is pressed in an input field nearby. Returns false if there is no retry button.
    /// </summary>
    public bool RetryIfOffered()
    {
        bool isOffered = retryButton.Active;
        if (isOffered)
            Retry();
        return isOffered;
    }

    public void Retry()
    {
        SoundManager.PlayClick();
        RepeatRequest();
        FadeInAgain();
    }

    /// <summary>
    /// Fades the message in after each request. It may be the same as before, and the player should notice that the
    /// retry took place.
    /// </summary>
    public void FadeInAgain()
    {
        CanvasGroup page = GameObject.GetOrAdd<CanvasGroup>();
        Tweens.KillAll(page);
        page.Alpha = 0;
        page.TweenAlpha(1, FadeInSeconds).Unscaled();
    }
}
