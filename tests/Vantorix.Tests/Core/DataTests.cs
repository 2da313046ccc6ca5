/*
 * Tests the data check from outside, by starting processes and reading what they print. One test
 * runs it on the game's own data and expects success. The other writes a folder full of deliberate
 * mistakes, passes it to the test program together with Command, and looks for a message about
 * each mistake. Check does the work for such a folder: it loads the game with it and prints the
 * findings on data and on names in code. The members at the end exist to be found, as they use
 * names that do not exist.
 */
using System.Diagnostics;

namespace Vantorix.Tests;

public class DataTests
{
    /// <summary>
    /// First argument for the test program, followed by the folder to check.
    /// </summary>
    internal const string Command = "check-data";

    /// <summary>Runs the same command as developers do. It also checks the names that code refers to.</summary>
    [Fact]
    public void Data_check_finds_no_errors_in_the_game_data()
    {
        using Process check = TestProcess.Start("vantorix", "--check-data");
        // Read to the end before waiting: a process that fills the output pipe blocks until
        // someone reads it, and would then never exit.
        string output = check.StandardOutput.ReadToEnd();
        check.WaitForExit();
        Assert.True(check.ExitCode == 0, output);
    }

    /// <summary>
    /// Each mistake is a file, its content and the start of the expected line. A message such as
    /// "Tables/PilotLevels.tsv:2: " fixes only the file and the line, counted from 1, and leaves
    /// the wording after it open. The files share one folder and can depend on each other:
    /// Colored.xml uses the sprite that flat.svg defines.
    /// </summary>
    [Fact]
    public void Data_check_reports_errors_with_their_file_and_line()
    {
        (string File, string Text, string Message)[] mistakes =
        [
            (
                "Animations/Wave.txt",
                "state Idle loop 1\nHand position 0:1,2 1:x,2",
                "Animations/Wave.txt:2: \"x,2\" is not a number"
            ),
            ("Animations/Empty.txt", "# later\n", "Animations/Empty.txt: the animation has no states"),
            ("Sprites/broken.svg", "<svg width=\"9\" height=\"9\">\n<path</svg>", "Sprites/broken.svg: "),
            ("Sprites/flat.svg", "<svg width=\"9\"></svg>", "The sprite \"flat\" has no width or no height"),
            (
                "Colored.xml",
                "<Object><SpriteRenderer sprite=\"flat@hidden\" /></Object>",
                "flat@hidden: there is no such palette"
            ),
            (
                "Loud.xml",
                "<Object><SoundOnEnable soundName=\"hidden\" /></Object>",
                "Loud: Loud: SoundOnEnable.SoundName is \"hidden\", which does not exist"
            ),
            ("Tables/PilotLevels.tsv", "1\t0\t400\n2\t15x0\t500", "Tables/PilotLevels.tsv:2: "),
            ("Tables/DifficultyPacks.json", "{\n\"PackDate\": []}", "Tables/DifficultyPacks.json:2: "),
            (
                "Tables/MatrixItems.txt",
                "# RANK NUMBER REWARD PIECES\nS 0 SKIN_SHIP_13 4o",
                "Tables/MatrixItems.txt:2: "
            ),
            (
                "Quests/Weekly.xml",
                "<QuestTable><quests><Quest counterName=\"ShootEnemies\" /></quests></QuestTable>",
                "Quests/Weekly.xml: number 0 is missing"
            ),
            (
                "Quests/Daily.xml",
                "<QuestTable><quests><Quest counterName=\"Buy\" textKey=\"hidden_quest\" /></quests></QuestTable>",
                "Quests/Daily.xml: no English text for the key hidden_quest"
            ),
            (
                "Quests/Achievements.xml",
                "<AchievementTable><achievements><Achievement stepTargets=\"1,2\" /></achievements></AchievementTable>",
                "Quests/Achievements.xml: achievement 1 has 2 step targets instead of 6"
            ),
            ("Texts/English.json", "{\"items\": [\n{\"key\": \"a\" \"value\": \"A\"}]}", "Texts/English.json:2: "),
            (
                "Hidden.xml",
                "<Object><SpriteRenderer sortingLayer=\"Cellar\" /></Object>",
                "There is no sorting layer \"Cellar\""
            ),
            (
                "Trap.xml",
                "<Object><PlanetGroundTraps trapTemplate=\"Hidden/Lava\" /></Object>",
                "Trap: Trap: PlanetGroundTraps.TrapTemplate is \"Hidden/Lava\", which does not exist"
            ),
            (
                "Popups/SettingsPopup.xml",
                "<Object><SettingsPopup /></Object>",
                "Popups/SettingsPopup.xml: SettingsPopup needs the field SoundButton"
            ),
            (
                "Levels/Planets.txt",
                "Terra\n  wave line7 trap=poison",
                "Levels/Planets.txt: Terra, wave 1: the option \"trap\" only has an effect in the campaign"
            ),
            ("UniverseX/Skills.xml", "<SkillBook />", "UniverseX/Skills.xml: there is no skill \"NoviceGun\""),
            (
                "Tables/Pilots.txt",
                string.Concat(Enumerable.Repeat("pilot Nova BombDamage 1 SuperTime 1 StoneDrop 1\n", 31)),
                "data/Tables/Pilots.txt: there is no reward \"Pilot31\""
            ),
            (
                "Tables/SaveRecord.txt",
                "ships text SpaceShipDC{1-14}\nwon members ships",
                "Tables/SaveRecord.txt: MiniShipDC1 has to be one of the \"won keys\""
            ),
        ];
        // These come from the members at the end of this class, so renaming one of them changes
        // its message. A static field's initializer runs in the static constructor, hence
        // "..cctor", and both keys of the conditional in AskIndirectly are expected.
        string[] mistakesInCode =
        [
            "DataTests.AskInVain uses the text \"hidden_words\", which does not exist",
            "DataTests.AskForGold uses the text \"hidden_gold\", which does not exist",
            "DataTests..cctor uses the path \"Tables/hidden\", which does not exist",
            "DataTests.AskIndirectly uses the text \"hidden_yes\", which does not exist",
            "DataTests.AskIndirectly uses the text \"hidden_no\", which does not exist",
        ];
        string folder = Directory.CreateTempSubdirectory().FullName;
        foreach ((string file, string text, _) in mistakes)
        {
            // Most files lie in subfolders, which have to exist before a file can be written.
            // Creating one that exists already does nothing.
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(folder, file))!);
            File.WriteAllText(Path.Combine(folder, file), text);
        }
        using Process check = TestProcess.Start(TestProcess.Tests, Command, folder);
        // Returns only when the process has closed its output, so the folder is not deleted while
        // the check is still printing.
        string[] found = check.StandardOutput.ReadToEnd().Split('\n');
        Directory.Delete(folder, recursive: true);
        // Lines beyond the expected ones are accepted, so one broken file may cause several
        // messages.
        Assert.All(
            mistakes.Select(static mistake => mistake.Message).Concat(mistakesInCode),
            message => Assert.Contains(found, line => line.StartsWith(message))
        );
    }

    /// <summary>Runs in a separate process, because much of the game reads its data only once.</summary>
    internal static void Check(string folder)
    {
        // Has to come before the registration and the checks, since data that was read from
        // another folder would stay in use.
        Assets.DataFolder = folder;
        GameStart.RegisterAll();
        foreach (string line in DataCheck.Run().Concat(NamesInCode.FindMissing()))
            Console.WriteLine(line);
    }

    /// <summary>Asks for a missing text with arguments, as most calls do.</summary>
    internal static string AskInVain(int number) => Localizer.Localize("hidden_words", number, "none");

    /// <summary>The argument is a text, too.</summary>
    internal static string AskForGold(int gold) => Localizer.Localize("hidden_gold", Localizer.FormatNumber(gold));

    /// <summary>A name that no registered method receives.</summary>
    internal static readonly string[] TableNames = ["Tables/hidden"];

    /// <summary>Asks for one of two texts, through a method that passes the key on.</summary>
    internal static string AskIndirectly(bool isRich) => Ask(1, isRich ? "hidden_yes" : "hidden_no");

    /// <summary>
    /// The key is the second parameter here but the first argument of Localize, so a search for
    /// names has to follow the parameter and not its position.
    /// </summary>
    static string Ask(int number, string key) => Localizer.Localize(key, number);
}
