/*
 * Checks which sentence explains the end of a match to the player marked as \"me\". Each case
 * describes the players in short strings, which Seat turns into the seats that
 * MatchResultExplanation.GetText reads. Their order is the ranking, so the player counts as the
 * winner exactly when the first string is \"me\". The expected sentence comes from the same
 * Localizer, so the cases hold text keys and values instead of wording.
 */
using System.Globalization;

namespace Vantorix.Tests;

public class MatchResultExplanationTests : GameTest
{
    /// <summary>
    /// Players, best first: "me" or "-", side, wave, seconds in the wave, ships left ("+" if the player has flown for
    /// longer), and the reason for being out.
    /// </summary>
    [Theory]
    [InlineData(MatchEnd.LeaderUnbeatable, "match_why_behind", "", "- 0 10 3 3", "me 1 4 3 3 TooFarBehind")]
    [InlineData(MatchEnd.TimeUp, "match_short_seconds", "4", "- 0 9 7 3", "me 1 9 3.5 1")]
    [InlineData(MatchEnd.LeaderUnbeatable, "match_short_seconds", "1", "- 0 9 7 2", "me 1 9 7 0")]
    [InlineData(MatchEnd.LeaderUnbeatable, "match_why_same_wave", "Rival", "- 0 9 7 +2", "me 1 9 7 0")]
    [InlineData(MatchEnd.AllShipsLost, "match_short_wave", "", "- 0 9 7 0", "me 1 8 30 0")]
    [InlineData(
        MatchEnd.AllShipsLost,
        "match_short_seconds",
        "4",
        "- 0 9 7 0",
        "- 2 9 5 0 TooFarBehind",
        "me 1 9 3.5 0 TooFarBehind"
    )]
    [InlineData(MatchEnd.None, "match_why_same_wave", "Rival", "- 0 9 7 1", "- 2 9 5 1", "me 1 9 3.5 0 TooFarBehind")]
    [InlineData(MatchEnd.LeaderUnbeatable, "match_why_chase", "Rival", "- 0 9 7 0", "me 1 7 3 2")]
    [InlineData(MatchEnd.LeaderUnbeatable, "match_why_further", "Rival 9", "- 0 9 7 2", "me 1 7 3 0")]
    [InlineData(MatchEnd.TargetWaveReached, "match_why_target", "Rival", "- 0 31 0 2", "me 1 30 3 1")]
    [InlineData(MatchEnd.TimeUp, "match_why_team", "9 8", "- 0 5 7 2", "me 1 5 3 1", "- 0 4 1 1", "- 1 3 9 1")]
    [InlineData(MatchEnd.TimeUp, "match_why_further", "Rival 5", "- 0 5 7 2", "- 0 3 1 1", "me 1 4 3 1", "- 1 4 1 1")]
    [InlineData(
        MatchEnd.AllShipsLost,
        "match_short_seconds",
        "4",
        "- 0 4 7 0",
        "- 0 4 1 0",
        "- 1 4 3.5 0 TooFarBehind",
        "me 1 4 2 0 TooFarBehind"
    )]
    [InlineData(MatchEnd.OnlyOneTeamLeft, "match_left", "Rival", "me 0 3 7 2", "- 1 9 3 1 Left")]
    [InlineData(MatchEnd.OnlyOneTeamLeft, "match_away", "Rival", "me 0 3 7 2", "- 1 9 3 1 ConnectionLost")]
    [InlineData(MatchEnd.LeaderUnbeatable, "match_why_ahead", "", "me 0 9 7 2", "- 1 3 3 1 TooFarBehind")]
    [InlineData(MatchEnd.TimeUp, "match_close", "", "me 0 9 7 2", "- 1 9 3 1")]
    public void Match_result_explains_why_the_player_has_won_or_lost(
        MatchEnd end,
        string text,
        string values,
        params string[] players
    )
    {
        MatchSeat[] seats = [.. players.Select(static (player, i) => Seat(i + 1, player.Split(' ')))];
        // The values are split at spaces, so \"Rival 9\" fills two places of the text. For a match
        // decided within one wave, the value is the gap in seconds: 7 − 3.5 = 3.5 is told as 4,
        // and an equal time as 1.
        Assert.Equal(
            Localizer.Localize(text, [.. values.Split(' ')]),
            MatchResultExplanation.GetText(seats, end, isWon: seats[0].IsMe)
        );
    }

    /// <summary>
    /// Reads the words in the order described at the test. The sign in \"+2\" selects 80 instead of
    /// 60 for the flying time, and int.Parse accepts it and still yields 2 ships. A sixth word has
    /// to be the exact name of a MatchExit; without it, the player has no reason for being out. The
    /// invariant culture keeps \"3.5\" readable where a comma is the decimal sign.
    /// </summary>
    static MatchSeat Seat(int number, string[] words) =>
        new(
            number,
            $"{number}",
            words[0] == "me",
            true,
            int.Parse(words[1], CultureInfo.InvariantCulture),
            new("Rival", 1, "", 1, 0, 0, 1, 0),
            new(
                1,
                "",
                int.Parse(words[2], CultureInfo.InvariantCulture),
                double.Parse(words[3], CultureInfo.InvariantCulture),
                words[4].StartsWith('+') ? 80 : 60,
                int.Parse(words[4], CultureInfo.InvariantCulture)
            ),
            words.Length > 5 ? Enum.Parse<MatchExit>(words[5]) : null,
            false
        );
}
