/*
 * Checks which attack a boss picks next, how long its main shot lasts and when a shot drops out.
 * Attack 0 is the main shot and the higher numbers are special attacks, which are drawn in bags
 * that hold each available one once. Tests set the rules in the TinyBoss callback and then either
 * ask for choices directly or let scripted clips play and read the clip name. The last test covers
 * a bullet that leaves a web when it bursts.
 */
namespace Vantorix.Tests;

public class BossShotTests : GameTest
{
    /// <summary>
    /// Each row holds a rule, its setting and the expected bags, with the digits of a bag in rising
    /// order. The arrays are indexed by attack number, so [0, 0, 1, 0] makes attack 2 miss one bag
    /// between uses. In [0, 2], attack 1 waits for two bags and attacks beyond the end have no
    /// delay. A MaxUses of 0 means no limit.
    /// </summary>
    public static TheoryData<string, Action<PhaseAttacks>, string> Bags =>
        new()
        {
            { "all but the main shot", static _ => { }, "123 123 123" },
            { "a gap of one bag", static attacks => attacks.BagsBetweenUses = [0, 0, 1, 0], "13 123 13 123" },
            { "a gap of two bags", static attacks => attacks.BagsBetweenUses = [0, 0, 2, 0], "13 13 123 13" },
            { "a late first time", static attacks => attacks.BagsBeforeFirstUse = [0, 2], "23 23 123 123" },
            { "two times only", static attacks => attacks.MaxUses = [0, 0, 0, 2], "123 123 12 12" },
        };

    [Theory, MemberData(nameof(Bags))]
    public void Boss_uses_every_available_shot_once_before_it_repeats_any(
        string rule,
        Action<PhaseAttacks> set,
        string bags
    )
    {
        TinyBoss tiny = new(
            [1],
            boss =>
            {
                boss.Phases[0].AttackCount = 4;
                set(boss.Phases[0].Attacks);
            }
        );
        foreach (string bag in bags.Split(' '))
            Assert.True(bag == string.Concat(bag.Select(_ => tiny.Boss.Attacks.ChooseSpecialAttack()).Order()), rule);
    }

    [Fact]
    public void Boss_can_use_its_special_attacks_in_a_fixed_order()
    {
        TinyBoss tiny = new(
            [1],
            static boss =>
            {
                boss.Phases[0].AttackCount = 4;
                boss.Attacks.IsOrderRandom = false;
            },
            string.Join('\n', Enumerable.Range(0, 4).Select(static attack => $"state P0_S{attack} loop 9"))
        );
        List<string> played = [];
        for (int i = 0; i < 6; i++)
        {
            tiny.Boss.Attacks.Play();
            played.Add(tiny.Boss.CurrentClipName);
        }
        // After attack 3 the order returns to 1 and not to 0, since the main shot is not a special
        // attack.
        Assert.Equal(["P0_S1", "P0_S2", "P0_S3", "P0_S1", "P0_S2", "P0_S3"], played);
    }

    /// <summary>
    /// A chance of 0 never ends the shot early, so it runs to the maximum of 2. A chance of 1.1
    /// beats any roll and ends it at the minimum.
    /// </summary>
    [Theory]
    [InlineData(1, 2, 0f, 2)]
    [InlineData(1, 2, 1.1f, 1)]
    [InlineData(3, 3, 1.1f, 3)]
    public void Main_shot_ends_after_a_number_of_loops_between_the_minimum_and_the_maximum(
        int may,
        int must,
        float chance,
        int rounds
    )
    {
        const string Clips = "state P0_S0 loop 1\n at 0.9 OnAttackFinished\nstate P0_S1 once 100";
        TinyBoss tiny = new(
            [1],
            boss =>
            {
                boss.Phases[0].AttackCount = 2;
                boss.Attacks.MainAttackEndChance = chance;
                boss.Attacks.MainAttackRoundsRange = [may, must];
            },
            Clips
        );
        // Each loop takes 1 second and reports its end at 0.9. For 2 rounds the main clip must
        // still play at 1.6 seconds, and the special attack must have taken over at 2.1.
        Run(rounds - 0.4f);
        Assert.Equal("P0_S0", tiny.Boss.CurrentClipName);
        Run(0.5f);
        Assert.Equal("P0_S1", tiny.Boss.CurrentClipName);
    }

    [Fact]
    public void Shot_is_removed_when_the_last_part_that_it_needs_is_destroyed()
    {
        TinyBoss tiny = new(
            [3],
            static boss =>
            {
                boss.Phases[0].AttackCount = 3;
                // Attack 2 depends on the first two parts only. It must stay available while
                // either is alive, and the third part has no say.
                boss.Phases[0].Attacks.PartsByAttack[2] = [.. boss.Phases[0].Parts.Take(2)];
            }
        );
        tiny.GetPart(0, 0).KillOrWeaken(false);
        Assert.Equal([0, 1, 2], tiny.Boss.CurrentPhase.Attacks.Available);
        tiny.GetPart(0, 1).KillOrWeaken(false);
        Assert.Equal([0, 1], tiny.Boss.CurrentPhase.Attacks.Available);
    }

    [Fact]
    public void Bursting_web_shell_leaves_one_web()
    {
        _ = new TestShip();
        Pools.Spawn<BurstingBullet>("Bosses/Common/WebShell", new Vector2(0, 3)).Explode();
        // No time runs after the explosion, so the web must appear and the shell must return to
        // its pool within the call itself.
        Assert.Equal((1, 0), (Pools.CountInUse("Bosses/Common/SpiderWeb"), Pools.CountInUse("Bosses/Common/WebShell")));
    }
}
