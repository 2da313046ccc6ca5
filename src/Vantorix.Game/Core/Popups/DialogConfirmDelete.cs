/*
 * Asks a question whose "yes" runs its callback only once the player has typed the word given to
 * Show. Show stores the word and both callbacks, and OnClickYes later compares the input field
 * with that word. Answering "no" needs no word.
 */
namespace Vantorix.Game;

/// <summary>A question that the player confirms by typing a word.</summary>
public class DialogConfirmDelete : DialogQuestion<DialogConfirmDelete>
{
    string confirmWord = "";

    /// <summary>Extra height for the input field.</summary>
    public float extraHeight;

    public InputField ifDelete = null!;

    protected override InputField RequestedField => ifDelete;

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
        ifDelete.Hint = confirmWord;
        this.confirmWord = confirmWord;
        ShowWith(OnYesAction, OnNoAction);
        // Comes after SetText because Fit measures the text at once, and again a frame later.
        StartRoutine(DialogLayout.Fit(parent, templateHeight, textContent, extraHeight));
    }

    void ShowWith(Action? yes, Action? no)
    {
        YesAction = yes;
        NoAction = no;
        ShowButtons(isQuestion: yes != null);
        ShowOnTop();
    }

    /// <summary>Accepts only the exact word.</summary>
    public override void OnClickYes()
    {
        // Case and spaces count: for "DELETE", the entry "delete" fails. A wrong entry runs no
        // callback and leaves the question open for another try.
        if (ifDelete.Value == confirmWord)
        {
            Answer(YesAction);
            return;
        }
        SoundManager.PlayClick();
        ToastManager.instance.Show(Localize("txt_incorrect_entry"));
        ifDelete.FocusAndSelect();
    }
}
