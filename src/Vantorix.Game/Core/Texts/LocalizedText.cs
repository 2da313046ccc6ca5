namespace Vantorix.Game;

/// <summary>Shows the localised text of a key in a label and updates it when the language changes.</summary>
[AvailableForTemplates]
public class LocalizedText : Component
{
    public string Key = "";
    public string DefaultText = "";
    public string? FirstValue;
    public string? SecondValue;
    public bool ShouldUpdateWhenEnabled;

    /// <summary>Whether the label keeps its current text if there is none for the key.</summary>
    public bool ShouldKeepTextIfMissing;

    /// <summary>Whether this is the scene for tests of the ships' interface, in which labels keep their text.</summary>
    static bool IsInTestScene => Scenes.ActiveName == "TestUIShip";

    protected override void OnEnable()
    {
        if (IsInTestScene)
            return;
        LocalizationManager.Instance.LanguageChanged += UpdateText;
        if (ShouldUpdateWhenEnabled)
            UpdateText();
    }

    protected override void OnDisable()
    {
        if (LocalizationManager.HasInstance)
            LocalizationManager.Instance.LanguageChanged -= UpdateText;
    }

    protected override void Start()
    {
        if (!IsInTestScene)
            UpdateText();
    }

    void UpdateText() => ShowText(Key, FirstValue, SecondValue);

    public void ShowText(string key, string? firstValue = null, string? secondValue = null)
    {
        string text = Localize(key, firstValue, secondValue);
        bool isMissing = text is "" or LocalizationManager.MissingText;
        if (isMissing && ShouldKeepTextIfMissing)
            return;
        if (isMissing && DefaultText != "")
            text = DefaultText;
        if (text == "")
            return;
        if (Get<Text>() is { } label)
            label.Value = text;
        if (Get<WorldText>() is { } worldText)
            worldText.Value = text;
    }
}
