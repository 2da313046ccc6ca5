namespace Vantorix.Game;

/// <summary>
/// Adds an image to the message that is shown instead of a page's rows. If the server did not respond, a retry button
/// appears as well.
/// </summary>
public sealed class EmptyPageNotice : Component
{
    const float FadeInSeconds = 0.5f;

    /// <summary>The keys of messages that say that the server has not answered.</summary>
    static readonly string[] NoAnswerMessages =
    [
        "msg_check_internet",
        "server_no_answer",
        "tournament_no_server",
        "world_boss_no_server",
    ];

    /// <summary>The keys of messages that are only shown until the server answers. They have no image.</summary>
    static readonly string[] WaitingMessages = ["loading_one_moment"];

    public Image PictureImage = null!;
    public GameObject RetryButton = null!;

    /// <summary>Whether the image is left out for lack of space.</summary>
    public bool IsImageHidden;

    /// <summary>
    /// Repeats the request. Reloads the scene by default; pages within a window set their own action.
    /// </summary>
    public Action RepeatRequest { get; set; } = static () => LoadingOverlay.LoadScene(Scenes.ActiveName);

    Text messageText = null!;
    string? shownText;

    protected override void Wake() => messageText = Get<Text>()!;

    protected override void LateUpdate()
    {
        if (shownText == messageText.Value)
            return;
        shownText = messageText.Value;
        bool isUnanswered = NoAnswerMessages.Any(IsShowing);
        PictureImage.GameObject.SetActive(!IsImageHidden && shownText != "" && !WaitingMessages.Any(IsShowing));
        PictureImage.Sprite = Sprite.Load(isUnanswered ? "ui/nobody-answers" : "ui/nobody-here");
        RetryButton.SetActive(isUnanswered);
    }

    bool IsShowing(string key) => shownText == Localize(key);

    /// <summary>
    /// Retries when Enter is pressed in an input field nearby. Returns false if there is no retry button.
    /// </summary>
    public bool RetryIfOffered()
    {
        bool isOffered = RetryButton.IsActive;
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
        ControlGroup page = GameObject.GetOrAdd<ControlGroup>();
        Tweens.StopAll(page);
        page.Alpha = 0;
        page.TweenAlpha(1, FadeInSeconds).RunWhilePaused();
    }
}
