namespace Vantorix.Game;

/// <summary>A question that the player confirms by typing a word.</summary>
public class TypedConfirmPopup : QuestionPopup<TypedConfirmPopup>
{
    const int TextSize = 25;

    string requiredWord = "";

    /// <summary>The height of the input field.</summary>
    public float ExtraHeight;

    public InputField WordInput = null!;

    protected override InputField RequestedField => WordInput;

    /// <param name="confirmWord">The word that the player must type before "yes" works.</param>
    public void Show(string title, string content, string confirmWord, Action onYes)
    {
        SetText(title, content, Alignment.UpperCenter, TextSize, lineSpacing: 2);
        WordInput.Hint = confirmWord;
        requiredWord = confirmWord;
        OnYes = onYes;
        ShowButtons(isQuestion: true);
        ShowOnTop();
        StartRoutine(PopupTextLayout.Fit(Panel, TemplateHeight, ContentText, ExtraHeight));
    }

    /// <summary>Accepts only the exact word.</summary>
    public override void ClickYes()
    {
        if (WordInput.Value == requiredWord)
        {
            Answer(OnYes);
            return;
        }
        SoundManager.PlayClick();
        ToastManager.Instance.Show(Localize("confirm_wrong_word"));
        WordInput.Focus();
    }
}
