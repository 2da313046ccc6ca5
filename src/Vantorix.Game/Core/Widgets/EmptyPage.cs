namespace Vantorix.Game;

/// <summary>A picture to the sentence that stands in place of a page's rows. Where nobody answered one can try again.</summary>
public sealed class EmptyPage : Component
{
    const float ComesSeconds = 0.5f;

    static readonly HashSet<string> Unanswered = ["msg_check_internet", "txt_msg_server_error", "tour_no_server", "world_boss_no_server"], Waiting = ["clan_waiting"];

    public Image picture = null!;
    public GameObject again = null!;

    /// <summary>Where there is no room for a picture.</summary>
    public bool isPlain;

    /// <summary>A page within a window asks again by itself.</summary>
    public Action Ask { get; set; } = static () => WaitScene.LoadScene(Scenes.Active);

    Text words = null!;
    string? shown;

    protected override void Wake() => words = Get<Text>()!;

    protected override void LateUpdate()
    {
        if (ReferenceEquals(shown, words.Value))
            return;
        shown = words.Value;
        bool isUnanswered = Unanswered.Any(Says);
        picture.GameObject.SetActive(!isPlain && shown != "" && !Waiting.Any(Says));
        picture.Sprite = Sprite.Load(isUnanswered ? "ui/nobody-answers" : "ui/nobody-here");
        again.SetActive(isUnanswered);
    }

    bool Says(string key) => shown == Say(key);

    /// <summary>For Enter in a line beside it. False where somebody has answered.</summary>
    public bool TryAgainIfOffered()
    {
        bool isOffered = again.Active;
        if (isOffered)
            TryAgain();
        return isOffered;
    }

    public void TryAgain()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Ask();
        ComeAnew();
    }

    /// <summary>After each question: where still nobody answers the words are the same, but one sees that somebody was asked.</summary>
    public void ComeAnew()
    {
        CanvasGroup page = GameObject.GetOrAdd<CanvasGroup>();
        Tweens.KillAll(page);
        page.Alpha = 0;
        page.TweenAlpha(1, ComesSeconds).Unscaled();
    }
}
