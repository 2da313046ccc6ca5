/*
 * Checks how elements act on the ship and its enemies: heat, cold, acid and frost, the shields
 * against them and the way elements counter each other. Most tests use the TestShip from the
 * constructor, touch it through HitShip or a pool, and read its temperature, acid and debuffs. A
 * temperature of 50 is neutral. The last test starts a real battle instead, because it needs the
 * display.
 */
namespace Vantorix.Tests;

public class ElementTests : GameTest
{
    readonly TestShip ship;

    public ElementTests()
    {
        ship = new();
        // Bullets need a collider on the ship to touch it.
        ship.State.GameObject.Add<CircleCollider>().Radius = 0.2f;
    }

    /// <summary>
    /// Places the bullet on the ship itself and runs a tenth of a second, which is enough for the
    /// contact to take effect.
    /// </summary>
    void HitShip(string puff)
    {
        PatternField.AddBullet(BulletLooks.Find(puff)!, ship.State.Transform.Position, 0);
        Run(0.1f);
    }

    [Theory]
    [InlineData("flame", ShieldType.Basic, 56)]
    [InlineData("flame", ShieldType.Fire, 53)]
    [InlineData("flame", ShieldType.Ice, 56)]
    [InlineData("snow", ShieldType.Basic, 44)]
    [InlineData("snow", ShieldType.Ice, 47)]
    public void Fire_and_snow_change_the_temperature_of_the_ship_and_a_matching_shield_halves_that(
        string puff,
        ShieldType shield,
        float temperature
    )
    {
        ship.Controller.ShieldType = shield;
        HitShip(puff);
        Assert.False(ship.State.IsDead);
        // A flame heats the ship from 50 to 56, or to 53 with a fire shield, and an ice shield
        // does not help against it. The tolerance of 1.2 still tells 53 from 56.
        Assert.Equal(temperature, ship.State.Temperature.Value, 1.2f);
    }

    /// <summary>
    /// The different ways to protect a ship. The first works through a shared instance and so
    /// ignores its argument.
    /// </summary>
    static readonly Action<PlayerShip>[] Shields =
    [
        static _ => BombAndShield.Instance.ActivateShield(),
        static ship => ship.Protection.ExtendShield(9),
        static ship => ship.SafeZone.Activate(9),
        static ship => ship.Protection.IsChargingFireball = true,
    ];

    /// <summary>
    /// Shielded players stop dodging, so nothing may stick to the ship that would harm it after the shield ends. Only
    /// frost still stops it.
    /// </summary>
    [Theory]
    [InlineData("flame")]
    [InlineData("snow")]
    [InlineData("acid")]
    [InlineData("frost")]
    public void Elements_do_not_heat_or_chill_or_corrode_a_shielded_ship(string puff) =>
        Assert.All(
            Shields,
            raise =>
            {
                // The fireball flag is reset on its own before the next protection is raised.
                ship.State.Protection.IsChargingFireball = false;
                ship.State.Protection.Clear();
                raise(ship.State);
                // Twenty touches take two seconds, well within the nine seconds of the timed
                // shields.
                for (int touch = 0; touch < 20; touch++)
                    HitShip(puff);
                Assert.Equal((false, 50, 0), (ship.State.IsDead, ship.State.Temperature.Value, ship.State.Acid.Amount));
                // Corroded must be absent for all bullets, while frost is the one that takes away
                // the ability to move.
                Assert.Equal(
                    (false, puff != "frost"),
                    (ship.Controller.Debuffs.Has(PlayerDebuff.Corroded), ship.Controller.Steering.CanMove)
                );
            }
        );

    [Theory]
    [InlineData("PoolFire")]
    [InlineData("PoolAcid")]
    public void Puddle_harms_a_ship_that_is_still_in_it_when_the_shield_ends(string puddle)
    {
        ship.State.Protection.ExtendShield(1);
        Pools.Spawn("Bosses/Common/" + puddle, ship.State.Transform.Position);
        // The shield lasts one second. At 0.9 nothing may have changed, and at 1.4 the pool must
        // have an effect without a new contact.
        Run(0.9f);
        Assert.Equal((50, 0), (ship.State.Temperature.Value, ship.State.Acid.Amount));
        Run(0.5f);
        // The fire pool raises the temperature and the acid pool the acid, so one of the two is
        // enough.
        Assert.True(ship.State.Temperature.Value > 50 || ship.State.Acid.Amount > 0);
    }

    /// <summary>The ship's shots take on the element of its shield.</summary>
    [Theory]
    [InlineData(TemperatureState.Burned, PlayerBulletType.OrdinaryBullet, false)]
    [InlineData(TemperatureState.Chilled, PlayerBulletType.OrdinaryBullet, false)]
    [InlineData(TemperatureState.Burned, PlayerBulletType.Ship13LeftHeavyShot, false)]
    [InlineData(TemperatureState.Chilled, PlayerBulletType.Ship11PiercingShot, true)]
    public void Shot_with_an_element_burns_or_chills_the_enemy_that_it_hits(
        TemperatureState element,
        int kind,
        bool fliesOn
    )
    {
        Enemy enemy = TestBattle.AddEnemy(new Vector2(0, 2));
        PlayerBullet shot = Pools.Spawn<PlayerBullet>("PlayerBullet");
        shot.Initialise(BulletHitShape.Spark, 10, 5, type: kind);
        shot.TemperatureState = element;
        // The hit is reported directly to the enemy, so the result does not depend on aim or
        // flight time.
        enemy.OnHitBy(shot.GameObject);
        // An ordinary shot is used up by the hit, while the piercing one stays active. The element
        // is read from the timers of the enemy, with burning checked first.
        Assert.Equal(
            (fliesOn, element),
            (
                shot.GameObject.IsActive,
                enemy.Status.BurnSecondsLeft > 0 ? TemperatureState.Burned
                : enemy.Status.SlowSecondsLeft > 0 ? TemperatureState.Chilled
                : TemperatureState.Normal
            )
        );
    }

