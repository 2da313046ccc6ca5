namespace Vantorix.Game;

// Rewards of the mission track.
public static partial class MissionTrack
{
    /// <summary>Id of the second boss quest. Players who have pilots get an item for them as its pass reward.</summary>
    const int PilotItemQuestId = 10;

    /// <summary>The table of quests contains numbers of rewards. Those up to this one are evolve stones.</summary>
    const int LastStoneKind = 10;

    /// <summary>The rewards with higher numbers.</summary>
    static readonly RewardType[] RewardsAfterStones =
    [
        RewardType.Gold,
        RewardType.Crystal,
        RewardType.DroneTicket,
        RewardType.ShipPiece,
        RewardType.NormalChest,
        RewardType.EpicChest,
        RewardType.PilotRecharge,
    ];

    static Prize CreatePrize(int rewardKind, int amount)
    {
        bool isStone = rewardKind <= LastStoneKind;
        RewardType id = isStone ? StoneStock.GetReward(rewardKind) : RewardsAfterStones[rewardKind - LastStoneKind - 1];
        return new(id, amount);
    }

    /// <summary>Returns the free rewards of a quest, or those of the pass.</summary>
    /// <param name="kind">A value of <see cref="MissionTrackKind"/>, as everywhere in this class.</param>
    /// <param name="index">Index of the quest within its kind.</param>
    public static Prize[] GetQuestPrizes(int kind, int index, bool isPaid)
    {
        MissionTrackQuest quest = GetQuest(kind, index);
        Prize prize = isPaid ? GetPassPrize(quest) : CreatePrize(quest.RewardKind, quest.RewardAmount);
        // The second and the fourth quest of a kind add a matrix ticket.
        bool hasTicket = index % 2 == 1;
        return hasTicket ? [prize, new Prize(RewardType.MatrixTicket, 1)] : [prize];
    }

    static Prize GetPassPrize(MissionTrackQuest quest)
    {
        bool isForPilots = quest.Id == PilotItemQuestId && PilotManager.CountOwned() > 0;
        return isForPilots
            ? new Prize(RewardType.PilotRecharge, quest.PassRewardAmount)
            : CreatePrize(quest.PassRewardKind, quest.PassRewardAmount);
    }

    static string GetPassClaimedKey(int kind, int index) => $"{SaveKeys.MissionTrackQuestClaimed}{kind}{index}";

    /// <summary>
    /// Returns whether the current quest is finished, or an earlier one still has a pass reward, because the pass was
    /// bought later.
    /// </summary>
    public static bool CanClaim(int kind, int index)
    {
        int current = GetCurrentQuestIndex(kind);
        if (index == current)
            return IsCurrentQuestDone(kind);
        return index < current && IsPassBought() && ProtectedData.Get(GetPassClaimedKey(kind, index)) == 0;
    }

    /// <summary>Claims all open rewards of a quest. Returns null if there are none.</summary>
    public static RewardList? Claim(int kind, int index)
    {
        if (!CanClaim(kind, index))
            return null;
        RewardList rewards = new();
        if (index == GetCurrentQuestIndex(kind))
        {
            ProtectedData.Set(SaveKeys.MissionTrackStep + kind, index + 1);
            PayQuest(kind, index, isPaid: false, rewards);
        }
        if (IsPassBought())
        {
            ProtectedData.Set(GetPassClaimedKey(kind, index), 1);
            PayQuest(kind, index, isPaid: true, rewards);
        }
        AnalyticsManager.Instance.ReportMissionTrackReward((MissionTrackKind)kind, index);
        return rewards;
    }

    /// <summary>Grants the free rewards of a quest, or those of the pass, and experience for the battle pass.</summary>
    static void PayQuest(int kind, int index, bool isPaid, RewardList rewards)
    {
        foreach (Prize prize in GetQuestPrizes(kind, index, isPaid))
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.OnlineQuest);
        BattlePassManager.AddExperience(AchievementManager.BattlePassExperiencePerStep);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogOnlineQuestReward(
                isPaid ? 1 : 0,
                GetQuest(kind, index).Id,
                rewards.BindingToken
            );
    }

    /// <summary>Number of quests claimed this week, from 0 to 16.</summary>
    public static int ClaimedQuestCount => Enumerable.Range(0, KindCount).Sum(GetCurrentQuestIndex);

    /// <summary>A gift for half of the quests, or for all of them.</summary>
    /// <param name="Number">Number in reports, and in the key that stores whether the gift was claimed.</param>
    /// <param name="NeededQuests">Number of claimed quests that unlocks the gift.</param>
    /// <param name="IsPaid">Whether the gift is only for players with the pass.</param>
    /// <param name="Prize">Null for a piece of the week's skin.</param>
    public sealed record CompletionGift(int Number, int NeededQuests, bool IsPaid, Prize? Prize);

    const int AllQuests = KindCount * QuestsPerKind;

    /// <summary>The gifts in the order in which they are shown. Other methods expect an index into this list.</summary>
    public static readonly CompletionGift[] GiftsForCompletion =
    [
        new(5, AllQuests / 2, IsPaid: false, Prize: null),
        new(6, AllQuests / 2, IsPaid: true, new(RewardType.GoldenKeyPiece, 5)),
        new(1, AllQuests, IsPaid: false, new(RewardType.EpicChest, 1)),
        new(2, AllQuests, IsPaid: false, Prize: null),
        new(3, AllQuests, IsPaid: true, new(RewardType.MythicalChest, 1)),
        new(4, AllQuests, IsPaid: true, new(RewardType.GoldenChest, 1)),
    ];

    public static Prize GetGiftPrize(int index) =>
        GiftsForCompletion[index].Prize ?? MatrixPieces.GetPrize(GetRewardSkin());

    static string GetGiftClaimedKey(int number) => SaveKeys.MissionTrackGiftClaimed + number;

    public static bool IsGiftClaimed(int index) =>
        ProtectedData.Get(GetGiftClaimedKey(GiftsForCompletion[index].Number)) == 1;

    public static bool CanClaimGift(int index)
    {
        CompletionGift gift = GiftsForCompletion[index];
        bool isUnlocked = ClaimedQuestCount >= gift.NeededQuests && (!gift.IsPaid || IsPassBought());
        return isUnlocked && !IsGiftClaimed(index);
    }

    public static RewardList? ClaimGift(int index)
    {
        if (!CanClaimGift(index))
            return null;
        CompletionGift gift = GiftsForCompletion[index];
        RewardList rewards = new();
        ProtectedData.Set(GetGiftClaimedKey(gift.Number), 1);
        if (gift.Prize is { } prize)
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.ZorvaneMission);
        else
            MatrixPieces.GrantPieces(GetRewardSkin(), 1, rewards);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogZorvaneMissionReward(gift.Number, rewards.BindingToken);
        AnalyticsManager.Instance.ReportMissionTrackReward(MissionTrackKind.DoneQuest, gift.Number);
        return rewards;
    }
}
