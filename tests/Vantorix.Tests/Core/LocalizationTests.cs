/*
 * Covers the lookup of texts and the way numbers are put into them. The lookup tests use the
 * shared LocalizationManager and check the chosen language, missing keys, placeholders and broken
 * files; some change static state such as the data folder or the log event and restore it in a
 * finally block. The formatter tests instead create a PluralFormatter for a language and hand it
 * patterns directly, with the expected results written as one list separated by a comma and a
 * space.
 */
namespace Vantorix.Tests;

public class LocalizationTests : GameTest
{
    /// <summary>
    /// xUnit creates a new instance for each test case, and the base constructor runs before this
    /// body, so the stored language is 0 when a test begins.
    /// </summary>
    public LocalizationTests() => SaveData.SetInt("Language", 0);

    [Fact]
    public void Changing_the_language_raises_an_event_and_is_kept_after_a_restart()
    {
        LocalizationManager texts = LocalizationManager.Instance;
        int changes = 0;
        texts.LanguageChanged += () => changes++;
        texts.ChangeLanguage(LanguageSetting.Korean);
        // The event has to be raised once and before ChangeLanguage returns, as no frame has run
        // yet.
        Assert.Equal((1, "예"), (changes, texts.GetText(LocalizationKey.btn_yes)));
        World.RunFrame();
        TestProfile.Restart();
        Assert.Equal("예", LocalizationManager.Instance.GetText("btn_yes"));
        // C# lets any number be cast to an enum, so the manager itself has to refuse 99 and keep
        // Korean.
        LocalizationManager.Instance.ChangeLanguage((LanguageSetting)99);
        Assert.Equal("예", LocalizationManager.Instance.GetText("btn_yes"));
    }

    [Fact]
    public void Text_that_does_not_exist_is_replaced()
    {
        LocalizationManager texts = LocalizationManager.Instance;
        Assert.Equal(LocalizationManager.MissingText, texts.GetText("no such key"));
        // The fallback is filled in like a normal text: "{0}?" with 7 becomes "7?".
        Assert.Equal("7?", texts.GetTextOrDefault("no such key", "{0}?", 7));
    }

    /// <summary>Even a text that is used as a name may contain a placeholder, such as "Terra{0}".</summary>
    [Fact]
    public void Text_with_a_placeholder_but_without_a_value_logs_an_error()
    {
        List<string> errors = [];
        void Note(LogKind kind, string text) => errors.AddRange(kind == LogKind.Error ? [text] : []);
        Log.Written += Note;
        try
        {
            // A text without a placeholder goes first and must log nothing, so the single error
            // counted later belongs to the second lookup. That one still returns its text, with
            // "{0}" left in it.
            Assert.Equal("Yes", Localizer.Localize("btn_yes"));
            Assert.Empty(errors);
            Assert.Equal(Planet.All[0].Title + "{0}", Localizer.Localize(Planet.All[0].NameKey));
            Assert.Single(errors);
        }
        finally
        {
            Log.Written -= Note;
        }
    }

    [Fact]
    public void Broken_text_file_loses_only_its_own_texts_and_English_replaces_them()
    {
        string usual = Assets.DataFolder;
        string folder = Directory.CreateTempSubdirectory().FullName;
        Directory.CreateDirectory(Path.Combine(folder, "Texts", "German"));
        File.WriteAllText(
            Path.Combine(folder, "Texts", "German.json"),
            "{\"items\":[{\"key\":\"a\",\"value\":\"A\"}]}"
        );
        // A comma is missing after "b" in the second line of this file, which is why the reported
        // error has to begin with the path and ":2:". Key "a" comes from the intact German file
        // and must win over the English "-", while "b" is left to English.
        File.WriteAllText(
            Path.Combine(folder, "Texts", "German", "More.json"),
            "{\"items\":[\n{\"key\":\"b\" \"value\":\"B\"}]}"
        );
        File.WriteAllText(
            Path.Combine(folder, "Texts", "English.json"),
            "{\"items\":[{\"key\":\"a\",\"value\":\"-\"},{\"key\":\"b\",\"value\":\"B\"}]}"
        );
        try
        {
            Assets.DataFolder = folder;
            LocalizationManager texts = LocalizationManager.Instance;
            texts.ChangeLanguage(LanguageSetting.German);
            Assert.Equal(("A", "B"), (texts.GetText("a"), texts.GetText("b")));
            Assert.Equal(["a"], LocalizationManager.ReadTextFiles("German").Keys);
            Assert.Contains(DataErrors.All, line => line.StartsWith("Texts/German/More.json:2:"));
        }
        finally
        {
            Assets.DataFolder = usual;
            Directory.Delete(folder, recursive: true);
        }
    }

