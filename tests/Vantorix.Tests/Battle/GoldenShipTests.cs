namespace Vantorix.Tests;

public class GoldenShipTests
{
    static (UIGameplay Screen, UIHexPower Gauge) Begin(int goldenLevel, string scene = "Level")
    {
        TestBattle.Begin(scene: scene);
        HextechManager.SetRawShipLv(0, goldenLevel, TypeHextechShip.GOLDEN);
        UIGameplay screen = UIGameplay.instance!;
        screen.CheckHextechPower();
        return (screen, screen.uiHextechPower!);
    }

    [Fact]
    public void Each_step_takes_its_fill_and_the_ships_parts_set_the_last_one()
    {
        (UIGameplay screen, UIHexPower gauge) = Begin(goldenLevel: 2);
        screen.AddHexEXP(1300);
        Assert.Equal((1, 800), (gauge.levelPower, gauge.expPower));
        screen.AddHexEXP(10);
        Assert.Equal((2, 0.1f), (gauge.levelPower, screen.perDmgGoldenShip));
        screen.AddHexEXP(5000);
        Assert.Equal(2, gauge.levelPower);
    }

    [Fact]
    public void The_gauge_hides_nothing_that_is_counted_beside_it()
    {
        (UIGameplay screen, UIHexPower gauge) = Begin(goldenLevel: 5);
        screen.uiQuest!.SetActive(true);
        TestShip.Run(0.1f);
        Assert.All([screen.uiQuest, screen.foundStones!.GameObject], count => Assert.False(count.Get<UIRect>()!.WorldBounds.Overlaps(gauge.Get<UIRect>()!.WorldBounds)));
    }

    /// <summary>Hardly anything else is there to be shot.</summary>
    [Fact]
    public void Small_bosses_fill_the_gauge_by_being_there()
    {
        (_, UIHexPower gauge) = Begin(goldenLevel: 1, BattleMode.SmallBosses.Scene);
        Player.Instance.SetInvul(60);
        TestShip.Run(10);
        Assert.True(gauge.expPower >= 90);
    }

    [Fact]
    public void So_do_those_that_the_people_of_planets_call()
    {
        (_, UIHexPower gauge) = Begin(goldenLevel: 1);
        (PlayerController.Instance.Enabled, Player.Instance.canDie) = (false, false);
        Templates.Create(BossBook.WaveOfMini(6));
        TestShip.Run(4);
        Assert.InRange(gauge.expPower, 30, 40);
    }

    [Fact]
    public void A_golden_ship_survives_one_death_and_is_golden_only_once()
    {
        (UIGameplay screen, _) = Begin(goldenLevel: 5);
        screen.AddHexEXP(500);
        Player ship = Player.Instance;
        ship.Die(false);
        Assert.False(ship.isDead || screen.IsGoldenShip());
        screen.CheckHextechPower();
        screen.AddHexEXP(5000);
        Assert.False(screen.IsGoldenShip());
        ship.Die(false);
        Assert.True(ship.isDead);
    }

    /// <summary>The wings give the first step alone; the rest is the ship's own, once in a battle.</summary>
    [Theory]
    [InlineData(2, false, 2)]
    [InlineData(2, true, 1)]
    [InlineData(0, false, 1)]
    public void Golden_wings_leave_the_steps_of_an_owned_form_to_be_reached(int owned, bool isWorn, int reached)
    {
        (UIGameplay screen, UIHexPower gauge) = Begin(owned);
        if (isWorn)
        {
            screen.AddHexEXP(500);
            Player.Instance.Die(false);
        }
        screen.ForceGoldenShip();
        screen.AddHexEXP(650);
        Assert.Equal(reached, gauge.levelPower);
    }

    /// <summary>Wings must be no loss for who owns the golden form as well.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void Once_the_gold_of_wings_is_lost_an_owned_form_can_still_be_reached(int owned, bool isReached)
    {
        (UIGameplay screen, _) = Begin(owned);
        screen.ForceGoldenShip();
        Player.Instance.Die(false);
        Assert.False(screen.IsGoldenShip());
        screen.AddHexEXP(500);
        Assert.Equal(isReached, screen.IsGoldenShip());
        Player.Instance.Die(false);
        screen.AddHexEXP(500);
        Assert.False(screen.IsGoldenShip());
    }

    /// <summary>Some items send any of the player's ships, and help against a boss may be the same ship in another skin.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void Whoever_takes_the_ship_that_he_flies_keeps_its_gold(int skin)
    {
        (UIGameplay screen, UIHexPower gauge) = Begin(goldenLevel: 5);
        screen.AddHexEXP(500);
        screen.AddHexEXP(700);
        MGShipSkin first = PlayerController.Instance.currentMGShipSkin!;
        Player.SetShipSkinIndex(0, skin);
        Player.Instance.Board(0);
        Assert.Equal((2, 50, 0.1f, true), (gauge.levelPower, gauge.expPower, screen.perDmgGoldenShip, Player.Instance.skinEffect!.Active));
        MGShipSkin now = PlayerController.Instance.currentMGShipSkin!;
        Assert.Equal((skin == 0, true, skin == 0), (now == first, IsGolden(now), IsGolden(first)));
        Player.Instance.Board(1);
        Assert.Equal((false, false), (screen.IsGoldenShip(), IsGolden(now)));
        Player.SetShipSkinIndex(0, 0);
    }

    static bool IsGolden(MGShipSkin skin) => skin.GetAllInChildren<SpriteRenderer>(inactive: true).Any(static part => part.Sprite?.Palette == "golden");

    [Fact]
    public void The_gold_of_a_ship_ends_with_its_power()
    {
        (UIGameplay screen, _) = Begin(goldenLevel: 5);
        Player ship = Player.Instance;
        Sprite? hull() => PlayerController.Instance.currentMGShipSkin!.body!.Find("Hull")!.GameObject.Get<SpriteRenderer>()!.Sprite;
        Sprite? plain = hull();
        screen.AddHexEXP(500);
        Assert.NotSame(plain, hull());
        ship.ChangePlayer(1);
        ship.ChangePlayer(0);
        Assert.Equal((false, plain), (screen.IsGoldenShip(), hull()));
    }

    [Fact]
    public void At_the_top_the_gauge_goes_on_giving()
    {
        (UIGameplay screen, UIHexPower gauge) = Begin(goldenLevel: 5);
        for (int i = 0; i < 5; i++)
            screen.AddHexEXP(1200);
        Assert.Equal((5, 0), (gauge.levelPower, gauge.expPower));
        gauge.txtNotice.Value = "";
        screen.AddHexEXP(1199);
        Assert.Equal("", gauge.txtNotice.Value);
        screen.AddHexEXP(1);
        Assert.NotEqual("", gauge.txtNotice.Value);
    }
}
