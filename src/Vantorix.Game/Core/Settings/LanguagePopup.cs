namespace Vantorix.Game;

/// <summary>The list of languages. A choice applies at once, and the list stays open.</summary>
public class LanguagePopup : SingletonPopup<LanguagePopup>
{
    public Button CloseButton = null!;

    /// <summary>
    /// One button per language, in the order of <see cref="LanguageSetting"/>, each with the children "Name" and
    /// "Mark".
    /// </summary>
    public List<Button> LanguageButtons = [];

    public void Show() => ShowOnTop();

    protected override void Start()
    {
        CloseButton.Clicked.SetOnlyListener(ClickClose);
        LocalizationManager texts = LocalizationManager.Instance;
        for (int i = 0; i < LanguageButtons.Count; i++)
        {
            LanguageSetting language = (LanguageSetting)i;
            LanguageButtons[i].Transform.Find("Name")!.GameObject.Get<Text>()!.Value = texts.LanguageNames[i];
            LanguageButtons[i].Clicked.SetOnlyListener(() => ClickLanguage(language));
        }
        MarkSelected(texts.CurrentLanguage);
    }

    void MarkSelected(LanguageSetting selected)
    {
        for (int i = 0; i < LanguageButtons.Count; i++)
            LanguageButtons[i].Transform.Find("Mark")?.GameObject.SetActive(i == (int)selected);
    }

    public void ClickLanguage(LanguageSetting language)
    {
        SoundManager.PlayClick();
        LocalizationManager.Instance.ChangeLanguage(language);
        MarkSelected(language);
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
