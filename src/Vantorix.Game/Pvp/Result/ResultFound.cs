namespace Vantorix.Game;

/// <summary>What the flight has brought beside gold and points: whatever was picked up, and coins of the running event.</summary>
public sealed class ResultFound : Component
{
    public static (TypeRewardAll Id, int Amount)[] In(MatchFlow? match) =>
    [
        .. GameManager.hasInstance ? EndRewards.FoundIn(GameManager.Instance) : [],
        .. match?.Gain is { EventCoins: > 0 and var coins } ? [(TypeRewardAll.COIN_EVENT, coins)] : ((TypeRewardAll, int)[])[],
    ];

    protected override void Start() => ResultBadge.Fill(Transform, In(MatchFlow.Current));
}
