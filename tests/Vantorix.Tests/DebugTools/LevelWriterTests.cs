namespace Vantorix.Tests;

public class LevelWriterTests : GameTest
{
    [Fact]
    public void Formation_is_read_back_as_it_was_drawn()
    {
        string text = LevelWriter.FormatFormation(
            "new",
            [new(-5, 3.14f), new(0, 1)],
            2.26f,
            [new(-1, 4), new(0, 4), new(1.55f, 4)],
            bothSides: true
        );
        (Dictionary<string, EntryPath> ways, Dictionary<string, Formation> figures) = FormationReader.Read(
            text,
            "test"
        );
        FormationGroup[] groups = figures["new"].Groups;
        Assert.Equal([(false, 2), (true, 1)], groups.Select(static group => (group.IsMirrored, group.Slots.Length)));
        Assert.Equal(
            [new Vector2(5, 3.1f), new Vector2(0, 1), new Vector2(1.6f, 4)],
            ways[groups[1].Path].GetPoints(groups[1].Slots[0], groups[1].IsMirrored)
        );
        Assert.Equal(
            ["a = b"],
            LevelWriter.FindDuplicates(
                [ways["new-way"]],
                [
                    figures["new"] with
                    {
                        Name = "a",
                    },
                    figures["new"] with
                    {
                        Name = "b",
                        Groups = [.. groups],
                    },
                    figures["-new"],
                ]
            )
        );
    }

    [Fact]
    public void Description_of_the_current_wave_can_be_read_as_level_data()
    {
        TestBattle.Begin(5);
        Run(8);
        Assert.NotEmpty(Battlefield.Enemies);
        string[] lines = LevelWriter.FormatCurrentWave(Battlefield.Enemies, [], 10).Split('\n');
        WavePlan plan = WavePlan.Read(lines[^1]["wave ".Length..]);
        Assert.Equal(Battlefield.Enemies.Select(static enemy => enemy.Kind), plan.GetKinds(0));
    }
}
