/*
 * Checks which side a four-sided disc boss turns to, and that a stun interrupts its turn. The
 * constructor places an invulnerable idle ship and fixes the random seed. Each test then advances
 * simulated time with Run, ends a side with OnSideFinished, and reads the side or rotation
 * afterwards.
 */
namespace Vantorix.Tests;

public class BossDiscTests : GameTest
{
    public BossDiscTests()
    {
        TestShip.CreateIdle(new Vector2(0, -5.5f)).State.Protection.ExtendInvulnerability(99);
        GameRandom.Seed(3);
    }

    [Fact]
    public void Disc_boss_turns_to_the_next_side_that_still_has_guns()
    {
        BossDisc disc = TestBattle.CreateBoss<BossDisc>(6);
        disc.CanTurnBack = false;
        Run(0.1f);
        Assert.Equal(2, disc.GetNextSideWithGuns(false));
        disc.AttackSetsBySide[2].PartsByState[0]!.KillOrWeaken(false);
        Assert.Equal((3, 3), (disc.GetNextSideWithGuns(false), disc.GetNextSideWithGuns(true)));
        disc.AttackSetsBySide[0].PartsByState[0]!.KillOrWeaken(false);
        Assert.Equal(1, disc.GetNextSideWithGuns(false));
        disc.OnSideFinished();
        // Rest plus turn plus 0.1 s lets the whole turn finish before its angle is read.
        Run(disc.RestSeconds + disc.TurnSeconds + 0.1f);
        Assert.Equal(
            (1, -90),
            (disc.CurrentSide, MathF.Round(Angles.GetShortestTurn(0, disc.TurningPart.LocalRotation)))
        );
    }

    [Fact]
    public void Stunned_disc_boss_goes_on_turning_only_after_the_stun()
    {
        BossDisc disc = TestBattle.CreateBoss<BossDisc>(6);
        Run(0.1f);
        disc.OnSideFinished();
        // Half a turn after the rest, the disc is caught while moving.
        Run(disc.RestSeconds + disc.TurnSeconds / 2);
        disc.Boss.ApplyStun(2);
        Run(0.1f);
        float rotation = disc.TurningPart.LocalRotation;
        Run(1);
        Assert.Equal(rotation, disc.TurningPart.LocalRotation);
        Run(2);
        Assert.NotEqual(rotation, disc.TurningPart.LocalRotation);
    }
}
