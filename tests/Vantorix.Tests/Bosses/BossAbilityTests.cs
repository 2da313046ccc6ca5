/*
 * Checks special abilities of bosses: guns that outlive their part, cloaking, the paired fire of a
 * snake and the convoy bar of a carrier. Guns and cloaks are tried on a TinyBoss, built from the
 * number of parts in each phase, while the snake and the carrier come from the real waves of
 * BossCatalog and need a TestShip first. Phases and parts are counted from 0.
 */
namespace Vantorix.Tests;

public class BossAbilityTests : GameTest
{
    /// <summary>
    /// xUnit creates a new instance for each test, so each one starts from the same random seed,
    /// whichever tests ran before it.
    /// </summary>
    public BossAbilityTests() => GameRandom.Seed(3);

    [Fact]
    public void Guns_of_a_destroyed_part_stop_firing_unless_another_part_goes_on_using_them()
    {
        TinyBoss tiny = new(
            [2],
            boss =>
            {
                foreach (BossPart part in boss.Phases[0].Parts)
                    new GameObject("Gun" + part.Name, parent: part.Transform).Add<CircleShot>();
            }
        );
        tiny.GetPart(0, 1).KeepsSpriteAndGuns = true;
        // Destroyed parts may have switched their guns off, so the search has to include inactive
        // objects; otherwise it would find nothing for them.
        bool[] Armed() =>
            [
                .. tiny
                    .Boss.Phases[0]
                    .Parts.Select(static part => part.GetInChildren<BaseShot>(inactive: true)!.GameObject.IsActiveSelf),
            ];
        tiny.GetPart(0).KillOrWeaken(false);
        Assert.Equal([false, true], Armed());
        tiny.GetPart(0, 1).KillOrWeaken(false);
        Assert.Equal([false, true], Armed());
    }

    [Fact]
    public void Cloaked_boss_cannot_be_hit_and_gets_back_only_the_hit_boxes_it_had_before()
    {
        TinyBoss tiny = new([3]);
        // Part 2 is left closed, to show that the end of a cloak does not open a hit box that was
        // closed before.
        foreach (int part in new[] { 0, 1 })
            tiny.GetPart(0, part).SetHittable(true);
        BossCloak cloak = new GameObject("Cloak", parent: tiny.Boss.Transform).Add<BossCloak>();
        cloak.MaxCloakSeconds = 1;
        bool[] Open() => [.. tiny.Boss.Phases[0].Parts.Select(static part => part.HitBox!.Enabled)];
        cloak.Cloak();
        Assert.Equal([false, false, false], Open());
        // Destroyed during the cloak, part 0 must stay closed when the cloak ends after 1 second,
        // so only part 1 opens again.
        tiny.GetPart(0).KillOrWeaken(false);
        Run(1.1f);
        Assert.Equal([false, true, false], Open());
        cloak.Cloak();
        // Switching off the cloak in the middle must give back the hit boxes at once, or the boss
        // could no longer be hit.
        cloak.GameObject.SetActive(false);
        Assert.Equal((false, true), (cloak.IsCloaked, Open()[1]));
    }

    [Fact]
    public void Cloaking_hides_the_boss_but_not_its_HUD_elements()
    {
        TinyBoss tiny = new([1]);
        SpriteRenderer[] pictures =
        [
            .. ((string[])["Enemies", "Hud"]).Select(layer =>
            {
                SpriteRenderer picture = new GameObject(layer, parent: tiny.Boss.Transform).Add<SpriteRenderer>();
                picture.SortingLayer = layer;
                return picture;
            }),
        ];
        BossCloak cloak = new GameObject("Cloak", parent: tiny.Boss.Transform).Add<BossCloak>();
        cloak.Cloak();
        Run(cloak.FadeSeconds + 0.1f);
        Assert.Equal([true, false], pictures.Select(static picture => picture.Effects.Dissolve > 0));
    }

    [Fact]
    public void Neighbouring_segments_of_a_damaged_snake_boss_fire_together()
    {
        _ = new TestShip();
        GameObject wave = Templates.Create(BossCatalog.GetWavePath(4, 1));
        Run(0.1f);
        Snake snake = wave.GetInChildren<Snake>()!;
        snake.Nodes[3].Get<BossPart>()!.KillOrWeaken(false);
        snake.StartSectionFire();
        // The first and last nodes and the dead ones do not count, so the living nodes on either
        // side of a gap are neighbours too.
        List<SnakeNode> body = [.. snake.Nodes.Skip(1).SkipLast(1).Where(static node => !node.IsDead)];
        int first = body.IndexOf(snake.FiringNodes[0]);
        Assert.Equal(body.GetRange(first, 2), snake.FiringNodes);
        Assert.True(snake.FiringNodes.TrueForAll(static node => node.FiringMark!.IsActive));
        snake.StartScatterFire();
        Assert.Empty(snake.FiringNodes);
    }

    [Fact]
    public void Hits_on_the_port_of_the_carrier_boss_reduce_the_convoy_bar_but_never_destroy_it()
    {
        _ = new TestShip();
        GameObject wave = Templates.Create(BossCatalog.GetWavePath(10, 1));
        BossController boss = wave.GetInChildren<BossController>(inactive: true)!;
        Run(0.1f);
        boss.KillCurrentPhaseParts(false);
        Run(0.2f);
        ConvoyBossPart port = wave.GetInChildren<ConvoyBossPart>()!;
        ConvoyDefenseGame game = ConvoyDefenseGame.Instance!;
        // This huge damage must leave no trace: the check below expects full health, and a bar
        // lowered only by the next hit, from 1 to 0.5.
        port.TakePureDamage(999999);
        port.ChangeHealth(-port.BossHealthShare * boss.MaxHealth / 2, DamageType.None);
        Assert.Equal((0.5f, port.MaxHealth), (game.EnemyStrength, port.Health), new ApproximateComparer());
        // A hit as large as the boss's whole health empties the bar, which ends the convoy game
        // and moves the boss on to its next phase.
        port.ChangeHealth(-boss.MaxHealth, DamageType.None);
        Assert.Equal((2, false), (boss.PhaseIndex, game.GameObject.IsActive));
    }

    sealed class ApproximateComparer : IEqualityComparer<(float, float)>
    {
        public bool Equals((float, float) a, (float, float) b) =>
            MathF.Abs(a.Item1 - b.Item1) < 0.001f && a.Item2 == b.Item2;

        /// <summary>
        /// Pairs within the tolerance count as equal and so need equal hash codes, which a constant
        /// guarantees.
        /// </summary>
        public int GetHashCode((float, float) pair) => 0;
    }
}
