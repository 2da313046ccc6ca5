namespace Vantorix.Game;

// Rewards of the mission track.
public static partial class MissionTrack
{
    /// <summary>Id of the second boss mission. Players with pilots get an item for them as its pass reward.</summary>
    const int PilotItemMission = 10;

    /// <summary>The table of quests contains numbers of rewards. Those up to this one are evolve stones.</summary>
    const int LastStoneKind = 10;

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

    static Prize PrizeOf(int rewardKind, int amount)
    {
        bool isStone = rewardKind <= LastStoneKind;
        RewardType id = isStone
            ? RewardType.EVOLVE_STONE_1 + rewardKind - 1
            : RewardsAfterStones[rewardKind - LastStoneKind - 1];
        return new(id, amount);
    }

    /// <summary>Returns the free rewards of a quest, or those of the pass.</summary>
    public static Prize[] PrizesOfQuest(int kind, int index, bool isPaid)
    {
        MissionTrackQuest quest = QuestOf(kind, index);
        Prize prize = isPaid ? PassPrizeOf(quest) : PrizeOf(quest.RewardKind, quest.RewardAmount);
        // The second and the fourth quest of a kind add a matrix ticket.
        bool hasTicket = index % 2 == 1;
        return hasTicket ? [prize, new Prize(RewardType.TICKET_MATRIX, 1)] : [prize];
    }

    static Prize PassPrizeOf(MissionTrackQuest quest)
    {
        bool isForPilots = quest.Id == PilotItemMission && PilotManager.OwnedCount() > 0;
        return isForPilots
            ? new Prize(RewardType.PILOT_ITEM_RECHARGE, quest.PassRewardAmount)
            : PrizeOf(quest.PassRewardKind, quest.PassRewardAmount);
    }

    static string PassClaimedKey(int kind, int index) => $"{SaveKeys.OnlineQuestClaimed}{kind}{index}";

    /// <summary>
    /// Returns whether the current quest is finished, or an earlier one still has a pass reward, because the pass was
    /// bought later.
    /// </summary>
    public static bool CanClaim(int kind, int index)
    {
        int current = GetCurrentQuestIndex(kind);
        if (index == current)
            return IsCurrentQuestDone(kind);
        return index < current && GetPassBought() == 1 && ProtectedData.Get(PassClaimedKey(kind, index)) == 0;
    }

    /// <summary>Claims all open rewards of a quest. Returns null if there are none.</summary>
    public static RewardList? Claim(int kind, int index)
    {
        if (!CanClaim(kind, index))
            return null;
        RewardList rewards = new();
        if (index == GetCurrentQuestIndex(kind))
        {
            ProtectedData.Set(SaveKeys.OnlineQuestStep + kind, index + 1);
            PayQuest(kind, index, isPaid: false, rewards);
        }
        if (GetPassBought() == 1)
        {
            ProtectedData.Set(PassClaimedKey(kind, index), 1);
            PayQuest(kind, index, isPaid: true, rewards);
        }
        AnalyticsManager.Instance.ReportBattlePassReward((BattlePassQuestKind)kind, index);
        return rewards;
    }

    static void PayQuest(int kind, int index, bool isPaid, RewardList rewards)
    {
        foreach (Prize prize in PrizesOfQuest(kind, index, isPaid))
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.OnlineQuest);
        BattlePassManager.AddExperience(AchievementManager.BattlePassExperiencePerStep);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogOnlineQuestReward(
                isPaid ? 1 : 0,
                QuestOf(kind, index).Id,
                rewards.BindingToken
            );
    }

    /// <summary>Number of quests claimed this week, from 0 to 16.</summary>
    public static int ClaimedQuestCount => Enumerable.Range(0, KindCount).Sum(GetCurrentQuestIndex);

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

    /// <summary>Returns the number of quests that unlocks the gift.</summary>
    public static int QuestsForGift(int index)
    {
        const int AllQuests = KindCount * QuestsPerKind;
        return GiftsForCompletion[index].IsForAll ? AllQuests : AllQuests / 2;
    }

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
