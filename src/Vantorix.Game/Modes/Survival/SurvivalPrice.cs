namespace Vantorix.Game;

/// <summary>The price that the player has chosen for a race. It is only taken when the race starts.</summary>
public sealed record SurvivalPrice(RewardType Currency = RewardType.Crystal, int Amount = 0)
{
    public static readonly SurvivalPrice Free = new();

    public bool CanPay => Amount == 0 || Rewards.GetOwnedAmount(Currency) >= Amount;
}
