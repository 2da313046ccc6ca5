namespace Vantorix.Tests;

public class SilentBossTests : GameTest
{
    const float LongestSilence = 3.5f;

    /// <summary>Whichever part the player leaves until last. All other bosses have the same bodies.</summary>
    [Fact]
    public void Boss_with_a_single_part_left_keeps_firing()
    {
        List<string> silent = [];
        foreach (int number in Enumerable.Range(1, 12).Append(GameNumbers.BossCount))
        {
            for (int phase = 0; phase < 2; phase++)
            {
                int parts = Begin(number).Phases[phase].Parts.Count;
                for (int part = 0; parts > 1 && part < parts; part++)
                {
                    float silence = MeasureSilence(number, phase, part);
                    if (silence > LongestSilence)
                        silent.Add($"boss {number}, part {part} of phase {phase}: {silence:0.0} s");
                }
            }
        }
        Assert.Empty(silent);
    }

    static BossController Begin(int number)
    {
        TestShip.CreateIdle(new Vector2(0, -5)).State.Protection.ExtendInvulnerability(999);
        GameRandom.Seed(number);
        return TestBattle.CreateBoss<BossController>(number);
    }

    /// <summary>Returns the longest time without an attack while only one part of a phase is left.</summary>
    static float MeasureSilence(int number, int phase, int part)
    {
        BossController boss = Begin(number);
        boss.Trick = null;
        Run(3);
        if (phase > 0)
            boss.StartPhase(phase);
        Run(4);
        foreach (BossPart other in boss.Phases[phase].Parts.Where((_, at) => at != part).ToArray())
            other.KillOrWeaken(false);
        float longest = 0;
        float silence = 0;
        for (int frame = 0; frame < 30 * 60; frame++)
        {
            World.RunFrame();
            // A boss that jumps at the ship attacks without bullets.
            silence = PatternField.Count > 0 || boss.CurrentClipName.Contains("Jump") ? 0 : silence + 1 / 60f;
            longest = Math.Max(longest, silence);
        }
        return longest;
    }
}