    [Fact]
    public void Every_language_has_texts_and_no_English_one_is_blank()
    {
        // The files are read directly because GetText would fall back to English and hide a
        // language without texts.
        Assert.All(
            Enum.GetNames<LanguageSetting>(),
            static language => Assert.NotEmpty(LocalizationManager.ReadTextFiles(language))
        );
        Assert.DoesNotContain(
            LocalizationManager.ReadTextFiles(nameof(LanguageSetting.English)),
            static text => string.IsNullOrWhiteSpace(text.Value)
        );
    }

    [Theory]
    [InlineData(LanguageSetting.English, "one|more", "1 one, 2 more, 21 more")]
    [InlineData(
        LanguageSetting.Russian,
        "one|few|many",
        "1 one, 3 few, 5 many, 11 many, 21 one, 1\u00A0022 few, 2,5 many"
    )]
    [InlineData(LanguageSetting.Arabic, "one|two|few|many", "1 one, two, 7 few, 11 many, 103 few", "1, 2, 7, 11, 103")]
    [InlineData(LanguageSetting.German, "one|more", "1 one, 96.000 more")]
    [InlineData(LanguageSetting.French, "one|more", "0 one, 1 one, 2 more")]
    public void Plural_forms_follow_the_rules_of_each_language(
        LanguageSetting language,
        string forms,
        string expected,
        string? numbers = null
    )
    {
        PluralFormatter words = new(language);
        // Without separate numbers, the amount is the first word of each expected line: "21 more"
        // is checked by filling in "21". Arabic has to pass its numbers, since its form for 2 is
        // the bare word "two" without a digit. Splitting at a comma with a space keeps "2,5"
        // whole, and the no-break space in the Russian 1022 is not split either.
        string[] lines = expected.Split(", ");
        string[] amounts = numbers?.Split(", ") ?? [.. lines.Select(static line => line.Split(' ')[0])];
        Assert.Equal(lines, amounts.Select(amount => words.Fill("{0} {0:" + forms + "}", amount)));
    }

    /// <summary>
    /// The amount is passed as an int here, so the formatter has to group the digits itself,
    /// whereas the plural tests pass amounts already written as text.
    /// </summary>
    [Theory]
    [InlineData(
        "1.200",
        LanguageSetting.German,
        LanguageSetting.Spanish,
        LanguageSetting.Italian,
        LanguageSetting.Portuguese,
        LanguageSetting.Turkish,
        LanguageSetting.Indonesian,
        LanguageSetting.Vietnamese
    )]
    [InlineData("1\u00A0200", LanguageSetting.French, LanguageSetting.Russian)]
    [InlineData(
        "1,200",
        LanguageSetting.English,
        LanguageSetting.Japanese,
        LanguageSetting.Chinese,
        LanguageSetting.Korean,
        LanguageSetting.Thai,
        LanguageSetting.Arabic
    )]
    public void Whole_numbers_get_the_separators_of_the_language(string expected, params LanguageSetting[] languages) =>
        Assert.All(languages, language => Assert.Equal(expected, new PluralFormatter(language).Fill("{0}", 1200)));

    [Theory]
    [InlineData("il {0}%", "il 7%, l'8%, il 10%, l'11%, il 18%, l'80%, l'1,5%")]
    [InlineData("Il {0}%", "Il 2%, L'11%")]
    [InlineData("del {0}%", "del 1.000%, dell'8.000%, del 110%, dell'1%")]
    public void Italian_articles_are_shortened_before_a_number_that_begins_with_a_vowel(string text, string expected)
    {
        // The number is cut out of the expected line at the space or apostrophe: "l'8%" gives "8",
        // which must turn "il {0}%" back into "l'8%". The spoken word decides: 8, 11 and 80 begin
        // with a vowel (otto, undici, ottanta), 10, 18 and 110 do not (dieci, diciotto,
        // centodieci).
        string[] lines = expected.Split(", ");
        Assert.Equal(
            lines,
            lines.Select(line =>
                new PluralFormatter(LanguageSetting.Italian).Fill(text, line.Split(' ', '\'')[1].TrimEnd('%'))
            )
        );
    }
}
