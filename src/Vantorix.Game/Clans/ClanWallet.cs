namespace Vantorix.Game;

/// <summary>
/// Clan gold and points that the player has bought. The clan server manages them; what it has not received yet is
/// stored here.
/// </summary>
public static class ClanWallet
{
    /// <summary>Clan gold per purchase.</summary>
    public const int GoldPerPack = 1000;

    public static int UnsentGold
    {
        get => SaveData.GetInt("ClanGoldOwed");
        set => SaveData.SetInt("ClanGoldOwed", value);
    }

    public static void AddGold(int amount) => UnsentGold += amount;

    public static void AddPoints(int amount) =>
        GameRequests.Instance.EarnClanPoints(ClanPointSource.FreeRewardAfterCheckIn, amount);
}
