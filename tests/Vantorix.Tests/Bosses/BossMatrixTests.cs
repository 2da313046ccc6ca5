/*
 * Runs the lightning, laser and electro-node grids of bosses through simulated time and checks
 * what they do to a ship and what they leave behind. The constructor gives each test a campaign
 * ship with its controller off and a small collider, so the ship stays where a test puts it and
 * can still be hit. Grids are set up or retimed while inactive and then activated, because
 * activation starts the attack. After that, TestShip.Run alone moves time forward, and the asserts
 * read the state between runs.
 */
namespace Vantorix.Tests;

public class BossMatrixTests
{
    readonly TestShip ship = new();

    public BossMatrixTests()
    {
        GameStart.Register();
        ship.Battle.Mode = BattleMode.Campaign;
        ship.Controller.Enabled = false;
        ship.State.GameObject.Add<CircleCollider>().Radius = 0.2f;
    }

    /// <summary>
    /// Builds a storm that is still inactive, so the caller decides when it starts and the fields
    /// are filled in before then. Both entries of maxBalls get the same number, so it does not
    /// matter which one the storm reads. One row of three columns gives the ball targets at x = -2,
    /// 0 and 2.
    /// </summary>
    static MGBossLightningMatrix CreateMatrix(int balls)
    {
        GameObject thing = new("Storm", active: false) { Transform = { Position = new Vector2(0, 6) } };
        MGBossLightningMatrix storm = thing.Add<MGBossLightningMatrix>();
        storm.ballSpawnPoints = [thing.Transform];
        storm.maxBalls = [balls, balls];
        storm.nRows = 1;
        storm.nCols = 3;
        return storm;
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void Lightning_kills_a_ship_that_is_in_its_path_to_a_ball(float x, bool dies)
    {
        MGBossLightningMatrix storm = CreateMatrix(99);
        ship.Controller.Transform.Position = new Vector2(x, 3);
        // Invulnerability has to go first, or a strike could pass without a death and the case at
        // x = 0 would fail.
        ship.State.ClearInvulStatus();
        int deaths = ship.State.timesDied;
        storm.GameObject.SetActive(true);
        TestShip.Run(0.9f);
        // At 0.9 seconds the targets are already chosen but nothing may have struck yet. The
        // strike has to fall within the next 1.5 seconds.
        Assert.Equal([-2, 0, 2], storm.balls.Select(static ball => ball.targetPos.X).Order());
        Assert.Equal(deaths, ship.State.timesDied);
        TestShip.Run(1.5f);
        // A death shows either in the counter or in the isDead flag, so both are checked.
        Assert.Equal(dies, ship.State.timesDied > deaths || ship.State.isDead);
    }

    [Fact]
    public void Lightning_attack_that_is_cancelled_explodes_its_balls_and_leaves_none_behind()
    {
        MGBossLightningMatrix storm = CreateMatrix(3);
        storm.GameObject.SetActive(true);
        TestShip.Run(0.15f);
        storm.GameObject.SetActive(false);
        // No time runs between the cancellation and this count, so the two balls launched in the
        // first 0.15 seconds are still there with their colliders on. The later run gives them
        // time to explode and return to the pool.
        Assert.Equal(2, storm.balls.Count(static ball => ball.col.Enabled));
        TestShip.Run(2.5f);
        Assert.Equal((2, 0), (storm.balls.Count, Pools.LiveCount(storm.ballTemplate)));
    }

    [Fact]
    public void Each_laser_shows_a_warning_before_it_fires_and_follows_the_speed_of_its_boss()
    {
        GameObject grid = Templates.Create("Bosses/Common/LaserGrid");
        MGLaserMatrix matrix = grid.Get<MGLaserMatrix>()!;
        // A charge of 1 second at a time factor of 0.5 should end after 0.5 seconds, between the
        // checks at 0.4 and 0.7. If the factor were ignored, the warning would still show at 0.7.
        matrix.chargeTime = 1;
        matrix.timeMult = 0.5f;
        grid.SetActive(true);
        MGLaserMatrixBeam beam = matrix.sequences[0].beams[0];
        TestShip.Run(0.4f);
        // The member called laser is the warning and ray is the beam that fires, so exactly one of
        // them is active at each check.
        Assert.Equal((true, false), (beam.laser.Active, beam.ray.Active));
        TestShip.Run(0.3f);
        Assert.Equal((false, true), (beam.laser.Active, beam.ray.Active));
        grid.SetActive(false);
        grid.SetActive(true);
        // The grid is switched off while its ray is firing. Starting again must not carry that ray
        // over, as it would hit without a warning.
        Assert.False(beam.ray.Active);
    }

    [Fact]
    public void Reused_lightning_link_appears_and_hits_only_at_the_current_positions_of_its_nodes()
    {
        MGElectroMatrix_Node from = Star(new(-2, 0));
        MGElectroMatrix_Node to = Star(new(2, 0));
        ship.Controller.Transform.Position = new Vector2(0, 3);
        // The first link runs along y = 0 while the ship waits above it at (0, 3). It exists only
        // to leave old positions in the nodes that the second link could wrongly reuse.
        Link();
        from.ClearLink();
        ship.Controller.Transform.Position = Vector2.Zero;
        // The new link stands upright at x = -2, while the ship now sits at the middle of the old
        // one. A death during the second Link call would therefore mean that the old line was
        // used.
        to.Transform.Position = to.targetPos = new Vector2(-2, 4);
        ship.State.ClearInvulStatus();
        int deaths = ship.State.timesDied;
        Link();
        Assert.Equal((deaths, false), (ship.State.timesDied, ship.State.isDead));
        // This is the middle of the new link, where the ship must be hit.
        ship.Controller.Transform.Position = new Vector2(-2, 2);
        TestShip.Run(0.1f);
        Assert.True(ship.State.timesDied > deaths || ship.State.isDead);

        static MGElectroMatrix_Node Star(Vector2 at)
        {
            MGElectroMatrix_Node star = Templates.Create("Bosses/Common/ElectroNode", at).Get<MGElectroMatrix_Node>()!;
            star.targetPos = at;
            // With no float range and a target equal to its position, a star has no reason to
            // drift, so the line between two stars stays where the test expects it.
            star.floatRange = 0;
            return star;
        }

        void Link()
        {
            from.Prepare(to);
            TestShip.Run(0.1f);
            from.Link();
            TestShip.Run(0.1f);
        }
    }

    [Fact]
    public void Electro_nodes_link_up_one_after_another_and_disappear_after_the_last_formation()
    {
        GameObject figures = new("Figures", active: false);
        MGElectroMatrix matrix = figures.Add<MGElectroMatrix>();
        matrix.nodeContainer = figures.Transform;
        // Makes one figure of three places and one of two. The largest figure sets the number of
        // nodes, 3, and a chain of three nodes has at most 2 links.
        matrix.waypointLists =
        [
            .. new[] { 3, 2 }.Select(places =>
            {
                Transform figure = new GameObject("Figure", parent: figures.Transform).Transform;
                for (int i = 0; i < places; i++)
                    new GameObject("Place", parent: figure).Transform.LocalPosition = new Vector2(i, places);
                return figure;
            }),
        ];
        matrix.loops = 1;
        matrix.lingerDelay = 1;
        matrix.swapDelay = 1;
        matrix.disableDelay = 1;
        figures.SetActive(true);
        List<int> links = [];
        // Samples the active links once a second until the matrix switches itself off. The limit
        // of 20 keeps a matrix that never ends from hanging the test.
        for (int second = 0; figures.Active && second < 20; second++)
        {
            TestShip.Run(1);
            links.Add(matrix.nodes.Count(static node => node.lineBox.GameObject.Active));
        }
        Assert.Equal((3, 2, false), (matrix.nodes.Count, links.Max(), figures.Active));
        // Leaves out the first two samples, when links may not have formed yet, and the last one,
        // when everything is gone. A zero in between shows that the links are dropped while the
        // nodes change figures.
        Assert.Contains(0, links[2..^1]);
    }
}
