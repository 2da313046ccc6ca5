namespace Vantorix.Game;

/// <summary>A text with the buttons "yes" and "no", or with a single button.</summary>
public abstract class QuestionPopup<T> : SingletonPopup<T>
    where T : QuestionPopup<T>, new()
{
    protected Action? OnYes;
    protected Action? OnNo;

    public Text ContentText = null!;
    public Text TitleText = null!;
    public Button YesButton = null!;
    public Button NoButton = null!;
    public Button OkButton = null!;

    /// <summary>The panel, which grows with the text.</summary>
    public UIRect Panel = null!;

    protected float TemplateHeight;

    protected override void Wake() => TemplateHeight = Panel.SizeDelta.Y;

    protected override void Start()
    {
        YesButton.Clicked.SetOnlyListener(ClickYes);
        // Rapid clicks that led to the question must not answer it.
        YesButton.GuardedAction = "yes";
        NoButton.Clicked.SetOnlyListener(ClickNo);
        OkButton.Clicked.SetOnlyListener(ClickOk);
    }

    protected void SetText(string title, string content, Alignment align, int fontSize, float lineSpacing)
    {
        ContentText.FontSize = fontSize;
        ContentText.LineSpacing = PopupTextLayout.ConvertLineSpacing(lineSpacing);
        ContentText.Alignment = align;
        ContentText.Value = content;
        PopupTextLayout.SetTitle(TitleText, title);
    }

    /// <summary>Shows "yes" and "no" for a question, or a single button for a message.</summary>
    protected void ShowButtons(bool isQuestion)
    {
        YesButton.GameObject.SetActive(isQuestion);
        NoButton.GameObject.SetActive(isQuestion);
        OkButton.GameObject.SetActive(!isQuestion);
    }

    public virtual void ClickYes() => Answer(OnYes);

    public void ClickNo() => Answer(OnNo);

    /// <summary>A message is not a question, so its only button runs every callback that there is.</summary>
    public void ClickOk() => Answer(OnYes + OnNo);

    protected void Answer(Action? action)
    {
        SoundManager.PlayClick();
        Hide(action);
    }

    /// <summary>Closing the question in any other way counts as "no", but only once.</summary>
    public override void Hide()
    {
        if (!IsShown)
            return;
        base.Hide();
        OnNo?.Invoke();
    }
}
