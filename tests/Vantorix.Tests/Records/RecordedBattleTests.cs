using System.Globalization;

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
        string[] quests = QuestProgress.Read();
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
        lines.Add(string.Join(Record.Separator, ["Quests", .. QuestProgress.Read().Except(quests)]));
        return lines;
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
        Renderer[] pictures =
        [
            .. GameObject.FindAll<Renderer>().Where(static shown => shown is { IsVisible: true, Color.A: > 0 }),
        ];
        return
        [
            $"{second} s",
            .. DescribeScore(run),
            .. DescribePlaces(pictures),
            DescribeLooks(pictures),
            // The result gets a line of its own.
            .. run.Result == null ? ScreenText.Read() : [],
        ];
    }

    static IEnumerable<string> DescribeScore(BotRun run)
    {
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
    }

    /// <summary>Counts the pictures of each layer, such as enemies and bullets, and says where their middle is.</summary>
    static IEnumerable<string> DescribePlaces(Renderer[] pictures) =>
        pictures
            .Where(static shown => shown is not ParticleSystem)
            .Select(static shown =>
                (Layer: shown.GetInParent<SortingGroup>()?.SortingLayer ?? shown.SortingLayer, shown.Transform.Position)
            )
            .Concat(PatternField.Bullets.ToArray().Select(static bullet => (Layer: "Patterns", bullet.Position)))
            .GroupBy(static shown => shown.Layer, static shown => shown.Position)
            .Where(static layer => layer.Key != "Background")
            .OrderBy(static layer => layer.Key, StringComparer.Ordinal)
            .Select(static layer =>
                string.Create(
                    CultureInfo.InvariantCulture,
                    $"{layer.Count()} {layer.Key} at {layer.Average(static place => place.X):0.0},{layer.Average(static place => place.Y):0.0}"
                )
            );

    /// <summary>Returns a checksum of the sprites and colours on the field, and one of those around it.</summary>
    static string DescribeLooks(Renderer[] pictures)
    {
        IEnumerable<string> field = pictures.Select(static shown =>
            $"{(shown as SpriteRenderer)?.Sprite?.Name ?? shown.GameObject.Name} {DescribeColor(shown.Color)}"
        );
        IEnumerable<string> hud = GameObject
            .FindAll<Image>()
            .Where(static image => image.IsActiveAndEnabled)
            .Select(static image => $"{image.Sprite?.Name} {DescribeColor(image.Color)}");
        return $"({ScreenText.ComputeChecksum(field)}, {ScreenText.ComputeChecksum(hud)})";
    }

    static string DescribeColor(Color color) =>
        $"{GetStep(color.R)} {GetStep(color.G)} {GetStep(color.B)} {GetStep(color.A)}";

    /// <summary>
    /// Reduces a part of a colour to steps of a tenth. Usual values such as 0.7 or 0.25 are not between two steps, because
    /// their last digit can depend on the machine.
    /// </summary>
    static int GetStep(float part) => (int)(part * 10 + 0.37f);
}
