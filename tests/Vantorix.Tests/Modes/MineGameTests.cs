/*
 * Plays the mine game of the Hell mode, in which the ship drops mines at a circle. Begin builds
 * the group from its template and holds it still, and the tests then drop mines, directly or by
 * key, and let time pass. MinesLeft reads the icons of the counter, and gives 0 when there is no
 * counter at all.
 */
namespace Vantorix.Tests;

public class MineGameTests : GameTest
{
    readonly TestShip ship;

    /// <summary>
    /// The ship starts far to the right, so mines miss the circle unless a test moves the ship
    /// below it.
    /// </summary>
    public MineGameTests() => ship = TestShip.CreateIdle(new Vector2(3.4f, -6));

    MineGameTarget Begin()
    {
        ship.Battle.Mode = BattleMode.Hell;
        GameObject group = Templates.Create("Hell/MineGame");
        // The wave and the random movement would shift the circle, and the hits would then depend
        // on chance.
        group.Get<PlacedWave>()!.Enabled = false;
        group.GetInChildren<RandomBossMove>()!.StopMoving();
        Run(0.1f);
        return group.GetInChildren<MineGameTarget>()!;
    }

    /// <summary>The number of mines that the player sees.</summary>
    static int MinesLeft => GameObject.FindFirst<MineCounter>()?.MineIcons.Count(static icon => icon.IsActiveSelf) ?? 0;

    /// <summary>
    /// Five of the ten mines are enough. The others disappear with the circle, and the ship fires again.
    /// </summary>
    [Fact]
    public void Five_mine_hits_destroy_the_circle()
    {
        MineGameTarget circle = Begin();
        // The orbiters are switched off so that nothing circling the target can catch a mine.
        circle
            .MineGameRoot.GetAllInChildren<MineGameOrbiter>()
            .ForEach(static option => option.GameObject.SetActive(false));
        Assert.Equal(10, MinesLeft);
        ship.Controller.Transform.Position = circle.Transform.Position with { Y = -5 };
        circle.MineGameRoot.Transform.Position = new Vector2(circle.Transform.Position.X, 2);
        for (int hit = 1; hit <= 5; hit++)
        {
            Assert.True(circle.Exists());
            MineCounter.DropMine();
            Run(1.1f);
            // The first hit leaves 9 mines and 4 health, the fifth 5 mines and 0 health.
            Assert.Equal((10 - hit, 5 - hit), (MinesLeft, circle.Health));
        }
        Run(2);
        Assert.Equal((false, 0), (circle.Exists(), MinesLeft));
    }

    /// <summary>The next wave must not meet a ship that is still dodging them.</summary>
    [Fact]
    public void Traps_that_the_circle_has_started_end_when_it_is_destroyed()
    {
        MineGameTarget circle = Begin();
        TrapManager traps = TrapManager.Instance!;
        // Naming the circle as the sender ties the trap to its life.
        traps.Send(TrapType.TrapTotemArena, circle);
        circle.MineGameRoot.Destroy();
        Run(10);
        Assert.Null(GameObject.Find("Totem"));
        // The same trap without a sender does appear within 4 seconds, so its absence above was no
        // accident of timing.
        traps.Send(TrapType.TrapTotemArena);
        Run(4);
        Assert.NotNull(GameObject.Find("Totem"));
    }

    [Fact]
    public void Circle_disappears_when_all_mines_are_used_up()
    {
        MineGameTarget circle = Begin();
        for (int mine = 0; mine < 10; mine++)
            MineCounter.DropMine();
        Run(1.1f);
        // The ship is still off to the side, so ten mines are spent and the circle keeps its 5
        // health.
        Assert.Equal((0, 5, true), (MinesLeft, circle.Health, circle.HasPlayerFailed));
        Run(5);
        Assert.False(circle.Exists());
    }

    /// <summary>Space also ends a pause, and players who have just lost their ship may still be pressing it.</summary>
    [Fact]
    public void Mine_key_works_only_during_flight()
    {
        ScriptedInput hand = new();
        Begin();
        Input.Source = hand;
        int Strike()
        {
            hand.PressKey(Key.Space);
            Run(0.2f);
            return MinesLeft;
        }
        Assert.Equal(9, Strike());
        CurrentBattle.IsPaused = true;
        Assert.Equal(9, Strike());
        CurrentBattle.IsPaused = false;
        BattleManager.State = BattleState.ShipLost;
        // The count stays at 9 here and during the pause, and falls to 8 once the battle is being
        // played again.
        Assert.Equal(9, Strike());
        BattleManager.State = BattleState.Playing;
        Assert.Equal(8, Strike());
    }
}
