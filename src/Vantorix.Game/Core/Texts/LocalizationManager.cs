namespace Vantorix.Game;

/// <summary>Every text of the game in the player's language, by key; what a language lacks is shown in English.</summary>
public partial class LocalizationManager : TSingleton<LocalizationManager>
{
    public const string missingTextString = "Localized text not found";
    const string LanguageKey = "Language";
    const int NeverChosen = -1;

    /// <summary>As the language chooser shows them.</summary>
    public readonly string[] languageName =
    [
        "English", "Bahasa Indonesia", "Português", "日本語", "中文", "Español", "Русский", "한국어", "Italiano", "Deutsch",
        "Français", "Tiếng Việt", "ไทย", "Türkçe", "العربية",
    ];

    Dictionary<string, string>? localizedText, localizedTextEng;

    /// <summary>Raised after another table of texts has been loaded.</summary>
    public event Action? OnLanguageSettingChangeEvent;

    public bool isReady { get; private set; }

    public bool GetIsReady() => isReady;

    public LanguageSetting Current => (LanguageSetting)Math.Max(0, GetLanguage());

    public System.Globalization.NumberFormatInfo Numbers => LanguageNumbers.Of(Current);

    /// <summary>Whoever asks first finds the texts there.</summary>
    protected override void Wake()
    {
        string fileName = LoadLanguageSetting();
        LoadLocalizedText(fileName);
        localizedTextEng = fileName == nameof(LanguageSetting.English) ? localizedText : _LoadLocalizedText(nameof(LanguageSetting.English));
    }

    public string GetLocalizedValue(string key)
    {
        if (localizedText?.TryGetValue(key, out string? value) == true)
            return value;
        if (MGDebugSetup.logRepeats && MGDebugHotkey.instance.IsAlive())
            Log.Warning("Can not find localized text with key: " + key);
        return GetLanguage() != (int)LanguageSetting.English && localizedTextEng?.TryGetValue(key, out value) == true ? value : missingTextString;
    }

    public string GetLocalizedValue(LocalizationKey key) => GetLocalizedValue(key.ToString());

    public string GetLocalizedValue(string key, params object?[] replaceValues) => Fill(GetLocalizedValue(key), replaceValues);

    public string GetLocalizedValue(LocalizationKey key, params object?[] replaceValues) => GetLocalizedValue(key.ToString(), replaceValues);

    public string GetLocalizedValueWithDefault(string key, string placeholder)
    {
        string text = GetLocalizedValue(key);
        return text is "" or missingTextString ? placeholder : text;
    }

    public string GetLocalizedValueWithDefault(string key, string placeholder, params object?[] replaceValues) =>
        Fill(GetLocalizedValueWithDefault(key, placeholder), replaceValues);

    /// <summary>A translation with a broken placeholder is shown as it stands.</summary>
    string Fill(string text, object?[] values)
    {
        if (!text.Contains('{'))
            return text;
        try
        {
            return new NumberWords(Current).Fill(text, values);
        }
        catch (FormatException)
        {
            Log.Error($"The text \"{text}\" asks for a value that it is not given");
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

    /// <summary>The name of the file with the current language's texts.</summary>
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

    /// <summary>An empty table never replaces one with texts.</summary>
    public void LoadLocalizedText(string jsonFileName)
    {
        Dictionary<string, string> table = _LoadLocalizedText(jsonFileName);
        isReady = true;
        if (table.Count == 0)
            return;
        localizedText = table;
        Text.RunsToLeft = jsonFileName == nameof(LanguageSetting.Arabic);
        OnLanguageSettingChangeEvent?.Invoke();
    }

    /// <summary>A feature may keep its texts in a file of its own, in the folder named like the language.</summary>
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

    internal static IEnumerable<string> FilesOf(string language) => Assets.List("Texts/" + language, ".json").Prepend("Texts/" + language);

    /// <summary>A key that comes twice keeps its first text; a file that cannot be read counts as missing.</summary>
    static void Read(string file, Dictionary<string, string> table)
    {
        foreach (LocalizationItem? item in Assets.FreshData<LocalizationData>(file)?.items ?? [])
        {
            if (item is { key: { } key, value: { } value })
                table.TryAdd(key, value);
        }
    }
}
