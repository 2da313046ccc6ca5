/*
 * Checks the daily awards for good places and the match points of survival races. A place is
 * entered with RecordPlace, which makes awards reachable; Claim then pays them, and BeginNextDay
 * clears both states. The points are tested directly on SurvivalPointCalculator, whose awards
 * shrink during the day and therefore depend on the order of the calls.
 */
using static Vantorix.Tests.TestRace;

namespace Vantorix.Tests;

public class SurvivalAwardTests : GameTest
{
    public SurvivalAwardTests() => TypicalPlayers.SetUpPlayer(40);

    /// <summary>Otherwise, it could be claimed on every device, or on none.</summary>
    [Fact]
    public void Claimed_race_prizes_of_the_day_follow_the_player_to_another_device()
    {
        // First place in every kind of race reaches all awards. Only those for first place are
        // claimed below, so that claimed and unclaimed ones both have to survive the move.
        foreach (SurvivalRaceKind kind in Enum.GetValues<SurvivalRaceKind>())
            SurvivalAwards.RecordPlace(kind, 1);
        foreach (SurvivalAward award in SurvivalAwards.All.Where(static award => award.WorstPlace == 1))
        {
            Assert.NotNull(SurvivalAwards.Claim(award));
            Assert.Null(SurvivalAwards.Claim(award));
        }
        // The progress goes through JSON as it would on its way to another device. It must be read
        // before CreatePlayer sets up a new player, or there would be nothing left to move.
        PlayerProgress moved = PlayerProgress.Parse(ProgressStore.ReadProgress().ToJson())!;
        TestProfile.CreatePlayer();
        ProgressStore.ReplaceProgress(moved);
        // The award stands on both sides of the comparison only so that a failure names it.
        Assert.All(
            SurvivalAwards.All,
            static award =>
                Assert.Equal((award, true, award.WorstPlace == 1), (award, award.IsReached, award.IsClaimed))
        );
        BeginNextDay();
        Assert.All(
            SurvivalAwards.All,
            static award => Assert.Equal((award, false, false), (award, award.IsReached, award.IsClaimed))
        );
    }

    /// <summary>
    /// If the server's day ends at noon, two types of race are open on the player's day, but the screen shows only one.
    /// </summary>
    [Fact]
    public void Prizes_of_one_type_of_race_are_granted_when_the_next_type_is_shown()
    {
        // Seventh place leaves a prize of one crystal unclaimed. Showing the entry for another
        // kind of race has to pay it, as the player could no longer reach it there.
        SurvivalAwards.RecordPlace(SurvivalRaceKind.Survival30, 7);
        int crystals = Rewards.GetOwnedAmount(RewardType.Crystal);
        SurvivalEntryPopup.Instance.Show(
            new(SurvivalRaceKind.Survival100, DateTime.MaxValue, false, DateTime.MaxValue)
        );
        Assert.Equal((crystals + 1, 0), (Rewards.GetOwnedAmount(RewardType.Crystal), SurvivalAwards.ClaimableCount));
    }

    [Fact]
    public void Each_award_of_match_points_reduces_the_next_one_and_doubling_does_not_reduce_it_further()
    {
        // The elements are evaluated from left to right, and each call changes the state for the
        // next. Distinct makes equal neighbours fail too: 10, 10, 8 would be compared with 10, 8.
        int[] usual = [Award(), Award(), Award()];
        Assert.Equal(usual.Distinct().OrderDescending(), usual);
        BeginNextDay();
        // The third award is not doubled and must equal the usual third one. If doubling counted
        // as two awards, it would already be lower.
        Assert.Equal([2 * usual[0], 2 * usual[1], usual[2]], [Award(isDoubled: true), Award(isDoubled: true), Award()]);

        static int Award(bool isDoubled = false) =>
            SurvivalPointCalculator.AwardPoints(SurvivalRaceKind.Survival30, 1, 10, false, isDoubled);
    }

    [Fact]
    public void Every_place_in_a_race_brings_points_and_a_better_one_never_fewer()
    {
        int[] points =
        [
            .. Enumerable
                .Range(1, 100)
                .Select(static place => SurvivalPointCalculator.GetPointsForPlace(SurvivalRaceKind.Survival100, place)),
        ];
        // Equal points for neighbouring places are allowed here. The next check rules out a table
        // in which all places bring the same, or the last one nothing.
        Assert.Equal(points.OrderDescending(), points);
        Assert.True(points[0] > points[^1] && points[^1] > 0);
    }
}
