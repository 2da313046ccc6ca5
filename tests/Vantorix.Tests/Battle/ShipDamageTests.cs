namespace Vantorix.Tests;

public class ShipDamageTests : GameTest
{
    public static TheoryData<string, int, int, int, int, int, float, float> Shots =>
        new()
        {
            // what, ship, level, upgrades, skin, skin power, weapon factor, damage
            { "plain", 2, 5, 0, 0, 0, 0.8f, 0.80176f },
            { "upgrades and half a skin", 1, 3, 10, 3, 5, 1, 2.46815f },
            { "super mode", 2, 16, 0, 0, 0, 0.8f, 1.162552f },
            { "a skin at its best", 1, 3, 0, 1, 10, 1, 0.9365f * 1.25f },
            { "beyond the tables", 8, 40, 0, 0, 0, 1, 0.6f * 0.697004f },
        };

    [Theory]
    [MemberData(nameof(Shots))]
    public void Shot_damage_includes_level_and_upgrades_and_skin_and_weapon_factor(
        string what,
        int ship,
        int level,
        int upgrades,
        int skin,
        int power,
        float weapon,
        float damage
    )
    {
        PlayerController controller = new TestShip(ship, level).Controller;
        controller.SuperMode.IsActive = level == WeaponPower.SuperLevel;
        controller.Damage.UpgradesByShip[ship] = upgrades;
        BattleSkins.SetSkin(ship, skin);
        controller.Damage.SkinLevels[1] = controller.Damage.SkinLevels[3] = power;
        Assert.True(Math.Abs(controller.Weapons.Current.CalculateDamage(1, weapon) - damage) < 1e-4f, what);
    }

    [Fact]
    public void Equal_matches_ignore_upgrades_and_ships_without_a_server_factor_use_one()
    {
        TestShip ship = new(1, 3);
        PlayerController controller = ship.Controller;
        controller.Damage.UpgradesByShip[1] = 30;
        ship.Battle.Mode = MatchMode.GetMode(MatchFormat.ForKind(MatchKind.PvP1vs1));
        CurrentBattle.IsSuperLeagueMatch = true;
        Assert.Equal(0.9365f, controller.Weapons.Current.CalculateDamage(1), 1e-5f);
        CurrentBattle.IsSuperLeagueMatch = false;
        float[] before = OperatorRules.Current.DamageFactorsByShip;
        OperatorRules.Current.DamageFactorsByShip = [2];
        Assert.Equal((2f, 1f), (ShotDamage.GetServerFactor(1), ShotDamage.GetServerFactor(14)));
        OperatorRules.Current.DamageFactorsByShip = before;
    }

    [Fact]
    public void Every_damage_bonus_works_with_every_ship() =>
        Assert.All(
            Enumerable.Range(1, GameNumbers.ShipCount),
            static ship =>
            {
                double plain = MeasureDamage(ship);
                double inSuperMode = MeasureDamage(ship, wings: 1);
                Assert.InRange(inSuperMode / plain, 1.5, 6);
                Assert.InRange(MeasureDamage(ship, rankEvolve: 50) / plain, 1.4, 2);
                Assert.InRange(MeasureDamage(ship, wings: 1.2f) / inSuperMode, 1.03, 1.3);
                Assert.InRange(MeasureDamage(ship, server: 4) / plain, 3.5, 4.5);
            }
        );

    /// <param name="wings">Damage bonus of the wings in super mode. Without it, super mode is not used.</param>
    /// <param name="server">Damage factor that the server sets for all ships.</param>
    static double MeasureDamage(int ship, float rankEvolve = 0, float wings = 0, float server = 1)
    {
        TestProfile.CreatePlayer();
        OperatorRules.Current.DamageFactorsByShip = [.. Enumerable.Repeat(server, GameNumbers.ShipCount)];
        GameRandom.Seed(ship);
        Scenes.Load("ShipTest");
        Run(0.5f);
        ShipTestKeys keys = GameObject.FindFirst<ShipTestKeys>()!;
        keys.ChangeShip(ship);
        keys.SetPower(8);
        PlayerController controller = PlayerController.Instance;
        controller.Damage.EvolveRankPercent = rankEvolve;
        controller.SuperMode.WingDamageFactor = wings;
        controller.SuperMode.IsActive = false;
        if (wings > 0)
            keys.StartSuperMode();
        Battlefield.TotalDamage = 0;
        Run(4);
        OperatorRules.Current.DamageFactorsByShip = [];
        return Battlefield.TotalDamage;
    }

    /// <summary>The last upgrade of its power limit is the most expensive one, so it must pay off.</summary>
    [Fact]
    public void Merged_ship_does_the_most_damage_at_its_last_power_level()
    {
        static float[] By(int ship, Func<PlayerController, float> damage) =>
            [.. Enumerable.Range(12, 4).Select(level => damage(new TestShip(ship, level).Controller))];
        float[] twelfth = By(
            12,
            static ship => ship.Weapons.Current.CalculateDamage(Ship12Weapon.MainDamage[ship.Power.Level])
        );
        float[] last = By(14, static ship => ship.Weapons.Get<Ship14Weapon>().BaseDamage);
        Assert.Equal(twelfth.Order(), twelfth);
        Assert.Equal(last.Order(), last);
    }

    /// <summary>
    /// In some battles, one skin of ship 10 collects power-ups beyond the cap. A daily card can also arm the ship
    /// beyond it.
    /// </summary>
    [Fact]
    public void Each_power_up_collected_beyond_the_cap_counts_once()
    {
        TestShip ship = new(10, WeaponPower.GetCap(10) + 4);
        BattleSkins.SetSkin(10, 5);
        CurrentTrial.Skin = 5;
        int armed = ship.Controller.Power.Level;
        for (int taken = 0; taken < 3; taken++)
            ship.Controller.Power.Raise(1);
        CurrentTrial.Skin = 0;
        Assert.Equal((3, armed), (ship.Controller.Power.LevelsBeyondCap, ship.Controller.Power.Level));
    }
}
