/*
 * Checks that a change of language reaches the texts on the screens, by reading what is shown
 * after the change and comparing it with a reference reading. One test reads the visitor's places
 * in a purely German run and in a run that goes from English over Arabic to German. The other
 * changes the language in the open settings and compares them and the home screen with the same
 * screens opened anew. Compare gathers the differences in one list that is asserted at the end, so
 * a run reports more than the first difference.
 */
namespace Vantorix.Tests;

/// <summary>After a change of language, nothing may remain of the previous one.</summary>
public sealed class LanguageChangeTests : GameTest, IDisposable
{
    readonly ScreenVisitor visitor = new(TestServer.RunSteadily);
    readonly List<string> mistakes = [];

    /// <summary>
    /// The manager is shared through a static instance, so a language left set here could reach
    /// later tests.
    /// </summary>
    public void Dispose() => LocalizationManager.Instance.ChangeLanguage(LanguageSetting.English);

    /// <summary>
    /// Gives each run the same start, so that the two runs of a comparison differ in the language
    /// alone.
    /// </summary>
    void Begin(LanguageSetting language)
    {
        Record.BeginGame(60);
        LocalizationManager.Instance.ChangeLanguage(language);
        visitor.Begin();
        ScreenVisitor.StartEvents(Record.Noon);
        foreach (HomeEntry entry in HomeEntries.All)
            entry.MarkSeen();
    }

    static void OpenHome() => Scenes.Load("Home");

    /// <summary>
    /// A row is wrong only if no expected row equals it; order and repetitions do not matter. Rows
    /// "Ja", "Play" against expected "Ja", "Spielen" give "Play instead of Spielen".
    /// </summary>
    void Compare(string place, IEnumerable<string> rows, IEnumerable<string> expected)
    {
        string[] wrong = [.. rows.Except(expected)];
        if (wrong.Length > 0)
            mistakes.Add(
                $"{place}: {string.Join(" | ", wrong)} instead of {string.Join(" | ", expected.Except(rows))}"
            );
    }

    /// <summary>
    /// The player sees everything in English, switches to Arabic, which is written from right to left, and then to
    /// German. Everything must read as for a player who has used German from the start.
    /// </summary>
    [Fact]
    public void Screens_and_popups_remember_no_text_of_the_previous_language()
    {
        // The German run supplies the reference and comes first. Both runs have to visit the same
        // places, since a place missing from it would make the lookup below throw.
        Dictionary<string, string[]> expected = VisitBeforeAndAfterChange(LanguageSetting.German);
        foreach ((string place, string[] rows) in VisitBeforeAndAfterChange(LanguageSetting.English))
            Compare(place, rows, expected[place]);
        Assert.True(mistakes.Count == 0, string.Join("\n", mistakes));

        Dictionary<string, string[]> VisitBeforeAndAfterChange(LanguageSetting firstLanguage)
        {
            Begin(firstLanguage);
            ReadAllPlaces();
            // The German run makes this visit too, so the change below is the only step in which
            // the runs differ.
            visitor.Enter(OpenHome);
            if (firstLanguage != LanguageSetting.German)
            {
                LocalizationManager.Instance.ChangeLanguage(LanguageSetting.Arabic);
                LocalizationManager.Instance.ChangeLanguage(LanguageSetting.German);
            }
            return ReadAllPlaces();
        }
    }

    Dictionary<string, string[]> ReadAllPlaces()
    {
        Dictionary<string, string[]> rows = [];
        foreach ((string place, Action open) in visitor.AllPlaces)
        {
            // Its goods are random.
            if (place == nameof(BossRushShopPopup))
                continue;
            visitor.Enter(open);
            // The added row reveals a writing direction left over from Arabic even where all the
            // texts agree.
            rows[place] = [.. ScreenText.Read(), $"from right to left: {Text.IsLanguageRightToLeft}"];
        }
        return rows;
    }

    /// <summary>The language can only be changed in the settings, which open above the home screen.</summary>
    [Fact]
    public void Settings_and_home_screen_follow_a_change_to_any_language_at_once()
    {
        Begin(LanguageSetting.English);
        // The first visits bring gifts and announcements.
        for (int visit = 0; visit < 5; visit++)
        {
            visitor.Enter(OpenHome);
            TestServer.RunSteadily(2);
        }
        foreach (LanguageSetting language in Enum.GetValues<LanguageSetting>().Reverse())
        {
            OpenSettings();
            LanguagePopup.Instance.Show();
            TestServer.RunSteadily(1);
            List<Button> languages = LanguagePopup.Instance.LanguageButtons;
            // The buttons stand in the order of the enum's values, so the number of a language is
            // the index of its button and of its mark.
            languages[(int)language].Click();
            Assert.Equal(
                (int)language,
                languages.FindIndex(static button => button.Transform.Find("Mark")!.GameObject.IsActive)
            );
            LanguagePopup.Instance.Hide();
            TestServer.RunSteadily(1);
            List<string> settings = ScreenText.ReadRows(SettingsPopup.Instance.Transform);
            SettingsPopup.Instance.Hide();
            TestServer.RunSteadily(2);
            // Home has stayed loaded during the change. It is read before the next line loads it
            // anew to get the reference.
            List<string> home = ReadHome();

            visitor.Enter(OpenHome);
            Compare($"Home in {language}", home, ReadHome());
            OpenSettings();
            Compare($"Settings in {language}", settings, ScreenText.ReadRows(SettingsPopup.Instance.Transform));
            SettingsPopup.Instance.Hide();
            TestServer.RunSteadily(1);
        }
        Assert.True(mistakes.Count == 0, string.Join("\n", mistakes));

        static void OpenSettings()
        {
            SettingsPopup.Instance.Show();
            TestServer.RunSteadily(1);
        }

        static List<string> ReadHome() => ScreenText.ReadRows(GameObject.Find("Home")!.Transform);
    }
}
