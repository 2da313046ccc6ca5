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
    public void Golden_gauge_subtracts_the_cost_of_each_level_and_stops_at_the_level_owned()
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
    public void Golden_gauge_does_not_cover_the_counters_beside_it()
    {
        (UIGameplay screen, UIHexPower gauge) = Begin(goldenLevel: 5);
        screen.uiQuest!.SetActive(true);
        TestShip.Run(0.1f);
        Assert.All(
            [screen.uiQuest, screen.foundStones!.GameObject],
            count => Assert.False(count.Get<UIRect>()!.WorldBounds.Overlaps(gauge.Get<UIRect>()!.WorldBounds))
        );
    }

    /// <summary>There is hardly anything else to shoot in this mode.</summary>
    [Fact]
    public void Small_bosses_fill_the_golden_gauge_merely_by_being_present()
    {
        (_, UIHexPower gauge) = Begin(goldenLevel: 1, BattleMode.MiniBosses.Scene);
        Player.Instance.SetInvul(60);
        TestShip.Run(10);
        Assert.True(gauge.expPower >= 90);
    }

    [Fact]
    public void Small_boss_that_appears_in_a_level_fills_the_golden_gauge_as_well()
    {
        (_, UIHexPower gauge) = Begin(goldenLevel: 1);
        PlayerController.Instance.Enabled = false;
        Player.Instance.canDie = false;
        Templates.Create(BossBook.WaveOfMiniBoss(6));
        TestShip.Run(4);
        Assert.InRange(gauge.expPower, 30, 40);
    }

    [Fact]
    public void Golden_ship_survives_one_death_and_cannot_turn_golden_again()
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

    /// <summary>
    /// The wings grant only the first level of the gauge. The others come from the ship's own golden form, which is
    /// available once per battle.
    /// </summary>
    [Theory]
    [InlineData(2, false, 2)]
    [InlineData(2, true, 1)]
    [InlineData(0, false, 1)]
    public void Golden_wings_do_not_block_the_further_levels_of_an_owned_golden_form(
        int owned,
        bool isWorn,
        int reached
    )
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

    /// <summary>Wings must not be a disadvantage for players who own the golden form as well.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void Owned_golden_form_can_still_be_reached_after_the_gold_of_the_wings_is_lost(int owned, bool isReached)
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

    /// <summary>
    /// Some items grant a random ship of the player, which may be the current one. Help against a boss may also be the
    /// same ship with another skin.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void Changing_to_the_same_ship_keeps_its_golden_form_and_the_level_of_the_gauge(int skin)
    {
        (UIGameplay screen, UIHexPower gauge) = Begin(goldenLevel: 5);
        screen.AddHexEXP(500);
        screen.AddHexEXP(700);
        MGShipSkin first = PlayerController.Instance.currentMGShipSkin!;
        Player.SetShipSkinIndex(ShipIndex.Ship1, skin);
        Player.Instance.SwitchShip(ShipIndex.Ship1);
        Assert.Equal(
            (2, 50, 0.1f, true),
            (gauge.levelPower, gauge.expPower, screen.perDmgGoldenShip, Player.Instance.skinEffect!.Active)
        );
        MGShipSkin now = PlayerController.Instance.currentMGShipSkin!;
        Assert.Equal((skin == 0, true, skin == 0), (now == first, IsGolden(now), IsGolden(first)));
        Player.Instance.SwitchShip(ShipIndex.Ship2);
        Assert.Equal((false, false), (screen.IsGoldenShip(), IsGolden(now)));
        Player.SetShipSkinIndex(ShipIndex.Ship1, 0);
    }

    static bool IsGolden(MGShipSkin skin) =>
        skin.GetAllInChildren<SpriteRenderer>(inactive: true).Any(static part => part.Sprite?.Palette == "golden");

    [Fact]
    public void Golden_form_is_lost_when_the_player_changes_to_another_ship()
    {
        (UIGameplay screen, _) = Begin(goldenLevel: 5);
        Player ship = Player.Instance;
        Sprite? hull() =>
            PlayerController.Instance.currentMGShipSkin!.body!.Find("Hull")!.GameObject.Get<SpriteRenderer>()!.Sprite;
        Sprite? plain = hull();
        screen.AddHexEXP(500);
        Assert.NotSame(plain, hull());
        ship.ChangePlayer(ShipIndex.Ship2);
        ship.ChangePlayer(ShipIndex.Ship1);
        Assert.Equal((false, plain), (screen.IsGoldenShip(), hull()));
    }

    [Fact]
    public void Golden_gauge_at_its_highest_level_keeps_granting_bonuses()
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
