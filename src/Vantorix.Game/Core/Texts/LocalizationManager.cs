namespace Vantorix.Game;

/// <summary>
/// All texts of the game by key, in the player's language. A text that is missing there is shown in English.
/// </summary>
public partial class LocalizationManager : PersistentSingleton<LocalizationManager>
{
    public const string MissingText = "Localized text not found";

    /// <summary>The key under which the player's language is stored. All other keys here are those of texts.</summary>
    internal const string LanguageStorageKey = "Language";

    /// <summary>The stored language number of a player who has never chosen a language.</summary>
    const int NeverChosen = -1;

    /// <summary>Names shown in the language menu, in the order of <see cref="LanguageSetting"/>.</summary>
    public readonly string[] LanguageNames =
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

    Dictionary<string, string>? textByKey;
    Dictionary<string, string>? englishTextByKey;

    /// <summary>Raised after the texts of a language have been loaded.</summary>
    public event Action? LanguageChanged;

    /// <summary>Whether the texts have been loaded.</summary>
    public bool IsReady { get; private set; }

    public LanguageSetting CurrentLanguage => (LanguageSetting)Math.Max(0, GetStoredLanguageNumber());

    public System.Globalization.NumberFormatInfo NumberFormat => NumberFormats.GetFormat(CurrentLanguage);

    /// <summary>Loads the texts at once, so that they are available to the first caller.</summary>
    protected override void Wake()
    {
        string fileName = GetLanguageFileName();
        LoadTexts(fileName);
        englishTextByKey =
            fileName == nameof(LanguageSetting.English) ? textByKey : ReadTextFiles(nameof(LanguageSetting.English));
    }

    /// <summary>
    /// Returns the text in the player's language, else the English one, else <see cref="MissingText"/>.
    /// </summary>
    public string GetText(string key)
    {
        if (textByKey?.TryGetValue(key, out string? value) == true)
            return value;
        if (DebugSetup.ShouldLogRepeats && DevPanel.Instance.Exists())
            Log.Warning("There is no text with the key " + key);
        bool isEnglish = GetStoredLanguageNumber() == (int)LanguageSetting.English;
        if (!isEnglish && englishTextByKey?.TryGetValue(key, out string? englishValue) == true)
            return englishValue;
        return MissingText;
    }

    public string GetText(LocalizationKey key) => GetText(key.ToString());

    /// <param name="values">The values for the placeholders {0}, {1} and so on.</param>
    public string GetText(string key, params object?[] values) => FillPlaceholders(GetText(key), values);

    public string GetText(LocalizationKey key, params object?[] values) => GetText(key.ToString(), values);

    /// <summary>Returns <paramref name="defaultText"/> if there is no text for the key.</summary>
    public string GetTextOrDefault(string key, string defaultText)
    {
        string text = GetText(key);
        return text is "" or MissingText ? defaultText : text;
    }

    public string GetTextOrDefault(string key, string defaultText, params object?[] values) =>
        FillPlaceholders(GetTextOrDefault(key, defaultText), values);

    /// <summary>Fills in the placeholders. A text with an invalid placeholder is returned unchanged.</summary>
    string FillPlaceholders(string text, object?[] values)
    {
        if (!text.Contains('{'))
            return text;
        try
        {
            return new PluralFormatter(CurrentLanguage).Fill(text, values);
        }
        catch (FormatException)
        {
            Log.Error($"The text \"{text}\" has a placeholder for which the code passes no value.");
            return text;
        }
    }

    /// <summary>Returns the stored number of a <see cref="LanguageSetting"/>, or -1 if there is none yet.</summary>
    public int GetStoredLanguageNumber() => SaveData.GetInt(LanguageStorageKey, NeverChosen);

    public void StoreLanguageNumber(int index) => SaveData.SetInt(LanguageStorageKey, index);

    public void ChangeLanguage(LanguageSetting language)
    {
        StoreLanguageNumber((int)language);
        ReloadTexts();
    }

    public void ReloadTexts() => LoadTexts(GetLanguageFileName());

    /// <summary>Returns the name of the current language's text file.</summary>
    public string GetLanguageFileName()
    {
        UseDeviceLanguageIfUnset();
        return ((LanguageSetting)GetStoredLanguageNumber()).ToString();
    }

    public void UseDeviceLanguageIfUnset()
    {
        if (GetStoredLanguageNumber() != NeverChosen)
            return;
        LanguageSetting language = GameRelease.IsChineseVersion ? LanguageSetting.Chinese : DeviceLanguage.Detect();
        StoreLanguageNumber((int)language);
    }

    /// <summary>Loads the texts of a language. Keeps the current ones if none are found.</summary>
    public void LoadTexts(string language)
    {
        Dictionary<string, string> table = ReadTextFiles(language);
        IsReady = true;
        if (table.Count == 0)
            return;
        textByKey = table;
        Text.IsLanguageRightToLeft = language == nameof(LanguageSetting.Arabic);
        LanguageChanged?.Invoke();
    }

    /// <summary>
    /// Reads all texts of a language: its main file and the files of single features in the folder of the same name.
    /// </summary>
    public static Dictionary<string, string> ReadTextFiles(string? language)
    {
        Dictionary<string, string> table = [];
        if (string.IsNullOrEmpty(language))
        {
            Log.Error("Cannot load texts without a language");
            return table;
        }
        foreach (string file in ListFiles(language))
            ReadTextFile(file, table);
        return table;
    }

    internal static IEnumerable<string> ListFiles(string language) =>
        Assets.ListFiles("Texts/" + language, ".json").Prepend("Texts/" + language);

    /// <summary>
    /// Adds the texts of a file. The first text wins if a key occurs twice, and an unreadable file counts as missing.
    /// </summary>
    static void ReadTextFile(string file, Dictionary<string, string> table)
    {
        foreach (LocalizationItem? item in Assets.LoadCopy<LocalizationData>(file)?.Items ?? [])
        {
            if (item is { Key: { } key, Value: { } value })
                table.TryAdd(key, value);
        }
    }
}
