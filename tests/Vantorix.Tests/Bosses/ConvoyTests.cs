/*
 * Tests the convoy minigame, in which freighters and the boss's port each stand for a strength
 * bar. Begin creates and activates the field for the tests that need no boss; the last test
 * reaches the game through the carrier boss's own phases. Damage is dealt by direct calls, and the
 * bars are then read from the game.
 */
namespace Vantorix.Tests;

public class ConvoyTests : GameTest
{
    readonly TestShip ship;

    public ConvoyTests()
    {
        ship = TestShip.CreateIdle(new Vector2(0, -5));
        GameRandom.Seed(3);
    }

    /// <summary>
    /// The template has to be activated here before the game runs.
    /// </summary>
    static ConvoyDefenseGame Begin()
    {
        GameObject field = Templates.Create("Bosses/Common/Convoy");
        field.SetActive(true);
        return field.Get<ConvoyDefenseGame>()!;
    }

    [Fact]
    public void Each_lost_freighter_costs_a_fifth_of_the_convoy_bar_and_the_last_fighter_wins_the_minigame()
    {
        ConvoyDefenseGame convoy = Begin();
        Run(9);
        Assert.InRange(convoy.Freighters.Count, 2, 3);
        Assert.Distinct(convoy.Freighters.Select(static ally => ally.Lane));
        ConvoyFreighter lost = convoy.Freighters[0];
        int lane = lost.Lane;
        lost.TakeHit(lost.MaxHealth);
        // Hitting the same freighter again must not lower the bar a second time, and its lane must
        // be free.
        lost.TakeHit(lost.MaxHealth);
        Assert.Equal((0.8f, null), (MathF.Round(convoy.ConvoyStrength, 2), convoy.FreightersByLane[lane]));
        for (int i = 0; i < 9; i++)
            convoy.OnFighterLost();
        Assert.True(convoy.GameObject.IsActive);
        convoy.OnFighterLost();
        Assert.False(convoy.GameObject.IsActive);
    }

    /// <summary>
    /// Damage bonuses of the ship apply to the port as well. A bomb damages the boss itself, so it must not count again
    /// for each port.
    /// </summary>
    [Fact]
    public void Shots_at_a_port_reduce_the_bar_of_the_enemy_side_but_bombs_do_not()
    {
        ConvoyDefenseGame convoy = Begin();
        ConvoyBossPart port = Templates.Create("Bosses/Common/ConvoyBossPart").Get<ConvoyBossPart>()!;
        Run(0.1f);
        port.ChangeHealth(-10_000, DamageType.None);
        Assert.Equal(0.9f, convoy.EnemyStrength, 3);
        // Doubles the next shot, which therefore takes 0.2 instead of 0.1 from the bar.
        ship.Battle.Stats.DamageBonus.AddBonus("gift", 1, true);
        port.ChangeHealth(-10_000, DamageType.None);
        Assert.Equal(0.7f, convoy.EnemyStrength, 3);
        BombAndShield.Instance.DetonateBomb(true);
        Run(1.2f);
        Assert.Equal(0.7f, convoy.EnemyStrength, 3);
    }

    [Fact]
    public void Hits_on_the_port_of_the_carrier_boss_reduce_the_convoy_bar_but_never_destroy_it()
    {
        BossController boss = TestBattle.CreateBoss<BossController>(10);
        Run(0.1f);
        // Ends the first phase; the port and the game exist only after this.
        boss.KillCurrentPhaseParts(false);
        Run(0.2f);
        ConvoyBossPart port = GameObject.FindFirst<ConvoyBossPart>()!;
        ConvoyDefenseGame game = ConvoyDefenseGame.Instance!;
        // Pure damage must change neither the bar nor the port; the checks below would reveal it.
        port.TakePureDamage(999999);
        // Half of the port's share of the boss's health empties exactly half of the bar.
        port.ChangeHealth(-port.BossHealthShare * boss.MaxHealth / 2, DamageType.None);
        Assert.Equal(0.5f, game.EnemyStrength, 0.001f);
        Assert.Equal(port.MaxHealth, port.Health);
        // More than the bar has left: the game ends, and the boss moves on to its next phase.
        port.ChangeHealth(-boss.MaxHealth, DamageType.None);
        Assert.Equal((2, false), (boss.PhaseIndex, game.GameObject.IsActive));
    }
}
