/*
 * Tests the circle of the Hell mode, which the player breaks by dropping mines from a limited
 * stock. Begin builds the scene by hand: it parks the ship, holds the wave and the boss movement
 * still and returns the circle. The tests then drop mines through the ship or the keyboard and
 * watch the remaining mines, the circle's hit points and whether it is alive.
 */
namespace Vantorix.Tests;

public class CircleTests
{
    readonly TestShip ship = new();

    HeroCircle Begin()
    {
        GameStart.Register();
        ship.Battle.Mode = BattleMode.Hell;
        ship.Controller.Enabled = false;
        ship.Controller.Transform.Position = new Vector2(3.4f, -6);
        GameObject group = Templates.Create("Hell/Circle");
        group.Get<PlacedWave>()!.Enabled = false;
        group.GetInChildren<BossMoveRandom>()!.DisableRoutine();
        TestShip.Run(0.1f);
        return group.GetInChildren<HeroCircle>()!;
    }

    static int Left => UIGameplay.instance!.numBulletCircle;

    /// <summary>Five hits of ten mines; the ship has its guns back when it is gone.</summary>
    [Fact]
    public void Five_mines_break_the_circle()
    {
        HeroCircle circle = Begin();
        circle.parentCircle.GetAllInChildren<HeroCircleOption>().ForEach(static option => option.GameObject.SetActive(false));
        Assert.Equal(10, Left);
        ship.Controller.Transform.Position = circle.Transform.Position with { Y = -5 };
        circle.parentCircle.Transform.Position = new Vector2(circle.Transform.Position.X, 2);
        // Each mine that hits takes one from the stock and one from the hit points: (9, 4) after
        // the first, (5, 0) after the fifth.
        for (int hit = 1; hit <= 5; hit++)
        {
            Assert.True(circle.IsAlive());
            ship.Controller.DropHeroMine();
            TestShip.Run(1.1f);
            Assert.Equal((10 - hit, 5 - hit), (Left, circle.totalHP));
        }
        TestShip.Run(2);
        // The five unused mines are taken away as well, so the counter ends at 0.
        Assert.Equal((false, 0), (circle.IsAlive(), Left));
    }

    /// <summary>The next wave meets no ship that still evades what a mine set off.</summary>
    [Fact]
    public void What_it_set_off_ends_with_it()
    {
        HeroCircle circle = Begin();
        TrapManager traps = GameManager.Instance.trapManager!;
        traps.Send(TrapType.TrapTotemArena, circle);
        circle.parentCircle.Destroy();
        TestShip.Run(10);
        Assert.Null(GameObject.Find("Totem"));
        // Sends the same trap without the circle to prove that it does make a totem, so the
        // missing one above was really ended.
        traps.Send(TrapType.TrapTotemArena);
        TestShip.Run(4);
        Assert.NotNull(GameObject.Find("Totem"));
    }

    [Fact]
    public void It_ends_without_mines_as_well()
    {
        HeroCircle circle = Begin();
        // All ten are dropped from where Begin has placed the ship, without letting time pass, and
        // none of them hits.
        for (int mine = 0; mine < 10; mine++)
            ship.Controller.DropHeroMine();
        TestShip.Run(1.1f);
        Assert.Equal((0, 5, true), (Left, circle.totalHP, circle.isAttack));
        TestShip.Run(5);
        Assert.False(circle.IsAlive());
    }

    /// <summary>Space also ends a pause, and is still under the hand of who has just lost his ship.</summary>
    [Fact]
    public void A_key_drops_mines_only_in_flight()
    {
        ScriptedInput hand = new();
        Begin();
        Input.Backend = hand;
        int Strike()
        {
            hand.Strike(Key.Space);
            TestShip.Run(0.2f);
            return Left;
        }
        Assert.Equal(9, Strike());
        // The same press is tried in a pause and after a defeat and leaves 9 mines; the last one
        // shows that the key works again.
        ItemManager.isPause = true;
        Assert.Equal(9, Strike());
        (ItemManager.isPause, GameManager.state) = (false, GameManager.State.GameOver);
        Assert.Equal(9, Strike());
        GameManager.state = GameManager.State.Playing;
        Assert.Equal(8, Strike());
    }
}
