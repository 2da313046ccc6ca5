/*
 * Checks storms, laser grids and electro nodes: when they warn, where they strike and what they
 * leave behind. The ship gets a collider of radius 0.2 in the constructor, and tests that expect a
 * hit clear its protection first. Attacks start and stop by activating their objects, so settings
 * are made while the object is inactive.
 */
namespace Vantorix.Tests;

public class BossLightningTests : GameTest
{
    readonly TestShip ship;

    public BossLightningTests()
    {
        ship = TestShip.CreateIdle();
        ship.State.GameObject.Add<CircleCollider>().Radius = 0.2f;
    }

    /// <summary>
    /// Builds an inactive storm with one row of three columns and a fixed number of balls, so the
    /// caller can place the ship before starting it.
    /// </summary>
    static LightningStorm CreateStorm(int balls)
    {
        GameObject thing = new("Storm", active: false) { Transform = { Position = new Vector2(0, 6) } };
        LightningStorm storm = thing.Add<LightningStorm>();
        storm.BallSpawnPoints = [thing.Transform];
        storm.BallCountRange = [balls, balls];
        storm.Rows = 1;
        storm.Columns = 3;
        return storm;
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void Lightning_kills_a_ship_that_is_in_its_path_to_a_ball(float x, bool dies)
    {
        LightningStorm storm = CreateStorm(99);
        ship.Controller.Transform.Position = new Vector2(x, 3);
        ship.State.Protection.Clear();
        int deaths = ship.State.DeathCount;
        storm.GameObject.SetActive(true);
        Run(0.9f);
        // Although 99 balls are requested, the grid has three places, at x = -2, 0 and 2. A ship
        // at 0 is in a path, and one at 1 is between two.
        Assert.Equal([-2, 0, 2], storm.Balls.Select(static ball => ball.TargetPosition.X).Order());
        // Nobody may die yet, because the lightning strikes only in the following 1.5 s.
        Assert.Equal(deaths, ship.State.DeathCount);
        Run(1.5f);
        // A hit counts whether the ship is still dead or has only raised its death counter.
        Assert.Equal(dies, ship.State.DeathCount > deaths || ship.State.IsDead);
    }

    [Fact]
    public void Lightning_attack_that_is_cancelled_explodes_its_balls_and_leaves_none_behind()
    {
        LightningStorm storm = CreateStorm(3);
        storm.GameObject.SetActive(true);
        Run(0.15f);
        storm.GameObject.SetActive(false);
        // Only two of the three balls had appeared after 0.15 s, and cancelling must explode those
        // without sending the third.
        Assert.Equal(2, storm.Balls.Count(static ball => ball.ExplosionCollider.Enabled));
        Run(2.5f);
        Assert.Equal((2, 0), (storm.Balls.Count, Pools.CountInUse(storm.BallTemplate)));
    }

    [Fact]
    public void Each_laser_shows_a_warning_before_it_fires_and_follows_the_speed_of_its_boss()
    {
        GameObject grid = Templates.Create("Bosses/Common/LaserGrid");
        LaserGrid lasers = grid.Get<LaserGrid>()!;
        lasers.ChargeSeconds = 1;
        lasers.DurationFactor = 0.5f;
        grid.SetActive(true);
        LaserGridBeam beam = lasers.BeamGroups[0].Beams[0];
        // The charge takes 1 s times 0.5, so 0.4 s is still in the warning and 0.7 s is after it.
        Run(0.4f);
        Assert.Equal((true, false), (beam.WarningLine.IsActive, beam.DeadlyBeam.IsActive));
        Run(0.3f);
        Assert.Equal((false, true), (beam.WarningLine.IsActive, beam.DeadlyBeam.IsActive));
        // Restarting during the shot must bring the laser back without its deadly beam.
        grid.SetActive(false);
        grid.SetActive(true);
        Assert.False(beam.DeadlyBeam.IsActive);
    }

    [Fact]
    public void Reused_lightning_link_appears_and_hits_only_at_the_current_positions_of_its_nodes()
    {
        ElectroNode from = Star(new(-2, 0));
        ElectroNode to = Star(new(2, 0));
        ship.Controller.Transform.Position = new Vector2(0, 3);
        // The first link runs along y = 0 while the ship is away at y = 3, so it harms nobody.
        Link();
        from.ClearLink();
        // The ship now stands on the old line, and the new one runs along x = -2. A link that kept
        // its old shape would kill the ship here.
        ship.Controller.Transform.Position = Vector2.Zero;
        // Position and target move together, so the node has no way left to travel.
        to.Transform.Position = to.TargetPosition = new Vector2(-2, 4);
        ship.State.Protection.Clear();
        int deaths = ship.State.DeathCount;
        Link();
        Assert.Equal((deaths, false), (ship.State.DeathCount, ship.State.IsDead));
        // Halfway along the new line the ship must be hit, which proves that the link is active.
        ship.Controller.Transform.Position = new Vector2(-2, 2);
        Run(0.1f);
        Assert.True(ship.State.DeathCount > deaths || ship.State.IsDead);

        static ElectroNode Star(Vector2 at)
        {
            ElectroNode star = Templates.Create("Bosses/Common/ElectroNode", at).Get<ElectroNode>()!;
            star.TargetPosition = at;
            star.FloatRange = 0;
            return star;
        }

        void Link()
        {
            from.AnnounceLink(to);
            Run(0.1f);
            from.Link();
            Run(0.1f);
        }
    }

    [Fact]
    public void Electro_nodes_link_up_one_after_another_and_disappear_after_the_last_formation()
    {
        GameObject figures = new("Figures", active: false);
        ElectroFigures nodes = figures.Add<ElectroFigures>();
        nodes.NodeContainer = figures.Transform;
        nodes.Formations =
        [
            .. new[] { 3, 2 }.Select(places =>
            {
                Transform figure = new GameObject("Figure", parent: figures.Transform).Transform;
                for (int i = 0; i < places; i++)
                    new GameObject("Place", parent: figure).Transform.LocalPosition = new Vector2(i, places);
                return figure;
            }),
        ];
        nodes.MaxFormations = 2;
        nodes.ChainSeconds = 1;
        nodes.RegroupSeconds = 1;
        nodes.LastChainSeconds = 1;
        figures.SetActive(true);
        List<int> links = [];
        // The second condition ends the loop after 20 s if the figures never disappear.
        for (int second = 0; figures.IsActive && second < 20; second++)
        {
            Run(1);
            links.Add(nodes.Nodes.Count(static node => node.DeadlyLine.GameObject.IsActive));
        }
        // Three nodes in a chain need two lines, which is the highest count expected.
        Assert.Equal((3, 2, false), (nodes.Nodes.Count, links.Max(), figures.IsActive));
        // The first two samples and the last are left out, so the zero must come from the pause
        // between formations and not from the start or end.
        Assert.Contains(0, links[2..^1]);
    }
}
