namespace Vantorix.Game;

/// <summary>
/// Clan gold and clan points that the player has bought. The clan server keeps them. This class only stores the gold
/// that the server has not received yet.
/// </summary>
public static class ClanWallet
{
    /// <summary>Clan gold per purchase.</summary>
    public const int GoldPerPack = 1000;

    /// <summary>Bought gold that the server has not received yet. <see cref="ClanDeals"/> sends it.</summary>
    public static int UnsentGold
    {
        get => SaveData.GetInt("ClanGoldOwed");
        set => SaveData.SetInt("ClanGoldOwed", value);
    }

    public static void AddGold(int amount) => UnsentGold += amount;

    /// <summary>There is no source for bought points, so they count as points for a free reward.</summary>
    public static void AddPoints(int amount) => ClanPoints.Earn(ClanPointSource.FreeRewardAfterCheckIn, amount);
}
