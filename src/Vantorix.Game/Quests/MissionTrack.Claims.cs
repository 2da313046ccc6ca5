namespace Vantorix.Game;

// Rewards of the mission track.
public static partial class MissionTrack
{
    /// <summary>Id of the second boss mission. Players with pilots get an item for them as its pass reward.</summary>
    const int PilotItemMission = 10;

    /// <summary>Rewards up to this number in the table are evolve stones.</summary>
    const int LastStoneReward = 10;

    /// <summary>The rewards with higher numbers.</summary>
    static readonly RewardType[] RewardsAfterStones =
    [
        RewardType.GOLD,
        RewardType.CRYSTAL,
        RewardType.TICKET_MINISHIP,
        RewardType.PIECE,
        RewardType.NORMAL_CHEST,
        RewardType.EPIC_CHEST,
        RewardType.PILOT_ITEM_RECHARGE,
    ];

    static Prize PrizeOf(int kind, int amount) =>
        new(
            kind <= LastStoneReward
                ? RewardType.EVOLVE_STONE_1 + kind - 1
                : RewardsAfterStones[kind - LastStoneReward - 1],
            amount
        );

    /// <summary>
    /// Returns the rewards of a quest. The second and the fourth quest of a kind add a matrix ticket.
    /// </summary>
    public static Prize[] PrizesOfQuest(int typeQuest, int numQuest, bool isPaid)
    {
        MissionTrackQuest quest = QuestOf(typeQuest, numQuest);
        Prize prize = isPaid ? PassPrizeOf(quest) : PrizeOf(quest.RewardKind, quest.RewardAmount);
        return numQuest % 2 == 1 ? [prize, new Prize(RewardType.TICKET_MATRIX, 1)] : [prize];
    }

    static Prize PassPrizeOf(MissionTrackQuest quest)
    {
        bool isForPilots = quest.Id == PilotItemMission && PilotManager.OwnedCount() > 0;
        return isForPilots
            ? new Prize(RewardType.PILOT_ITEM_RECHARGE, quest.PassRewardAmount)
            : PrizeOf(quest.PassRewardKind, quest.PassRewardAmount);
    }

    static string PaidKey(int typeQuest, int numQuest) => $"{SaveKeys.OnlineQuestClaimed}{typeQuest}{numQuest}";

    /// <summary>
    /// Returns whether the current quest is finished, or an earlier one still has a pass reward, because the pass was
    /// bought later.
    /// </summary>
    public static bool CanClaim(int typeQuest, int numQuest)
    {
        int current = GetCurrentQuestIndex(typeQuest);
        if (numQuest == current)
            return IsCurrentQuestDone(typeQuest);
        return numQuest < current && GetPassBought() == 1 && ProtectedData.Get(PaidKey(typeQuest, numQuest)) == 0;
    }

    /// <summary>Claims all open rewards of a quest. Returns null if there are none.</summary>
    public static RewardList? Claim(int typeQuest, int numQuest)
    {
        if (!CanClaim(typeQuest, numQuest))
            return null;
        RewardList rewards = new();
        if (numQuest == GetCurrentQuestIndex(typeQuest))
        {
            ProtectedData.Set(SaveKeys.OnlineQuestStep + typeQuest, numQuest + 1);
            PayQuest(typeQuest, numQuest, false, rewards);
        }
        if (GetPassBought() == 1)
        {
            ProtectedData.Set(PaidKey(typeQuest, numQuest), 1);
            PayQuest(typeQuest, numQuest, true, rewards);
        }
        AnalyticsManager.Instance.ReportBattlePassReward((BattlePassQuestKind)typeQuest, numQuest);
        return rewards;
    }

    static void PayQuest(int typeQuest, int numQuest, bool isPaid, RewardList rewards)
    {
        foreach (Prize prize in PrizesOfQuest(typeQuest, numQuest, isPaid))
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.OnlineQuest);
        BattlePassManager.AddExperience(AchievementManager.BattlePassExperiencePerStep);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogOnlineQuestReward(
                isPaid ? 1 : 0,
                QuestOf(typeQuest, numQuest).Id,
                rewards.BindingToken
            );
    }

    /// <summary>Number of quests claimed this week, from 0 to 16.</summary>
    public static int ClaimedQuestCount => Enumerable.Range(0, KindCount).Sum(GetCurrentQuestIndex);

    /// <summary>Returns the number of quests that unlocks the gift.</summary>
    public static int QuestsForGift(int index) =>
        GiftsForCompletion[index].IsForAll ? KindCount * QuestsPerKind : KindCount * QuestsPerKind / 2;

    /// <summary>
    /// Gifts for half of the quests and for all of them. The number of a gift is part of its key. A null prize is a
    /// piece of the week's skin.
    /// </summary>
    public static readonly (int Gift, bool IsForAll, bool IsPaid, Prize? Prize)[] GiftsForCompletion =
    [
        (5, false, false, null),
        (6, false, true, new(RewardType.HEXTECH_KEY_PIECE, 5)),
        (1, true, false, new(RewardType.EPIC_CHEST, 1)),
        (2, true, false, null),
        (3, true, true, new(RewardType.MYTHICAL_CHEST, 1)),
        (4, true, true, new(RewardType.HEXTECH_CHEST, 1)),
    ];

    public static Prize PrizeOfGift(int index) =>
        GiftsForCompletion[index].Prize ?? MatrixPieces.PrizeOf(GetRewardSkin());

    public static bool IsGiftClaimed(int gift) => ProtectedData.Get(SaveKeys.OnlineQuestGiftClaimed + gift) == 1;

    public static bool CanClaimGift(int index)
    {
        (int gift, _, bool isPaid, _) = GiftsForCompletion[index];
        return ClaimedQuestCount >= QuestsForGift(index) && !IsGiftClaimed(gift) && (!isPaid || GetPassBought() == 1);
    }

    public static RewardList? ClaimGift(int index)
    {
        if (!CanClaimGift(index))
            return null;
        (int gift, _, _, Prize? prize) = GiftsForCompletion[index];
        RewardList rewards = new();
        ProtectedData.Set(SaveKeys.OnlineQuestGiftClaimed + gift, 1);
        if (prize == null)
            MatrixPieces.GrantPieces(GetRewardSkin(), 1, rewards);
        else
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.ZorvaneMission);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogZorvaneMissionReward(gift, rewards.BindingToken);
        AnalyticsManager.Instance.ReportBattlePassReward(BattlePassQuestKind.DoneQuest, gift);
        return rewards;
    }
}
