namespace Vantorix.Game;

/// <summary>The language in which the game starts for the first time.</summary>
static class DeviceLanguage
{
    /// <summary>By the language's code as the system reports it. All others start in English.</summary>
    static readonly Dictionary<string, LanguageSetting> ByCode = new()
    {
        ["ar"] = LanguageSetting.Arabic,
        ["zh"] = LanguageSetting.Chinese,
        ["fr"] = LanguageSetting.French,
        ["de"] = LanguageSetting.German,
        ["id"] = LanguageSetting.Indonesian,
        ["it"] = LanguageSetting.Italian,
        ["ja"] = LanguageSetting.Japanese,
        ["ko"] = LanguageSetting.Korean,
        ["pt"] = LanguageSetting.Portuguese,
        ["ru"] = LanguageSetting.Russian,
        ["es"] = LanguageSetting.Spanish,
        ["tr"] = LanguageSetting.Turkish,
        ["vi"] = LanguageSetting.Vietnamese,
    };

    /// <summary>Such as "de_DE.UTF-8".</summary>
    public static LanguageSetting Get() =>
        From(Environment.GetEnvironmentVariable("LC_ALL") is { Length: > 0 } all ? all : Environment.GetEnvironmentVariable("LANG"));

    public static LanguageSetting From(string? locale) =>
        ByCode.GetValueOrDefault((locale ?? "").Split('.', '_', '-')[0].ToLowerInvariant(), LanguageSetting.English);
}
