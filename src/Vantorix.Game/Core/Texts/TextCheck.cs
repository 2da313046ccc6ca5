using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Vantorix.Game;

/// <summary>Every text that is asked for exists in English, and no translation has lost its place.</summary>
public static partial class TextCheck
{
    static Dictionary<string, string> English => LocalizationManager._LoadLocalizedText(nameof(LanguageSetting.English));

    public static void Register()
    {
        DataCheck.Register("texts", Find);
        DataCheck.Notes += CountMissing;
    }

    static IEnumerable<string> CountMissing()
    {
        Dictionary<string, string> english = English;
        foreach (string language in Enum.GetNames<LanguageSetting>())
        {
            int missing = english.Keys.Except(LocalizationManager._LoadLocalizedText(language).Keys).Count();
            if (missing > 0)
                yield return $"{language} shows {missing} of {english.Count} texts in English.";
        }
    }

    static IEnumerable<string> Find()
    {
        Dictionary<string, string> english = English;
        return FromCode(english).Concat(FromTemplates(english)).Concat(Enum.GetNames<LanguageSetting>().SelectMany(l => Translation(l, english)));
    }

    static IEnumerable<string> FromCode(Dictionary<string, string> english) => Enum.GetNames<LocalizationKey>()
        .Where(k => !english.ContainsKey(k))
        .Select(k => $"Texts/English: no text for LocalizationKey.{k}");

    static IEnumerable<string> FromTemplates(Dictionary<string, string> english)
    {
        foreach (string path in Assets.List("", ".xml"))
        {
            foreach (XElement element in Elements(path))
            {
                string? key = element.Name.LocalName switch
                {
                    nameof(Text) => (string?)element.Attribute(nameof(Text.Key)),
                    nameof(LocalizedText) => (string?)element.Attribute(nameof(LocalizedText.key)),
                    _ => null,
                };
                if (!string.IsNullOrEmpty(key) && !english.ContainsKey(key))
                    yield return $"{path}.xml: no English text for the key {key}";
            }
        }
    }

    /// <summary>A file that is no XML has been reported by then.</summary>
    static IEnumerable<XElement> Elements(string path)
    {
        try
        {
            return XDocument.Parse(Assets.Text(path + ".xml")!).Descendants();
        }
        catch (XmlException)
        {
            return [];
        }
    }

    static IEnumerable<string> Translation(string language, Dictionary<string, string> english)
    {
        foreach ((string key, string text) in LocalizationManager._LoadLocalizedText(language))
        {
            if (!english.TryGetValue(key, out string? original))
                yield return $"Texts/{language}: the key {key} has no English text";
            else if (Places(text) != Places(original))
                yield return $"Texts/{language}: {key} takes other values than the English text";
        }
    }

    static string Places(string text) => string.Join(' ', Place().Matches(text).Select(m => m.Groups[1].Value).Distinct().Order());

    [GeneratedRegex(@"\{(\d+)(:[^}]*)?\}")]
    private static partial Regex Place();
}
