using System.Numerics;

namespace Vantorix.Tests;

public class ShipLifeTests
{
    [Fact]
    public void Revive_resets_all_states_of_the_lost_ship()
    {
        TestShip test = new(9, 12);
        Player state = test.State;
        PlayerController controller = test.Controller;
        state.BeFrozenMove();
        controller.damageMult = 1.2f;
        controller.isFireMain11 = controller.isBladeAttack = true;
        state.ActivateShieldBomb(true);
        state.ActivateShieldHawkWing();
        state.Die(true);
        Assert.True(state.isDead && GameManager.state == GameManager.State.GameOver);
        TestShip.Run(1);
        GameManager.state = GameManager.State.Playing;
        state.GameObject.SetActive(true);
        state.Revive();
        Assert.True(controller.canMove);
        Assert.False(controller.isFrozen || controller.isFireMain11 || controller.isBladeAttack);
        Assert.Equal(1, controller.damageMult);
        Assert.True(state.isInvul);
        TestShip.Run(4);
        Assert.False(state.SafeLife || state.safeLifeShieldBomb || state.isDead);
        Assert.False(state.safeZone!.ActiveSelf);
    }

    [Fact]
    public void Boss_music_continues_when_the_ship_returns()
    {
        _ = new TestShip();
        UIGameplay screen = new();
        screen.PlayMusicBackground();
        Assert.StartsWith("Play", Audio.Music);
        new GameObject("Boss").Add<BossMusic>();
        screen.PlayMusicBackground();
        Assert.Equal(Sounds.MUSIC_BOSS_WORLD, Audio.Music);
    }

    [Fact]
    public void Dead_ship_cannot_die_a_second_time()
    {
        Player state = new TestShip().State;
        state.Die(true);
        state.Die(true);
        Assert.Equal(1, state.timesDied);
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(3, 1, 0)]
    [InlineData(4, 1, 0)]
    [InlineData(10, 4, 0)]
    [InlineData(5, 3, 3)]
    [InlineData(3, 1, 3)]
    public void Losing_a_life_halves_the_power_of_the_ship_but_not_below_the_minimum(int before, int after, int floor)
    {
        TestShip test = new(1, before);
        test.State.endless = true;
        test.State.pvpMinDownBull = floor;
        test.Battle.endlessLife = 2;
        test.State.Die(false);
        Assert.Equal((after, 1, false), (test.Controller.levelBull, test.Battle.endlessLife, test.State.isDead));
    }

    /// <summary>
    /// Explosions, sweeping attacks, goo, gas and the ship's own bombs must not matter while the protective ring is
    /// visible.
    /// </summary>
    [Fact]
    public void Ship_that_has_just_arrived_takes_no_damage_from_any_source()
    {
        TestBattle.Begin(scene: "UniverseX");
        Player ship = Player.Instance;
        UniverseXCallSkill host = UniverseXCallSkill.Instance!;
        ship.SetInvul(60);
        ship.Transform.Position = new Vector2(0, 1.4f);
        int hp = ShipStatsManager.Instance.hp;
        int power = PlayerController.Instance.levelBull = 6;
        host.SetSkill(host.activeSkills.Single(static skill => skill is MassGenocideSkill), 1);
        GameObject gas = new("Gas")
        {
            Tag = "poison",
            Layer = Layers.EnemyBullet,
            Transform = { Position = ship.Transform.Position },
        };
        gas.Add<CircleCollider>();
        new GameObject("Blast").Add<MGLiteExplosion>().ExplodeAt(ship.Transform.Position);
        GameManager.CircleCastKillPlayer(ship.Transform.Position, 1, Vector2.UnitY, 1);
        for (int second = 0; second < 20; second++)
        {
            ship.gooAmount += 0.1f;
            TestShip.Run(1);
        }
        Assert.Equal(
            (false, hp, power),
            (ship.isDead, ShipStatsManager.Instance.hp, PlayerController.Instance.levelBull)
        );
    }

    [Fact]
    public void Timed_shield_blocks_hits_except_from_bullets_that_pierce_it()
    {
        Player state = new TestShip().State;
        (string What, Action Protect, EBull? Bullet, bool Dies)[] cases =
        [
            ("a frozen bullet", () => { }, Bullet(frozen: true), false),
            ("the timed shield", () => state.SetShield(9), null, false),
            ("a bullet that pierces it", () => { }, Bullet(pierces: true), true),
        ];
        foreach ((string what, Action protect, EBull? bullet, bool dies) in cases)
        {
            protect();
            state.TakeHit(bullet, 0.2f);
            Assert.True(dies == state.isDead, what);
        }
    }

    [Theory]
    [InlineData(2)]
    [InlineData(1)]
    public void Changing_the_ship_cancels_its_transformation(int next)
    {
        TestBattle.Begin(
            3,
            before: static () => ItemManager.evolveLevel[ShipIndex.Ship1] = ItemManager.evolveLevel[ShipIndex.Ship2] = 2
        );
        Player state = Player.Instance;
        GameManager.state = GameManager.State.Playing;
        state.ActivateEvolve(false);
        TestShip.Run(0.3f);
        state.ChangePlayer(next - 1);
        TestShip.Run(2);
        Assert.True(state.evolve_currentQueueTime > 0 && state.evolve_currentActiveTime <= 0);
        Assert.False(PlayerController.Instance.isPlayingTransAnim);
    }

