namespace Vantorix.Game;

/// <summary>A question that the player confirms by typing a word.</summary>
public class TypedConfirmPopup : QuestionPopup<TypedConfirmPopup>
{
    string requiredWord = "";

    /// <summary>The height of the input field.</summary>
    public float ExtraHeight;

    public InputField WordInput = null!;

    protected override InputField RequestedField => WordInput;

    public void Show(
        string title = "Delete Account",
        string content = "Are you sure?",
        string confirmWord = "DELETE",
        Action? OnYesAction = null,
        Action? OnNoAction = null,
        TextAnchor align = TextAnchor.UpperCenter,
        int fontSize = 25,
        float lineSpacing = 2
    )
    {
        SetText(title, content, align, fontSize, lineSpacing);
        WordInput.Hint = confirmWord;
        requiredWord = confirmWord;
        ShowWithAnswers(OnYesAction, OnNoAction);
        StartRoutine(PopupTextLayout.Fit(Panel, TemplateHeight, ContentText, ExtraHeight));
    }

    void ShowWithAnswers(Action? yes, Action? no)
    {
        OnYes = yes;
        OnNo = no;
        ShowButtons(isQuestion: yes != null);
        ShowOnTop();
    }

    /// <summary>Accepts only the exact word.</summary>
    public override void OnClickYes()
    {
        if (WordInput.Value == requiredWord)
        {
            Answer(OnYes);
            return;
        }
        SoundManager.PlayClick();
        ToastManager.Instance.Show(Localize("txt_incorrect_entry"));
        WordInput.FocusAndSelect();
    }
}
