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

    public void Show(
        string content, Action? OnYesAction = null, Action? OnNoAction = null, string tit = "", TextAnchor align = TextAnchor.UpperCenter,
        int fontSize = 30, float lineSpacing = 2, Action<bool>? OnDontAskAgain = null)
    {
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
