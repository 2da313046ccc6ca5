namespace Vantorix.Tests;

public class ElementTests
{
    readonly TestShip ship = new();

    public ElementTests()
    {
        GameStart.Register();
        ship.State.GameObject.Add<CircleCollider>().Radius = 0.2f;
    }

    void HitShip(string puff)
    {
        PatternField.AddBullet(BulletLooks.Find(puff)!, ship.State.Transform.Position, 0);
        TestShip.Run(0.1f);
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
        ship.Controller.shieldType = shield;
        HitShip(puff);
        Assert.False(ship.State.isDead);
        Assert.Equal(temperature, ship.State.temperature, 1.2f);
    }

    static readonly Action<Player>[] Shields =
    [
        static _ => ItemInGamePlay.Instance.InviClick(),
        static ship => ship.SetShield(9),
        static ship => ship.ActivateSafeZone(9),
        static ship => ship.ActivateShieldBomb(true),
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
                ship.State.ActivateShieldBomb(false);
                ship.State.ClearInvulStatus();
                raise(ship.State);
                for (int touch = 0; touch < 20; touch++)
                    HitShip(puff);
                Assert.Equal((false, 50, 0), (ship.State.isDead, ship.State.temperature, ship.State.gooAmount));
                Assert.Equal(
                    (false, puff != "frost"),
                    (ship.Controller.HasDebuff(PlayerDebuff.Corroded), ship.Controller.canMove)
                );
            }
        );

    [Theory]
    [InlineData("PoolFire")]
    [InlineData("PoolAcid")]
    public void Puddle_harms_a_ship_that_is_still_in_it_when_the_shield_ends(string puddle)
    {
        ship.State.SetShield(1);
        Pools.Spawn("Bosses/Common/" + puddle, ship.State.Transform.Position);
        TestShip.Run(0.9f);
        Assert.Equal((50, 0), (ship.State.temperature, ship.State.gooAmount));
        TestShip.Run(0.5f);
        Assert.True(ship.State.temperature > 50 || ship.State.gooAmount > 0);
    }

    /// <summary>The ship's shots take on the element of its shield.</summary>
    [Theory]
    [InlineData(TemperatureState.burned, BulletController.BULLET_DEFAULT, false)]
    [InlineData(TemperatureState.chilled, BulletController.BULLET_DEFAULT, false)]
    [InlineData(TemperatureState.burned, BulletController.BULLET_MAIN_13_LEFT, false)]
    [InlineData(TemperatureState.chilled, BulletController.BULLET_MAIN_11, true)]
    public void Shot_with_an_element_burns_or_chills_the_enemy_that_it_hits(
        TemperatureState element,
        int kind,
        bool fliesOn
    )
    {
        Enemy enemy = Pools.Spawn<Enemy>("EnemyNew", new Vector2(0, 2));
        enemy.SetInfo(new() { hp = 1000, typeEnemy = 3 });
        enemy.StartNew(0, 0);
        BulletController shot = Pools.Spawn<BulletController>("BullPlayer");
        shot.setBull(BulletBox.Spark, 10, 5, type: kind);
        shot.tempState = element;
        enemy.OnGetHit(shot.GameObject);
        Assert.Equal(
            (fliesOn, element),
            (
                shot.GameObject.Active,
                enemy.burnedDuration > 0 ? TemperatureState.burned
                : enemy.slowedDuration > 0 ? TemperatureState.chilled
                : TemperatureState.normal
            )
        );
    }

    [Fact]
    public void Hit_that_the_ship_survived_is_not_recorded_as_the_cause_of_its_death()
    {
        ship.State.SetShield(1);
        HitShip("orb@red");
        Assert.False(ship.State.isDead);
        Assert.Equal((null, null), (ship.State.ebull, ship.State.struckBy));
        ship.State.ClearInvulStatus();
        HitShip("orb@red");
        Assert.NotNull(ship.State.struckBy);
    }

    [Theory]
    [InlineData(ElementType.Ice, ElementType.Fire, ElementCounter.Stronger)]
    [InlineData(ElementType.Fire, ElementType.Ice, ElementCounter.Weaker)]
    [InlineData(ElementType.Fire, ElementType.Electro, ElementCounter.None)]
    [InlineData(ElementType.Fire, ElementType.Fire, ElementCounter.None)]
    [InlineData(ElementType.Ethereal, ElementType.Ethereal, ElementCounter.Stronger)]
    [InlineData(ElementType.None, ElementType.None, ElementCounter.None)]
    public void Counter_state_of_two_elements_is_stronger_or_weaker_or_neutral(
        ElementType one,
        ElementType other,
        ElementCounter fares
    ) => Assert.Equal(fares, MGElementManager.GetCounterState(one, other));

    [Fact]
    public void Ship_in_the_tail_of_an_ice_comet_is_chilled_but_never_frozen()
    {
        const int Behind = 20;
        Transform comet = Templates.Create("IceComet").Transform;
        Queue<Vector2> way = new();
        for (int frame = 0; frame < 240; frame++)
        {
            way.Enqueue(comet.Position);
            if (way.Count > Behind)
                ship.State.Transform.Position = way.Dequeue();
            World.Tick();
            Assert.NotEqual(TemperatureState.frozen, ship.State.tempState);
        }
        Assert.Equal(TemperatureState.chilled, ship.State.tempState);
    }

    [Fact]
    public void Acid_corrodes_the_ship_until_the_player_shakes_it_off()
    {
        ship.Controller.Transform.Position = new Vector2(1, -4);
        HitShip("acid");
        TestShip.Run(2);
        float before = ship.State.gooAmount;
        Assert.InRange(before, 0.1f, 0.9f);
        for (int i = 0; i < 60 && ship.State.gooAmount > 0; i++)
        {
            ship.Controller.Transform.Position += new Vector2(i % 2 == 0 ? 0.6f : -0.6f, 0);
            TestShip.Run(0.04f);
        }
        Assert.Equal((0, false), (ship.State.gooAmount, ship.Controller.HasDebuff(PlayerDebuff.Corroded)));
    }
}
