/*
 * Tests the snake, boss 4, whose Nodes run from the head at index 0 over the links to the tail at
 * the end. Each test creates it, lets it settle, then destroys links, sends new ones or starts a
 * volley, and checks positions and node lists. The constructor runs before each test and provides
 * an idle ship below the boss and a fixed random seed.
 */
namespace Vantorix.Tests;

public class SnakeTests : GameTest
{
    public SnakeTests()
    {
        TestShip.CreateIdle(new Vector2(0, -5));
        GameRandom.Seed(3);
    }

    [Fact]
    public void Snake_closes_the_gap_of_a_destroyed_link_and_reassembles_after_spreading_out()
    {
        Snake snake = TestBattle.CreateBoss<Snake>(4);
        BossController boss = snake.GetInParent<BossController>()!;
        // Jumps would stretch the body and spoil the lengths measured below.
        boss.Get<JumpingBossMove>()!.Enabled = false;
        snake.ScatterVolleyCount = 1;
        boss.Transform.Position = new Vector2(0, 3);
        Run(4);
        float length = Length();
        snake.Nodes[3].Get<BossPart>()!.KillOrWeaken(false);
        Run(2);
        // The upper limit proves that the gap has closed, the lower one that the body has not
        // collapsed. A length of 4 has to end between 1.2 and 3.8.
        Assert.InRange(Length(), length * 0.3f, length * 0.95f);
        snake.StartScatterFire();
        Run(1.5f);
        // The snake begins with eight nodes, six of them links. One was destroyed, so all five
        // others must take part.
        Assert.Equal(5, snake.ScatteredNodes.Count);
        Assert.True(
            snake.ScatteredNodes.Min(node => Vector2.Distance(node.NextPosition, snake.Nodes[0].NextPosition)) > 1
        );
        Run(4);
        Assert.True(Length() < length * 0.95f);

        float Length() => Vector2.Distance(snake.Nodes[0].NextPosition, snake.Nodes[^1].NextPosition);
    }

    /// <summary>Even in the frame in which the links turn towards the places they fly to.</summary>
    [Fact]
    public void Health_bars_of_snake_links_stay_beside_the_links_when_these_spread_out()
    {
        Snake snake = TestBattle.CreateBoss<Snake>(4);
        Run(4);
        List<SnakeNode> links = [.. snake.Nodes.Skip(1).SkipLast(1)];
        for (int hit = 0; hit < 2; hit++)
        {
            links.ForEach(static link => link.Get<BossPart>()!.ChangeHealth(-1, DamageType.None));
            Run(0.1f);
        }
        snake.StartScatterFire();
        World.RunFrame();
        // Beside means to the right: the bar's position must lie beyond the right edge of the
        // link's collider.
        Assert.All(
            links,
            static link =>
                Assert.True(
                    link.GetInChildren<PartHealthBar>()!.Transform.Position.X > link.Get<CircleCollider>()!.Bounds.Max.X
                )
        );
    }

    /// <summary>The tail is the only part that can still be hit.</summary>
    [Fact]
    public void Tail_of_a_snake_without_links_stays_visible_beside_the_moving_head()
    {
        Snake snake = TestBattle.CreateBoss<Snake>(4);
        BossController boss = snake.GetInParent<BossController>()!;
        boss.Get<JumpingBossMove>()!.Enabled = false;
        Run(3);
        CircleCollider tail = snake.Nodes[^1].Get<CircleCollider>()!;
        float head = snake.Nodes[0].GetInChildren<SpriteRenderer>()!.Bounds.Size.Y / 2;
        boss.KillCurrentPhaseParts(false);
        foreach (Vector2 place in (Vector2[])[new(0, 3), new(2, 3), new(0, 3), new(0, 1), new(0, 3)])
        {
            boss.Transform.TweenPosition(place, 1);
            // The move takes one second, which leaves the tail half a second to catch up.
            Run(1.5f);
            // The near edge of the tail must lie outside the head. If half the head were 1 and the
            // tail 0.6 wide, their centres would have to be more than 1.3 apart.
            Assert.True(
                Vector2.Distance(snake.Nodes[0].NextPosition, tail.Bounds.Center) - tail.Bounds.Size.X / 2 > head
            );
        }
    }

    [Fact]
    public void New_link_joins_the_snake_in_front_of_its_tail_unless_it_is_destroyed_first()
    {
        Snake snake = TestBattle.CreateBoss<Snake>(4);
        Run(0.1f);
        SnakeNode tail = snake.Nodes[^1];
        snake.SendNewNode();
        snake.SendNewNode();
        // This one dies on its way, so of the eight nodes and two newcomers only nine nodes may
        // remain.
        snake.NewNodes[0].Enemy.Kill();
        NewSnakeNode fresh = snake.NewNodes.Single();
        Run(9);
        Assert.Equal((9, fresh.Node, tail), (snake.Nodes.Count, snake.Nodes[^2], snake.Nodes[^1]));
        snake.AreNodesScattered = false;
        snake.ScatterVolleyCount = 1;
        snake.StartScatterFire();
        Run(0.5f);
        // The body has seven links, but the formation only six places.
        Assert.Equal(6, snake.ScatteredNodes.Count);
        // No frame runs after this kill, so the link has to leave the list at once.
        fresh.Enemy.Kill();
        Assert.Equal((8, 0), (snake.Nodes.Count, snake.NewNodes.Count));
    }

    [Fact]
    public void Neighbouring_links_of_a_damaged_snake_fire_together()
    {
        Snake snake = TestBattle.CreateBoss<Snake>(4);
        Run(0.1f);
        snake.Nodes[3].Get<BossPart>()!.KillOrWeaken(false);
        snake.StartSectionFire();
        // The dead link may still be in the list, as no frame has run since. Without it, nodes 2
        // and 4 count as neighbours.
        List<SnakeNode> body = [.. snake.Nodes.Skip(1).SkipLast(1).Where(static node => !node.IsDead)];
        int first = body.IndexOf(snake.FiringNodes[0]);
        Assert.Equal(body.GetRange(first, 2), snake.FiringNodes);
        Assert.True(snake.FiringNodes.TrueForAll(static node => node.FiringMark!.IsActive));
        snake.StartScatterFire();
        Assert.Empty(snake.FiringNodes);
    }
}
