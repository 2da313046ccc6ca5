namespace Vantorix.Game;

/// <summary>
/// All texts of the game by key, in the player's language. A text that is missing there is shown in English.
/// </summary>
public partial class LocalizationManager : PersistentSingleton<LocalizationManager>
{
    public const string missingTextString = "Localized text not found";
    internal const string LanguageKey = "Language";
    const int NeverChosen = -1;

    /// <summary>Names shown in the language menu, in the order of <see cref="LanguageSetting"/>.</summary>
    public readonly string[] languageName =
    [
        "English",
        "Bahasa Indonesia",
        "Português",
        "日本語",
        "中文",
        "Español",
        "Русский",
        "한국어",
        "Italiano",
        "Deutsch",
        "Français",
        "Tiếng Việt",
        "ไทย",
        "Türkçe",
        "العربية",
    ];

    Dictionary<string, string>? localizedText;
    Dictionary<string, string>? localizedTextEng;

    /// <summary>Raised after the texts of a language have been loaded.</summary>
    public event Action? OnLanguageSettingChangeEvent;

    public bool isReady { get; private set; }

    public bool GetIsReady() => isReady;

    public LanguageSetting Current => (LanguageSetting)Math.Max(0, GetLanguage());

    public System.Globalization.NumberFormatInfo NumberFormat => NumberFormats.Of(Current);

    /// <summary>Loads the texts at once, so that they are available to the first caller.</summary>
    protected override void Wake()
    {
        string fileName = LoadLanguageSetting();
        LoadLocalizedText(fileName);
        localizedTextEng =
            fileName == nameof(LanguageSetting.English)
                ? localizedText
                : _LoadLocalizedText(nameof(LanguageSetting.English));
    }

    public string GetLocalizedValue(string key)
    {
        if (localizedText?.TryGetValue(key, out string? value) == true)
            return value;
        if (MGDebugSetup.logRepeats && MGDebugHotkey.instance.IsAlive())
            Log.Warning("Can not find localized text with key: " + key);
        return GetLanguage() != (int)LanguageSetting.English && localizedTextEng?.TryGetValue(key, out value) == true
            ? value
            : missingTextString;
    }

    public string GetLocalizedValue(LocalizationKey key) => GetLocalizedValue(key.ToString());

    public string GetLocalizedValue(string key, params object?[] replaceValues) =>
        Fill(GetLocalizedValue(key), replaceValues);

    public string GetLocalizedValue(LocalizationKey key, params object?[] replaceValues) =>
        GetLocalizedValue(key.ToString(), replaceValues);

    public string GetLocalizedValueWithDefault(string key, string placeholder)
    {
        string text = GetLocalizedValue(key);
        return text is "" or missingTextString ? placeholder : text;
    }

    public string GetLocalizedValueWithDefault(string key, string placeholder, params object?[] replaceValues) =>
        Fill(GetLocalizedValueWithDefault(key, placeholder), replaceValues);

    /// <summary>Fills in the placeholders. A text with an invalid placeholder is returned unchanged.</summary>
    string Fill(string text, object?[] values)
    {
        if (!text.Contains('{'))
            return text;
        try
        {
            return new PluralFormatter(Current).Fill(text, values);
        }
        catch (FormatException)
        {
            Log.Error($"The text \"{text}\" has a placeholder for which the code passes no value.");
            return text;
        }
    }

    public int GetLanguage() => MGEncryptedData.GetInt(LanguageKey, NeverChosen);

    public void SetLanguage(int index) => MGEncryptedData.SetInt(LanguageKey, index);

    public void ChangeLanguage(LanguageSetting lang)
    {
        SetLanguage((int)lang);
        ReloadLanguageData();
    }

    public void ReloadLanguageData() => LoadLocalizedText(LoadLanguageSetting());

    /// <summary>Returns the name of the current language's text file.</summary>
    public string LoadLanguageSetting()
    {
        CheckDeviceSetting();
        return ((LanguageSetting)GetLanguage()).ToString();
    }

    public void CheckDeviceSetting()
    {
        if (GetLanguage() == NeverChosen)
            SetLanguage((int)(GAMESTATE.CHINA_VERSION ? LanguageSetting.Chinese : DeviceLanguage.Get()));
    }

    /// <summary>Loads the texts of a language. Keeps the current ones if none are found.</summary>
    public void LoadLocalizedText(string jsonFileName)
    {
        Dictionary<string, string> table = _LoadLocalizedText(jsonFileName);
        isReady = true;
        if (table.Count == 0)
            return;
        localizedText = table;
        Text.IsLanguageRightToLeft = jsonFileName == nameof(LanguageSetting.Arabic);
        OnLanguageSettingChangeEvent?.Invoke();
    }

    /// <summary>
    /// Reads all texts of a language: its main file and the files of single features in the folder of the same name.
    /// </summary>
    public static Dictionary<string, string> _LoadLocalizedText(string? jsonFileName)
    {
        Dictionary<string, string> table = [];
        if (string.IsNullOrEmpty(jsonFileName))
        {
            Log.Error("Can not find file!" + jsonFileName);
            return table;
        }
        foreach (string file in FilesOf(jsonFileName))
            Read(file, table);
        return table;
    }

    internal static IEnumerable<string> FilesOf(string language) =>
        Assets.List("Texts/" + language, ".json").Prepend("Texts/" + language);

    /// <summary>
    /// Adds the texts of a file. The first text wins if a key occurs twice, and an unreadable file counts as missing.
    /// </summary>
    static void Read(string file, Dictionary<string, string> table)
    {
        foreach (LocalizationItem? item in Assets.FreshData<LocalizationData>(file)?.items ?? [])
        {
            if (item is { key: { } key, value: { } value })
                table.TryAdd(key, value);
        }
    }
}
