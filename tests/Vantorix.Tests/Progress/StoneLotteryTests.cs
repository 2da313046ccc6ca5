/*
 * Checks which evolve stones the lottery draws, by drawing many times with a fixed seed and
 * looking at the kinds that come up.
 */
namespace Vantorix.Tests;

public class StoneLotteryTests : GameTest
{
    [Fact]
    public void Random_evolve_stones_are_only_for_ships_that_the_player_owns()
    {
        int[] ships = [2, 5, 8];
        Array.ForEach(ships, Ships.Unlock);
        GameRandom.Seed(1);
        int[] drawn =
        [
            .. Enumerable.Range(0, 200).Select(static _ => StoneStock.GetKind(StoneLottery.PickRandom())),
            .. Enumerable.Range(0, 200).Select(static _ => StoneLottery.PickForBattle(2)),
        ];
        // Fails if a foreign kind appears, and also if an owned one is missing after 400 draws.
        Assert.Equal(ships, drawn.Distinct().Order());
    }

    [Fact]
    public void Kind_of_the_own_ship_is_drawn_more_often_than_usual_until_one_has_dropped_today()
    {
        const int OwnKind = 1;
        for (int ship = 1; ship <= StoneStock.KindCount; ship++)
            Ships.Unlock(ship);
        // Both counts start from the same seed, so the recorded drop is what makes them differ.
        // Kinds start at 1 and array positions at 0, hence the subtraction.
        int[] before = CountDraws();
        StoneStock.CountDropped(OwnKind);
        // All other kinds become a little more likely instead.
        foreach ((int kind, (int first, int second)) in before.Zip(CountDraws()).Index())
            Assert.InRange(second / (float)first, kind == OwnKind - 1 ? 0.4f : 1, kind == OwnKind - 1 ? 0.8f : 1.5f);

        static int[] CountDraws()
        {
            GameRandom.Seed(5);
            int[] draws = new int[StoneStock.KindCount];
            for (int i = 0; i < 20_000; i++)
                draws[StoneLottery.PickForBattle(OwnKind) - 1]++;
            return draws;
        }
    }
}
