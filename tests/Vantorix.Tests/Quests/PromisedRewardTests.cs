/*
 * Claims or buys the rewards of the hunt, the mission track, the boss offers and the festival
 * exchange, and compares each with the prizes listed for it. The constructor provides a high level
 * and large balances, so that neither locks nor prices get in the way. AssertGranted turns both
 * sides into short texts through DescribeReward and looks for every promised one among those
 * given.
 */
namespace Vantorix.Tests;

/// <summary>
/// What a page promises must be what the player gets: the same items and amounts, and pieces where only pieces are
/// given.
/// </summary>
public class PromisedRewardTests : GameTest
{
    /// <summary>
    /// At this level the steps of the hunt can be claimed one after another without moving the
    /// clock.
    /// </summary>
    const int VipWithoutWaiting = 12;

    public PromisedRewardTests()
    {
        SessionRunner.EnsureInstance();
        ProtectedData.Set(SaveKeys.CampaignLevel, 41);
        ProtectedData.Set(SaveKeys.VipLevel, VipWithoutWaiting);
        ProtectedData.Set(SaveKeys.Crystals, 100_000);
        ItemStock.AddDroneTickets(10_000, false, null, TransactionSource.Cheat);
        EventCounters.AddTokens(100_000);
        // The drone event is left out, as the hunt has additional steps while it runs.
        TestEvents.Start(days: 3, [.. Enum.GetValues<MiniEvent>().Except([MiniEvent.Drones])]);
        CampaignRecords.AddBossMedals(9000);
    }

    /// <summary>
    /// Rewards beyond the promised ones do not fail the check, but a missing reward list does.
    /// </summary>
    static void AssertGranted(string page, IEnumerable<Prize> promised, RewardList? given)
    {
        Assert.True(given != null, page + " gives nothing");
        string[] found =
        [
            .. given!.Entries.Select(static entry => DescribeReward(entry.Id, entry.Amount, entry.IsPiece)),
        ];
        foreach (Prize prize in promised)
            Assert.Contains(
                DescribeReward(
                    prize.Id,
                    Rewards.IsUnlockable(prize.Id) && !prize.IsPiece ? 0 : prize.Amount,
                    prize.IsPiece
                ),
                found
            );
    }

    /// <summary>Random stones and pieces are compared only as a group, because any of them may be drawn.</summary>
    static string DescribeReward(RewardType id, int amount, bool isPiece) =>
        $"{(isPiece ? "pieces" : id.ToString().Contains("EvolveStone", StringComparison.Ordinal) ? "stones" : id)} {amount}";

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Quests_and_events_grant_what_their_pages_show(bool isSkinOwned)
    {
        // The skin is granted before anything is claimed, so the second case shows what pages
        // promise and pay to a player who already has it.
        if (isSkinOwned)
            Rewards.Grant(MatrixPieces.GetSkinReward(MissionTrack.GetRewardSkin()), 1, TransactionSource.Cheat, null);
        WeeklyHunt.BeginWeekIfDue();
        for (int step = 1; step <= HuntProgress.StepCount; step++)
        {
            HuntProgress.AddItems(20);
            // The prizes are looked up before the claim, because arguments are evaluated from left
            // to right and claiming changes the state.
            AssertGranted($"step {step} of the hunt", WeeklyHunt.GetPrizes(step), WeeklyHunt.Claim());
        }
        // The round without the pass must come first. It takes the free rewards, so the second
        // round gets only those of the pass. With the pass from the start, one claim would pay
        // both together and the amounts would not match.
        foreach (bool hasPass in new[] { false, true })
        {
            MissionTrack.SetPassBought(hasPass);
            foreach (MissionTrackKind kind in MissionTrack.Kinds)
            {
                MissionTrack.AddProgress(kind, 10_000);
                for (int quest = 0; quest < MissionTrack.QuestsPerKind; quest++)
                    AssertGranted(
                        $"mission {kind}/{quest}",
                        MissionTrack.GetQuestPrizes(kind, quest, isPassReward: hasPass),
                        MissionTrack.Claim(kind, quest)
                    );
            }
        }
        // The gifts come after the missions, when all quests have been claimed.
        foreach (MissionTrackGift gift in MissionTrackGift.All)
            AssertGranted($"gift {gift.Number} of the missions", [gift.Prize], gift.Claim());
        for (int offer = 0; offer < OfferTrack.Bosses.Offers.Count; offer++)
            AssertGranted(
                $"offer {offer} of the boss hunt",
                [BossEventPopup.CreatePrize(OfferTrack.Bosses.Offers[offer].CreateItem())],
                OfferTrack.Bosses.Buy(offer)
            );
        // The filter runs lazily, so each row is checked for being sold out only when its turn
        // comes, after the purchases before it.
        foreach (EventExchange.Offer row in EventExchange.Offers.Where(static row => !row.IsSoldOut))
            AssertGranted($"row {row.Number} of the festival", [row.Prize()], EventExchange.Buy(row));
    }
}
