/*
 * Checks who heals a boss, by how much, and when healing stops. Worms, repair bots, repair ships
 * and self-healing each get a boss or enemy with lowered health, and the tests compare its health
 * after simulated time. Several tests reset the health repeatedly to expose the limit on total
 * healing, which would stay hidden if the part simply became full.
 */
namespace Vantorix.Tests;

public class BossHealingTests : GameTest
{
    readonly TestShip ship;

    public BossHealingTests()
    {
        ship = TestShip.CreateIdle(new Vector2(0, -5));
        GameRandom.Seed(3);
    }

    [Theory]
    [InlineData(0, 105)]
    [InlineData(3.5f, 100)]
    public void Worm_heals_the_boss_only_by_what_it_has_drained_from_a_nearby_ship(float away, float health)
    {
        WormSpawner nest = new GameObject("Nest").Add<WormSpawner>();
        Enemy boss = new GameObject("Boss").Add<Enemy>();
        (boss.Health, boss.MaxHealth, nest.HealTarget) = (100, 1000, boss);
        nest.Spawn();
        Worm worm = nest.Worms.Single();
        // Without its own movement, the worm stays exactly where the test puts it, so the distance
        // to the ship is known.
        worm.Movement.Enabled = false;
        worm.HealPercentPerCharge = 0.5f;
        worm.ChargeSeconds = 1;
        worm.Enemy.Transform.Position = Vector2.Zero;
        ship.Controller.Transform.Position = new Vector2(away, 0);
        // Invulnerability does not stop the draining: the first row still expects the boss to
        // heal.
        ship.State.Protection.ExtendInvulnerability(99);
        Run(1);
        worm.Transform.Position = new Vector2(0, -6);
        Run(4);
        Assert.Equal((health, 0), (MathF.Round(boss.Health), Pools.CountInUse(nest.WormTemplate)));
    }

    [Fact]
    public void Repair_bot_heals_the_most_damaged_part_until_the_bot_is_destroyed()
    {
        RepairBot mender = TestBattle.CreateBoss<RepairBot>(6);
        Run(0.1f);
        BossPart part = mender.Boss.Phases[0].Parts[2];
        // Part 1 keeps 90 percent and part 2 only half, so part 2 is the one to repair.
        mender.Boss.Phases[0].Parts[1].Health *= 0.9f;
        float hurt = part.Health = part.MaxHealth / 2;
        Run(6);
        Assert.True(part.Health > hurt);
        mender.Enemy.Kill();
        hurt = part.Health;
        Run(2);
        Assert.Equal((hurt, false), (part.Health, mender.GameObject.IsActive));
    }

    /// <summary>
    /// The most damaged living part regains about a hundredth of its health per second. A lost healer is replaced only
    /// after a while.
    /// </summary>
    [Fact]
    public void Healers_repair_the_most_damaged_living_part_and_are_not_replaced_at_once()
    {
        TinyBoss tiny = new([3]);
        GameObject menders = Templates.Create("Bosses/Common/Menders", parent: tiny.Boss.Transform);
        tiny.GetPart(0, 0).Health = 100;
        tiny.GetPart(0, 1).Health = 200;
        // The dead part has the least health of all, but healers must pass over it and choose the
        // living part with 100.
        tiny.GetPart(0, 2).Kill();
        menders.SetActive(true);
        Run(3.5f);
        BossRepairer[] ships = [.. Battlefield.Enemies.OfType<BossRepairer>()];
        Assert.Equal((2, true), (ships.Length, Array.TrueForAll(ships, ship => ship.TargetPart == tiny.GetPart(0, 0))));
        // The part with 200 must stay exactly there, which shows that both ships work on one part.
        Assert.Equal((true, 200), (tiny.GetPart(0, 0).Health > 105, tiny.GetPart(0, 1).Health));
        ships[0].Kill();
        Run(8);
        // Eight seconds after the loss there is still one healer, so the replacement takes longer
        // than that.
        Assert.Single(Battlefield.Enemies.OfType<BossRepairer>());
    }

    [Fact]
    public void Healer_reused_from_the_pool_does_not_show_the_beam_of_its_previous_use()
    {
        TinyBoss tiny = new([1]);
        BossRepairer Send() => Pools.Spawn<BossRepairer>("Bosses/Common/BossRepairer", Vector2.Zero);
        tiny.GetPart(0).Health = 1;
        BossRepairer first = Send();
        first.Boss = tiny.Boss;
        Run(0.1f);
        Assert.True(first.RepairBeam.GameObject.IsActive);
        // Returning the healer while its beam is visible lets the next spawn reuse it in that
        // state.
        Pools.Despawn(first.GameObject);
        Assert.False(Send().RepairBeam.GameObject.IsActive);
    }

    [Fact]
    public void Repairs_of_a_part_by_all_healers_together_are_limited_to_its_full_health()
    {
        TinyBoss tiny = new([1]);
        BossRepairer healer = Templates.Create("Bosses/Common/BossRepairer").Get<BossRepairer>()!;
        healer.Boss = tiny.Boss;
        healer.RepairedFractionPerSecond = 2;
        GameObject bot = new("Bot", active: false);
        RepairBot other = bot.Add<RepairBot>();
        (other.Boss, other.Enemy, other.Arm, other.RepairEffect, other.RepairedFractionPerSecond) = (
            tiny.Boss,
            bot.Add<Enemy>(),
            bot.Transform,
            new("Ray"),
            2
        );
        bot.SetActive(true);
        float mended = 0;
        // Two healers at 2 times full health per second for 2 s could restore 8 times the maximum.
        // Health is put back to 1 each round, so only a shared limit can keep the sum at one full
        // health.
        for (int i = 0; i < 20; i++)
        {
            tiny.GetPart(0).Health = 1;
            Run(0.1f);
            mended += tiny.GetPart(0).Health - 1;
        }
        Assert.Equal(tiny.GetPart(0).MaxHealth, mended, 0.1f);
    }

    [Fact]
    public void Mini_boss_heals_itself_by_no_more_than_its_full_health_in_total()
    {
        TinyBoss tiny = new([1]);
        SelfHealing mending = tiny.Wave.Add<SelfHealing>();
        mending.Enemy = tiny.GetPart(0);
        mending.HealFraction = 0.5f;
        float mended = 0;
        // Four heals of half the maximum would give twice the full health, but the sum has to stop
        // at one.
        for (int i = 0; i < 4; i++)
        {
            tiny.GetPart(0).Health = 1;
            mending.HealEnemy();
            Run(1.2f);
            mended += tiny.GetPart(0).Health - 1;
        }
        Assert.Equal(tiny.GetPart(0).MaxHealth, mended, 1f);
    }
}
