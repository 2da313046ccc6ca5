namespace Vantorix.Game;

/// <summary>A message with one button, or a question with two.</summary>
public class ConfirmPopup : QuestionPopup<ConfirmPopup>
{
    const float ToggleHeight = 66;

    Action<bool>? onDontAskAgain;
    bool isClosingWithoutAnswer;

    public Toggle? DontAskAgainToggle;

    protected override void Start()
    {
        base.Start();
        DontAskAgainToggle?.OnChanged.SetOnlyListener(OnClickDontAskAgain);
    }

    /// <summary>
    /// Asks before a step that the player may regret. The golden button is the one that changes nothing.
    /// </summary>
    public void AskWithWarning(string content, Action yes)
    {
        Show(content, yes);
        HighlightButton(NoButton, YesButton);
        SetKeyAnswers(no: true);
    }

    static void HighlightButton(Button golden, Button other)
    {
        golden.Get<Image>()!.Sprite = Sprite.Load("ui/button-primary");
        other.Get<Image>()!.Sprite = Sprite.Load("ui/button-secondary");
    }

    /// <summary>Asks whether to continue something that was begun. "Yes" only continues it, "no" abandons it.</summary>
    public void AskToContinue(string content, Action yes, Action no)
    {
        Show(content, yes, no);
        SetKeyAnswers(yes: true);
        isClosingWithoutAnswer = true;
    }

    /// <summary>Closing a question of <see cref="AskToContinue"/> does not count as "no".</summary>
    public override void Hide()
    {
        if (isClosingWithoutAnswer)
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

    public void Show(
        string content,
        Action? OnYesAction = null,
        Action? OnNoAction = null,
        string tit = "",
        TextAnchor align = TextAnchor.UpperCenter,
        int fontSize = 30,
        float lineSpacing = 2,
        Action<bool>? OnDontAskAgain = null
    )
    {
        SetKeyAnswers();
        isClosingWithoutAnswer = false;
        HighlightButton(YesButton, NoButton);
        SetText(tit, content, align, fontSize, lineSpacing);
        ShowButtons(isQuestion: OnYesAction != null);
        float extraHeight = 0;
        if (DontAskAgainToggle != null)
        {
            bool showsToggle = OnDontAskAgain != null;
            DontAskAgainToggle.GameObject.SetActive(showsToggle);
            DontAskAgainToggle.SetWithoutEvent(false);
            extraHeight = showsToggle ? ToggleHeight : 0;
        }
        OnYes = OnYesAction;
        OnNo = OnNoAction;
        onDontAskAgain = OnDontAskAgain;
        ShowOnTop();
        StartRoutine(PopupTextLayout.Fit(Panel, TemplateHeight, ContentText, extraHeight));
    }

    public void OnClickDontAskAgain(bool isOn) => onDontAskAgain?.Invoke(isOn);
}
