/*
 * Plays the whack, crate and pong minigames of bosses and checks their scoring, payouts and clean
 * restarts. The constructor seeds the random numbers and makes an idle ship invulnerable for
 * longer than any test runs, so stray hits cannot end a game. Whack and crate games start through
 * Begin from a template, while pong needs a boss and a shield and starts through BeginPong.
 * Payouts are measured as the change in saved gold, and restarts reuse the same game object.
 */
namespace Vantorix.Tests;

public class BossMinigameTests : GameTest
{
    readonly TestShip ship;

    /// <summary>
    /// Reads the saved amount afresh on each access, so a test must store it in a local before the
    /// payout.
    /// </summary>
    static int Gold => ProtectedData.Get(SaveKeys.Gold);

    public BossMinigameTests()
    {
        ship = TestShip.CreateIdle(new Vector2(0, -5.5f));
        GameRandom.Seed(3);
        ship.State.Protection.ExtendInvulnerability(99);
    }

    [Fact]
    public void Whack_minigame_raises_points_in_a_row_until_a_bad_hit_and_pays_the_score_at_its_end()
    {
        WhackGame game = Begin<WhackGame>("Whack");
        for (int i = 0; i < 5; i++)
            game.AddScore(2, Vector2.Zero);
        Assert.Equal(10, game.Score);
        game.AddScore(3, Vector2.Zero);
        game.AddScore(5, Vector2.Zero);
        // The first five hits count at face value, 5 × 2 = 10. The next two are worth 3 + 5 = 8
        // but add 12, because the row of hits now earns a bonus.
        Assert.Equal(22, game.Score);
        game.AddScore(-10, Vector2.Zero);
        game.AddScore(3, Vector2.Zero);
        // The bad hit takes 22 down to 12 and ends the row, so the following 3 points count as
        // plain 3 again.
        Assert.Equal(15, game.Score);
        int before = Gold;
        Run(9);
        game.GameObject.SetActive(false);
        Assert.Equal((before + 15, 0), (Gold, game.Score));
        // The next game starts afresh.
        game.GameObject.SetActive(true);
        Assert.Equal((0, 0, 1), (game.Combo, game.OpenHoles.Count, game.DurationFactor));
        Assert.Equal("0", game.ScoreText.Value);
    }

    [Fact]
    public void Enemy_warning_of_an_ended_whack_minigame_does_not_appear_in_the_next_one()
    {
        WhackGame game = Begin<WhackGame>("Whack");
        // Leaves a warning on display when the game is switched off. The same object is used for
        // the next game, so the warning has to be cleared by the game itself.
        game.StartSpawningEnemy(Vector2.Zero);
        Assert.True(game.EnemyWarning.IsActive);
        game.GameObject.SetActive(false);
        game.GameObject.SetActive(true);
        Assert.False(game.EnemyWarning.IsActive);
    }

    /// <summary>Spawns four boxes at the same height with the same symbol.</summary>
    static List<PushableCrate> SpawnAlignedBoxes(PushableCrateGame game)
    {
        // Stops the game's own routines first, so that they do not interfere with the row while it
        // is being built.
        game.StopAllRoutines();
        for (int i = 0; i < 4; i++)
            game.SpawnCrate();
        // Copies the shared collection, so the caller keeps its four boxes even after the game
        // removes them.
        List<PushableCrate> boxes = [.. PushableCrateGame.Crates];
        // Zero fall speed holds the boxes at y = 0 and their x stays as spawned. The shared symbol
        // is one that the first reward asks for, so the row can pay.
        foreach (PushableCrate box in boxes)
            (box.FallSpeed, box.SymbolRenderer.Sprite, box.Transform.Position) = (
                0,
                game.Rewards[0].RequiredSymbols[0].Sprite,
                box.Transform.Position with
                {
                    Y = 0,
                }
            );
        return boxes;
    }

    [Fact]
    public void Completed_row_of_boxes_still_explodes_and_pays_if_the_last_boss_has_just_died()
    {
        PushableCrateGame game = Begin<PushableCrateGame>("Boxes");
        int before = Gold;
        game.ExplodeRowIfComplete(SpawnAlignedBoxes(game)[0]);
        // The explosion has begun but not finished when the game is switched off and the battle
        // starts waiting for its win. Removal and payment must still complete within 2.2 seconds.
        game.GameObject.SetActive(false);
        BattleManager.State = BattleState.WaitingForWin;
        Run(2.2f);
        Assert.Empty(PushableCrateGame.Crates);
        Assert.True(Gold > before);
    }

