namespace Vantorix.Tests;

public class ShipDamageTests : GameTest
{
    [Fact]
    public void Every_damage_bonus_works_with_every_ship() =>
        Assert.All(
            Enumerable.Range(1, GameNumbers.ShipCount),
            static ship =>
            {
                double plain = MeasureDamage(ship);
                double inSuperMode = MeasureDamage(ship, wings: 1);
                Assert.InRange(inSuperMode / plain, 1.5, 6);
                Assert.InRange(MeasureDamage(ship, upgrades: 10) / plain, 1.3, 1.7);
                Assert.InRange(MeasureDamage(ship, skinLevel: 10) / plain, 1.1, 1.6);
                Assert.InRange(MeasureDamage(ship, rankEvolve: 50) / plain, 1.4, 2);
                Assert.InRange(MeasureDamage(ship, wings: 1.2f) / inSuperMode, 1.03, 1.3);
                Assert.InRange(MeasureDamage(ship, server: 4) / plain, 3.5, 4.5);
            }
        );

    /// <param name="skinLevel">Level of the first skin. Without it, the ship has no skin.</param>
    /// <param name="wings">Damage bonus of the wings in super mode. Without it, super mode is not used.</param>
    /// <param name="server">Damage factor that the server sets for all ships.</param>
    static double MeasureDamage(
        int ship,
        int upgrades = 0,
        int skinLevel = 0,
        float rankEvolve = 0,
        float wings = 0,
        float server = 1
    )
    {
        TestProfile.CreatePlayer();
        OperatorRules.Current.DamageFactorsByShip = [.. Enumerable.Repeat(server, GameNumbers.ShipCount)];
        GameRandom.Seed(ship);
        Scenes.Load("ShipTest");
        Run(0.5f);
        ShipTestKeys keys = GameObject.FindFirst<ShipTestKeys>()!;
        BattleSkins.SetSkin(ship, skinLevel > 0 ? 1 : 0);
        keys.ChangeShip(ship);
        keys.SetPower(8);
        PlayerController controller = PlayerController.Instance;
        controller.Damage.UpgradesByShip[ship] = upgrades;
        controller.Damage.SkinLevels[1] = skinLevel;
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

    [Fact]
    public void Upgrades_of_the_ship_do_not_count_in_matches_between_equal_players()
    {
        TestShip ship = new();
        ship.Battle.Mode = MatchMode.GetMode(MatchFormat.ForKind(MatchKind.PvP1vs1));
        CurrentBattle.IsSuperLeagueMatch = true;
        float plain = ship.Controller.Weapons.Current.CalculateDamage(1);
        ship.Controller.Damage.UpgradesByShip[1] = 30;
        Assert.Equal(plain, ship.Controller.Weapons.Current.CalculateDamage(1));
        CurrentBattle.IsSuperLeagueMatch = false;
        Assert.True(ship.Controller.Weapons.Current.CalculateDamage(1) > plain);
    }

    /// <summary>In some modes, ships collect more power than their tables have levels.</summary>
    [Fact]
    public void Power_beyond_the_highest_level_does_as_much_damage_as_that_level()
    {
        static float[] Damage(int power) =>
            [
                .. Enumerable
                    .Range(1, GameNumbers.ShipCount)
                    .Select(ship => new TestShip(ship, power).Controller.Weapons.Current.CalculateDamage(1)),
            ];
        Assert.Equal(Damage(WeaponPower.MaxLevel), Damage(WeaponPower.MaxLevel + 25));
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
