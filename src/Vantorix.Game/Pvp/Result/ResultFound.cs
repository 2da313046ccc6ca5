namespace Vantorix.Game;

/// <summary>
/// Rewards of a match besides gold and points: items picked up in battle, event coins, and all streak rewards except
/// the last.
/// </summary>
public sealed class ResultFound : Component
{
    public static (TypeRewardAll Id, int Amount)[] ItemsOf(MatchGain? gain, BetType currency) =>
        [
            .. GameManager.hasInstance ? EndRewards.FoundIn(GameManager.Instance) : [],
            .. gain is { Worth.MovesPoints: false, Gold: > 0 and var gold } && currency == BetType.Crystal
                ? [(TypeRewardAll.GOLD, gold)]
                : ((TypeRewardAll, int)[])[],
            .. gain is { EventCoins: > 0 and var coins }
                ? [(TypeRewardAll.COIN_EVENT, coins)]
                : ((TypeRewardAll, int)[])[],
            // If combat power has grown, several streak rewards may be due at once, but <see cref="ResultStreak"/>
            // shows only the last.
            .. gain?.Prizes.SkipLast(1).Select(static prize => (prize.Id, prize.Amount)) ?? [],
        ];

    protected override void Start() =>
        ResultBadge.Fill(Transform, ItemsOf(MatchFlow.Current?.Gain, MatchFlow.Current?.Terms.currency ?? default));
}
