namespace Vantorix.Game;

/// <summary>
/// Rewards of a match besides gold and points: items picked up in battle, event coins, and all streak rewards except
/// the last.
/// </summary>
public sealed class ResultFound : Component
{
    public static (TypeRewardAll Id, int Amount)[] ItemsOf(MatchGain? gain, BetType currency)
    {
        List<(TypeRewardAll Id, int Amount)> items = [];
        if (GameManager.hasInstance)
            items.AddRange(EndRewards.FoundIn(GameManager.Instance));
        if (gain == null)
            return [.. items];
        if (!gain.Worth.MovesPoints && gain.Gold > 0 && currency == BetType.Crystal)
            items.Add((TypeRewardAll.GOLD, gain.Gold));
        if (gain.EventCoins > 0)
            items.Add((TypeRewardAll.COIN_EVENT, gain.EventCoins));
        // If combat power has grown, several streak rewards may be due at once, but ResultStreak shows only the last.
        items.AddRange(gain.Prizes.SkipLast(1).Select(static prize => (prize.Id, prize.Amount)));
        return [.. items];
    }

    protected override void Start() =>
        ResultBadge.Fill(Transform, ItemsOf(MatchFlow.Current?.Gain, MatchFlow.Current?.Terms.currency ?? default));
}
