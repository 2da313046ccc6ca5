/*
 * Estimates the outcome of arena runs from recorded flights instead of flying each match anew. Run
 * has VersusBench record flights for a player level, splits them by bot skill and prints a row for
 * each skill. CreateReport then draws one own flight and one rival flight per match, and lets
 * VersusBench.SimulateMatch decide. The ranks of past matches feed back into the choice of the
 * next rival, so the order of matches matters.
 */
using System.Globalization;
using Vantorix.Game;
using Vantorix.Protocol;
using Vantorix.Server;

/// <summary>
/// Simulates arena runs of players who fly like the bots, and prints their wins, what a run costs and what it pays:
/// ./bench versus 12 --arena
/// </summary>
static class ArenaBench
{
    const int Runs = 100;
    const int WarmupMatches = 20;
    const int Gold = 2000;

    /// <param name="flights">Number of matches that each bot flies. All runs consist of these.</param>
    public static void Run(IEnumerable<int> playerLevels, int flights)
    {
        Console.WriteLine(
            "player     fleet  wins a run   none  twelve   matches   paid: gold  crystals   for crystals and energy"
        );
        foreach (int playerLevel in playerLevels)
        {
            List<RecordedFlight> flown = VersusBench.FlyAsPlayers(playerLevel, flights);
            foreach (BotSkill skill in BotSkill.All)
            {
                // Must not be empty: drawing a random flight from an empty array throws.
                RecordedFlight[] ownFlights = [.. flown.Where(flight => flight.Skill == skill.Name)];
                Console.WriteLine(CreateReport(playerLevel, skill, ownFlights));
            }
        }
    }

    static string CreateReport(int playerLevel, BotSkill skill, RecordedFlight[] ownFlights)
    {
        // Quality of the matches so far, newest first.
        List<double> ranks = [];
        // Plays one match and records its quality. The callback turns the player's recent form
        // into the quality wanted of the rival.
        bool Fly(Func<double, double> rival)
        {
            (bool isWon, MatchProgress last, _) = VersusBench.SimulateMatch(
                [
                    Random.Shared.GetItems(ownFlights, 1)[0],
                    RecordedFlight.PickByQuality(
                        rival(MatchResults.GetRecentForm(ranks)),
                        playerLevel,
                        ArenaRules.HeartCount
                    ),
                ],
                ArenaRules.HeartCount
            );
            ranks.Insert(0, RecordedFlight.CalculateQuality(last, ArenaRules.HeartCount, playerLevel));
            return isWon;
        }
        // Rivals as good as the player's own form fill the ranks first, so that the counted runs
        // don't start without a history.
        for (int match = 0; match < WarmupMatches; match++)
            Fly(static form => form);
        int total = 0;
        int runsWithoutWins = 0;
        int perfectRuns = 0;
        int matches = 0;
        int gold = 0;
        int crystals = 0;
        for (int run = 0; run < Runs; run++)
        {
            int wins = 0;
            int hearts = ArenaRules.HeartCount;
            // A win raises wins, a loss costs a heart, and either end stops the run. The counter
            // of matches carries on across runs.
            for (; wins < ArenaRules.MaxWins && hearts > 0; matches++)
                _ = Fly(form => ArenaDifficulty.GetOpponentQuality(form, wins)) ? wins++ : hearts--;
            total += wins;
            runsWithoutWins += wins == 0 ? 1 : 0;
            perfectRuns += wins == ArenaRules.MaxWins ? 1 : 0;
            Prize prize = ArenaRun.GetPrize(wins, hearts);
            // A prize that isn't gold is counted as crystals.
            _ = prize.Id == RewardType.Gold ? gold += prize.Amount : crystals += prize.Amount;
        }
        // Sums become averages per run. The last two columns are the price: 1 per run and 10 per
        // match, so 850 matches in 100 runs give 85.
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{skill.Name, -10} {playerLevel, 4} {total / (double)Runs, 11:0.0} {runsWithoutWins, 6} {perfectRuns, 7} {matches / (double)Runs, 9:0.0} {gold / Runs, 12} {crystals / (double)Runs, 9:0.0} {1, 12} {10 * matches / Runs, 10}"
        );
    }
}
