namespace Vantorix.Game;

/// <summary>The list of languages. A choice applies at once, and the list stays open.</summary>
public class UIChooseLanguage : SingletonPopup<UIChooseLanguage>
{
    public Button btnClose = null!;

    /// <summary>
    /// One button per language, in the order of <see cref="LanguageSetting"/>, each with the children "Name" and
    /// "Mark".
    /// </summary>
    public List<Button> listLanguage = [];

    public void Show() => ShowOnTop();

    protected override void Start()
    {
        btnClose.OnClick.Set(ClickClose);
        LocalizationManager texts = LocalizationManager.Instance;
        for (int i = 0; i < listLanguage.Count; i++)
        {
            int languageNumber = i + 1;
            listLanguage[i].Transform.Find("Name")!.GameObject.Get<Text>()!.Value = texts.languageName[i];
            listLanguage[i].OnClick.Set(() => ClickLanguage(languageNumber));
        }
        Mark((int)texts.Current);
    }

    void Mark(int selectedIndex)
    {
        for (int i = 0; i < listLanguage.Count; i++)
            listLanguage[i].Transform.Find("Mark")?.GameObject.SetActive(i == selectedIndex);
    }

    /// <summary>Applies a language, counted from 1.</summary>
    public void ClickLanguage(int languageNumber)
    {
        SoundManager.PlayClick();
        LocalizationManager.Instance.ChangeLanguage((LanguageSetting)(languageNumber - 1));
        Mark(languageNumber - 1);
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
