namespace Vantorix.Game;

/// <summary>A message with one button, or a question with two.</summary>
public class DialogConfirm : SingletonPopup<DialogConfirm>
{
    const float ToggleHeight = 66;

    Action<bool>? DontAskAgainAction;
    Action? YesAction, NoAction;

    public Text textContent = null!, txtTit = null!;
    public Button YesButton = null!, NoButton = null!, OkButton = null!;
    public Toggle? DontAskAgainToggle;

    /// <summary>The panel: it grows with the text.</summary>
    public UIRect parent = null!;

    float ownHeight;

    protected override void Wake() => ownHeight = parent.SizeDelta.Y;

    protected override void Start()
    {
        YesButton.OnClick.Set(OnClickYes);
        NoButton.OnClick.Set(OnClickNo);
        OkButton.OnClick.Set(OnClickOk);
        DontAskAgainToggle?.OnChanged.Set(OnClickDontAskAgain);
    }

    /// <summary>With a yes action it asks, without one it tells.</summary>
    public void Show(
        string content, Action? OnYesAction = null, Action? OnNoAction = null, string tit = "", TextAnchor align = TextAnchor.UpperCenter,
        int fontSize = 30, float lineSpacing = 2, Action<bool>? OnDontAskAgain = null)
    {
        textContent.FontSize = fontSize;
        textContent.LineSpacing = DialogLayout.LineSpacing(lineSpacing);
        textContent.Anchor = align;
        textContent.Value = content;
        DialogLayout.SetTitle(txtTit, tit);
        ShowButtons(asks: OnYesAction != null);
        if (DontAskAgainToggle != null)
        {
            DontAskAgainToggle.GameObject.SetActive(OnDontAskAgain != null);
            DontAskAgainToggle.SetQuietly(false);
        }
        (YesAction, NoAction, DontAskAgainAction) = (OnYesAction, OnNoAction, OnDontAskAgain);
        Show(null, true, null);
        StartRoutine(DialogLayout.Fit(parent, ownHeight, textContent, OnDontAskAgain != null && DontAskAgainToggle != null ? ToggleHeight : 0));
    }

    /// <summary>Tells something and then acts.</summary>
    public void ShowInapp(string content, Action? OnYesAction)
    {
        textContent.Value = content;
        DialogLayout.SetTitle(txtTit, "");
        ShowButtons(asks: false);
        (YesAction, NoAction) = (OnYesAction, null);
        Show(null, true, null);
    }

    void ShowButtons(bool asks)
    {
        YesButton.GameObject.SetActive(asks);
        NoButton.GameObject.SetActive(asks);
        OkButton.GameObject.SetActive(!asks);
    }

    public void OnClickYes() => Answer(YesAction);

    public void OnClickNo() => Answer(NoAction);

    public void OnClickOk() => Answer(YesAction + NoAction);

    void Answer(Action? action)
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide(action);
    }

    public void OnClickDontAskAgain(bool isOn) => DontAskAgainAction?.Invoke(isOn);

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