    /// <summary>The end of super mode can trigger a transformation while another one is active.</summary>
    [Fact]
    public void Transformation_that_starts_just_before_another_one_ends_is_not_cut_short()
    {
        TestBattle.Begin(3, before: static () => ItemManager.evolveLevel[ShipIndex.Ship1] = 2);
        Player state = Player.Instance;
        state.SetInvul(30);
        state.ActivateEvolve(false);
        TestShip.Run(6.6f);
        Assert.InRange(state.evolve_currentActiveTime, 0.01f, 0.5f);
        state.ActivateEvolve(false);
        TestShip.Run(3);
        Assert.True(state.IsEvolving);
    }

    /// <summary>At the highest evolve level, the hull also glows without a transformation.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(3)]
    public void Transformation_leaves_no_visual_effects_on_the_ship(int level)
    {
        TestBattle.Begin(3, before: () => ItemManager.evolveLevel[ShipIndex.Ship1] = level);
        Player state = Player.Instance;
        MGShipSkin skin = PlayerController.Instance.currentMGShipSkin!;
        float light = skin.evolveGlow!.BrightnessMult;
        state.SetInvul(30);
        state.ActivateEvolve(false);
        TestShip.Run(3);
        Assert.True(skin.evolveGhost!.GameObject.Active);
        TestShip.Run(7);
        Assert.False(state.IsEvolving);
        Assert.False(skin.evolveGhost.GameObject.Active);
        Assert.Equal((light, level == 3), (skin.evolveGlow.BrightnessMult, light > 0));
    }

    [Fact]
    public void Transformed_ship_keeps_its_transformed_look_when_the_skin_changes()
    {
        TestBattle.Begin(3, before: static () => ItemManager.evolveLevel[ShipIndex.Ship1] = 2);
        Player state = Player.Instance;
        state.SetInvul(30);
        state.ActivateEvolve(false);
        TestShip.Run(2);
        Vector2 size = PlayerController.Instance.currentMGShipSkin!.body!.LocalScale;
        state.SetShipSkin(1);
        MGShipSkin skin = PlayerController.Instance.currentMGShipSkin;
        Assert.Equal(
            (true, true, size),
            (state.IsEvolving, skin.evolveGhost!.GameObject.Active, skin.body!.LocalScale)
        );
        TestShip.Run(7);
        Assert.Equal(
            (false, false, Vector2.One),
            (state.IsEvolving, skin.evolveGhost.GameObject.Active, skin.body.LocalScale)
        );
    }

    [Fact]
    public void Acid_effect_stays_visible_until_the_longest_of_several_has_ended()
    {
        TestBattle.Begin(3);
        PlayerController ship = PlayerController.Instance;
        ship.ApplyDebuff(PlayerDebuff.Corroded, 9);
        ship.ApplyDebuff(PlayerDebuff.Corroded, 1, canStack: true);
        TestShip.Run(3);
        Assert.True(ship.HasDebuff(PlayerDebuff.Corroded));
        Assert.True(
            Camera
                .Main.Transform.Find(nameof(ScreenEffect.Corroded))!
                .GameObject.GetInChildren<ParticleSystem>(true)!
                .IsPlaying
        );
    }

    /// <summary>Merged ships, the champions' squad and the golden gauge grant a few seconds of super mode.</summary>
    [Theory]
    [InlineData(0, 2, 5, 8)]
    [InlineData(0, 7, 5, 5)]
    [InlineData(5, 1, 0, 10)]
    public void Super_mode_is_never_cut_short_by_a_shorter_one(float first, float passed, float second, float left)
    {
        TestShip test = new();
        test.State.SuperPower(first);
        TestShip.Run(passed);
        test.State.SuperPower(second);
        TestShip.Run(left - 0.1f);
        Assert.True(test.Controller.super);
        TestShip.Run(0.2f);
        Assert.False(test.Controller.super);
    }

    /// <summary>In battles with other players, a dialog does not pause the game.</summary>
    [Fact]
    public void Transformation_that_is_due_while_a_dialog_is_open_starts_after_it_is_closed()
    {
        TestBattle.Begin(3, before: static () => ItemManager.evolveLevel[ShipIndex.Ship1] = 2);
        Player state = Player.Instance;
        state.SetInvul(10);
        state.evolve_currentQueueTime = 0.2f;
        DialogConfirm.Instance.Show("?");
        TestShip.Run(1);
        Assert.False(state.IsEvolving);
        DialogConfirm.Instance.Hide();
        TestShip.Run(2);
        Assert.True(state.IsEvolving);
    }

    static EBull Bullet(bool frozen = false, bool pierces = false)
    {
        EBull bullet = new GameObject("Bullet", active: false).Add<EBull>();
        bullet.isFrozenBull = frozen;
        bullet.canPierceShield = pierces;
        return bullet;
    }

    [Fact]
    public void Bubble_shield_of_ship_12_ends_on_time_even_after_changing_the_ship()
    {
        TestShip test = new(12, 4);
        test.State.safeSpaceShip12 = new GameObject("Bubble", active: false, test.State.Transform);
        test.State.ActivateShield12(2, true);
        test.State.ChangePlayer(ShipIndex.Ship1);
        Assert.True(test.State.safeSpaceShip12.Active);
        TestShip.Run(2.1f);
        Assert.False(test.State.safeSpaceShip12.Active);
    }
}
