namespace Vantorix.Game;

/// <summary>How the player has chosen to pay for a race. Nothing is taken before it starts.</summary>
public sealed record SurvivalPrice(TypeRewardAll Currency = TypeRewardAll.CRYSTAL, int Amount = 0)
{
    public static readonly SurvivalPrice Free = new();

    public bool CanPay => Amount == 0 || Rewards.Owned(Currency) >= Amount;
}
