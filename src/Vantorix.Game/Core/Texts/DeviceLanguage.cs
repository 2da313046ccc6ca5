using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Vantorix.Game;

/// <summary>Reads the system's language and country. The game starts in that language for the first time.</summary>
static partial class DeviceLanguage
{
    /// <summary>Languages by ISO 639-1 code. Any other code falls back to English.</summary>
    static readonly Dictionary<string, LanguageSetting> LanguageByCode = new()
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
        ["th"] = LanguageSetting.Thai,
        ["tr"] = LanguageSetting.Turkish,
        ["vi"] = LanguageSetting.Vietnamese,
    };

    /// <summary>Longest locale name that Windows returns, with the final null character.</summary>
    const int MaxLocaleNameLength = 85;

    static readonly string[] LocaleVariables = ["LC_ALL", "LC_MESSAGES", "LANG"];

    public static LanguageSetting Detect() =>
        ParseLanguage(ReadLocaleFromVariables() ?? ReadFromSystem(ReadLocaleFromWindows, ReadLocaleFromMac));

    /// <summary>Returns the language of a locale such as "de_DE.UTF-8", "de@euro" or "zh-Hans-CN".</summary>
    public static LanguageSetting ParseLanguage(string? locale) =>
        LanguageByCode.GetValueOrDefault(
            (locale ?? "").Split('.', '_', '-', '@')[0].ToLowerInvariant(),
            LanguageSetting.English
        );

    /// <summary>
    /// Returns the country code of the system's locale. On Windows it is the user's home region, because many players
    /// run the system in English.
    /// </summary>
    public static string? GetCountryCode() =>
        ParseCountryCode(ReadLocaleFromVariables() ?? ReadFromSystem(ReadCountryFromWindows, ReadLocaleFromMac));

    public static string? ParseCountryCode(string? locale) =>
        (locale ?? "")
            .Split('.', '@')[0]
            .Split('_', '-')
            .Skip(1)
            .LastOrDefault(static part => part.Length == 2)
            ?.ToLowerInvariant();

    static string? ReadLocaleFromVariables() =>
        LocaleVariables.Select(Environment.GetEnvironmentVariable).FirstOrDefault(static v => !string.IsNullOrEmpty(v));

    /// <summary>Asks Windows or macOS, where the locale variables are rarely set. Returns null if that fails.</summary>
    static string? ReadFromSystem(Func<string> readFromWindows, Func<string?> readFromMac)
    {
        try
        {
            if (OperatingSystem.IsWindows())
                return readFromWindows();
            return OperatingSystem.IsMacOS() ? readFromMac() : null;
        }
        catch (Exception error)
            when (error is DllNotFoundException or EntryPointNotFoundException or System.ComponentModel.Win32Exception)
        {
            return null;
        }
    }

    static string ReadLocaleFromWindows()
    {
        char[] name = new char[MaxLocaleNameLength];
        int length = LCIDToLocaleName(GetUserDefaultUILanguage(), name, name.Length, 0);
        return TrimNull(name, length);
    }

    /// <param name="length">Length including the final null character. 0 if the function has failed.</param>
    static string TrimNull(char[] text, int length) => new(text, 0, Math.Max(0, length - 1));

    /// <summary>
    /// Returns the home region with a leading hyphen, such as "-DE", as <see cref="ParseCountryCode"/> expects it.
    /// </summary>
    static string ReadCountryFromWindows()
    {
        char[] name = new char[MaxLocaleNameLength];
        int length = GetUserDefaultGeoName(name, name.Length);
        return "-" + TrimNull(name, length);
    }

    /// <summary>The command prints a list of quoted locales, the preferred one first.</summary>
    static string? ReadLocaleFromMac()
    {
        using Process? process = Process.Start(
            new ProcessStartInfo("defaults", ["read", "-g", "AppleLanguages"]) { RedirectStandardOutput = true }
        );
        string? output = process?.StandardOutput.ReadToEnd();
        return output?.Split('"').ElementAtOrDefault(1);
    }

    [LibraryImport("kernel32")]
    private static partial ushort GetUserDefaultUILanguage();

    [LibraryImport("kernel32", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int LCIDToLocaleName(uint language, [Out] char[] name, int length, uint flags);

    [LibraryImport("kernel32", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int GetUserDefaultGeoName([Out] char[] name, int length);
}
