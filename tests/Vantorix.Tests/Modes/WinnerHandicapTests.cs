/*
 * Plays a row of wins and defeats and checks the handicap after each match. Every match goes to
 * MatchRecords and to WinnerHandicap, and isDuel reaches only the latter.
 */
namespace Vantorix.Tests;

public class WinnerHandicapTests : GameTest
{
    /// <summary>W is a win, L a defeat. The opponent has no win points.</summary>
    [Theory]
    [InlineData("LLLLLL", true, 0)]
    [InlineData("LLLWWWWWWWWWWWWWWWW", true, 20)]
    [InlineData("WWWWWWWWWWWWWWWWLLLLL", true, 10)]
    [InlineData("WWWWWLW", true, 1)]
    [InlineData("WWWWWWWWWWWWWWWWLLLLLLLLLL", false, 0)]
    public void Matches_get_harder_with_wins_and_easier_with_defeats(string results, bool isDuel, float finalBonus)
    {
        static (float Health, float Cooldown) ReadHandicap() =>
            (WinnerHandicap.GetEnemyHealthBonusPercent([0]), WinnerHandicap.GetShipCooldownBonusSeconds([0]));
        foreach (char result in results)
        {
            bool isWon = result == 'W';
            (float health, float cooldown) = ReadHandicap();
            MatchRecords.CountMatch(MatchFormat.ForKind(MatchKind.PvP1vs1), isWon);
            if (isWon)
                WinnerHandicap.CountWin(isDuel);
            else
                WinnerHandicap.CountDefeat(isDuel);
            (float newHealth, float newCooldown) = ReadHandicap();
            // Equal values are allowed, because the bonus does not drop below 0, as in the row of
            // defeats only, and a single match need not change it.
            Assert.True(isWon ? newHealth >= health : newHealth <= health);
            Assert.True(isWon ? newCooldown >= cooldown : newCooldown <= cooldown);
        }
        // The cooldown bonus in seconds is a tenth of the health bonus in percent: 20 percent go
        // with 2 seconds.
        Assert.Equal((finalBonus, finalBonus / 10), ReadHandicap());
    }
}
