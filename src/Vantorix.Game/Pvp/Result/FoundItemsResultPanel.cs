namespace Vantorix.Game;

/// <summary>
/// Rewards of a match besides gold and points: items picked up in battle, event coins, and all streak rewards except
/// the last.
/// </summary>
public sealed class FoundItemsResultPanel : Component
{
    /// <param name="currency">Currency of the stake.</param>
    public static (RewardType Id, int Amount)[] GetFoundItems(MatchGain? gain, StakeCurrency currency)
    {
        List<(RewardType Id, int Amount)> items = [];
        if (BattleManager.HasInstance)
            items.AddRange(BattleEndRewards.GetFoundRewards(BattleManager.Instance));
        if (gain == null)
            return [.. items];
        // Gold is normally shown with the points or with the stake. This match has neither points nor a stake in gold.
        if (!gain.PointsAtStake.ChangesPoints && gain.Gold > 0 && currency == StakeCurrency.Crystal)
            items.Add((RewardType.Gold, gain.Gold));
        if (gain.EventCoins > 0)
            items.Add((RewardType.EventCoin, gain.EventCoins));
        // If combat power has grown, several streak rewards may be due at once, but WinStreakResultPanel shows only the
        // last.
        items.AddRange(gain.Prizes.SkipLast(1).Select(static prize => (prize.Id, prize.Amount)));
        return [.. items];
    }

    protected override void Start() =>
        ResultBadges.FillRow(
            Transform,
            GetFoundItems(MatchFlow.Current?.Gain, MatchFlow.Current?.Terms.Currency ?? default)
        );
}
