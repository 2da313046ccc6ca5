namespace Vantorix.Game;

/// <summary>A question that is answered by typing a word.</summary>
public class DialogConfirmDelete : SingletonPopup<DialogConfirmDelete>
{
    Action? YesAction, NoAction;
    string confirmWord = "";

    /// <summary>Room for the input field.</summary>
    public float extraHeight;

    public InputField ifDelete = null!;
    public Text textContent = null!, txtTit = null!;
    public Button YesButton = null!, NoButton = null!, OkButton = null!;
    public UIRect parent = null!;

    float ownHeight;

    protected override void Wake() => ownHeight = parent.SizeDelta.Y;

    protected override void Start()
    {
        YesButton.OnClick.Set(OnClickYes);
        NoButton.OnClick.Set(OnClickNo);
        OkButton.OnClick.Set(OnClickOk);
    }

    public void Show(
        string title = "Delete Account", string content = "Are you sure?", string confirmWord = "DELETE", Action? OnYesAction = null, Action? OnNoAction = null,
        TextAnchor align = TextAnchor.UpperCenter, int fontSize = 25, float lineSpacing = 2)
    {
        textContent.FontSize = fontSize;
        textContent.LineSpacing = DialogLayout.LineSpacing(lineSpacing);
        textContent.Anchor = align;
        textContent.Value = content;
        DialogLayout.SetTitle(txtTit, title);
        ifDelete.Hint = confirmWord;
        this.confirmWord = confirmWord;
        ShowWith(OnYesAction, OnNoAction);
        StartRoutine(DialogLayout.Fit(parent, ownHeight, textContent, extraHeight));
    }

    public void ShowInapp(string content, Action? OnYesAction)
    {
        textContent.Value = content;
        DialogLayout.SetTitle(txtTit, "");
        ShowWith(OnYesAction, null);
    }

    void ShowWith(Action? yes, Action? no)
    {
        (YesAction, NoAction) = (yes, no);
        YesButton.GameObject.SetActive(yes != null);
        NoButton.GameObject.SetActive(yes != null);
        OkButton.GameObject.SetActive(yes == null);
        Show(null, true, null);
    }

    /// <summary>Only the very word counts.</summary>
    public void OnClickYes()
    {
        if (ifDelete.Value == confirmWord)
        {
            Answer(YesAction);
            return;
        }
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        ToastManager.instance.Show(LocalizationManager.Instance.GetLocalizedValue("txt_incorrect_entry"));
    }

    public void OnClickNo() => Answer(NoAction);

    public void OnClickOk() => Answer(YesAction + NoAction);

    void Answer(Action? action)
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide(action);
    }

    public override void Hide()
    {
        if (!IsShowed)
            return;
        Action? no = NoAction;
        base.Hide();
        no?.Invoke();
    }
}
