/*
 * Covers the golden form of a ship: how its gauge fills, which levels it can reach, and when the
 * form is lost or kept. Tests start with Begin, which sets the golden level owned for ship 1 and
 * prepares the gauge, and then fill it with FillTo or FillGauge. The form itself lives in the
 * battle screen, while deaths and ship changes go through the player's ship, so most tests act on
 * one and check the other. ActivateOnce stands for the gold that the wings bring without the
 * gauge.
 */
namespace Vantorix.Tests;

public class GoldenShipTests : GameTest
{
    /// <summary>
    /// The owned level is stored only after the battle has begun, so the gauge has to be prepared
    /// again to take it into account.
    /// </summary>
    static (BattleScreen Screen, GoldenShipGauge Gauge) Begin(int goldenLevel, string scene = "Campaign")
    {
        TestBattle.Begin(scene: scene);
        GoldenShipStock.SetShipLevel(1, goldenLevel);
        BattleScreen screen = BattleScreen.Instance!;
        screen.GoldenForm.PrepareGauge();
        return (screen, screen.GoldenShipGauge!);
    }

    /// <summary>Fills the gauge in small steps until it reaches the level, if it can.</summary>
    static void FillTo(int level)
    {
        // Gives up after 1000 steps of 10 points without failing. Tests rely on this when the
        // level is meant to be out of reach, and check the outcome themselves.
        BattleScreen screen = BattleScreen.Instance!;
        for (int step = 0; step < 1000 && screen.GoldenShipGauge!.Level < level; step++)
            screen.GoldenForm.FillGauge(10);
    }

    [Fact]
    public void Golden_gauge_gains_one_level_at_a_time_up_to_the_level_owned()
    {
        (BattleScreen screen, GoldenShipGauge gauge) = Begin(goldenLevel: 2);
        // Far more than one level needs, yet a single call may raise the gauge by only one. The
        // first level turns the ship golden but adds no damage.
        screen.GoldenForm.FillGauge(10_000);
        Assert.Equal((1, 0), (gauge.Level, screen.GoldenForm.DamageBonus));
        // The rest counts towards the next level.
        screen.GoldenForm.FillGauge(1);
        Assert.Equal((2, true), (gauge.Level, screen.GoldenForm.DamageBonus > 0));
        // Level 2 is all that the player owns, so even this amount must not lead to level 3.
        screen.GoldenForm.FillGauge(10_000);
        Assert.Equal(2, gauge.Level);
    }

    [Fact]
    public void Golden_gauge_does_not_cover_the_counters_beside_it()
    {
        (BattleScreen screen, GoldenShipGauge gauge) = Begin(goldenLevel: 5);
        screen.QuestCounter!.SetActive(true);
        Run(0.1f);
        Assert.All(
            [screen.QuestCounter, screen.FoundStones!.GameObject],
            count => Assert.False(count.Get<UIRect>()!.WorldBounds.Overlaps(gauge.Get<UIRect>()!.WorldBounds))
        );
    }

    /// <summary>There is hardly anything else to shoot in this mode.</summary>
    [Fact]
    public void Small_bosses_fill_the_golden_gauge_merely_by_being_present()
    {
        (_, GoldenShipGauge gauge) = Begin(goldenLevel: 1, BattleMode.MiniBosses.Scene);
        // Outlasts the ten seconds of the test, so the ship cannot be lost while the gauge fills.
        PlayerShip.Instance.Protection.ExtendInvulnerability(60);
        Run(10);
        Assert.True(gauge.Experience >= 90);
    }

    [Fact]
    public void Small_boss_that_appears_in_a_level_fills_the_golden_gauge_as_well()
    {
        (_, GoldenShipGauge gauge) = Begin(goldenLevel: 1);
        // Without the controller the player does not act, so the experience has to come from the
        // boss being there.
        PlayerController.Instance.Enabled = false;
        PlayerShip.Instance.CanDie = false;
        Templates.Create(MiniBossCatalog.GetWavePath(6));
        Run(4);
        Assert.InRange(gauge.Experience, 30, 40);
    }

    [Fact]
    public void Golden_ship_survives_one_death_and_cannot_turn_golden_again()
    {
        (BattleScreen screen, _) = Begin(goldenLevel: 5);
        FillTo(1);
        PlayerShip ship = PlayerShip.Instance;
        // The first death costs the gold instead of the ship: afterwards it is neither dead nor
        // golden.
        ship.Die(false);
        Assert.False(ship.IsDead || screen.GoldenForm.IsActive);
        // A newly prepared and filled gauge must not bring the form back, which leaves the next
        // death without protection.
        screen.GoldenForm.PrepareGauge();
        FillTo(1);
        Assert.False(screen.GoldenForm.IsActive);
        ship.Die(false);
        Assert.True(ship.IsDead);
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
        (BattleScreen screen, GoldenShipGauge gauge) = Begin(owned);
        // Dying here uses up the ship's own form before the wings come into play. That is why the
        // same owned level 2 ends at gauge level 1 in this case and at 2 otherwise.
        if (isWorn)
        {
            FillTo(1);
            PlayerShip.Instance.Die(false);
        }
        screen.GoldenForm.ActivateOnce();
        FillTo(2);
        Assert.Equal(reached, gauge.Level);
    }

