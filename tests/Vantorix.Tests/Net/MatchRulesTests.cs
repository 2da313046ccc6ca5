/*
 * Checks the pure rules of a match without a server: who leads, who is out, when it ends, and how
 * strangers are divided into teams. Each case of the first test describes its racers in short
 * strings, which Racer turns into the input of MatchRules.Judge. The verdict is then written out
 * as one line of text and compared with the expected one, so the order of its parts matters as
 * much as their values.
 */
using System.Globalization;
using System.Text.Json;

namespace Vantorix.Tests;

public class MatchRulesTests
{
    /// <summary>
    /// Each player: side, wave, seconds in the wave, seconds flown, ships left, and the reason for being out.
    /// </summary>
    [Theory]
    [InlineData("both fly: the higher wave leads", 60, "None 2 1", "0 4 3 60 3", "1 5 1 60 1")]
    [InlineData("in the same wave who came first leads", 60, "None 1 2", "0 5 9 60 1", "1 5 4 60 3")]
    [InlineData("even if the other has spoken since", 60.9, "None 1 2", "0 5 9 60 1", "1 5 9.5 60.9 3")]
    [InlineData(
        "who falls behind is out, the other has won",
        60,
        "LeaderUnbeatable 2 1 wins 2",
        "0 4 3 60 0",
        "1 5 1 60 3"
    )]
    [InlineData("a fallen leader can be overtaken for a while", 100, "None 1 2 until 105", "0 5 3 60 0", "1 4 1 100 1")]
    [InlineData("and has won after it", 105, "LeaderUnbeatable 1 2 wins 1", "0 5 3 60 0", "1 5 1 105 1")]
    [InlineData("overtaken he has lost", 90, "LeaderUnbeatable 2 1 wins 2", "0 5 3 60 0", "1 5 4 90 1")]
    [InlineData("all have fallen", 90, "AllShipsLost 1 2 wins 1", "0 5 3 60 0", "1 4 20 90 0")]
    [InlineData("six waves behind is too far", 90, "LeaderUnbeatable 1 2 wins 1 behind 2", "0 10 3 90 1", "1 4 9 90 3")]
    [InlineData("but not before everybody had a start", 29, "None 1 2", "0 8 3 29 1", "1 2 9 29 3")]
    [InlineData("the last wave wins", 250, "TargetWaveReached 1 2 wins 1", "0 31 0 250 1", "1 30 9 250 3")]
    [InlineData("the clock decides", 300, "TimeUp 2 1 wins 2", "0 12 2 300 3", "1 12 3 300 1")]
    [InlineData(
        "who leaves has lost, however far he was",
        60,
        "OnlyOneTeamLeft 2 1 wins 2",
        "0 9 3 60 3 Left",
        "1 2 1 60 1"
    )]
    [InlineData("nobody is left", 60, "CalledOff 1 2", "0 9 3 60 3 Left", "1 2 1 60 1 Left")]
    [InlineData(
        "of four the fallen leader waits for all who fly",
        80,
        "None 3 1 4 2 behind 2 until 95",
        "0 5 1 80 1",
        "1 2 1 40 0",
        "2 6 1 50 0",
        "3 4 2 80 1"
    )]
    [InlineData(
        "who is out stays in his place",
        80,
        "None 1 2 3",
        "0 6 1 80 1",
        "1 5 2 50 0 TooFarBehind",
        "2 4 1 80 1"
    )]
    [InlineData(
        "and wins nothing when the leader leaves",
        80,
        "OnlyOneTeamLeft 3 2 1 wins 3",
        "0 6 1 80 1 Left",
        "1 5 2 50 0 TooFarBehind",
        "2 4 1 80 1"
    )]
    [InlineData(
        "a team has fallen when both have",
        80,
        "None 1 2 3 4 until 115",
        "0 6 1 70 0",
        "0 5 1 60 0",
        "1 5 1 50 0",
        "1 4 2 80 1"
    )]
    [InlineData(
        "of teams with equal waves the one with the best racer leads",
        300,
        "TimeUp 4 3 1 2 wins 4 3",
        "0 6 1 300 1",
        "0 6 1 300 1",
        "1 4 2 300 1",
        "1 8 1 300 1"
    )]
    public void Judge_decides_the_ranking_and_the_winners_and_the_end_of_a_match(
        string why,
        double now,
        string expected,
        params string[] racers
    )
    {
        // Players are numbered from 1 in the order of their strings, and the numbers in the
        // expected text refer to these positions.
        MatchVerdict verdict = MatchRules.Judge(
            [.. racers.Select(static (text, i) => Racer(i + 1, text.Split(' ')))],
            now
        );
        // An empty list leaves out its word too, so a case without "wins" or "behind" also asserts
        // that there are no winners or beaten players.
        string Told(string word, int[] numbers) => numbers.Length == 0 ? "" : $" {word}{string.Join(' ', numbers)}";
        // A deadline is told only while the match goes on. In the cases that expect one, it lies
        // 45 seconds after the end of the fallen leader's flight: 60 seconds flown give 105, 50
        // give 95, and 70 give 115.
        string until = verdict is { End: MatchEnd.None, OvertakeDeadline: > 0 }
            ? string.Create(CultureInfo.InvariantCulture, $" until {verdict.OvertakeDeadline}")
            : "";
        // The description stands on both sides, so that a failure names its case without affecting
        // the comparison.
        Assert.Equal(
            $"{why}: {expected}",
            $"{why}: {verdict.End}{Told("", verdict.Ranking)}{Told("wins ", verdict.Winners)}{Told("behind ", verdict.BeatenPlayers)}{until}"
        );
    }

    [Fact]
    public void In_teams_of_strangers_the_strongest_player_is_paired_with_the_weakest()
    {
        // Player 2 is the strongest with 900 and gets player 3 with 300. Players 4 and 1 remain,
        // with 700 and 500, so both teams add up to 1200.
        int[] powers = [500, 900, 300, 700];
        int[][] sides = MatchTeams.Divide(
            new(MatchKind.PvP2vs2),
            [
                .. powers.Select(
                    static (power, i) =>
                        new TeamCandidate(
                            i + 1,
                            new Dictionary<string, JsonElement>
                            {
                                [MatchCard.Key] = JsonSerializer.SerializeToElement(
                                    new MatchCard("", 1, "", 1, power, 0, 1, 0)
                                ),
                            }
                        )
                ),
            ]
        );
        // The order of the teams and of the players within them is compared as well, here with the
        // stronger player first.
        Assert.Equal(
            [
                [2, 3],
                [4, 1],
            ],
            sides
        );
    }

    /// <summary>
    /// Reads the words in the order given above the test. "1 5 2 50 0 TooFarBehind" is side 1 in
    /// wave 5, 2 seconds into it, after 50 seconds of flight, with no ships and already out. The
    /// leading 1 and the empty string are the same for all racers, so they make no difference
    /// between them.
    /// </summary>
    static RankedPlayer Racer(int number, string[] words)
    {
        // Only the first five words are numbers; the optional sixth is the name of a MatchExit.
        // The invariant culture makes "9.5" mean the same on every machine.
        double[] told = [.. words.Take(5).Select(static word => double.Parse(word, CultureInfo.InvariantCulture))];
        return new(
            number,
            (int)told[0],
            new(1, "", (int)told[1], told[2], told[3], (int)told[4]),
            words.Length > 5 ? Enum.Parse<MatchExit>(words[5]) : null
        );
    }
}
