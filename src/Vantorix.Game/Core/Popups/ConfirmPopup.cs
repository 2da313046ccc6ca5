namespace Vantorix.Game;

/// <summary>A message with one button, or a question with the answers "yes" and "no".</summary>
public class ConfirmPopup : QuestionPopup<ConfirmPopup>
{
    const float ToggleHeight = 66;

    /// <summary>Receives the state of the checkbox "Don't ask again".</summary>
    Action<bool>? onDontAskAgain;

    /// <summary>
    /// Whether the player can close the popup without an answer, by the back key for example. Usually that means "no".
    /// </summary>
    bool canCloseWithoutAnswer;

    public Toggle? DontAskAgainToggle;

    protected override void Start()
    {
        base.Start();
        DontAskAgainToggle?.Changed.SetOnlyListener(ClickDontAskAgain);
    }

    /// <summary>
    /// Asks before a step that the player may regret. The golden button is the one that changes nothing.
    /// </summary>
    public void AskWithWarning(string content, Action onYes)
    {
        Show(content, onYes);
        HighlightButton(NoButton, YesButton);
        SetKeyAnswers(no: true);
    }

    static void HighlightButton(Button golden, Button other)
    {
        golden.Get<Image>()!.Sprite = Sprite.Load("ui/button-primary");
        other.Get<Image>()!.Sprite = Sprite.Load("ui/button-secondary");
    }

    /// <summary>Asks whether to continue something that was begun. "Yes" only continues it, "no" abandons it.</summary>
    public void AskToContinue(string content, Action onYes, Action onNo)
    {
        Show(content, onYes, onNo);
        SetKeyAnswers(yes: true);
        canCloseWithoutAnswer = true;
    }

    /// <summary>Closing a question of <see cref="AskToContinue"/> does not count as "no".</summary>
    public override void Hide()
    {
        if (canCloseWithoutAnswer)
            OnNo = null;
        base.Hide();
    }

    /// <summary>
    /// Sets which buttons Enter and Space can press. Usually none, because an answer may cost something or be
    /// irreversible.
    /// </summary>
    void SetKeyAnswers(bool yes = false, bool no = false)
    {
        YesButton.Get<ContinueKeyTarget>()!.Enabled = yes;
        NoButton.Get<ContinueKeyTarget>()!.Enabled = no;
    }

    /// <summary>Shows a question, or a message with one button if <paramref name="onYes"/> is null.</summary>
    /// <param name="onNo">Also runs when the player closes the popup in another way.</param>
    /// <param name="onDontAskAgain">
    /// Receives the state of the checkbox "Don't ask again". If this is null, the checkbox is hidden.
    /// </param>
    public void Show(
        string content,
        Action? onYes = null,
        Action? onNo = null,
        string title = "",
        Alignment align = Alignment.UpperCenter,
        int fontSize = 30,
        float lineSpacing = 2,
        Action<bool>? onDontAskAgain = null
    )
    {
        ResetAnswers();
        SetText(title, content, align, fontSize, lineSpacing);
        ShowButtons(isQuestion: onYes != null);
        bool showsToggle = DontAskAgainToggle != null && onDontAskAgain != null;
        DontAskAgainToggle?.GameObject.SetActive(showsToggle);
        DontAskAgainToggle?.SetWithoutEvent(false);
        OnYes = onYes;
        OnNo = onNo;
        this.onDontAskAgain = onDontAskAgain;
        ShowOnTop();
        float extraHeight = showsToggle ? ToggleHeight : 0;
        StartRoutine(PopupTextLayout.Fit(Panel, TemplateHeight, ContentText, extraHeight));
    }

    /// <summary>
    /// Undoes what <see cref="AskWithWarning"/> and <see cref="AskToContinue"/> change after they have shown the popup.
    /// </summary>
    void ResetAnswers()
    {
        SetKeyAnswers();
        canCloseWithoutAnswer = false;
        HighlightButton(YesButton, NoButton);
    }

    public void ClickDontAskAgain(bool isOn) => onDontAskAgain?.Invoke(isOn);
}
