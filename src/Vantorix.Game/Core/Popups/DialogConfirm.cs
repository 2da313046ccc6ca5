namespace Vantorix.Game;

/// <summary>A message with one button, or a question with two.</summary>
public class DialogConfirm : DialogQuestion<DialogConfirm>
{
    const float ToggleHeight = 66;

    Action<bool>? DontAskAgainAction;
    bool ignoresClosing;

    public Toggle? DontAskAgainToggle;

    protected override void Start()
    {
        base.Start();
        DontAskAgainToggle?.OnChanged.Set(OnClickDontAskAgain);
    }

    /// <summary>
    /// Asks before a step that the player may regret. The golden button is the one that changes nothing.
    /// </summary>
    public void Warn(string content, Action yes)
    {
        Show(content, yes);
        Highlight(NoButton, YesButton);
        SetKeyAnswers(no: true);
    }

    static void Highlight(Button golden, Button other)
    {
        golden.Get<Image>()!.Sprite = Sprite.Load("ui/button-primary");
        other.Get<Image>()!.Sprite = Sprite.Load("ui/button-secondary");
    }

    /// <summary>Asks whether to continue something that was begun. "Yes" only continues it, "no" abandons it.</summary>
    public void AskToContinue(string content, Action yes, Action no)
    {
        Show(content, yes, no);
        SetKeyAnswers(yes: true);
        ignoresClosing = true;
    }

    /// <summary>Closing a question of <see cref="AskToContinue"/> does not count as "no".</summary>
    public override void Hide()
    {
        if (ignoresClosing)
            NoAction = null;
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
        ignoresClosing = false;
        Highlight(YesButton, NoButton);
        SetText(tit, content, align, fontSize, lineSpacing);
        ShowButtons(isQuestion: OnYesAction != null);
        if (DontAskAgainToggle != null)
        {
            DontAskAgainToggle.GameObject.SetActive(OnDontAskAgain != null);
            DontAskAgainToggle.SetQuietly(false);
        }
        YesAction = OnYesAction;
        NoAction = OnNoAction;
        DontAskAgainAction = OnDontAskAgain;
        ShowOnTop();
        bool showsToggle = OnDontAskAgain != null && DontAskAgainToggle != null;
        StartRoutine(DialogLayout.Fit(parent, templateHeight, textContent, showsToggle ? ToggleHeight : 0));
    }

    public void OnClickDontAskAgain(bool isOn) => DontAskAgainAction?.Invoke(isOn);
}
