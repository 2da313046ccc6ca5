/*
 * Compares the text files with one another and with the places that use their keys: the game's
 * code, the XML templates and the tables of game data. Register hands the work to DataCheck and
 * NamesInCode as delegates. FindMistakes reads the English texts once, passes them to the separate
 * checks as the reference and joins their messages in a fixed order, while FindUntranslated
 * supplies notes instead. The messages are produced lazily, so mistakes are found while a caller
 * enumerates them.
 */
using System.Globalization;
using System.Reflection;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Vantorix.Game;

/// <summary>
/// Checks that every text in use exists in English, and that translations have the same placeholders.
/// </summary>
public static partial class TextCheck
{
    /// <summary>Number of untranslated texts that are listed for each language.</summary>
    const int MaxListedTexts = 5;

    /// <summary>
    /// Reads the files again on each access, so callers keep the result in a variable instead of
    /// asking for it inside a loop.
    /// </summary>
    static Dictionary<string, string> EnglishTexts =>
        LocalizationManager.ReadTextFiles(nameof(LanguageSetting.English));

    public static void Register()
    {
        DataCheck.Register("texts", FindMistakes);
        // Shared by the registrations below through Exists, which fills it at the first key that
        // needs a lookup. Later lookups reuse it, so they do not see files that change afterwards.
        Dictionary<string, string>? english = null;
        // A key with a space passes without a lookup: "level_up" must be in the English texts, but
        // "Level up" need not be.
        bool Exists(string key) => key.Contains(' ') || (english ??= EnglishTexts).ContainsKey(key);
        NamesInCode.Register(typeof(LocalizationManager), "text", Exists, nameof(LocalizationManager.GetText));
        // At run time, the setter of a property is a method called "set_" plus the property's
        // name, so this covers keys that code assigns to Text.Key.
        NamesInCode.Register(typeof(Text), "text", Exists, "set_" + nameof(Text.Key));
        foreach (Type type in new[] { typeof(ListedOffer), typeof(NotificationTrigger), typeof(RowAction) })
            NamesInCode.Register(type, "text", Exists, ConstructorInfo.ConstructorName);
        // Added with += so that notes registered elsewhere are kept.
        DataCheck.Notes += FindUntranslated;
    }

    /// <summary>
    /// Text keys that consist of a prefix and a name or number, such as "hell_level_1". With an empty prefix, the keys
    /// are complete.
    /// </summary>
    static readonly (string Prefix, Func<IEnumerable<string>> GetEndings)[] KeyFamilies =
    [
        ("special_enemy_", static () => SpecialEnemy.All.Select(static guest => guest.Name)),
        ("planet_time_up_rule_", static () => Planet.All.Select(static planet => planet.TimeUpAttack.ToString())),
        ("", static () => Planet.All.Select(static planet => planet.NameKey)),
        ("hell_level_", static () => GetNumbers(HellLevels.LevelCount)),
        ("guardian_level_", static () => GetNumbers(GuardianLevels.LevelCount)),
        ("pack_", static () => PackTable.Names),
        ("txt_ship", GetShipSkins),
        ("universe_x_skill_", GetRogueliteSkillTexts),
        ("txt_drone", static () => GetNumbers(GameNumbers.DroneCount)),
        ("", static () => Enumerable.Range(1, GameNumbers.BossCount).SelectMany(BossCatalog.GetTextKeys)),
        ("", static () => MapModeList.DescriptionKeys),
        ("", static () => DailyChallenge.All.Select(static challenge => challenge.TitleKey)),
        ("", static () => MissionTrack.Quests.Select(static quest => quest.Name)),
        ("hunt_item_", static () => GetNumbers(HuntProgress.ItemKindCount)),
        ("clan_role_", static () => Enum.GetNames<ClanRole>().Except([nameof(ClanRole.None)])),
        ("clan_battle_member_", Enum.GetNames<ClanMemberState>),
        ("closed_", static () => Enum.GetNames<ClosableFeatures>().Except([nameof(ClosableFeatures.none)])),
        ("match_invitation_", static () => Enum.GetNames<InvitationEnd>().Except([nameof(InvitationEnd.Withdrawn)])),
        ("ship_mission_", Enum.GetNames<MissionKind>),
        ("ship_mission_rule_", Enum.GetNames<MissionKind>),
        ("match_room_", Enum.GetNames<RoomRefusal>),
        ("pilot_squad_", static () => GetNumbers(GameNumbers.PilotSquadCount)),
        ("tech_", Enum.GetNames<TechId>),
        ("planet_time_up_", Enum.GetNames<TimeUpAttack>),
        (
            "universe_x_effect_",
            static () => Enum.GetNames<StatusEffectType>().Except([nameof(StatusEffectType.Weaken)])
        ),
    ];

