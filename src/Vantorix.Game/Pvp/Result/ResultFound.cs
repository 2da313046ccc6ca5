namespace Vantorix.Game;

/// <summary>What the flight has brought beside gold and points: whatever was picked up, coins of the running event, and prizes of a streak before the last one.</summary>
public sealed class ResultFound : Component
{
    public static (TypeRewardAll Id, int Amount)[] In(MatchGain? gain, BetType currency) =>
    [
        .. GameManager.hasInstance ? EndRewards.FoundIn(GameManager.Instance) : [],
        .. gain is { Worth.MovesPoints: false, Gold: > 0 and var gold } && currency == BetType.Crystal ? [(TypeRewardAll.GOLD, gold)] : ((TypeRewardAll, int)[])[],
        .. gain is { EventCoins: > 0 and var coins } ? [(TypeRewardAll.COIN_EVENT, coins)] : ((TypeRewardAll, int)[])[],
        // A fleet that has grown meanwhile may have earned several; the streak's own row has room for one.
        .. gain?.Prizes.SkipLast(1).Select(static prize => (prize.Id, prize.Amount)) ?? [],
    ];

    protected override void Start() => ResultBadge.Fill(Transform, In(MatchFlow.Current?.Gain, MatchFlow.Current?.Terms.currency ?? default));
}
