namespace Vantorix.Game;

/// <summary>A message with one button, or a question with two.</summary>
public class DialogConfirm : DialogQuestion<DialogConfirm>
{
    const float ToggleHeight = 66;

    Action<bool>? DontAskAgainAction;

    public Toggle? DontAskAgainToggle;

    protected override void Start()
    {
        base.Start();
        DontAskAgainToggle?.OnChanged.Set(OnClickDontAskAgain);
    }

    /// <summary>Asks before a step that the player may regret. The golden button is the one that changes nothing.</summary>
    public void Warn(string content, Action yes)
    {
        Show(content, yes);
        Gild(NoButton, YesButton);
        LetKeysSay(no: true);
    }

    static void Gild(Button golden, Button other) =>
        (golden.Get<Image>()!.Sprite, other.Get<Image>()!.Sprite) = (Sprite.Load("ui/button-primary"), Sprite.Load("ui/button-secondary"));

    /// <summary>Asks whether to continue something that was begun. "Yes" only continues it, "no" abandons it.</summary>
    public void AskToGoOn(string content, Action yes, Action no)
    {
        Show(content, yes, no);
        LetKeysSay(yes: true);
        givesUp = true;
    }

    bool givesUp;

    /// <summary>Closing such a question does not count as "no".</summary>
    public override void Hide()
    {
        if (givesUp)
            NoAction = null;
        base.Hide();
    }

    /// <summary>Sets which buttons Enter and Space can press. Usually none, because an answer may cost something or be irreversible.</summary>
    void LetKeysSay(bool yes = false, bool no = false) => (YesButton.Get<GoOnMark>()!.Enabled, NoButton.Get<GoOnMark>()!.Enabled) = (yes, no);

    public void Show(
        string content, Action? OnYesAction = null, Action? OnNoAction = null, string tit = "", TextAnchor align = TextAnchor.UpperCenter,
        int fontSize = 30, float lineSpacing = 2, Action<bool>? OnDontAskAgain = null)
    {
        LetKeysSay();
        givesUp = false;
        Gild(YesButton, NoButton);
        SetText(tit, content, align, fontSize, lineSpacing);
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

    public void OnClickDontAskAgain(bool isOn) => DontAskAgainAction?.Invoke(isOn);
}