    [Fact]
    public void Hit_that_the_ship_survived_is_not_recorded_as_the_cause_of_its_death()
    {
        ship.State.Protection.ExtendShield(1);
        HitShip("orb@red");
        Assert.False(ship.State.IsDead);
        Assert.Equal((null, null), (ship.State.StrikingBullet, ship.State.StrikingObject));
        // The same bullet now hits without a shield and has to be recorded, which shows that the
        // first check was not empty by accident.
        ship.State.Protection.Clear();
        HitShip("orb@red");
        Assert.NotNull(ship.State.StrikingObject);
    }

    /// <summary>
    /// The result is seen from the first element: ice is stronger against fire, and fire weaker
    /// against ice. Equal elements are neutral except for Ethereal, which is stronger against
    /// itself.
    /// </summary>
    [Theory]
    [InlineData(ElementType.Ice, ElementType.Fire, ElementComparison.Stronger)]
    [InlineData(ElementType.Fire, ElementType.Ice, ElementComparison.Weaker)]
    [InlineData(ElementType.Fire, ElementType.Electro, ElementComparison.None)]
    [InlineData(ElementType.Fire, ElementType.Fire, ElementComparison.None)]
    [InlineData(ElementType.Ethereal, ElementType.Ethereal, ElementComparison.Stronger)]
    [InlineData(ElementType.None, ElementType.None, ElementComparison.None)]
    public void Counter_state_of_two_elements_is_stronger_or_weaker_or_neutral(
        ElementType one,
        ElementType other,
        ElementComparison fares
    ) => Assert.Equal(fares, ElementRules.Compare(one, other));

    [Fact]
    public void Ship_in_the_tail_of_an_ice_comet_is_chilled_but_never_frozen()
    {
        const int Behind = 20;
        Transform comet = Templates.Create("Enemies/IceComet").Transform;
        Queue<Vector2> way = new();
        for (int frame = 0; frame < 240; frame++)
        {
            way.Enqueue(comet.Position);
            // The ship follows the path of the comet 20 frames behind. In the 21st frame, the
            // queue holds 21 positions and the ship moves to the first.
            if (way.Count > Behind)
                ship.State.Transform.Position = way.Dequeue();
            World.RunFrame();
            // Checked in each frame, since a ship that froze and thawed again would pass a check
            // at the end.
            Assert.NotEqual(TemperatureState.Frozen, ship.State.Temperature.State);
        }
        Assert.Equal(TemperatureState.Chilled, ship.State.Temperature.State);
    }

    [Fact]
    public void Acid_corrodes_the_ship_until_the_player_shakes_it_off()
    {
        ship.Controller.Transform.Position = new Vector2(1, -4);
        HitShip("acid");
        Run(2);
        float before = ship.State.Acid.Amount;
        // There must be acid to shake off, or the loop below would end at once and prove nothing.
        Assert.InRange(before, 0.1f, 0.9f);
        // Jerks the ship left and right by 0.6 until the acid is gone, for at most 60 moves or
        // about 2.4 seconds.
        for (int i = 0; i < 60 && ship.State.Acid.Amount > 0; i++)
        {
            ship.Controller.Transform.Position += new Vector2(i % 2 == 0 ? 0.6f : -0.6f, 0);
            Run(0.04f);
        }
        Assert.Equal((0, false), (ship.State.Acid.Amount, ship.Controller.Debuffs.Has(PlayerDebuff.Corroded)));
    }

    [Theory]
    [InlineData(-3.5f)]
    [InlineData(3.5f)]
    public void Temperature_stays_on_the_screen_when_the_ship_is_at_its_edge(float x)
    {
        BattleHud hud = TestBattle.Begin().Hud!;
        PlayerShip.Instance.Temperature.Value = 80;
        // The positions are close to the left and right edges, where a gauge that simply followed
        // the ship would be cut off.
        PlayerController.Instance.Transform.Position = new Vector2(x, -4);
        World.RunFrame();
        Assert.Equal("80°", hud.TemperatureText!.Value);
        foreach (string part in new[] { "Frame", "Value" })
        {
            Transform shown = hud.TemperatureGauge!.Transform.Find(part)!;
            Bounds bounds = shown.GameObject.Get<UIRect>()!.WorldBounds;
            // Both horizontal ends of each part are converted to screen coordinates, so neither
            // side may stick out.
            Assert.InRange(Canvas.ToView(shown, bounds.Min).X, 0, UIRect.ScreenSize.X);
            Assert.InRange(Canvas.ToView(shown, bounds.Max).X, 0, UIRect.ScreenSize.X);
        }
    }
}
