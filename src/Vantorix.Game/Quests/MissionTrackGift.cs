namespace Vantorix.Game;

/// <summary>A gift for completing half of the quests of the mission track, or all of them.</summary>
/// <param name="Number">Names the gift in reports, and in the key that stores whether it was claimed.</param>
/// <param name="NeededQuests">Number of claimed quests that unlocks the gift.</param>
/// <param name="NeedsPass">Whether the gift is only for players with the pass.</param>
/// <param name="Item">Null for a piece of the week's skin.</param>
public sealed record MissionTrackGift(int Number, int NeededQuests, bool NeedsPass, Prize? Item)
{
    const int AllQuests = MissionTrack.KindCount * MissionTrack.QuestsPerKind;

    /// <summary>
    /// In the order in which they are shown. The numbers are in another order. They have to stay, because saves contain
    /// them.
    /// </summary>
    public static readonly MissionTrackGift[] All =
    [
        new(5, AllQuests / 2, NeedsPass: false, Item: null),
        new(6, AllQuests / 2, NeedsPass: true, new(RewardType.GoldenKeyPiece, 5)),
        new(1, AllQuests, NeedsPass: false, new(RewardType.EpicChest, 1)),
        new(2, AllQuests, NeedsPass: false, Item: null),
        new(3, AllQuests, NeedsPass: true, new(RewardType.MythicalChest, 1)),
        new(4, AllQuests, NeedsPass: true, new(RewardType.GoldenChest, 1)),
    ];

    public Prize Prize => Item ?? MatrixPieces.GetPrize(MissionTrack.GetRewardSkin());

    public bool IsClaimed
    {
        get => ProtectedData.Get(SaveKeys.MissionTrackGiftClaimed + Number) == 1;
        internal set => ProtectedData.Set(SaveKeys.MissionTrackGiftClaimed + Number, value ? 1 : 0);
    }

    public bool CanClaim =>
        MissionTrack.ClaimedQuestCount >= NeededQuests && (!NeedsPass || MissionTrack.IsPassBought()) && !IsClaimed;

    public RewardList? Claim()
    {
        if (!CanClaim)
            return null;
        RewardList rewards = new();
        IsClaimed = true;
        if (Item != null)
            rewards.Grant(Item.Id, Item.Amount, TransactionSource.ZorvaneMission);
        else
            MatrixPieces.GrantPieces(MissionTrack.GetRewardSkin(), 1, rewards);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogZorvaneMissionReward(Number, rewards.BindingToken);
        AnalyticsManager.Instance.ReportMissionTrackReward(MissionTrackKind.Gift, Number);
        return rewards;
    }
}