    /// <summary>Wings must not be a disadvantage for players who own the golden form as well.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void Owned_golden_form_can_still_be_reached_after_the_gold_of_the_wings_is_lost(int owned, bool isReached)
    {
        (BattleScreen screen, _) = Begin(owned);
        screen.GoldenForm.ActivateOnce();
        PlayerShip.Instance.Die(false);
        Assert.False(screen.GoldenForm.IsActive);
        // After the wings' gold is gone, filling the gauge brings gold only to a player who owns
        // the form. The second death takes that too, and neither the gauge nor the wings may
        // restore it.
        FillTo(1);
        Assert.Equal(isReached, screen.GoldenForm.IsActive);
        PlayerShip.Instance.Die(false);
        FillTo(1);
        Assert.False(screen.GoldenForm.IsActive);
        // The next super mode brings no more gold.
        screen.GoldenForm.ActivateOnce();
        Assert.False(screen.GoldenForm.IsActive);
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
        (BattleScreen screen, GoldenShipGauge gauge) = Begin(goldenLevel: 5);
        FillTo(2);
        // Adds progress beyond the level just reached, so that a gauge reset to the start of its
        // level would be noticed too.
        screen.GoldenForm.FillGauge(50);
        (float experience, float bonus) = (gauge.Experience, screen.GoldenForm.DamageBonus);
        ShipSkin first = PlayerController.Instance.CurrentSkin!;
        BattleSkins.SetSkinInBattle(1, skin);
        PlayerShip.Instance.ChangeShipAndLimitPower(1);
        Assert.Equal(
            (2, experience, bonus, true),
            (gauge.Level, gauge.Experience, screen.GoldenForm.DamageBonus, PlayerShip.Instance.TopSkinEffect!.IsActive)
        );
        ShipSkin now = PlayerController.Instance.CurrentSkin!;
        // With skin 0 the skin object stays the same and golden. With skin 2 a new object takes
        // over the gold, and the first one must have lost it.
        Assert.Equal((skin == 0, true, skin == 0), (now == first, IsGolden(now), IsGolden(first)));
        PlayerShip.Instance.ChangeShipAndLimitPower(2);
        Assert.Equal((false, false), (screen.GoldenForm.IsActive, IsGolden(now)));
    }

    /// <summary>
    /// Looks at hidden parts as well, and a single golden part is enough.
    /// </summary>
    static bool IsGolden(ShipSkin skin) =>
        skin.GetAllInChildren<SpriteRenderer>(inactive: true).Any(static part => part.Sprite?.Palette == "golden");

    [Fact]
    public void Golden_form_is_lost_when_the_player_changes_to_another_ship()
    {
        (BattleScreen screen, _) = Begin(goldenLevel: 5);
        PlayerShip ship = PlayerShip.Instance;
        // Looks up the current skin on each call, because a ship change may replace the object
        // that holds the hull.
        Sprite? hull() =>
            PlayerController.Instance.CurrentSkin!.Body!.Find("Hull")!.GameObject.Get<SpriteRenderer>()!.Sprite;
        Sprite? plain = hull();
        FillTo(1);
        Assert.NotSame(plain, hull());
        FillTo(3);
        ship.ChangeShip(2);
        // 0 and 1 are the neutral values of an added bonus and a multiplied factor.
        Assert.Equal((0, 1), (screen.GoldenForm.DamageBonus, screen.GoldenForm.EvolveSpeedFactor));
        ship.ChangeShip(1);
        // Returning to the first ship must show the very sprite it had before turning golden.
        Assert.Equal((false, plain), (screen.GoldenForm.IsActive, hull()));
    }

    [Fact]
    public void Golden_gauge_at_its_highest_level_keeps_granting_bonuses()
    {
        (BattleScreen screen, GoldenShipGauge gauge) = Begin(goldenLevel: 5);
        FillTo(5);
        // Emptied so that any text found later must have been written by the calls that follow.
        gauge.NoticeText.Value = "";
        screen.GoldenForm.FillGauge(1);
        Assert.Equal("", gauge.NoticeText.Value);
        // One point was too little for another bonus. This amount brings a new notice while the
        // level stays at 5.
        screen.GoldenForm.FillGauge(10_000);
        Assert.Equal((5, false), (gauge.Level, gauge.NoticeText.Value == ""));
    }
}