    /// <summary>
    /// Counts from 1: a count of 3 gives "1", "2" and "3", and 0 gives nothing. The invariant
    /// culture keeps the keys independent of the computer's settings.
    /// </summary>
    static IEnumerable<string> GetNumbers(int count) =>
        Enumerable.Range(1, count).Select(static number => number.ToString(CultureInfo.InvariantCulture));

    /// <summary>
    /// Ships count from 1 but skins from 0, so the first ending is "1_skin0", which makes the key
    /// "txt_ship1_skin0" with its prefix.
    /// </summary>
    static IEnumerable<string> GetShipSkins() =>
        from ship in Enumerable.Range(1, GameNumbers.ShipCount)
        from skin in Enumerable.Range(0, ShipSkinController.SkinCount)
        select $"{ship}_skin{skin}";

    /// <summary>
    /// Each skill has a name and an explanation. Weapons and active skills also have a text for each level.
    /// </summary>
    static IEnumerable<string> GetRogueliteSkillTexts()
    {
        // The empty part stands for the name itself. A weapon named "x" needs the endings "x",
        // "x_about" and "x_2" to "x_5", six in all, and a passive skill only the first two.
        string[] passiveParts = ["", "_about"];
        string[] otherParts = [.. passiveParts, "_2", "_3", "_4", "_5"];
        IEnumerable<string> others = UniverseXSkillManager.WeaponNames.Concat(UniverseXSkillManager.ActiveNames);
        return others
            .SelectMany(skill => otherParts.Select(part => skill + part))
            .Concat(UniverseXSkillManager.PassiveNames.SelectMany(skill => passiveParts.Select(part => skill + part)));
    }

    /// <summary>A note rather than a mistake, because the game works without translations.</summary>
    static IEnumerable<string> FindUntranslated()
    {
        Dictionary<string, string> english = EnglishTexts;
        foreach (string language in Enum.GetNames<LanguageSetting>())
        {
            // English is also compared with itself, lacks nothing and is skipped. Keys that exist
            // only in a translation do not show up here, but CheckTranslation reports them.
            string[] missing = [.. english.Keys.Except(LocalizationManager.ReadTextFiles(language).Keys)];
            if (missing.Length == 0)
                continue;
            // With 5 missing texts the list is complete and gets no ellipsis. With 6, it names
            // five and ends with the ellipsis.
            string more = missing.Length > MaxListedTexts ? ", …" : "";
            yield return $"{language}: {missing.Length} of {english.Count} texts are not translated "
                + $"and appear in English: {string.Join(", ", missing.Take(MaxListedTexts))}{more}";
        }
    }

    static IEnumerable<string> FindMistakes()
    {
        Dictionary<string, string> english = EnglishTexts;
        IEnumerable<string> translationMistakes = Enum.GetNames<LanguageSetting>()
            .SelectMany(language => CheckTranslation(language, english).Concat(FindDuplicateKeys(language)));
        // The tables come last, because the check ends where one cannot be read.
        return CheckKeysInCode(english)
            .Concat(CheckTemplates(english))
            .Concat(translationMistakes)
            .Concat(CheckKeysInTables(english));
    }

    /// <summary>
    /// The names of the enum members are themselves the keys, because Localize passes on
    /// key.ToString(). Whoever renames a member must rename its text in the files too.
    /// </summary>
    static IEnumerable<string> CheckKeysInCode(Dictionary<string, string> english) =>
        Enum.GetNames<LocalizationKey>()
            .Where(key => !english.ContainsKey(key))
            .Select(key => $"Texts/English: no text for LocalizationKey.{key}");

    /// <summary>
    /// The functions in KeyFamilies run only here, one family after the other, so a table is not
    /// touched before the families above it have been checked.
    /// </summary>
    static IEnumerable<string> CheckKeysInTables(Dictionary<string, string> english) =>
        from family in KeyFamilies
        from ending in family.GetEndings()
        where !english.ContainsKey(family.Prefix + ending)
        select $"Texts/English: there is no text \"{family.Prefix}{ending}\"";

