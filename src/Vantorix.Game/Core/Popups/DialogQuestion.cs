namespace Vantorix.Game;

/// <summary>A text over the buttons yes and no, or over one button alone.</summary>
public abstract class DialogQuestion<T> : SingletonPopup<T> where T : DialogQuestion<T>, new()
{
    protected Action? YesAction, NoAction;

    public Text textContent = null!, txtTit = null!;
    public Button YesButton = null!, NoButton = null!, OkButton = null!;

    /// <summary>The panel: it grows with the text.</summary>
    public UIRect parent = null!;

    protected float ownHeight;

    protected override void Wake() => ownHeight = parent.SizeDelta.Y;

    protected override void Start()
    {
        YesButton.OnClick.Set(OnClickYes);
        // The presses that led to a question do not answer it.
        YesButton.Stake = "yes";
        NoButton.OnClick.Set(OnClickNo);
        OkButton.OnClick.Set(OnClickOk);
    }

    protected void SetText(string title, string content, TextAnchor align, int fontSize, float lineSpacing)
    {
        textContent.FontSize = fontSize;
        textContent.LineSpacing = DialogLayout.LineSpacing(lineSpacing);
        textContent.Anchor = align;
        textContent.Value = content;
        DialogLayout.SetTitle(txtTit, title);
    }

    /// <summary>With a yes action it asks, without one it tells.</summary>
    protected void ShowButtons(bool asks)
    {
        YesButton.GameObject.SetActive(asks);
        NoButton.GameObject.SetActive(asks);
        OkButton.GameObject.SetActive(!asks);
    }

    public virtual void OnClickYes() => Answer(YesAction);

    public void OnClickNo() => Answer(NoAction);

    public void OnClickOk() => Answer(YesAction + NoAction);

    protected void Answer(Action? action)
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide(action);
    }

    /// <summary>Any other way out counts as no, once.</summary>
    public override void Hide()
    {
        if (!IsShowed)
            return;
        Action? no = NoAction;
        base.Hide();
        no?.Invoke();
    }
}
