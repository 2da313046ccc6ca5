/*
 * Plays simulated days of staked matches under the game's own prize and daily-limit rules and
 * prints one table row for each pairing of four stakes with 10 or 30 matches. No battle is flown:
 * a random roll at the given percentage decides each match. Run prepares a temporary save and
 * calls Play twice per row. Play works on the global save, so the save must be open before the
 * first call.
 */
using Vantorix.Game;
using Vantorix.Protocol;

/// <summary>
/// Simulates what a day of bets earns a player who wins half of the matches, and one who wins four out of five: ./bench
/// versus --bets
/// </summary>
static class BetBench
{
    const int Days = 2000;

    public static void Run()
    {
        SavedValues.Folder = Directory.CreateTempSubdirectory("vantorix-bets").FullName;
        SavedValues.IsReadOnly = true;
        Console.SetOut(TextWriter.Null);
        World.Reset();
        SaveData.OpenWithoutBoot();
        // The earlier writer was replaced by the silent one and not kept, so a new one is opened
        // on standard output. AutoFlush makes each row appear at once and leaves nothing in the
        // buffer at exit.
        Console.SetOut(new StreamWriter(Console.OpenStandardOutput()) { AutoFlush = true });
        Console.WriteLine(
            "Average winnings a day, for players who win 50 % or 80 % of their matches\nbet                 matches    50 % won      80 % won   matches played (80 % won)"
        );
        foreach (
            MatchTerms terms in (MatchTerms[])
                [
                    new(MatchKind.PvP1vs1, 1000),
                    new(MatchKind.PvP1vs1, 5000),
                    new(MatchKind.PvP1vs1, 3, StakeCurrency.Crystal),
                    new(MatchKind.PvP1vs3, 5000),
                ]
        )
        {
            foreach (int matches in (int[])[10, 30])
            {
                (double averageGain, _) = Play(terms, matches, 50);
                (double strongGain, double strongMatches) = Play(terms, matches, 80);
                Console.WriteLine(
                    $"{terms.Kind} {terms.Stake, 5} {terms.Currency, -7} {matches, 5} {averageGain, 11:0} {strongGain, 13:0} {strongMatches, 15:0.0}"
                );
            }
        }
        Directory.Delete(SavedValues.Folder, recursive: true);
    }

    /// <returns>Average winnings and number of matches per day. The daily limit may end a day early.</returns>
    static (double Gain, double Played) Play(MatchTerms terms, int matches, int wins)
    {
        long gain = 0;
        int played = 0;
        for (int day = 0; day < Days; day++)
        {
            SaveData.SetInt("pvpDay2", 0);
            // The limit is checked before a match, so the match that reaches it still counts in
            // full. The day then ends, and played grows only for matches that took place.
            for (int match = 0; match < matches && !StakeWinnings.IsDailyLimitReached; match++, played++)
            {
                // The net change: a win at a stake of 1000 with a prize of, say, 1800 gives +800,
                // a loss gives -1000.
                int change = GameRandom.RollChance(wins)
                    ? StakeWinnings.CalculatePrize(terms) - terms.Stake
                    : -terms.Stake;
                StakeWinnings.AddResult(change, terms.Currency);
                gain += change;
            }
        }
        return (gain / (double)Days, played / (double)Days);
    }
}
