namespace Vantorix.Game;

/// <summary>What the player has bought for himself as a member. The clan server keeps it; what it has not heard of yet waits here.</summary>
public static class ClanWallet
{
    /// <summary>What one purchase brings.</summary>
    public const int Pack = 1000;

    public static int OwedGold { get => MGEncryptedData.GetInt("ClanGoldOwed"); set => MGEncryptedData.SetInt("ClanGoldOwed", value); }

    public static void AddGold(int amount) => OwedGold += amount;

    public static void AddPoints(int amount) => GameRequests.Instance.ContributeClanPoint(ClanPointSupply.SignInByAds, amount);
}
