/*
 * Drives the boss editor through its part boxes and checks the shares on the live boss as well as
 * in the saved settings.
 */
using System.Text.Json.Nodes;

namespace Vantorix.Tests;

public class BossEditTests : GameTest
{
    /// <summary>
    /// A part that gains health takes it from the other parts in proportion to theirs. Locked parts keep their share.
    /// </summary>
    [Fact]
    public void Health_shares_of_boss_parts_always_add_up_to_the_whole()
    {
        TinyBoss tiny = new(
            [3],
            boss =>
            {
                (float, int)[] shares = [(0.5f, 0), (0.3f, 1), (0.2f, 2)];
                foreach ((float share, int part) in shares)
                    boss.Phases[0].Parts[part].HealthShare = share;
            }
        );
        BossEditPanel editor = BossEditPanel.Show(tiny.Boss);
        editor.PartBoxes[0].SetHealthShare(0.6f);
        // Part 0 gains 0.1, so the others shrink from 0.5 to 0.4 together: 0.3 * 0.8 = 0.24 and
        // 0.2 * 0.8 = 0.16.
        Assert.Equal([0.6f, 0.24f, 0.16f], Shares());
        Assert.Equal(tiny.Boss.MaxHealth * 0.24f, tiny.GetPart(0, 1).MaxHealth, 2);

        editor.PartBoxes[2].OnLockToggled(true);
        editor.PartBoxes[0].SetHealthShare(0.4f);
        // Part 2 is locked, so part 1 alone takes the 0.2 that part 0 gives up.
        Assert.Equal([0.4f, 0.44f, 0.16f], Shares());
        editor.PartBoxes[1].OnLockToggled(true);
        // The locked parts hold 0.6 together, so 0.9 cannot be granted, and part 1 must still be
        // saved with 0.44.
        editor.PartBoxes[0].SetHealthShare(0.9f);
        JsonObject config = JsonNode.Parse(editor.SerializeSettings())!.AsObject();
        Assert.Equal(["hp", "anim", "bullet", "modules"], config.Select(static m => m.Key));
        Assert.Equal(0.44f, (float)config["modules"]!["Boss/P0-1"]!["hp"]!, 3);

        float[] Shares() => [.. tiny.Boss.ChildParts.Select(static m => MathF.Round(m.HealthShare, 3))];
    }
}
