namespace Vantorix.Game;

// Rewards of the mission track.
public static partial class OnlineQuestManager
{
    /// <summary>Id of the second boss mission. Players with pilots get an item for them as its pass reward.</summary>
    const int MissionForPilots = 10;

    /// <summary>Rewards up to this number in the table are evolve stones.</summary>
    const int StoneKinds = 10;

    /// <summary>The rewards with higher numbers.</summary>
    static readonly TypeRewardAll[] OtherRewards =
    [
        TypeRewardAll.GOLD,
        TypeRewardAll.CRYSTAL,
        TypeRewardAll.TICKET_MINISHIP,
        TypeRewardAll.PIECE,
        TypeRewardAll.NORMAL_CHEST,
        TypeRewardAll.EPIC_CHEST,
        TypeRewardAll.PILOT_ITEM_RECHARGE,
    ];

    static Prize PrizeOf(int kind, int amount) =>
        new(kind <= StoneKinds ? TypeRewardAll.EVOLVE_STONE_1 + kind - 1 : OtherRewards[kind - StoneKinds - 1], amount);

    /// <summary>
    /// Returns the rewards of a quest. The second and the fourth quest of a kind add a matrix ticket.
    /// </summary>
    public static Prize[] PrizesOf(int typeQuest, int numQuest, bool isPaid)
    {
        BattlePass quest = QuestOf(typeQuest, numQuest);
        Prize prize = isPaid ? PassPrizeOf(quest) : PrizeOf(quest.typeReward, quest.reward);
        return numQuest % 2 == 1 ? [prize, new Prize(TypeRewardAll.TICKET_MATRIX, 1)] : [prize];
    }

    static Prize PassPrizeOf(BattlePass quest)
    {
        bool isForPilots = quest.id == MissionForPilots && PilotManager.GetTotalPilotOwned() > 0;
        return isForPilots
            ? new Prize(TypeRewardAll.PILOT_ITEM_RECHARGE, quest.rewardPass)
            : PrizeOf(quest.typeRewardPass, quest.rewardPass);
    }

    static string PaidKey(int typeQuest, int numQuest) => $"{SaveKeys.BATTLE_PASS_CLAIMED}{typeQuest}{numQuest}";

    /// <summary>
    /// Returns whether the current quest is finished, or an earlier one still has a pass reward, because the pass was
    /// bought later.
    /// </summary>
    public static bool CanClaim(int typeQuest, int numQuest)
    {
        int current = GetCurrentQuest(typeQuest);
        if (numQuest == current)
            return GetNotiQuestDone(typeQuest);
        return numQuest < current && GetBattlePassBought() == 1 && DecodeData.Get(PaidKey(typeQuest, numQuest)) == 0;
    }

    /// <summary>Claims all open rewards of a quest. Returns null if there are none.</summary>
    public static RewardList? Claim(int typeQuest, int numQuest)
    {
        if (!CanClaim(typeQuest, numQuest))
            return null;
        RewardList rewards = new();
        if (numQuest == GetCurrentQuest(typeQuest))
        {
            DecodeData.Set(SaveKeys.BATTLE_PASS_CURRENT + typeQuest, numQuest + 1);
            Pay(typeQuest, numQuest, false, rewards);
        }
        if (GetBattlePassBought() == 1)
        {
            DecodeData.Set(PaidKey(typeQuest, numQuest), 1);
            Pay(typeQuest, numQuest, true, rewards);
        }
        AnalyticsManager.Instance.ClaimBattlePass((TypeBattleQuest)typeQuest, numQuest);
        return rewards;
    }

    static void Pay(int typeQuest, int numQuest, bool isPaid, RewardList rewards)
    {
        foreach (Prize prize in PrizesOf(typeQuest, numQuest, isPaid))
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.OnlineQuest);
        BattlePassManager.AddBattlePassEXP(AchievementManager.PassExperience);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimOnlineQuest(
                isPaid ? 1 : 0,
                QuestOf(typeQuest, numQuest).id,
                rewards.BindingToken
            );
    }

    /// <summary>Number of quests claimed this week, from 0 to 16.</summary>
    public static int TotalComplete => Enumerable.Range(0, Kinds).Sum(GetCurrentQuest);

    /// <summary>Returns the number of quests that unlocks the gift.</summary>
    public static int RequiredQuestsOf(int index) =>
        CompletionGifts[index].IsForAll ? Kinds * QuestsEach : Kinds * QuestsEach / 2;

    /// <summary>
    /// Gifts for half of the quests and for all of them. The number of a gift is part of its key. A null prize is a
    /// piece of the week's skin.
    /// </summary>
    public static readonly (int Gift, bool IsForAll, bool IsPaid, Prize? Prize)[] CompletionGifts =
    [
        (5, false, false, null),
        (6, false, true, new(TypeRewardAll.HEXTECH_KEY_PIECE, 5)),
        (1, true, false, new(TypeRewardAll.EPIC_CHEST, 1)),
        (2, true, false, null),
        (3, true, true, new(TypeRewardAll.MYTHICAL_CHEST, 1)),
        (4, true, true, new(TypeRewardAll.HEXTECH_CHEST, 1)),
    ];

    public static Prize PrizeOfGift(int index) =>
        CompletionGifts[index].Prize ?? MatrixPieces.PrizeOf(GetSkinCanClaim());

    public static bool IsGiftClaimed(int gift) => DecodeData.Get(SaveKeys.BATTLE_PASS_FULL_CLAIMED + gift) == 1;

    public static bool CanClaimGift(int index)
    {
        (int gift, _, bool isPaid, _) = CompletionGifts[index];
        return TotalComplete >= RequiredQuestsOf(index)
            && !IsGiftClaimed(gift)
            && (!isPaid || GetBattlePassBought() == 1);
    }

    public static RewardList? ClaimGift(int index)
    {
        if (!CanClaimGift(index))
            return null;
        (int gift, _, _, Prize? prize) = CompletionGifts[index];
        RewardList rewards = new();
        DecodeData.Set(SaveKeys.BATTLE_PASS_FULL_CLAIMED + gift, 1);
        if (prize == null)
            MatrixPieces.Add(GetSkinCanClaim(), 1, rewards);
        else
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.ZorvaneMission);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimZorvaneMission(gift, rewards.BindingToken);
        AnalyticsManager.Instance.ClaimBattlePass(TypeBattleQuest.DONE_QUEST, gift);
        return rewards;
    }
}
