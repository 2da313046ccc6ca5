namespace Vantorix.Game;

/// <summary>A text with the buttons "yes" and "no", or with a single button.</summary>
public abstract class DialogQuestion<T> : SingletonPopup<T>
    where T : DialogQuestion<T>, new()
{
    protected Action? YesAction;
    protected Action? NoAction;

    public Text textContent = null!;
    public Text txtTit = null!;
    public Button YesButton = null!;
    public Button NoButton = null!;
    public Button OkButton = null!;

    /// <summary>The panel, which grows with the text.</summary>
    public UIRect parent = null!;

    protected float templateHeight;

    protected override void Wake() => templateHeight = parent.SizeDelta.Y;

    protected override void Start()
    {
        YesButton.OnClick.Set(OnClickYes);
        // Rapid clicks that led to the question must not answer it.
        YesButton.GuardedAction = "yes";
        NoButton.OnClick.Set(OnClickNo);
        OkButton.OnClick.Set(OnClickOk);
    }

    protected void SetText(string title, string content, TextAnchor align, int fontSize, float lineSpacing)
    {
        textContent.FontSize = fontSize;
        textContent.LineSpacing = DialogLayout.ConvertLineSpacing(lineSpacing);
        textContent.Anchor = align;
        textContent.Value = content;
        DialogLayout.SetTitle(txtTit, title);
    }

    /// <summary>Shows "yes" and "no" for a question, or a single button for a message.</summary>
    protected void ShowButtons(bool isQuestion)
    {
        YesButton.GameObject.SetActive(isQuestion);
        NoButton.GameObject.SetActive(isQuestion);
        OkButton.GameObject.SetActive(!isQuestion);
    }

    public virtual void OnClickYes() => Answer(YesAction);

    public void OnClickNo() => Answer(NoAction);

    public void OnClickOk() => Answer(YesAction + NoAction);

    protected void Answer(Action? action)
    {
        SoundManager.PlayClick();
        Hide(action);
    }

    /// <summary>Closing the question in any other way counts as "no", but only once.</summary>
    public override void Hide()
    {
        if (!IsShowed)
            return;
        Action? no = NoAction;
        base.Hide();
        no?.Invoke();
    }
}