    [Fact]
    public void Hit_pushes_a_box_by_one_step_and_a_level_row_explodes_and_pays()
    {
        PushableCrateGame game = Begin<PushableCrateGame>("Boxes");
        List<PushableCrate> boxes = SpawnAlignedBoxes(game);
        boxes[0].Transform.Position -= new Vector2(0, 1);
        // Damage below the amount for one push, here 90% of it, must leave the box where it is.
        boxes[0].RecordDamage(game.DamagePerPush * 0.9f, DamageType.None);
        Assert.Equal(-1, boxes[0].Transform.Position.Y, 3);
        boxes[0].RecordDamage(100, DamageType.None);
        // A hit of 100 lifts the box by a single step of 0.25, from -1 to -0.75. That is still too
        // far from the others at 0 to count as a level row.
        Assert.Equal((-0.75f, false), (boxes[0].Transform.Position.Y, game.IsRowExploding));
        int before = Gold;
        // Pushes are separated by a cooldown. Clearing it lets the next hit push at once without
        // running time, which would also move the rest of the game on.
        boxes[0].PushCooldownLeft = 0;
        boxes[0].RecordDamage(100, DamageType.None);
        Assert.True(game.IsRowExploding);
        Run(2.2f);
        Assert.Empty(PushableCrateGame.Crates);
        Assert.True(Gold > before);
    }

    /// <summary>
    /// Creates a minigame from its template and runs 0.02 seconds, so that it has started before a
    /// test touches it. The component must sit on the root object of the template.
    /// </summary>
    static T Begin<T>(string name)
        where T : Component
    {
        GameObject field = Templates.Create("Bosses/Common/" + name);
        field.SetActive(true);
        Run(0.02f);
        return field.Get<T>()!;
    }

    [Fact]
    public void Crate_rewards_that_appear_together_turn_in_different_ways()
    {
        const int Ways = 4;
        Transform[] icons =
        [
            .. Enumerable
                .Range(0, Ways)
                .Select(static _ => Pools.Spawn("Bosses/Common/CrateRewardToken").Transform.GetChild(0)),
        ];
        Run(0.3f);
        // Two icons with the same rotation would collapse into one in Distinct and give a count
        // below 4.
        Assert.Equal(Ways, icons.Select(static icon => icon.LocalRotation).Distinct().Count());
    }

    /// <summary>
    /// The shield is attached before the boss and the game exist, since the ship plays with it as
    /// its bat. Boss parts are made open to damage so that a ball that gets through can cost
    /// health.
    /// </summary>
    PongGame BeginPong()
    {
        ship.Controller.FrontShield = new GameObject("Bat", parent: ship.Controller.Transform).Add<Shield>();
        PongGame game = TestBattle.CreateBoss<PongGame>(11);
        Run(0.1f);
        game.Boss.CanPartsTakeDamage = true;
        game.StartGame();
        return game;
    }

    [Fact]
    public void Ship_returns_the_ball_of_the_pong_minigame_with_its_shield()
    {
        PongGame game = BeginPong();
        Run(2.3f);
        // The ball is placed only after 2.3 seconds, when it has been served, so the serve cannot
        // overwrite its velocity. It falls 1.6 units in the 0.2 seconds that follow, enough to
        // reach the shield just below.
        game.Ball.Transform.Position = new Vector2(0, -4);
        game.Ball.Body.Velocity = new Vector2(0, -8);
        ship.Controller.FrontShield!.Transform.Position = new Vector2(0.3f, -4.2f);
        Run(0.2f);
        Assert.True(game.Ball.Body.Velocity.Y > 0);
    }

    [Fact]
    public void Ball_of_the_pong_minigame_damages_the_boss_if_it_gets_past_it()
    {
        PongGame game = BeginPong();
        Run(2.3f);
        float health = game.Boss.Health;
        // Without its opponent nothing can return the ball before it passes, so it must hit the
        // boss and come back down.
        game.Opponent!.Enabled = false;
        game.Ball.Transform.Position = new Vector2(3, 4.8f);
        game.Ball.Body.Velocity = new Vector2(0, 8);
        Run(0.2f);
        Assert.True(game.Ball.Body.Velocity.Y < 0 && game.Boss.Health < health);
    }

    [Fact]
    public void Ship_only_moves_sideways_during_the_pong_minigame()
    {
        PongGame game = BeginPong();
        Run(2.3f);
        Assert.Equal((false, true), (ship.Controller.Steering.CanMoveVertically, game.Ball.IsMoving));
        game.StopGame();
        Assert.Equal((true, false), (ship.Controller.Steering.CanMoveVertically, game.Ball.GameObject.IsActive));
    }

    [Fact]
    public void Ball_of_a_pong_minigame_that_was_stopped_at_its_start_does_not_fly_early_in_the_next_one()
    {
        PongGame game = BeginPong();
        Run(1);
        game.StopGame();
        game.StartGame();
        // The second start is now 1.5 seconds old and the first one 2.5 seconds. A ball is moving
        // by 2.3 seconds, so a timer left from the first start would already have launched it.
        Run(1.5f);
        Assert.False(game.Ball.IsMoving);
        Run(1);
        Assert.True(game.Ball.IsMoving);
    }
}
