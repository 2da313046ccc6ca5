namespace Vantorix.Game;

/// <summary>Shows the localised text of a key in a label and updates it when the language changes.</summary>
[Unused]
public class LocalizedText : Component
{
    public string key = "";
    public string placeholder = "";
    public string? replaceValue;
    public string? replaceValue2;
    public bool reloadOnEnable;

    /// <summary>Whether the label keeps its current text if there is none for the key.</summary>
    public bool useDefault;

    protected override void OnEnable()
    {
        if (MGDebug.isTestingShipUI)
            return;
        LocalizationManager.Instance.OnLanguageSettingChangeEvent += OnLanguageChange;
        if (reloadOnEnable)
            OnLanguageChange();
    }

    protected override void OnDisable()
    {
        if (LocalizationManager.hasInstance)
            LocalizationManager.Instance.OnLanguageSettingChangeEvent -= OnLanguageChange;
    }

    protected override void Start()
    {
        if (!MGDebug.isTestingShipUI)
            OnLanguageChange();
    }

    void OnLanguageChange() => ChangeText(key, replaceValue, replaceValue2);

    public void ChangeText(string key, string? replaceValue = null, string? replaceValue2 = null)
    {
        string text = Localize(key, replaceValue, replaceValue2);
        bool isMissing = text is "" or LocalizationManager.missingTextString;
        if (isMissing && useDefault)
            return;
        if (isMissing && placeholder != "")
            text = placeholder;
        if (text == "")
            return;
        if (Get<Text>() is { } label)
            label.Value = text;
        if (Get<TextMesh>() is { } mesh)
            mesh.Value = text;
    }
}
