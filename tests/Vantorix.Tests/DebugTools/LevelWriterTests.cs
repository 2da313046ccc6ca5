/*
 * Checks that formations and waves written by LevelWriter can be read back by the game's own
 * readers, and that duplicate formations are found.
 */
namespace Vantorix.Tests;

public class LevelWriterTests : GameTest
{
    /// <summary>Draws a formation called "new", writes it down, and reads it back.</summary>
    static (Dictionary<string, EntryPath> Paths, Dictionary<string, Formation> Formations) Draw() =>
        FormationReader.Read(
            LevelWriter.FormatFormation(
                "new",
                [new(-5, 3.14f), new(0, 1)],
                2.26f,
                [new(-1, 4), new(0, 4), new(1.55f, 4)],
                bothSides: true
            ),
            "test"
        );

    [Fact]
    public void Formation_is_read_back_as_it_was_drawn()
    {
        (Dictionary<string, EntryPath> paths, Dictionary<string, Formation> formations) = Draw();
        FormationGroup[] groups = formations["new"].Groups;
        // With bothSides, the slots are divided by side: those at x -1 and 0 form the plain group,
        // and the one at 1.55 forms the mirrored group.
        Assert.Equal([(false, 2), (true, 1)], groups.Select(static group => (group.IsMirrored, group.Slots.Length)));
        // Coordinates are written with one decimal, so 3.14 becomes 3.1 and 1.55 becomes 1.6.
        // Mirroring turns the start at x -5 into 5, and the path ends at the slot.
        Assert.Equal(
            [new Vector2(5, 3.1f), new Vector2(0, 1), new Vector2(1.6f, 4)],
            paths[groups[1].Path].GetPoints(groups[1].Slots[0], groups[1].IsMirrored)
        );
    }

    [Fact]
    public void Formations_that_differ_only_in_their_names_are_found()
    {
        (Dictionary<string, EntryPath> paths, Dictionary<string, Formation> formations) = Draw();
        Formation drawn = formations["new"];
        Assert.Equal(
            ["a = b"],
            LevelWriter.FindDuplicates(
                [paths["new-way"]],
                [drawn with { Name = "a" }, drawn with { Name = "b", Groups = [.. drawn.Groups] }, formations["-new"]]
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
        // The last line holds the wave itself, and its prefix is cut off before reading.
        WavePlan plan = WavePlan.Read(lines[^1]["wave ".Length..]);
        Assert.Equal(Battlefield.Enemies.Select(static enemy => enemy.Kind), plan.GetKinds(0));
    }
}
