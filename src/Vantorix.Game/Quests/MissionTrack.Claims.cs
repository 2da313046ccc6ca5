namespace Vantorix.Game;

// Rewards for the quests of the mission track.
public static partial class MissionTrack
{
    /// <summary>Id of the second boss quest. Players who have pilots get an item for them as its pass reward.</summary>
    const int PilotItemQuestId = 10;

    /// <summary>
    /// The table of quests contains numbers of rewards. 1 to 10 are the kinds of evolve stones, and 11 is the first of
    /// <see cref="RewardsAfterStones"/>.
    /// </summary>
    const int LastStone = 10;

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

    static Prize CreatePrize(int rewardNumber, int amount)
    {
        bool isStone = rewardNumber <= LastStone;
        RewardType id = isStone ? StoneStock.GetReward(rewardNumber) : RewardsAfterStones[rewardNumber - LastStone - 1];
        return new(id, amount);
    }

    /// <summary>Returns the free rewards of a quest, or those of the pass.</summary>
    public static Prize[] GetQuestPrizes(MissionTrackKind kind, int index, bool isPassReward)
    {
        MissionTrackQuest quest = GetQuest(kind, index);
        Prize prize = isPassReward ? GetPassPrize(quest) : CreatePrize(quest.RewardKind, quest.RewardAmount);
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

    static string GetPassClaimedKey(MissionTrackKind kind, int index) =>
        $"{SaveKeys.MissionTrackQuestClaimed}{(int)kind}{index}";

    /// <summary>
    /// Returns whether the current quest is finished, or an earlier one still has a pass reward, because the pass was
    /// bought later.
    /// </summary>
    public static bool CanClaim(MissionTrackKind kind, int index)
    {
        int current = GetCurrentQuestIndex(kind);
        if (index == current)
            return IsCurrentQuestDone(kind);
        return index < current && IsPassBought() && ProtectedData.Get(GetPassClaimedKey(kind, index)) == 0;
    }

    /// <summary>Claims all open rewards of a quest. Returns null if there are none.</summary>
    public static RewardList? Claim(MissionTrackKind kind, int index)
    {
        if (!CanClaim(kind, index))
            return null;
        RewardList rewards = new();
        if (index == GetCurrentQuestIndex(kind))
        {
            ProtectedData.Set(GetCurrentQuestKey(kind), index + 1);
            PayQuest(kind, index, isPassReward: false, rewards);
        }
        if (IsPassBought())
        {
            ProtectedData.Set(GetPassClaimedKey(kind, index), 1);
            PayQuest(kind, index, isPassReward: true, rewards);
        }
        AnalyticsManager.Instance.ReportMissionTrackReward(kind, index);
        return rewards;
    }

    /// <summary>Grants the free rewards of a quest, or those of the pass, and experience for the battle pass.</summary>
    static void PayQuest(MissionTrackKind kind, int index, bool isPassReward, RewardList rewards)
    {
        foreach (Prize prize in GetQuestPrizes(kind, index, isPassReward))
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.OnlineQuest);
        BattlePassManager.AddExperience(AchievementManager.BattlePassExperiencePerStep);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogMissionTrackReward(
                isPassReward,
                GetQuest(kind, index).Id,
                rewards.BindingToken
            );
    }

    /// <summary>Number of quests claimed this week, from 0 to 16.</summary>
    public static int ClaimedQuestCount => Kinds.Sum(GetCurrentQuestIndex);
}
