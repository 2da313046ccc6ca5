/*
 * Tests the wheel on which a player can win a ship, with a chance that depends on the crystals
 * owned. ShipWheel holds the rules for chances, turns and the daily limit, and ShipWheelPopup
 * sells the turns for gold. The tests write crystals and gold straight into ProtectedData and move
 * the device clock to reach the next day.
 */
namespace Vantorix.Tests;

public class ShipWheelTests : GameTest
{
    /// <summary>
    /// From 50 crystals on, the chance is crystals / 2000, up to a quarter: 50 give 0.025 and 500
    /// give 0.25, as do 9000. With fewer than 50 it is 0.
    /// </summary>
    [Theory]
    [InlineData(49, 0)]
    [InlineData(50, 0.025f)]
    [InlineData(500, 0.25f)]
    [InlineData(9000, 0.25f)]
    public void Ship_wheel_wins_as_often_as_the_size_of_its_winning_sector_suggests(int crystals, float chance)
    {
        ProtectedData.Set(SaveKeys.Crystals, crystals);
        Assert.Equal(chance, ShipWheel.WinChance);
        GameRandom.Seed(7);
        int wins = Enumerable
            .Range(0, 4000)
            .Count(static _ =>
            {
                bool hasWon = ShipWheel.TakeTurn().Won != null;
                Assert.Equal(hasWon, Ships.IsOwned(ShipWheel.WinnableShip));
                // Take the ship away again, because the wheel is only for players who do not own it.
                ProtectedData.Set(Ships.GetOwnedKey(ShipWheel.WinnableShip), 0);
                return hasWon;
            });
        Assert.Equal(chance, wins / 4000f, 0.02f);
        // Crystals only set the chance. Turns must not spend them.
        Assert.Equal(crystals, ProtectedData.Get(SaveKeys.Crystals));
    }

    [Fact]
    public void Ship_wheel_sells_two_turns_a_day_and_each_can_be_taken_once()
    {
        // Kept so that the new clock can add a day to it. A clock that read SystemClock again
        // would call itself without end.
        Func<DateTime> usualClock = DeviceClock.SystemClock;
        // Pays for more turns than the six attempts below, so only the daily limit can refuse the
        // third purchase of a day.
        ProtectedData.Set(SaveKeys.Gold, 9 * ShipWheel.TurnPrice);
        for (int day = 1; day <= 2; day++)
        {
            for (int purchase = 0; purchase < 3; purchase++)
                ShipWheel.BuyTurn();
            Assert.Equal((2, true), (ShipWheel.AvailableTurns, ShipWheel.IsSoldOut));
            ShipWheel.TakeTurn();
            ShipWheel.TakeTurn();
            Assert.Equal(0, ShipWheel.AvailableTurns);
            DeviceClock.SystemClock = () => usualClock().AddDays(1);
        }
    }

    [Theory]
    [InlineData(49, 0)]
    [InlineData(50, 1)]
    public void Ship_wheel_sells_a_turn_only_to_players_who_have_enough_crystals_to_win(int crystals, int turns)
    {
        ProtectedData.Set(SaveKeys.Crystals, crystals);
        ProtectedData.Set(SaveKeys.Gold, ShipWheel.TurnPrice);
        ShipWheelPopup.Show();
        Run(0.5f);
        ShipWheelPopup.Instance.BuyTurnButton.Clicked.Raise();
        // With 49 crystals, no turn is sold and the gold stays. With 50, there is one turn and the
        // whole price is gone.
        Assert.Equal(
            (turns, (1 - turns) * ShipWheel.TurnPrice),
            (ShipWheel.AvailableTurns, ProtectedData.Get(SaveKeys.Gold))
        );
    }
}
