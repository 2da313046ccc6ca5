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
        CloseButton.OnClick.SetOnlyListener(ClickClose);
        LocalizationManager texts = LocalizationManager.Instance;
        for (int i = 0; i < LanguageButtons.Count; i++)
        {
            int languageNumber = i + 1;
            LanguageButtons[i].Transform.Find("Name")!.GameObject.Get<Text>()!.Value = texts.LanguageNames[i];
            LanguageButtons[i].OnClick.SetOnlyListener(() => ClickLanguage(languageNumber));
        }
        MarkSelected((int)texts.CurrentLanguage);
    }

    void MarkSelected(int selectedIndex)
    {
        for (int i = 0; i < LanguageButtons.Count; i++)
            LanguageButtons[i].Transform.Find("Mark")?.GameObject.SetActive(i == selectedIndex);
    }

    /// <param name="languageNumber">Counted from 1, unlike <see cref="LanguageSetting"/>.</param>
    public void ClickLanguage(int languageNumber)
    {
        SoundManager.PlayClick();
        LocalizationManager.Instance.ChangeLanguage((LanguageSetting)(languageNumber - 1));
        MarkSelected(languageNumber - 1);
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