    static IEnumerable<string> CheckTemplates(Dictionary<string, string> english)
    {
        // The paths come without their extension, which is added again for reading and for the
        // messages.
        foreach (string path in Assets.ListFiles("", ".xml"))
        {
            foreach (XElement element in ReadTemplateElements(path))
            {
                foreach (string key in FindTextKeys(element).Where(key => !english.ContainsKey(key)))
                    yield return $"{path}.xml: no English text for the key {key}";
                // The cast gives null for an element without the attribute, where reading the
                // attribute's Value property would throw.
                string? value = (string?)element.Attribute(nameof(Text.Value));
                // "12,500" and "1 000 000" are reported, but "1000" and "1,5" pass, because
                // exactly three digits must follow each separator.
                if (value != null && GroupedNumberPattern().IsMatch(value))
                    yield return $"{path}.xml: write the number {value} from code, "
                        + "because its format depends on the language";
            }
        }
    }

    /// <summary>Returns the keys of all texts that the element names.</summary>
    static IEnumerable<string> FindTextKeys(XElement element) =>
        from attribute in element.Attributes()
        where ContainsTextKeys(element, attribute)
        from key in attribute.Value.Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
        select key;

    /// <summary>
    /// Two kinds of attribute count: Key on a Text or LocalizedText, and, on any element, one whose
    /// name ends like "titleKey" or "hintKeys" in upper or lower case. A plain Key on another
    /// element is ignored.
    /// </summary>
    static bool ContainsTextKeys(XElement element, XAttribute attribute)
    {
        string name = attribute.Name.LocalName;
        bool isText = element.Name.LocalName is nameof(Text) or nameof(LocalizedText);
        return (isText && name == nameof(Text.Key)) || TextKeyPattern().IsMatch(name);
    }

    /// <summary>Returns nothing for invalid XML, which another check reports.</summary>
    static IEnumerable<XElement> ReadTemplateElements(string path)
    {
        try
        {
            // Parse reads the whole text before Descendants is called, so invalid XML throws
            // inside this try and not later, while the caller goes through the elements.
            return XDocument.Parse(Assets.ReadText(path + ".xml")!).Descendants();
        }
        catch (XmlException)
        {
            return [];
        }
    }

    /// <summary>
    /// Goes through the keys of the translation, so a text that is missing there is no mistake here
    /// and is left to FindUntranslated. English comes through as a language too and agrees with
    /// itself.
    /// </summary>
    static IEnumerable<string> CheckTranslation(string language, Dictionary<string, string> english)
    {
        foreach ((string key, string text) in LocalizationManager.ReadTextFiles(language))
        {
            // A key that English lacks gets only this message, as there is no text to compare its
            // placeholders with.
            if (!english.TryGetValue(key, out string? original))
                yield return $"Texts/{language}: the key {key} has no English text";
            else if (GetPlaceholders(text) != GetPlaceholders(original))
                yield return $"Texts/{language}: the placeholders of {key} differ from those of the English text";
        }
    }

    /// <summary>Finds duplicate keys: two features with the same key would show the same text.</summary>
    static IEnumerable<string> FindDuplicateKeys(string language) =>
        from textsOfKey in LocalizationManager
            .ListFiles(language)
            .SelectMany(static file =>
                (Assets.LoadCopy<LocalizationData>(file)?.Items ?? []).Select(item => (file, item.Key))
            )
            .GroupBy(static text => text.Key)
        where textsOfKey.Count() > 1
        select $"{textsOfKey.Last().file}: the key {textsOfKey.Key} is already in {textsOfKey.First().file}";

    /// <summary>
    /// Reduces a text to its placeholder numbers, sorted and without repeats: "{1}: {0}
    /// {0:level|levels}" gives "0 1". A translation may therefore reorder or repeat placeholders
    /// and have a different count of plural forms. A text without placeholders gives an empty
    /// string.
    /// </summary>
    static string GetPlaceholders(string text) =>
        string.Join(' ', PlaceholderPattern().Matches(text).Select(m => m.Groups[1].Value).Distinct().Order());

    /// <summary>Matches a whole text that is a number with separators, such as "12,500".</summary>
    [GeneratedRegex(@"^\d{1,3}([,. ]\d{3})+$")]
    private static partial Regex GroupedNumberPattern();

    /// <summary>Matches the attributes for texts of any element, such as "textKey" or "stepTitleKeys".</summary>
    [GeneratedRegex("(text|title|hint)keys?$", RegexOptions.IgnoreCase)]
    private static partial Regex TextKeyPattern();

    /// <summary>
    /// Group 1 holds the number alone. The format after the colon is matched, so that such
    /// placeholders are found, but it is not compared.
    /// </summary>
    [GeneratedRegex(@"\{(\d+)(:[^}]*)?\}")]
    private static partial Regex PlaceholderPattern();
}
