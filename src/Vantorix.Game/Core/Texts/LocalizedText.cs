namespace Vantorix.Game;

/// <summary>A label that shows the text of a key, with values filled in, and follows the language.</summary>
[Spare]
public class LocalizedText : Component
{
    public string key = "", placeholder = "";
    public string? replaceValue, replaceValue2;
    public bool reloadOnEnable;

    /// <summary>Without a text for the key, the label keeps what it shows.</summary>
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
        string text = Say(key, replaceValue, replaceValue2);
        if (text is "" or LocalizationManager.missingTextString)
            text = useDefault ? "" : placeholder != "" ? placeholder : text;
        if (text == "")
            return;
        if (Get<Text>() is { } label)
            label.Value = text;
        if (Get<TextMesh>() is { } mesh)
            mesh.Value = text;
    }
}
