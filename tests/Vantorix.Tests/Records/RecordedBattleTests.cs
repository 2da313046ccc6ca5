using System.Globalization;
using System.Text.RegularExpressions;

namespace Vantorix.Tests;

/// <summary>
/// A bot flies battles of all kinds with the same random numbers each time. What is on the field every ten seconds is
/// compared with a record.
/// </summary>
[Trait("Category", "Recorded")]
public sealed class RecordedBattleTests : GameTest
{
    public const string Folder = "battles";

    const int Seconds = 90;
    const int PlayerLevel = 60;

    public static TheoryData<string> Names => [.. BotBattle.All.Select(static battle => battle.Name)];

    [SameMathTheory]
    [MemberData(nameof(Names))]
    public void Battle_goes_as_recorded(string name)
    {
        BotBattle[] battles = [.. BotBattle.All];
        int index = Array.FindIndex(battles, battle => battle.Name == name);
        Record record = new(Folder);
        record.Add(name, Fly(battles[index], previous: battles[(index + 1) % battles.Length]));
        record.AssertUnchanged();
    }

    [Fact]
    public void All_records_belong_to_battles()
    {
        Record record = new(Folder);
        if (Record.IsRecording)
            record.Add(SameMathTheoryAttribute.FileName, [SameMathTheoryAttribute.Fingerprint]);
        record.CheckLeftovers([
            .. BotBattle.All.Select(static battle => battle.Name),
            SameMathTheoryAttribute.FileName,
        ]);
        record.AssertUnchanged();
    }

    /// <param name="previous">A battle that the player leaves before. It must not change this one.</param>
    static List<string> Fly(BotBattle battle, BotBattle previous)
    {
        Record.BeginGame(PlayerLevel);
        previous.Start();
        TestServer.RunSteadily(BotBattle.SecondsPerPart);
        Battlefield.TotalKills = 0;
        Battlefield.TotalDamage = 0;
        string[] quests = ReadQuests();
        battle.Start();
        int[] owned = OwnedItems.Count();
        BotRun run = BotBattle.StartBot();
        List<string> lines = [];
        for (int line = 0; line < Seconds / BotBattle.SecondsPerPart && run.Result == null; line++)
        {
            battle.FlyPart(line);
            lines.Add(string.Join(Record.Separator, Describe((line + 1) * BotBattle.SecondsPerPart, run)));
        }
        End(run);
        lines.Add(string.Join(Record.Separator, ["Result", ScreenText.DescribePictures(), .. ScreenText.Read()]));
        lines.Add("Gains" + OwnedItems.DescribeChange(owned));
        lines.Add(string.Join(Record.Separator, ["Quests", .. ReadQuests().Except(quests)]));
        return lines;
    }

    /// <summary>Returns the progress of all quests and achievements, such as "Defeat 15 big bosses 1/15".</summary>
    internal static string[] ReadQuests() => ReadQuests(TestServer.RunSteadily);

    /// <param name="run">Runs the game for some seconds.</param>
    internal static string[] ReadQuests(Action<float> run)
    {
        Scenes.Load(HomeEntries.Tasks.Scene);
        run(1);
        QuestScreen screen = GameObject.FindFirst<QuestScreen>()!;
        return
        [
            .. screen
                .Tabs.SelectMany(tab =>
                {
                    tab.Button.Click();
                    run(0.1f);
                    return ScreenText.ReadRows(screen.Transform);
                })
                .Select(static row => row.Split(Record.Separator))
                .Where(static values => values.Length > 1 && Regex.IsMatch(values[1], "^[1-9].*/"))
                .Select(static values => $"{values[0]} {values[1]}"),
        ];
    }

    /// <summary>Ends the battle if it is not decided yet, and waits until the result is complete.</summary>
    static void End(BotRun run)
    {
        const int MaxSeconds = 20;
        run.MaxRevives = 0;
        for (int second = 0; second < MaxSeconds && run.Result == null; second++)
        {
            if (!PlayerShip.Instance.IsDead)
                PlayerShip.Instance.Die(false);
            TestServer.RunSteadily(1);
        }
        TestServer.RunSteadily(5);
    }

    static IEnumerable<string> Describe(int second, BotRun run)
    {
        yield return $"{second} s";
        if (LevelManager.HasInstance)
            yield return $"wave {LevelManager.Instance.WaveNumber}";
        yield return $"{Battlefield.TotalKills} kills";
        yield return string.Create(CultureInfo.InvariantCulture, $"{Battlefield.TotalDamage:0} damage");
        yield return string.Create(
            CultureInfo.InvariantCulture,
            $"{Battlefield.Enemies.Sum(static enemy => enemy.Health):0} health"
        );
        yield return $"{run.DeathCount} deaths";
        if (PlayerShip.HasInstance)
            yield return $"power {PlayerShip.Instance.GetWeaponPower()}";
        Renderer[] pictures =
        [
            .. GameObject.FindAll<Renderer>().Where(static shown => shown is { IsVisible: true, Color.A: > 0 }),
        ];
        IEnumerable<(string Kind, Vector2 Position)> visible = pictures
            .Where(static shown => shown is not ParticleSystem)
            .Select(static shown =>
                (shown.GetInParent<SortingGroup>()?.SortingLayer ?? shown.SortingLayer, shown.Transform.Position)
            )
            .Concat(PatternField.Bullets.ToArray().Select(static bullet => ("Patterns", bullet.Position)));
        foreach (
            IGrouping<string, Vector2> kind in visible
                .GroupBy(static one => one.Kind, static one => one.Position)
                .Where(static kind => kind.Key != "Background")
                .OrderBy(static kind => kind.Key, StringComparer.Ordinal)
        )
        {
            Vector2 middle = new(kind.Average(static place => place.X), kind.Average(static place => place.Y));
            yield return string.Create(
                CultureInfo.InvariantCulture,
                $"{kind.Count()} {kind.Key} at {middle.X:0.0},{middle.Y:0.0}"
            );
        }
        IEnumerable<string> looks = pictures.Select(static shown =>
            $"{(shown as SpriteRenderer)?.Sprite?.Name ?? shown.GameObject.Name} {DescribeColor(shown.Color)}"
        );
        IEnumerable<string> hud = GameObject
            .FindAll<Image>()
            .Where(static image => image.IsActiveAndEnabled)
            .Select(static image => $"{image.Sprite?.Name} {DescribeColor(image.Color)}");
        yield return $"({ScreenText.ComputeChecksum(looks)}, {ScreenText.ComputeChecksum(hud)})";
        // The result gets a line of its own.
        foreach (string row in run.Result == null ? ScreenText.Read() : [])
            yield return row;
    }

    static string DescribeColor(Color color) =>
        $"{GetStep(color.R)} {GetStep(color.G)} {GetStep(color.B)} {GetStep(color.A)}";

    /// <summary>
    /// Reduces a part of a colour to steps of a tenth. Usual values such as 0.7 or 0.25 are not between two steps, because
    /// their last digit can depend on the machine.
    /// </summary>
    static int GetStep(float part) => (int)(part * 10 + 0.37f);
}
