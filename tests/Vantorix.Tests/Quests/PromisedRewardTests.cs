namespace Vantorix.Tests;

/// <summary>
/// What a page promises must be what the player gets: the same items and amounts, and pieces where only pieces are
/// given.
/// </summary>
public class PromisedRewardTests
{
    const int VipWithoutWaiting = 12;

    public PromisedRewardTests()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        ItemManager.InitInstance();
        DecodeData.Set(SaveKeys.LEVEL, 41);
        DecodeData.Set(SaveKeys.VIP, VipWithoutWaiting);
        DecodeData.Set(SaveKeys.CRYSTAl, 100_000);
        ItemManager.AddTicketMiniship(10_000, false, null, TransactionSource.Cheat);
        ItemManager.AddSubEventCoin(100_000);
        long end = new DateTimeOffset(TrustedTime.Instance.UtcNow.AddDays(3)).ToUnixTimeMilliseconds();
        MiniEvents.StoreEvents([
            .. Enum.GetValues<MiniEvent>()
                .Where(static kind => kind != MiniEvent.DRONE_FORCE)
                .Select(kind => new EventMiniInfo
                {
                    id = 1,
                    type = (int)kind,
                    enable = true,
                    endTime = end,
                }),
        ]);
        ItemManager.AddBossMedal(9000);
    }

    static void AssertGranted(string page, IEnumerable<Prize> promised, RewardList? given)
    {
        Assert.True(given != null, page + " gives nothing");
        string[] found =
        [
            .. given!.Ids.Select(
                (id, i) => DescribeReward((TypeRewardAll)id, given.Amounts[i], given.Pieces.Contains(i))
            ),
        ];
        foreach (Prize prize in promised)
            Assert.Contains(
                DescribeReward(
                    prize.Id,
                    Rewards.IsUnlock(prize.Id) && !prize.IsPiece ? 0 : prize.Amount,
                    prize.IsPiece
                ),
                found
            );
    }

    /// <summary>Random stones and pieces are compared only as a group, because any of them may be drawn.</summary>
    static string DescribeReward(TypeRewardAll id, int amount, bool isPiece) =>
        $"{(isPiece ? "pieces" : id.ToString().Contains("EVOLVE_STONE", StringComparison.Ordinal) ? "stones" : id)} {amount}";

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Quests_and_events_grant_what_their_pages_show(bool isSkinOwned)
    {
        if (isSkinOwned)
            Rewards.Grant(MatrixPieces.IdOf(OnlineQuestManager.GetSkinCanClaim()), 1, TransactionSource.Cheat, null);
        WeeklyQuestManager.BeginWeek();
        for (int step = 1; step <= ItemManager.MAX_QUEST_WEEKLY; step++)
        {
            ItemManager.AddItemWeeklyQuest(20);
            AssertGranted($"step {step} of the hunt", WeeklyQuestManager.PrizesOf(step), WeeklyQuestManager.Claim());
        }
        foreach (bool isPaid in new[] { false, true })
        {
            OnlineQuestManager.SetBattlePassBought(isPaid ? 1 : 0);
            for (int kind = 0; kind < OnlineQuestManager.Kinds; kind++)
            {
                OnlineQuestManager.AddProgress(kind, 10_000);
                for (int quest = 0; quest < OnlineQuestManager.QuestsEach; quest++)
                    AssertGranted(
                        $"mission {kind}/{quest}",
                        OnlineQuestManager.PrizesOf(kind, quest, isPaid),
                        OnlineQuestManager.Claim(kind, quest)
                    );
            }
        }
        for (int gift = 0; gift < OnlineQuestManager.CompletionGifts.Length; gift++)
            AssertGranted(
                $"gift {gift} of the missions",
                [OnlineQuestManager.PrizeOfGift(gift)],
                OnlineQuestManager.ClaimGift(gift)
            );
        for (int offer = 0; offer < MiniExchange.Bosses.Offers.Count; offer++)
            AssertGranted(
                $"offer {offer} of the boss hunt",
                [UIEventBoss.PrizeOf(MiniExchange.Bosses.Offers[offer].Good())],
                MiniExchange.Bosses.Buy(offer)
            );
        foreach (EventExchange.Offer row in EventExchange.Offers.Where(static row => !row.IsSoldOut))
            AssertGranted($"row {row.Task} of the festival", [row.Prize()], EventExchange.Buy(row));
    }
}
