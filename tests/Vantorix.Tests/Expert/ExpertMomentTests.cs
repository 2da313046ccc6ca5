/*
 * Flies battles with one item equipped and samples the game every tenth of a second, because the
 * effects are too brief to be found by a single look at the end.
 */
namespace Vantorix.Tests;

/// <summary>Items whose moment is rare in play.</summary>
public class ExpertMomentTests
{
    static GameManager Fly(ExpertItemId kind, int level = 12)
    {
        // The item is added in the callback so that it is already equipped when the battle begins.
        GameManager battle = TestBattle.Begin(level, before: () =>
            Inventory.AddItem(new ItemExpert { id = (int)kind, type = 3, shipUsing = 1, slotUsing = 1 }, ItemSource.NONE, hack: true));
        TestShip.Run(0.5f);
        Player.Instance.canDie = false;
        return battle;
    }

    [Fact]
    public void A_ship_that_passes_comes_back_as_power()
    {
        GameManager battle = Fly(ExpertItemId.PowerConverter);
        Pools.Spawn<BonusController>("Bonus", new Vector2(3, -6)).SetType(1);
        bool isSeen = false;
        for (int i = 0; i < 60; i++)
        {
            TestShip.Run(0.1f);
            // Once seen, the sign counts even if it has vanished by the next sample.
            isSeen |= GameObject.FindFirst<ExpertSign>().IsAlive();
        }
        Assert.True(isSeen);
    }

    [Fact]
    public void The_deflector_slips_away_from_small_bullets_until_it_needs_rest()
    {
        Fly(ExpertItemId.Deflector);
        int evaded = 0;
        for (int i = 0; i < 20; i++)
        {
            Player.Instance.ClearInvulStatus();
            Player.Instance.TakeHit(null, 0.1f);
            evaded += Player.Instance.isEvading ? 1 : 0;
            TestShip.Run(0.1f);
        }
        // At least one of the twenty hits must be evaded and at least one must not, which shows
        // the rest.
        Assert.InRange(evaded, 1, 19);
    }
}
