namespace Vantorix.Game;

// What the mission track pays.
public static partial class OnlineQuestManager
{
    /// <summary>The second boss mission pays owners of pilots something for them.</summary>
    const int MissionForPilots = 10;

    /// <summary>By the number in the table, from 11 on. Below that they are evolve stones.</summary>
    static readonly TypeRewardAll[] Goods =
    [
        TypeRewardAll.GOLD, TypeRewardAll.CRYSTAL, TypeRewardAll.TICKET_MINISHIP, TypeRewardAll.PIECE, TypeRewardAll.NORMAL_CHEST, TypeRewardAll.EPIC_CHEST,
        TypeRewardAll.PILOT_ITEM_RECHARGE,
    ];

    static Prize PrizeOf(int kind, int amount) => new(kind <= 10 ? TypeRewardAll.EVOLVE_STONE_1 + kind - 1 : Goods[kind - 11], amount);

    /// <summary>The second and the fourth quest of a kind add a turn of the matrix to each of their rewards.</summary>
    public static Prize[] PrizesOf(int typeQuest, int numQuest, bool isPaid)
    {
        BattlePass quest = QuestOf(typeQuest, numQuest);
        Prize prize = !isPaid ? PrizeOf(quest.typeReward, quest.reward)
            : quest.id == MissionForPilots && PilotManager.GetTotalPilotOwned() > 0 ? new Prize(TypeRewardAll.PILOT_ITEM_RECHARGE, quest.rewardPass)
            : PrizeOf(quest.typeRewardPass, quest.rewardPass);
        return numQuest % 2 == 1 ? [prize, new Prize(TypeRewardAll.TICKET_MATRIX, 1)] : [prize];
    }

    static string PaidKey(int typeQuest, int numQuest) => $"{GAMESTATE.BATTLE_PASS_CLAIMED}{typeQuest}{numQuest}";

    /// <summary>The due quest's own reward, or that of the pass for one that was claimed before the pass was bought.</summary>
    public static bool CanClaim(int typeQuest, int numQuest) => numQuest == GetCurrentQuest(typeQuest)
        ? GetNotiQuestDone(typeQuest)
        : numQuest < GetCurrentQuest(typeQuest) && GetBattlePassBought() == 1 && DecodeData.Get(PaidKey(typeQuest, numQuest)) == 0;

    /// <summary>Pays all that the quest has open; nothing where that is nothing.</summary>
    public static RewardList? Claim(int typeQuest, int numQuest)
    {
        if (!CanClaim(typeQuest, numQuest))
            return null;
        RewardList rewards = new();
        if (numQuest == GetCurrentQuest(typeQuest))
        {
            DecodeData.Set(GAMESTATE.BATTLE_PASS_CURRENT + typeQuest, numQuest + 1);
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
            UpdateProfileBehaviour.instance.OnClaimOnlineQuest(isPaid ? 1 : 0, QuestOf(typeQuest, numQuest).id, rewards.BindingToken);
    }

    /// <summary>Quests claimed this week, 0 to 16.</summary>
    public static int TotalComplete => Enumerable.Range(0, Kinds).Sum(GetCurrentQuest);

    /// <summary>How many quests open the gift.</summary>
    public static int NeedsOf(int index) => CompletionGifts[index].IsForAll ? Kinds * QuestsEach : Kinds * QuestsEach / 2;

    /// <summary>For half and for all of the quests. The number of a gift is part of its key; none as a prize stands for a piece of the week's skin.</summary>
    public static readonly (int Gift, bool IsForAll, bool IsPaid, Prize? Prize)[] CompletionGifts =
    [
        (5, false, false, null), (6, false, true, new(TypeRewardAll.HEXTECH_KEY_PIECE, 5)), (1, true, false, new(TypeRewardAll.EPIC_CHEST, 1)), (2, true, false, null),
        (3, true, true, new(TypeRewardAll.MYTHICAL_CHEST, 1)), (4, true, true, new(TypeRewardAll.HEXTECH_CHEST, 1)),
    ];

    public static Prize PrizeOfGift(int index) => CompletionGifts[index].Prize ?? MatrixPieces.PrizeOf(GetSkinCanClaim());

    public static bool IsGiftClaimed(int gift) => DecodeData.Get(GAMESTATE.BATTLE_PASS_FULL_CLAIMED + gift) == 1;

    public static bool CanClaimGift(int index) => CompletionGifts[index] is var (gift, _, isPaid, _)
        && TotalComplete >= NeedsOf(index) && !IsGiftClaimed(gift) && (!isPaid || GetBattlePassBought() == 1);

    public static RewardList? ClaimGift(int index)
    {
        if (!CanClaimGift(index))
            return null;
        (int gift, _, _, Prize? prize) = CompletionGifts[index];
        RewardList rewards = new();
        DecodeData.Set(GAMESTATE.BATTLE_PASS_FULL_CLAIMED + gift, 1);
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
